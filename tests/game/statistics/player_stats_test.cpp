/*
 * Tests how runs and account events become player statistics, and how those reach the backend, the
 * records and analytics. A test takes trackers from the service, fills in their values and hands
 * them back, and the service works out the new totals from the definitions in the flags. The
 * fixture signs a player in and awaits each step, so a test starts with definitions and records in
 * place.
 */
#include <gtest/gtest.h>

#include "account/signed_in_player.h"
#include "engine/data/json_text.h"
#include "engine/storage/files.h"
#include "engine/storage/replaced_assets.h"
#include "engine/text/format.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/analytics/analytics_event.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/criteria/criteria_system.h"
#include "game/statistics/player_stats_service.h"
#include "services/backend/nakama_system.h"
#include "services/backend/outbox.h"
#include "services/live/satori_system.h"

namespace Vantor {

using CustomMetaData::CustomMetaDataSystem;
using enum Criteria::CriteriaTrigger;

struct PlayerStats : testing::Test {
  // The order matters: the records are loaded and the definitions fetched before Initialize, which
  // builds on both.
  PlayerStats() {
    Player.Await(Records.GrantCustomMetaDataItems(true));
    Player.Await(Records.SyncCustomMetaData(true));
    Player.Await(Services().Resolve<SatoriSystem>().FetchFlags({"RavAdod-StatDefinitions"}));
    Player.Await(Stats->Initialize());
  }
  // Plays one run as the service sees it: the score, the metres and one completed run.
  void Run(double score, double metres) {
    auto trackers = Stats->GetRunValueTrackers();
    for (const auto& tracker : trackers) {
      if (tracker->Criteria == GainScore) tracker->UpdateRunValue(score);
      // Distance trackers with a filter count only under their own condition, so they are left
      // alone here.
      if (tracker->Criteria == RunDistance && tracker->Filter == Criteria::CriteriaFilter::None)
        tracker->UpdateRunValue(metres);
      if (tracker->Criteria == RunCompleted) tracker->UpdateRunValue(1);
    }
    Player.Await(Stats->OnRunTrackersUpdated(trackers));
  }
  void Happens(Criteria::CriteriaTrigger trigger, std::int64_t change, std::int64_t total) {
    auto trackers = Stats->GetStaticTrackersForCriteria(trigger);
    // The trackers are shared pointers, so the values set here are the ones the service reads.
    for (const auto& tracker : trackers) tracker->ValueChange = change, tracker->TotalValue = total;
    Player.Await(Stats->OnStaticTrackersUpdate(trackers));
  }

