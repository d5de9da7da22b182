/*
 * Plays quests in a simulated world and checks how they are picked, counted, claimed, paid and
 * shown. The tests bring quests on directly, by events in a run or by statistics, move the clock,
 * and then let the game run on so that its regular check can notice a new day. Some tests kill the
 * game and start the next one from a copy of its data folder. The amounts that the backend has
 * confirmed show whether a gift was paid. The table at the end puts several faults under one and
 * the same check of the purse.
 */
#include <gmock/gmock.h>
#include <unistd.h>

#include <algorithm>
#include <map>
#include <set>

#include "engine/data/assets.h"
#include "engine/input/input.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/scroll_view.h"
#include "game/account/records/daily_login_streak.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/gear/gear_helper.h"
#include "game/quests/platform_achievements.h"
#include "game/quests/screens/quest_widget.h"
#include "game/rewards/shown_rewards.h"
#include "game/shop/shop_service.h"
#include "game/statistics/player_stats_service.h"
#include "game/ui/widgets/choosing_frame.h"
#include "game/ui/widgets/ui_tooltip.h"
#include "quests/quests_world.h"
#include "run/flow/recorded_analytics.h"
#include "said.h"
#include "services/backend/stats_system.h"
#include "services/backend/store_system.h"

namespace Vantor::Quests {

using GearSystem::GearHelper;
using QuestsOfADay = QuestsWorld;

TEST_F(QuestsOfADay, AreFiveNewOnes) {
  EXPECT_FALSE(Quests->IsCategoryEnabled(QuestCategory::Daily)) << "the first steps come first";
  TakeFirstSteps();
  EXPECT_TRUE(Quests->IsCategoryEnabled(QuestCategory::Daily));
  // Only neighbouring days are compared, so a quest may come back after a day's absence.
  std::set<std::string> yesterday;
  std::string stepsOfYesterday;
  for (int day = 0; day < 12; ++day) {
    const auto groups = Quests->Groups(QuestCategory::Daily);
    ASSERT_EQ(groups.size(), 1u);
    std::set<std::string> today;
    for (const Achievement* const quest : groups[0].Quests) {
      today.insert(quest->Id);
      EXPECT_FALSE(yesterday.contains(quest->Id)) << quest->Id;
    }
    EXPECT_EQ(today.size(), 5u);
    ASSERT_TRUE(Quests->CumulativeQuest(QuestCategory::Daily));
    EXPECT_NE(Quests->CumulativeQuest(QuestCategory::Daily)->Id, stepsOfYesterday);
    stepsOfYesterday = Quests->CumulativeQuest(QuestCategory::Daily)->Id;
    yesterday = today;
    // TurnTo takes the seconds that are left until midnight, so -1 is one second after it. The six
    // seconds that follow are longer than the 5 s between two checks for a new day.
    TurnTo(-1);
    Game.Run(6);
  }
}

TEST_F(QuestsOfADay, HaveASentenceAndAPictureAsAllOthers) {
  const auto* const looks = assets->Find<QuestsData>("quests/icons");
  for (const Achievement& quest : Goals().All()) {
    // Quests without a criterion have nothing to count and are left out.
    if (!HasCriteria(quest)) continue;
    EXPECT_TRUE(CriterionOf(quest).CanBeCounted()) << quest.Id;
    EXPECT_THAT(GetDescription(quest), testing::Not(testing::HasSubstr("no translation"))) << quest.Id;
    EXPECT_TRUE(looks->GetIconFor(quest)) << quest.Id;
  }
}

TEST_F(QuestsOfADay, SayOnWhichConditionTheyCount) {
  using enum Criteria::CriteriaModifier;
  for (const auto& [name, condition] : NamesOf(Criteria::CriteriaModifier())) {
    if (condition == Unknown || condition == UsingCharacter || condition == UsingPet) continue;
    // A fresh copy for each condition keeps the modifiers from piling up and leaves the quest of
    // the world unchanged.
    Achievement quest = Find("daily_Jump");
    const std::string before = GetDescription(quest);
    Put(quest.Properties, "modifiers", std::string(name));
    EXPECT_NE(GetDescription(quest), before) << name;
  }
}

TEST_F(QuestsOfADay, NameTheRunnerOnce) {
  Achievement quest = Find("daily_Jump");
  quest.Name = "-";
  for (const auto& [key, value] : {std::pair("filter", "UsingCharacter"), std::pair("filter_id", "character_corvanth")})
    Put(quest.Properties, key, std::string(value));
  // In the first sentence the runner is the object, in the second the condition. Neither may name
  // him in both roles.
  for (const auto& [criteria, sentence] : {std::pair("Criteria_UpgradeRunner", "Level up Corvanth"),
                                           std::pair("Criteria_EquipPet", "Take any pet along as Corvanth")}) {
    Put(quest.Properties, "criteria", std::string(criteria));
    EXPECT_EQ(GetDescription(quest), sentence);
  }
}

TEST_F(QuestsOfADay, StayWhenOnlyTheirStepsAreExchangedAndTheOtherWayRound) {
  TakeFirstSteps();
  const auto quests = Record().CurrentDailyQuests;
  const auto steps = Record().CurrentCumulativeQuest;
  // A reset time of 0 has long passed, so the next check exchanges the steps. The time of the
  // daily quests is untouched, and they have to stay.
  Record().NextCumulativeResetTime = 0;
  Game.Run(6);
  EXPECT_EQ(Record().CurrentDailyQuests, quests);
  const auto others = Record().CurrentCumulativeQuest;
  EXPECT_NE(others, steps);
  // Now the other way round: only the quests are due, and the steps picked above must remain.
  Record().NextDailyResetTime = 0;
  Game.Run(6);
  EXPECT_NE(Record().CurrentDailyQuests, quests);
  EXPECT_EQ(Record().CurrentCumulativeQuest, others);
}

TEST_F(QuestsOfADay, StayTheSameAfterARestart) {
  // A copy, because the record is read anew after the restart. A second draw at the start could
  // give other quests for the same day.
  const std::vector<std::string> picked = Record().CurrentDailyQuests;
  Restart();
  EXPECT_EQ(Record().CurrentDailyQuests, picked);
}

TEST_F(QuestsOfADay, CallThePlayerUntilHeHasSeenThem) {
  TakeFirstSteps();
  // Both categories are marked as seen before anyone listens, so that the calls noted below belong
  // to the new day.
  for (const auto category : {QuestCategory::Daily, QuestCategory::Season}) Quests->MarkAsSeen(category);
  std::vector<bool> calls;
  Quests->OnAttentionNeeded.Add([&](bool needed) { calls.push_back(needed); });
  TurnTo(-1);
  Game.Run(6);
  EXPECT_THAT(calls, testing::Contains(true));
  Quests->MarkAsSeen(QuestCategory::Daily);
  EXPECT_FALSE(calls.back());
}

TEST_F(QuestsOfADay, ClaimedOnesBringTheDaysStepsOn) {
  TakeFirstSteps();
  const auto quests = Record().CurrentDailyQuests;
  // All five are finished, but none is claimed yet. The day's steps count claimed quests, not
  // finished ones.
  for (const std::string& id : quests) Progress(id, Find(id).MaxCount);
  EXPECT_TRUE(Quests->ShouldShowCallToAction(QuestCategory::Daily));
  Await(Quests->Claim(quests[0]));
  Await(Quests->Claim(quests[1]));
  const Achievement& steps = *Quests->CumulativeQuest(QuestCategory::Daily);
  // Two claims are enough for the first step but not for the second.
  EXPECT_TRUE(steps.SubAchievements[0].CanBeClaimed());
  EXPECT_FALSE(steps.SubAchievements[1].IsCompleted());
  const std::int64_t gems = Confirmed("gems");
  // An empty id claims everything that is open, including the steps that these very claims
  // complete.
  Await(Quests->Claim(""));  // three more quests, which complete all steps of the day
  EXPECT_EQ(Confirmed("gems"), gems + 8);
  EXPECT_TRUE(Quests->CumulativeQuest(QuestCategory::Daily)->IsClaimed());
  EXPECT_FALSE(Quests->ShouldShowCallToAction(QuestCategory::Daily));
}

TEST_F(QuestsOfADay, ArePaidWithAllStepsByTheLastOne) {
  TakeFirstSteps();
  // The loop walks a copy, so a change to the record while a claim is awaited cannot invalidate
  // it.
  for (const std::string& id : std::vector(Record().CurrentDailyQuests)) {
    Progress(id, Find(id).MaxCount);
    Await(Quests->Claim(id));
  }
  // Taken after the five claims, which fill the steps but do not pay them. One claim of the whole
  // then has to bring the gems of all steps, 8 together.
  const std::int64_t gems = Confirmed("gems");
  Await(Quests->Claim(*Record().CurrentCumulativeQuest));
  EXPECT_EQ(Confirmed("gems"), gems + 8);
}

TEST_F(QuestsOfADay, BringTheStepsOfTheirDayOnAlsoWhenMidnightPaysThem) {
  TakeFirstSteps();
  const auto quests = Record().CurrentDailyQuests;
  // Three quests are finished and left unclaimed. The new day pays them, and they have to count
  // for the steps of the old day, or the 3 gems would be missing.
  for (int i = 0; i < 3; ++i) Progress(quests[i], Find(quests[i]).MaxCount);
  const std::int64_t gems = Confirmed("gems");
  TurnTo(-1);
  Game.Run(6);
  EXPECT_EQ(Confirmed("gems"), gems + 3);
}

TEST_F(QuestsOfADay, TakeFinishedOnesOfTheSeasonAlongThatHaveNewNeighbours) {
  TakeFirstSteps();
  // Seen quests are not claimed for the player at the next midnight. That changes once a new part
  // of the season opens beside them.
  Quests->MarkAsSeen(QuestCategory::Season);
  const std::string first = Quests->Groups(QuestCategory::Season)[0].Quests[0]->Id;
  Progress(first, Find(first).MaxCount);
  TurnTo(-1);
  Game.Run(6);
  EXPECT_FALSE(Find(first).IsClaimed()) << "the player has seen all";
  // A week later the next part of the season is open, and the finished quest is claimed without
  // the player.
  Turn(7 * services::Day);
  Game.Run(6);
  EXPECT_TRUE(Find(first).IsClaimed());
  EXPECT_GT(Quests->TakeMidnightRewards().Currencies.size(), 0u);
}

TEST_F(QuestsOfADay, CountTheDayOnWhichTheSeasonOpens) {
  ASSERT_FALSE(Quests->IsCategoryEnabled(QuestCategory::Season));
  // This login comes while the season is still closed. Its quest has to take the day over on
  // opening and start at 1, not at 0.
  Progression::DailyLoginStreak::CheckLogin();
  TakeFirstSteps();
  ASSERT_TRUE(Quests->IsCategoryEnabled(QuestCategory::Season));
  EXPECT_EQ(Find("season_0_DailyLoginStreak").Count, 1);
  TurnTo(-1);
  Progression::DailyLoginStreak::CheckLogin();
  Game.Run(1);
  EXPECT_EQ(Find("season_0_DailyLoginStreak").Count, 2);
}

// Gives a quest of the catalogue another criterion, so that an event can be tested without a quest
// made for it.
struct QuestsOfTheAccount : QuestsWorld {
  static constexpr const char *Login = "season_0_DailyLoginStreak", *Counter = "week_of_lanterns";
  // Works only for a quest that counts logins: the search begins at its quoted id and replaces the
  // next login criterion. If there is none, replace throws.
  void LetItCount(const std::string& quest, const std::string& criterion) {
    std::string quests = engine::ReadAsset("services/achievements.json").value();
    const std::string login = "Criteria_DailyLoginStreak";
    quests.replace(quests.find(login, quests.find('"' + quest + '"')), login.size(), criterion);
    engine::ReplaceAsset("services/achievements.json", quests);
    // The service has to read the changed catalogue before the game fetches its quests again, or
    // they would keep the old criterion.
    Service().ReloadCatalogue();
    Await(Goals().Refresh());
  }
  void Happens(int event) {
    GameEventSystem::Report(event, 1, 0);
    // Counting an event can report further ones, such as a finished quest. These are passed on at
    // the end of a later frame, and the backend needs frames to answer.
    for (int frames = 0; frames < 60; ++frames) {
      GameEventSystem::Inst().EndFrame();
      Game.Frames(1);
    }
  }
};

TEST_F(QuestsOfTheAccount, CountEachEvent) {
  TakeFirstSteps();
  LetItCount(Login, "Criteria_RewardedVideoWatched");
  for (int videos = 1; videos <= 3; ++videos) {
    Happens(MetaGameEvents::RVWatched);
    EXPECT_EQ(Find(Login).Count, videos);
  }
}

TEST_F(QuestsOfTheAccount, AreCountedOnceWhenTheyAreFinished) {
  TakeFirstSteps();
  LetItCount(Counter, "Criteria_CompleteQuest");
  // The counter lacks two and the login quest one. One login finishes the latter: counted once,
  // the counter still lacks one; counted twice, it would be full.
  Progress(Counter, Find(Counter).MaxCount - 2);
  Progress(Login, Find(Login).MaxCount - 1);
  Happens(MetaGameEvents::DailyLoginStreak);
  EXPECT_TRUE(Find(Login).IsCompleted());
  EXPECT_EQ(Find(Counter).Count, Find(Counter).MaxCount - 1);
}

// Replaces the running game by one that knows only the files of the old one, and goes on at the
// same time of day.
struct QuestsOfAKilledGame : QuestsWorld {
  void Kill() {  // the next game finds what lies on the disk now
    const std::int64_t now = Progression::ServerClock::CurrentTime();
    const auto left = std::filesystem::temp_directory_path() / ("vantor-left-" + std::to_string(::getpid()));
    std::error_code busy;  // a file was replaced while it was copied
    do {
      // Each try starts with an empty folder, so that files of a failed copy do not mix with those
      // of the next.
      std::filesystem::remove_all(left);
      std::filesystem::copy(Game.DataFolder(), left, std::filesystem::copy_options::recursive, busy);
    } while (busy);
    // The copy is complete by now, so nothing that is written while the quests are closed can
    // reach the next game.
    Quests.reset();
    Game.RestartWith(left);
    std::filesystem::remove_all(left);
    Begin();
    // The clock of the new game may lag behind the old one. It is moved before Open, so that the
    // quests do not start on an earlier day, and it is not set back.
    Turn(std::max<std::int64_t>(0, now - Progression::ServerClock::CurrentTime()));
    Open();
  }
};

// Adds the player's statistics, so that one login can be followed into the streak, the quests and
// the number of finished quests.
struct LoginsOfAKilledGame : QuestsOfAKilledGame {
  LoginsOfAKilledGame() { Count(); }
  ~LoginsOfAKilledGame() override { Stats.reset(); }
  // Has to be repeated for each new game. The definitions of the statistics are fetched before the
  // service starts.
  void Count() {
    Await(SatoriSystem::Current()->FetchFlags({"RavAdod-StatDefinitions"}));
    Stats = MakeOwned<PlayerStatsService>();
    Await(Stats->Initialize());
  }
  // With 0 frames the login is made but its event is not passed on here, which is the earliest
  // moment for a kill.
  void LogIn(int frames = 60) {
    Progression::DailyLoginStreak::CheckLogin();
    for (; frames > 0; --frames) {
      Game.Frames(1);
      GameEventSystem::Inst().EndFrame();
    }
  }
  // The statistics are closed before their game goes and are built again for the next one. The
  // second login falls on the same day and must add nothing to a first one that was saved.
  void KillAndLogIn() {
    Stats.reset();
    Kill();
    Count();
    LogIn();
    Await(signedIn->Stats().Refresh());  // answered after all that the login has sent
  }
  void ExpectDays(int days) const {
    EXPECT_EQ(Progression::DailyLoginStreak::CurrentStreak(), days);
    EXPECT_EQ(Find("week_of_lanterns").Count, days);
    // The season's quest ends at three days. On day 5 it still shows 3, and CompletedQuests has
    // gone from 0 to 1 on day 3 and stays there.
    EXPECT_EQ(Find("season_0_DailyLoginStreak").Count, std::min(days, 3));
    EXPECT_EQ(Stats->GetStatValue("CompletedQuests"), days < 3 ? 0 : 1) << "on day " << days;
  }
  engine::Owned<PlayerStatsService> Stats;
};

TEST(LoginOfAKilledGame, FinishesAQuestOnceAndOnItsDay) {
  for (const int frames : {0, 1, 2, 4}) {  // between the login and the kill
    SCOPED_TRACE(frames);
    // A fixture made by hand, with the empty body that the base class demands, gives each number
    // of frames a fresh world within one test.
    struct Player final : LoginsOfAKilledGame {
      void TestBody() override {}
    } player;
    for (int day = 1; day <= 4; ++day) {
      player.LogIn(frames);
      player.KillAndLogIn();
      player.ExpectDays(day);
      player.TurnTo(-1);
    }
  }
}

TEST_F(LoginsOfAKilledGame, WaitForTheBackendInTheirOrder) {
  LogIn();
  // The logins of days 2 and 3 cannot be sent. The kill follows, so they have to survive on the
  // disk and reach the backend from the next game.
  Service().SetOnline(false);
  for (int day = 2; day <= 3; ++day) {
    TurnTo(-1);
    LogIn();
  }
  KillAndLogIn();
  ExpectDays(3);
  Service().SetOnline(false);
  for (int day = 4; day <= 5; ++day) {
    TurnTo(-1);
    LogIn();
  }
  // This time the backend returns for three seconds before the kill. Whatever it has received by
  // then must not be counted again when the next game sends the rest.
  Service().SetOnline(true);
  Game.Run(3);
  KillAndLogIn();
  ExpectDays(5);
}

TEST(MidnightOfAKilledGame, CountsThePaidQuestsOnce) {
  for (const int frames : {0, 1, 2, 4, 8, 60}) {  // between the new day and the kill
    SCOPED_TRACE(frames);
    struct Player final : LoginsOfAKilledGame {
      void TestBody() override {}
    } player;
    player.TakeFirstSteps();
    const std::int64_t before = player.Stats->GetStatValue("QuestClaimed");
    for (int i = 0; i < 2; ++i) {
      const std::string id = player.Record().CurrentDailyQuests[i];
      player.Progress(id, player.Find(id).MaxCount);
    }
    player.TurnTo(-1);
    // The check for a new day runs every 5 s. After these 4.5 s the frames shift the kill little
    // by little through the payment.
    player.Game.Run(4.5);
    player.Game.Frames(frames);
    player.KillAndLogIn();
    // Two finished quests and the one step that they reach make 3 claims. A payment repeated after
    // the kill would give more, a lost one fewer.
    EXPECT_EQ(player.Stats->GetStatValue("QuestClaimed"), before + 3) << "with a step of the day";
  }
}

TEST_F(QuestsOfAKilledGame, CountADayOnceThoughItIsNotRecordedYet) {
  // Both logins fall on the same day, and each kill comes before another frame of the game has
  // run.
  for (int starts = 0; starts < 2; ++starts) {
    Progression::DailyLoginStreak::CheckLogin();
    GameEventSystem::Inst().EndFrame();
    Kill();
  }
  EXPECT_EQ(Find("week_of_lanterns").Count, 1);
}

TEST_F(QuestsOfAKilledGame, FollowAStatisticThatTheKillKeptFromThem) {
  // With the quests closed, nobody hears of the new statistic. After the start they have to
  // compare themselves with its value instead of waiting for a change.
  Quests.reset();
  Await(Services().Resolve<StatsSystem>().Update({{"RunnersOwned", 5}}));
  Restart();
  EXPECT_EQ(Find("family").Count, 5);
}

TEST_F(QuestsOfAKilledGame, LoseNoDayThatIsRecorded) {
  Progression::DailyLoginStreak::CheckLogin();
  // These frames give the day time to be recorded. No login follows the kill, so both counts below
  // can only come from what was saved.
  Game.Frames(3);
  Kill();
  EXPECT_EQ(Progression::DailyLoginStreak::CurrentStreak(), 1);
  EXPECT_EQ(Find("week_of_lanterns").Count, 1);
}

TEST_F(QuestsOfADay, OpenWeekByWeekInASeasonAndCountFromThenOn) {
  TakeFirstSteps();
  const std::int64_t ends = Find("season_1_KillEnemies").Ends;
  auto groups = Quests->Groups(QuestCategory::Season);
  ASSERT_EQ(groups.size(), 4u);
  // 0 stands for a part that is already open. The other three open 21, 14 and 7 days before the
  // end of the season, given here in seconds.
  EXPECT_EQ(groups[0].StartTimeSec, 0);
  EXPECT_EQ(groups[1].StartTimeSec, ends - 1814400);
  EXPECT_EQ(groups[2].StartTimeSec, ends - 1209600);
  EXPECT_EQ(groups[3].StartTimeSec, ends - 604800);
  EXPECT_TRUE(Quests->HasNewContent(QuestCategory::Season));
  Quests->MarkAsSeen(QuestCategory::Season);
  EXPECT_FALSE(Quests->HasNewContent(QuestCategory::Season));
  // This choice comes before the second week opens, so its quest must neither count it now nor
  // catch up on it later.
  Run({{GameEvents::PerkChoiceComplete, 1}});
  Game.Run(1);
  EXPECT_EQ(Find("season_1_ChoosePerk").Count, 0);
  // 1,500,000 s before the end lies between 1,814,400 and 1,209,600: the second part is open and
  // the third is not.
  Turn(ends - 1500000 - Progression::ServerClock::CurrentTime());
  Game.Run(6);
  groups = Quests->Groups(QuestCategory::Season);
  EXPECT_EQ(groups[1].StartTimeSec, 0);
  EXPECT_EQ(groups[2].StartTimeSec, ends - 1209600);
  EXPECT_TRUE(Quests->HasNewContent(QuestCategory::Season)) << "of the second week";
  Run({{GameEvents::PerkChoiceComplete, 1}});
  Game.Run(1);
  EXPECT_EQ(Find("season_1_ChoosePerk").Count, 1);
}

TEST_F(QuestsOfADay, AreCountedEvenWhenTheirNoteFails) {
  TakeFirstSteps();
  Record().CurrentDailyQuests = {"daily_Jump", "daily_RunCompleted"};
  // The quest asks for three runs, so the next one finishes it and sets off the listener that
  // throws. The jump of the same run has to be counted all the same.
  Progress("daily_RunCompleted", 2);
  Quests->OnQuestCompletedEvent.Add([](const Achievement&) { throw std::runtime_error("Test"); });
  EXPECT_NO_THROW(Run({{GameEvents::Jump, 1}}));
  Game.Run(1);
  EXPECT_TRUE(Find("daily_RunCompleted").IsCompleted());
  EXPECT_EQ(Find("daily_Jump").Count, 1);
}

TEST_F(QuestsOfADay, AreCountedOnceByARunAndToldOnce) {
  TakeFirstSteps();
  Record().CurrentDailyQuests = {"daily_Jump", "daily_CollectCoins", "daily_RunCompleted"};
  std::string told;
  Quests->OnQuestCompletedEvent.Add([&](const Achievement& quest) { told += quest.Id + " "; });
  // The coins come as 249 and 1, which make 250, and then 9 more. However they are split, the
  // finished quest may be told only once.
  Run({{GameEvents::Jump, 1},
       {GameEvents::CollectCoins, 249},
       {GameEvents::CollectCoins, 1},
       {GameEvents::CollectCoins, 9}});
  Game.Run(1);
  EXPECT_EQ(told, "daily_CollectCoins ");
  EXPECT_EQ(Find("daily_Jump").Count, 1);
  EXPECT_EQ(Find("daily_RunCompleted").Count, 1);
  EXPECT_EQ(Find("daily_Slide").Count, 0) << "none of today's";
  const auto brought = Quests->BroughtByRun();
  // Further quests may have moved in this run too, so only the first two places are fixed. The
  // order goes by the share of the goal: a finished quest, then 1/3, while 1/40 for the jump comes
  // later.
  ASSERT_GE(brought.size(), 2u);
  EXPECT_EQ(brought[0].Quest.Id, "daily_CollectCoins");
  EXPECT_TRUE(brought[0].Quest.IsCompleted());
  EXPECT_EQ(brought[1].Quest.Id, "daily_RunCompleted") << "one of three is nearer than one of forty";
  Run({{GameEvents::Jump, 1}});
  Game.Run(1);
  EXPECT_EQ(told, "daily_CollectCoins ");
  EXPECT_EQ(Find("daily_Jump").Count, 2);
}

TEST_F(QuestsOfADay, OneRunHasToDoItWhereItSaysSo) {
  Run({{GameEvents::RunDistanceChanged, 700}});
  Run({{GameEvents::RunDistanceChanged, 700}});
  Game.Run(1);
  // Two runs of 700 m do not make one of 1500 m. The other quest adds them up to 1400 and stops at
  // its goal of 1000.
  EXPECT_EQ(Find("bare_hands").Count, 0);
  EXPECT_EQ(Find("first_steps").Count, 1000);
  // The perk is chosen after the distance is reached and does not take the deed back.
  Run({{GameEvents::RunDistanceChanged, 1500}, {GameEvents::PerkChoiceComplete, 1}});
  Game.Run(1);
  EXPECT_TRUE(Find("bare_hands").IsCompleted());
}

engine::Task<bool> IsHeard() { co_return true; }
// Takes the place of the platform's achievements and notes each report as id and percent, such as
// "Hands 100".
struct Platform final : IPlatformAchievements {
  bool IsSignedIn() const override { return true; }
  engine::Task<bool> ReportProgress(std::string id, float percent) override {
    Reports.push_back(engine::Format("{0} {1}", id, percent));
    // ReportProgress is no coroutine itself, so the report is noted at the call, even if nobody
    // awaits the task.
    return IsHeard();
  }
  std::vector<std::string> Reports;
};

TEST_F(QuestsOfADay, DeedsAreToldByThePlatformAlone) {
  std::string told;
  Quests->OnQuestCompletedEvent.Add([&](const Achievement& quest) { told += quest.Id + " "; });
  Run({{GameEvents::CollectCoins, 1}, {GameEvents::RunDistanceChanged, 1000}});
  Platform platform;
  Services().Register<IPlatformAchievements>(&platform);
  // Changes the quest of the world itself, not a copy, because the id in its properties decides
  // under which name the platform hears of it.
  const_cast<Achievement&>(Find("bare_hands")).Properties.emplace_back("first_party_achievement_id", "Hands");
  const auto isToldDuringTheRun = [&] { EXPECT_THAT(platform.Reports, testing::ElementsAre("Hands 100")); };
  // The check is called from within the run, so a report that waited for its end would come too
  // late.
  Run({{GameEvents::RunDistanceChanged, 1500}}, isToldDuringTheRun);
  EXPECT_TRUE(Find("bare_hands").IsCompleted());
  for (const char* const deed : {"first_steps", "bare_hands"})
    EXPECT_THAT(told, testing::Not(testing::HasSubstr(deed)));
  // The platform lives on the stack of this test and must not stay registered beyond it.
  Services().Unregister<IPlatformAchievements>();
}

TEST_F(QuestsOfADay, FirstStepsCountEarlierRuns) {
  // Seven earlier runs are enough to finish the first quest, and the one keystone gives the other
  // a count of 1.
  Await(signedIn->Stats().Update({{"NumberOfRuns", 7}, {"KeystonesUsed", 1}}));
  Game.Run(1);
  EXPECT_TRUE(Find("first_RunCompleted").IsCompleted());
  EXPECT_EQ(Find("first_ChoosePerk").Count, 1);
  Run({{GameEvents::PerkChoiceComplete, 1}});
  Game.Run(1);
  EXPECT_EQ(Find("first_ChoosePerk").Count, 1) << "the statistic brings it, and nobody else";

  // Passes on what is still waiting, so that the listener below does not hear of quests finished
  // before.
  GameEventSystem::Inst().EndFrame();
  float finished = 0;
  GameEventSystem::ListenFor(MetaGameEvents::QuestCompleted, [&](const IGameEventData* data) {
    finished += dynamic_cast<const IGameEventData::IValueProvider&>(*data).ValueChange();
  }).SetOwner(Quests.get());
  GameEventSystem::Report(MetaGameEvents::CharacterUpgraded, 1, 0);
  // The first end of frame passes the upgrade on, the second the finished quest that it may report
  // in turn.
  for (int frame = 0; frame < 2; ++frame) GameEventSystem::Inst().EndFrame();
  Game.Run(1);
  EXPECT_EQ(finished, 1);
  // The event alone does not bring this first step on.
  EXPECT_EQ(Find("first_UpgradeRunner").Count, 0);
}

TEST_F(QuestsOfADay, CountMergedGearInTheSeasonThatAsksForIt) {
  TakeFirstSteps();
  // Two seasons of 28 days and eight days more lead into the second week of the third season,
  // where the quest for merged gear is open.
  Turn((2 * 28 + 8) * services::Day);
  Game.Run(6);
  Await(GearHelper::FetchLatestMergeCosts());
  ASSERT_TRUE(Await(GearHelper::MergeFuseGear(GearHelper::GetMergeCandidates(GearHelper::GetOwnedGear().front()))));
  GameEventSystem::Inst().EndFrame();
  Game.Run(1);
  EXPECT_EQ(Find("bells_1_TotalGearUpgrades").Count, 1);
}

TEST_F(QuestsOfADay, AreReportedWithTheStepThatTheyReach) {
  TakeFirstSteps();
  Record().CurrentCumulativeQuest = "errands_egg";
  const auto recorded = std::make_shared<RecordedAnalytics>();
  Analytics::AnalyticsServiceManager::RegisterService(recorded);
  // Four claimed quests bring the day's steps to 4, and the report puts this number behind the id
  // of the quest.
  for (int i = 0; i < 4; ++i) Progress(Record().CurrentDailyQuests[i], Find(Record().CurrentDailyQuests[i]).MaxCount);
  Await(Quests->Claim(""));
  EXPECT_EQ(recorded->Events["meta_player_progression"]["achievement_id"], "errands_egg_4");
}

struct QuestsOnTheirScreen : QuestsWorld {
  // Registers the services for gifts and the shop before it creates the screen, so that they can
  // be found from its first frame on. The short run at the end lets the rows appear.
  SceneObject& OpenScreen() {
    player->ExposeGlobal();
    Services().Register<Rewards::RewardsProcessor>(Shown.get());
    Services().Register(std::shared_ptr<Shop::ShopService>(
        MakeOwned<Shop::ShopService>(Inventory(), Services().Resolve<StoreSystem>())));
    player->ExposeGlobal();
    SceneObject& canvas = Game.Create("Canvas");
    canvas.Add<engine::Canvas>();
    SceneObject& screen = Instantiate(*assets->Find<SceneObject>("ui/views/daily_quests"), &canvas);
    Game.Run(0.2);
    return screen;
  }
  // Registered as a bare pointer, so the fixture has to keep it for as long as the screen may use
  // it.
  const engine::Owned<Rewards::ShownRewards> Shown = MakeOwned<Rewards::ShownRewards>();
};

TEST_F(QuestsOnTheirScreen, AreTakenOneByOne) {
  TakeFirstSteps();
  const std::string ready = Record().CurrentDailyQuests[3];
  Progress(ready, Find(ready).MaxCount);
  const SceneObject& screen = OpenScreen();
  // Looked up anew at each call, because the rows change their order when a gift is taken.
  const auto rows = [&] { return screen.FindAllInChildren<QuestWidget>(); };
  ASSERT_EQ(rows().size(), 5u);
  ASSERT_EQ(rows()[0]->LinkedAchievement().Id, ready) << "what can be taken comes first";
  const SceneObject& next = *screen.Child("ContinueButton");
  EXPECT_FALSE(next.ActiveItself());
  const std::int64_t coins = Confirmed("coins");
  engine::Button& take = *rows()[0]->Owner().Child("ClaimButton")->Find<engine::Button>();
  take.Click();
  // The second click comes before any answer to the first. The gift of 80 coins must still be paid
  // once.
  take.Click();
  Game.Run(4);
  EXPECT_EQ(Confirmed("coins"), coins + 80);
  // The taken quest has moved from the first row to the last and has lost its button.
  EXPECT_EQ(rows()[4]->LinkedAchievement().Id, ready);
  EXPECT_FALSE(rows()[4]->Owner().Child("ClaimButton")->ActiveItself());
  EXPECT_TRUE(next.ActiveItself());

  // With nothing left to take among the daily quests, the button has to lead to the season, where
  // this quest is ready.
  const std::string later = Quests->Groups(QuestCategory::Season)[0].Quests[0]->Id;
  Progress(later, Find(later).MaxCount);
  Game.Run(1);
  next.Find<engine::Button>()->Click();
  EXPECT_EQ(rows()[0]->LinkedAchievement().Id, later) << "another tab has a reward";
}

TEST_F(QuestsOnTheirScreen, AreAllTakenByQuickTaps) {
  TakeFirstSteps();
  for (int i = 0; i < 3; ++i) Progress(Record().CurrentDailyQuests[i], Find(Record().CurrentDailyQuests[i]).MaxCount);
  const SceneObject& screen = OpenScreen();
  const auto& count = *screen.Child("Page/Sheet/Body/Head/CumulativeQuest/Line/ProgressText")->Find<engine::Label>();
  const std::int64_t coins = Confirmed("coins");
  for (int taps = 1; taps <= 3; ++taps) {
    const auto quests = screen.FindAllInChildren<QuestWidget>();
    // A tapped quest must stop being claimable at once, or the next tap would find the same row
    // again.
    const auto& ready = **std::ranges::find_if(quests, &QuestWidget::CanBeClaimed);
    ready.Owner().Child("ClaimButton")->Find<engine::Button>()->Click();
    EXPECT_EQ(count.Text(), Format("{0}/5", taps)) << "before the backend has answered";
    // Only three frames lie between the taps, so a claim may still be under way when the next one
    // starts.
    Game.Frames(3);
  }
  Game.Run(4);
  EXPECT_EQ(Confirmed("coins"), coins + 3 * 80);
  EXPECT_EQ(count.Text(), "3/5");
}

TEST_F(QuestsOnTheirScreen, OfTheDayStayClosedUntilTheFirstStepsAreTaken) {
  // The first steps are not taken in this test, so the tab has to refuse and leave the list as it
  // was.
  const SceneObject& screen = OpenScreen();
  const std::string first = screen.FindInChildren<QuestWidget>()->LinkedAchievement().Id;
  screen.Child("Page/Sheet/Body/Head/Tabs/Daily")->Find<engine::Button>()->Click();
  Game.Run(0.5);
  EXPECT_TRUE(UI::UI_Tooltip::IsAnyShown()) << "it says why";
  EXPECT_EQ(screen.FindInChildren<QuestWidget>()->LinkedAchievement().Id, first);
}

TEST_F(QuestsOnTheirScreen, CanShowAPictureInPlaceOfTheirRewards) {
  Achievement quest = Find(Record().CurrentDailyQuests[0]);
  // Replaces all properties of the copy, so that only the picture and the id of the gift decide
  // what the widget shows.
  quest.Properties = {{"icon", "icons/star"}, {"reward_id", "valley_chest"}};
  auto& widget = *OpenScreen().FindInChildren<QuestWidget>();
  std::string touched;
  widget.OnRewardClicked.Add([&](const std::string& reward, const SceneObject&) { touched += reward; });
  widget.Setup(quest);
  const auto shown = widget.Owner().FindAllInChildren<Rewards::RewardPreviewElement>();
  ASSERT_EQ(shown.size(), 1u);
  EXPECT_EQ(shown[0]->Owner().Child("Icon")->Find<engine::Image>()->Sprite(), assets->Find<Sprite>("icons/star"));
  // Calls the handler directly. The widget has to pass on the id of the gift, not that of the
  // picture.
  shown[0]->OnClicked(*shown[0]);
  EXPECT_EQ(touched, "valley_chest");
}

TEST_F(QuestsOnTheirScreen, CloseUpSmoothlyWhileATakenOneFliesToTheEnd) {
  TakeFirstSteps();
  const std::string ready = Record().CurrentDailyQuests[3];
  Progress(ready, Find(ready).MaxCount);
  const SceneObject& screen = OpenScreen();
  Game.Run(1);
  // Heights by the id of the quest, since the rows change places. The taken quest is left out, as
  // it is meant to fly past the others.
  const auto places = [&] {
    std::map<std::string, float> heights;
    for (const auto* const quest : screen.FindAllInChildren<QuestWidget>())
      heights[quest->LinkedAchievement().Id] = quest->Owner().Find<engine::RectTransform>()->WorldCentre().y;
    heights.erase(ready);
    return heights;
  };
  const QuestWidget& first = *screen.FindInChildren<QuestWidget>();
  const auto& taken = *first.Owner().Find<engine::RectTransform>();
  const auto corners = taken.WorldCorners();
  const float row = corners[1].y - corners[0].y;
  first.Owner().Child("ClaimButton")->Find<engine::Button>()->Click();
  auto before = places();
  for (int frame = 0; frame < 240; ++frame) {
    Game.Frames(1);
    if (frame == 0) EXPECT_NEAR(taken.WorldCorners()[0].y, corners[0].y, 0.2f * row) << "the flight begins there";
    const auto now = places();
    // A fifth of a row per frame is the limit. A list that closed the gap in a single step would
    // move by a whole row and fail.
    for (const auto& [id, height] : now) ASSERT_LT(std::abs(height - before[id]), 0.2f * row) << id << ", " << frame;
    before = now;
  }
}

TEST_F(QuestsOnTheirScreen, ShowTheFirstPartOfTheSeasonWithAReward) {
  TakeFirstSteps();
  // Day 25 lies in the fourth week, so all four parts are open and the reward waits in the last
  // one.
  Turn(25 * services::Day);
  Game.Run(6);
  Progress("season_3_GainScore", Find("season_3_GainScore").MaxCount);
  const SceneObject& screen = OpenScreen();
  screen.Child("Page/Sheet/Body/Head/Tabs/Season")->Find<engine::Button>()->Click();
  Game.Run(0.5);
  const auto& list = *screen.FindInChildren<engine::ScrollView>();
  // 1 is the top of the list and 0 its end. The tabs share this view, so each change of tab has to
  // set the position anew.
  EXPECT_LT(list.VerticalPosition(), 0.2f) << "the last part lies at the end of the page";
  screen.Child("Page/Sheet/Body/Head/Tabs/PlayerAchievement")->Find<engine::Button>()->Click();
  Game.Run(0.5);
  EXPECT_GT(list.VerticalPosition(), 0.98f) << "the next tab begins at its top";
}

TEST_F(QuestsOnTheirScreen, BringGiftsToTheDaysStepsThatAGoldenButtonTakes) {
  TakeFirstSteps();
  for (int i = 0; i < 2; ++i) {
    const std::string id = Record().CurrentDailyQuests[i];
    Progress(id, Find(id).MaxCount);
    // The two quests are claimed before the screen opens, so the only gift left for the button is
    // that of the first step.
    Await(Quests->Claim(id));
  }
  const SceneObject& screen = OpenScreen();
  const SceneObject& button = *screen.Child("ContinueButton");
  const auto text = [&] { return button.Child("Text")->Find<engine::Label>()->Text(); };
  ASSERT_TRUE(button.ActiveInScene());
  EXPECT_EQ(text(), "Take");
  const std::int64_t gems = Confirmed("gems");
  Game.Run(1);
  button.Find<engine::Button>()->Click();
  Game.Run(4);
  EXPECT_GT(Confirmed("gems"), gems);
  EXPECT_EQ(text(), "Home");
}

// ---- bad luck ----

// After each of these faults the gift of exactly one quest must be in the purse.
struct BadLuck {
  const char* What;
  // Starts with the first steps taken and daily_Jump, a quest of 40 jumps, as the only one of the
  // day. The claim may stay open, because the test moves on to the next day afterwards.
  std::function<void(QuestsWorld&)> Happens;
};

static const BadLuck Table[] = {
    {"midnight during a run",
     [](QuestsWorld& world) {
       world.Progress("daily_Jump", 39);
       world.TurnTo(3);
       world.Run({{GameEvents::Jump, 1}}, [&] {
         // From 3 s before midnight to 7 s after it. The 40th jump belongs to a run that began on
         // the old day.
         world.Turn(10);
         world.Game.Run(6);
       });
     }},
    {"a claim at 23:59:59",
     [](QuestsWorld& world) {
       world.Progress("daily_Jump", 40);
       world.TurnTo(1);
       auto claim = world.Quests->Claim("daily_Jump");
       // Midnight passes between the start of the claim and the wait for its answer.
       world.Turn(2);
       world.Await(std::move(claim));
     }},
    {"a claim that arrives after midnight",
     [](QuestsWorld& world) {
       world.Progress("daily_Jump", 40);
       world.TurnTo(-1);  // midnight has passed, but the game has not checked yet
       world.Await(world.Quests->Claim("daily_Jump"));
     }},
    {"a clock that is wrong by years, forth and back",
     [](QuestsWorld& world) {
       world.Progress("daily_Jump", 40);
       // The check for a new day runs once about ten years ahead and once back in the present. The
       // claim at the end must not add a second gift to one paid in between.
       world.Turn(3650 * services::Day);
       world.Game.Run(6);
       world.Turn(-3650 * services::Day);
       world.Game.Run(6);
       world.Await(world.Quests->Claim("daily_Jump"));
     }},
    {"a run that ends as the day does",
     [](QuestsWorld& world) {
       world.TurnTo(1);
       world.Run(std::vector<std::pair<int, float>>(40, {GameEvents::Jump, 1}));
       world.Turn(2);
     }},
    {"two claims at once",
     [](QuestsWorld& world) {
       world.Progress("daily_Jump", 40);
       auto one = world.Quests->Claim("daily_Jump"), other = world.Quests->Claim("daily_Jump");
       world.Await(std::move(one));
       // The second claim has to succeed with nothing in it, not fail and not pay again.
       EXPECT_TRUE(world.Await(std::move(other)).Currencies.empty());
     }},
    {"a claim refused",
     [](QuestsWorld& world) {
       world.Progress("daily_Jump", 40);
       PlayerWorld::Service().RefuseRequests =
           3;  // fails the claim, the refresh after it, and the claim of yesterday's gifts
       EXPECT_TRUE(world.IsRefused(world.Quests->Claim("daily_Jump")));
       world.Await(world.Quests->Claim("daily_Jump"));
     }},
    {"no answer to a claim",
     [](QuestsWorld& world) {
       world.Progress("daily_Jump", 40);
       PlayerWorld::Service().LoseAnswers = 6;
       auto claim = world.Quests->Claim("daily_Jump");
       // Long enough for the claim to give up. The game cannot know by then whether the gift was
       // booked, and must still end up with exactly one.
       world.Game.Run(20);
       EXPECT_TRUE(claim.Failed());
     }},
    {"a game killed after the run",
     [](QuestsWorld& world) {
       // Without a backend the 40 jumps are known only to this device when the game restarts.
       PlayerWorld::Service().SetOnline(false);
       world.Run(std::vector<std::pair<int, float>>(40, {GameEvents::Jump, 1}));
       world.Restart();
     }},
    {"a run without a backend, until the day after tomorrow",
     [](QuestsWorld& world) {
       PlayerWorld::Service().SetOnline(false);
       world.Run(std::vector<std::pair<int, float>>(40, {GameEvents::Jump, 1}));
       // The day of the run is long over when the backend returns, but its quest has still earned
       // the gift.
       world.Turn(2 * services::Day);
       world.Game.Run(6);
       PlayerWorld::Service().SetOnline(true);
     }},
};

struct BadLuckWithQuests : QuestsWorld, testing::WithParamInterface<BadLuck> {};

TEST_P(BadLuckWithQuests, CostsNoGiftAndBringsNoSecondOne) {
  const auto log = LogWatch::Start();
  TakeFirstSteps();
  // With a single quest in the record, any other change of the purse shows up in the sum below.
  Record().CurrentDailyQuests = {"daily_Jump"};
  const std::int64_t before = Confirmed("coins");
  GetParam().Happens(*this);
  Game.Run(10);
  TurnTo(-1);  // open claims are settled on the next day
  Game.Run(70);
  // 80 coins are the gift of one quest. An unchanged purse means that it was lost, 160 more that
  // it was paid twice.
  EXPECT_EQ(Confirmed("coins"), before + 80);
}
// Names of tests allow no spaces, so the rows go by their index from 0: Row2 is the third entry of
// the table.
INSTANTIATE_TEST_SUITE_P(All, BadLuckWithQuests, testing::ValuesIn(Table),
                         [](const auto& row) { return "Row" + std::to_string(row.index); });

}  // namespace Vantor::Quests