  // Members are built in this order and destroyed in reverse: the player needs the game, and the
  // service must go before the records and the game.
  TestGame Game;
  SignedInPlayer Player{Game};
  CustomMetaDataSystem& Records = Game.Add<CustomMetaDataSystem>("Records");
  Owned<PlayerStatsService> Stats = MakeOwned<PlayerStatsService>();
};

TEST_F(PlayerStats, ARunAddsToTheTotalsAndBeatsOnlyWorseRuns) {
  Run(1000, 250.9);
  Run(700, 100);
  EXPECT_EQ(Stats->GetStatValue("Highscore"), 1000);
  // Fractions are dropped: 250.9 and 100 metres make 350 in total and 250 as the longest run. The
  // second score of 700 leaves the best at 1000.
  EXPECT_EQ(Stats->GetStatValue("MetresRun"), 350);
  EXPECT_EQ(Stats->GetStatValue("LongestRun"), 250);
  EXPECT_EQ(Stats->GetStatValue("NumberOfRuns"), 2);
  // A defined statistic without progress gives 0 and not the default passed in. Only an unknown
  // name gives the default.
  EXPECT_EQ(Stats->GetStatValue("GuardsToppled", 5), 0);
  EXPECT_EQ(Stats->GetStatValue("Nonsense", 5), 5);
  // The best score is kept in the records as well, and both must agree.
  EXPECT_EQ(Records.GetInt(CustomMetaDataSystem::HIGH_SCORE_KEY), 1000);
}

TEST_F(PlayerStats, ADefinitionOfTheWrongKindCostsNoOther) {
  const std::size_t all = Stats->PlayerStatsDefinitions().size();
  std::string flags = *engine::ReadAsset("services/flags.json");
  const std::string_view first = R"("single_run": true, "order": 1,)";
  // If the text were missing, find would return npos and the replace below would throw, so the
  // test stops here first.
  ASSERT_NE(flags.find(first), std::string::npos);
  flags.replace(flags.find(first), first.size(), R"("single_run": true, "order": "last",)");
  Game.Restart();
  // The changed flags are put in place after the restart and before FetchFlags reads them. The new
  // game needs its own player, records and service, as the fixture's belong to the one before.
  engine::ReplaceAsset("services/flags.json", flags);
  const SignedInPlayer next(Game);
  Game.Add<CustomMetaDataSystem>("Records");
  next.Await(Services().Resolve<SatoriSystem>().FetchFlags({"RavAdod-StatDefinitions"}));
  const auto stats = MakeOwned<PlayerStatsService>();
  next.Await(stats->Initialize());
  // Only the definition whose order is a text instead of a number is dropped.
  EXPECT_EQ(stats->PlayerStatsDefinitions().size(), all - 1);
}

TEST(PlayerStatDefinition, HasItsGroupHoweverThatIsWritten) {
  using enum PlayerStatGroup;
  // Names match regardless of case and surrounding blanks, and 5 works as a number or as text.
  // Null and blank mean None, while a number or name without a group gives Unknown.
  const std::pair<const char*, PlayerStatGroup> cases[] = {{R"(" singlerunstat ")", SingleRunStat},
                                                           {"5", SingleRunStat},
                                                           {R"("5")", SingleRunStat},
                                                           {"null", None},
                                                           {R"(" ")", None},
                                                           {"99", Unknown},
                                                           {R"("Fishing")", Unknown}};
  for (const auto& [group, is] : cases) {
    const auto definition = engine::FromJson<PlayerStatDefinition>(Format(R"({"id": "A", "group": {0} })", group));
    EXPECT_EQ(definition.Group, is) << group;
  }
}

TEST_F(PlayerStats, AnEventOfTheAccountSetsItsTotalOrAddsItsChange) {
  // The cases build on each other. A total of 3 sets 3, and sending it again leaves 3. Without a
  // total the change is added, so 3 and 2 make 5, and a change of 0 keeps 5. A total of 4 then
  // sets 4, although that is lower.
  const struct { std::int64_t Change, Total, Now; } cases[] = {{1, 3, 3}, {1, 3, 3}, {2, 0, 5}, {0, 0, 5}, {1, 4, 4}};
  for (const auto& [change, total, now] : cases) {
    Happens(UnlockRunner, change, total);
    EXPECT_EQ(Stats->GetStatValue("RunnersOwned"), now) << change << " " << total;
  }
}

TEST_F(PlayerStats, ATotalIsSentOnceUntilTheBackendAnswers) {
  // Offline, the first request stays in the outbox, where it can be counted.
  services::LocalService::Running()->SetOnline(false);
  auto trackers = Stats->GetStaticTrackersForCriteria(UnlockPet);
  for (const auto& tracker : trackers) tracker->TotalValue = 3;
  // Neither task is awaited, so the second call comes while the first is still under way. It must
  // see that the total of 3 is already on its way and send nothing.
  const Task<> first = Stats->OnStaticTrackersUpdate(trackers), again = Stats->OnStaticTrackersUpdate(trackers);
  int sent = 0;
  Services().Resolve<NakamaSystem>().Outbox().EachWaiting("updateStats", [&sent](const auto&) { ++sent; });
  EXPECT_EQ(sent, 1);
}

TEST_F(PlayerStats, ABestScoreThatNeverReachedTheBackendIsNotLost) {
  Run(1000, 0);
  // The record now stands above the statistic, as if a run's score had been saved here but never
  // sent.
  Records.SetInt(CustomMetaDataSystem::HIGH_SCORE_KEY, 2000);
  // Initializing again compares the two and raises the statistic from 1000 to 2000, without
  // lowering the record.
  Player.Await(Stats->Initialize());
  EXPECT_EQ(Stats->GetStatValue("Highscore"), 2000);
  EXPECT_EQ(Records.GetInt(CustomMetaDataSystem::HIGH_SCORE_KEY), 2000);
  // The corrected score is sent without being awaited, so it needs a moment before the public
  // statistics show it.
  Game.Run(0.2);
  EXPECT_EQ(*Lookup(Player.Stats().PublicStats(), "Highscore"), 2000);
}

TEST_F(PlayerStats, AnalyticsHearOfSpentCoinsOnlyWhenTheyChange) {
  struct Properties final : Analytics::IAnalyticsService {
    void SetUserProperty(std::string_view name, std::string_view value) override {
      // Appends instead of overwriting, so that a property reported twice would show up twice.
      All += std::string(name) + "=" + std::string(value) + " ";
    }
    void LogEvent(const Analytics::AnalyticsEvent&) override {}
    std::string All;
  };
  const auto properties = std::make_shared<Properties>();
  Analytics::AnalyticsServiceManager::RegisterService(properties);
  Player.Await(Player.Stats().Update({{"TotalCoinsSpent", 40}, {"Highscore", 7}}));
  // The same 40 again is no change, so nothing is reported. The high score in the first update is
  // not passed on either.
  Player.Await(Player.Stats().Update({{"TotalCoinsSpent", 40}}));
  EXPECT_EQ(properties->All, "TotalCoinsSpent=40 ");
}

}  // namespace Vantor
