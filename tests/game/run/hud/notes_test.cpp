/*
 * Feeds game events and direct requests to the queue of notes shown during a run, then reads which
 * banner is active and what it says. Notes play one after another, and the tests run the game for
 * 4 seconds to let one pass. Ordinary notes wait as long as they must, while those about a hit, a
 * gift or the chaser lapse when they come too late. A lapsed explanation does not count as given,
 * so a later event may bring it again. Reported events are followed by EndFrame, so their effect
 * can be read without running the game.
 */
#include <gtest/gtest.h>

#include <set>

#include "account/signed_in_player.h"
#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/text/texts.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/part_of.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/game_events.h"
#include "game/run/hud/runner_hud_notifications_queue.h"
#include "game/runner/events/elevation_event_provider.h"
#include "game/runner/events/power_collected_event_data.h"
#include "game/runner/spawning/i_chosen_runner.h"
#include "powers/run_with_powers.h"
#include "quests/quests_world.h"

namespace Vantor::UI {
namespace {

using NotesOfQuests = Quests::QuestsWorld;

// Events are registered before the notes wake, and a short run lets the queue start before a test
// reports anything.
RunnerHUDNotificationsQueue& NotesIn(TestGame& game) {
  GameEvents::Register();
  SceneObject& notes = Instantiate(*assets->Find<SceneObject>("ui/widgets/run_notes"), &game.Add<Canvas>().Owner());
  game.Run(0.1);
  return PartOf<RunnerHUDNotificationsQueue>(notes);
}

TEST(RunnerHUDNotificationsQueue, TellsOneThingAfterAnother) {
  TestGame game;
  GameEvents::Register();
  SceneObject& shownNotes =
      Instantiate(*assets->Find<SceneObject>("ui/widgets/run_notes"), &game.Add<Canvas>().Owner());
  auto& notes = *shownNotes.Find<RunnerHUDNotificationsQueue>();
  game.Run(0.1);
  // The gap between distance notes grows with the distance: 500 metres at 1500, but 1000 at 2000.
  EXPECT_EQ(notes.GetDistanceDifferenceFor(1500), 500);
  EXPECT_EQ(notes.GetDistanceDifferenceFor(2000), 1000);

  const auto shown = [&](std::string_view banner) { return notes.Owner().Child(banner)->ActiveItself(); };
  const auto runTo = [&](float metres) {
    GameEventSystem::Report(GameEvents::RunDistanceChanged, 1, metres);
    GameEventSystem::Inst().EndFrame();
  };
  runTo(499);
  EXPECT_FALSE(notes.PlayingNotificationSequence());
  runTo(500);
  // Asked for while the distance banner is playing, so this one has to wait until that has passed.
  notes.ShowNotificationBanner("Look there");
  EXPECT_TRUE(shown("RunDistanceBanner"));
  EXPECT_EQ(notes.Owner().Child("RunDistanceBanner")->Child("Text")->Find<Label>()->Text(), "500m");
  EXPECT_FALSE(shown("NotificationBanner"));
  game.Run(4);
  EXPECT_TRUE(shown("NotificationBanner"));
  EXPECT_FALSE(shown("RunDistanceBanner"));
  game.Run(4);
  EXPECT_FALSE(notes.PlayingNotificationSequence());

  notes.ShowGoalProgress("Jump 40 times", 0.75f);
  EXPECT_TRUE(shown("GoalWidget"));
  EXPECT_EQ(notes.Owner().Child("GoalWidget/GoalProgress/Fill")->Find<Image>()->FillAmount(), 0.75f);
  notes.ShowQuestCompleted("Slide 10 times", nullptr);
  game.Run(4);
  EXPECT_TRUE(shown("QuestBanner"));
  EXPECT_FALSE(shown("GoalWidget"));
  game.Run(4);

  // Waking again must not leave two listeners: one egg would then queue two notes, and the second
  // would still be playing after 4 seconds.
  notes.Owner().SetActive(false);  // a perk choice hides the notes
  notes.Owner().SetActive(true);
  GameEventSystem::Report(GameEvents::PetEggCollected);
  GameEventSystem::Inst().EndFrame();
  EXPECT_TRUE(notes.PlayingNotificationSequence());
  game.Run(4);
  EXPECT_FALSE(notes.PlayingNotificationSequence()) << "the egg is told of twice";

  const auto takeGift = [](int power) {
    GameEventSystem::Report(GameEvents::CollectPowerUp, PowerCollectedEventData(power, "Power"));
    GameEventSystem::Inst().EndFrame();
  };
  constexpr int Magnet = 5, Kite = 29;
  takeGift(Magnet);
  EXPECT_FALSE(notes.PlayingNotificationSequence()) << "coins fly to the runner: that needs no words";
  takeGift(Kite);
  EXPECT_TRUE(notes.PlayingNotificationSequence());
  EXPECT_EQ(notes.Owner().Child("NotificationBanner")->Child("Text")->Find<Label>()->Text(),
            "Kite: you fall slowly and jump far");
  game.Run(4);
  takeGift(Kite);
  EXPECT_FALSE(notes.PlayingNotificationSequence()) << "the kite is explained twice";
}

// The level is the one reached after the change, so callers must keep the two in step: from 2, a
// change of -2 goes with level 0.
void SetDanger(float change, float level) {
  GameEventSystem::Report(GameEvents::DangerLevelChanged, change, level);
  GameEventSystem::Inst().EndFrame();
}

// An empty string means that nothing is playing. A "?" means that some other banner is, so a wrong
// banner cannot pass for silence.
std::string Read(const RunnerHUDNotificationsQueue& notes) {
  if (!notes.PlayingNotificationSequence()) return "";
  for (const char* banner : {"DangerBanner", "NotificationBanner"}) {
    const SceneObject& note = *notes.Owner().Child(banner);
    if (note.ActiveItself()) return note.Child("Text")->Find<Label>()->Text();
  }
  return "?";
}

TEST(RunnerHUDNotificationsQueue, ExplainsTheCoinMeterOnceAndOnlyRightAtAHit) {
  RunWithPowers run;
  auto& notes = *Instantiate(*assets->Find<SceneObject>("ui/widgets/run_notes"), &run.World.game.Add<Canvas>().Owner())
                     .Find<RunnerHUDNotificationsQueue>();
  run.World.Step(Seconds{0.1});
  const auto isHit = [&] { run.Meter->SetFillAmountToEmpty(true); };
  isHit();
  // The danger note takes the screen right after the hit, so the one about the meter has to wait
  // and lapses.
  SetDanger(1, 1);
  EXPECT_EQ(Read(notes), texts->Find("Run_Danger"));
  run.World.Step(Seconds{4});
  EXPECT_EQ(Read(notes), "") << "too late to be about the hit";
  notes.ShowNotificationBanner("Look there");
  isHit();
  run.World.Step(Seconds{4});
  EXPECT_EQ(Read(notes), "") << "too late to be about the hit";
  // Neither lapsed note counted as an explanation, so this hit, with nothing else playing, still
  // brings it. Once it has been shown, the next hit stays silent.
  isHit();
  EXPECT_EQ(Read(notes), texts->Find("Run_KeystoneDims"));
  run.World.Step(Seconds{4});
  isHit();
  EXPECT_EQ(Read(notes), "") << "explained twice";
}

TEST(RunnerHUDNotificationsQueue, NamesTheChaserBeforeAllElseThenHisRageAndItsEnd) {
  TestGame game;
  auto& notes = NotesIn(game);
  const auto read = [&] { return Read(notes); };
  notes.ShowNotificationBanner("Look there");
  // Reported without its own EndFrame, so the lost heart and the danger set next arrive in the
  // same frame.
  GameEventSystem::Report(GameEvents::HeartsLost, {1});
  SetDanger(1, 1);
  // The danger note comes first although "Look there" was asked for earlier; that one is kept and
  // follows.
  EXPECT_EQ(read(), texts->Find("Run_Danger"));
  game.Run(4);
  EXPECT_EQ(read(), "Look there") << "it waits its turn";
  game.Run(4);

  SetDanger(1, 2);
  EXPECT_EQ(read(), texts->Find("Run_DangerGrows"));
  game.Run(4);
  // Falls to 1 and rises to 2 again, which must not explain the rage a second time.
  SetDanger(-1, 1);
  SetDanger(1, 2);
  EXPECT_EQ(read(), "") << "rage is explained twice";
  SetDanger(-2, 0);
  EXPECT_EQ(read(), texts->Find("Run_Safe"));
  game.Run(4);
  GameEventSystem::Report(GameEvents::HeartsLost, {1});
  SetDanger(1, 1);
  EXPECT_EQ(read(), "") << "the chaser is named twice";
  SetDanger(-1, 0);
  game.Run(4);
  // This time no heart is lost with his coming, so he is announced again even though he was named
  // before.
  SetDanger(1, 1);
  EXPECT_EQ(read(), texts->Find("Run_Danger")) << "he comes without a hit and without a word";
}

TEST(RunnerHUDNotificationsQueue, SpeaksOfTheChasersRageOnlyWhileHeIsThere) {
  TestGame game;
  auto& notes = NotesIn(game);
  SetDanger(1, 1);
  SetDanger(1, 2);
  EXPECT_EQ(Read(notes), texts->Find("Run_Danger")) << "his rage waits its turn";
  notes.ShowNotificationBanner("Look there");
  // His leaving takes away both the note that names him and the waiting one about his rage, so
  // "Look there" moves up at once. The news that he is gone would come 4 seconds late and is
  // dropped.
  SetDanger(-2, 0);
  EXPECT_EQ(Read(notes), "Look there");
  game.Run(4);
  EXPECT_EQ(Read(notes), "") << "he gave up seconds ago";
}

// As while the player chooses a perk.
void HideFor(float seconds, TestGame& game, const RunnerHUDNotificationsQueue& notes) {
  notes.Owner().SetActive(false);
  // The game runs on while the notes are inactive, so whatever they hold grows old.
  game.Run(seconds);
  notes.Owner().SetActive(true);
  game.Run(0.1);
}

TEST(RunnerHUDNotificationsQueue, NamesTheChaserAtHisNextMoveIfItWasTooLateBefore) {
  TestGame game;
  auto& notes = NotesIn(game);
  // He arrives at level 2 at once, but the note that names him lapses while the notes are hidden.
  SetDanger(2, 2);
  game.Run(0.5);
  HideFor(4, game, notes);
  EXPECT_EQ(Read(notes), "");
  SetDanger(-1, 1);
  EXPECT_EQ(Read(notes), "") << "he tires";
  // A fall in danger said nothing; the next rise names him. Though the level is 2, his name comes
  // before any word of his rage.
  SetDanger(1, 2);
  EXPECT_EQ(Read(notes), texts->Find("Run_Danger"));
  game.Run(0.1);
  // His note was up for only 0.1 seconds, which does not count as read, so his next coming names
  // him again.
  SetDanger(-2, 0);
  game.Run(4);
  SetDanger(1, 1);
  EXPECT_EQ(Read(notes), texts->Find("Run_Danger")) << "he was gone before it was read";
  // After 2.1 seconds the name counts as read. The rage that follows is over before its note can
  // show, so it is still unexplained when he returns at level 2.
  game.Run(2.1);
  SetDanger(1, 2);
  SetDanger(-2, 0);
  game.Run(4);
  SetDanger(2, 2);
  EXPECT_EQ(Read(notes), texts->Find("Run_DangerGrows")) << "so was he when he raged";
}

TEST(RunnerHUDNotificationsQueue, ExplainsAGiftAtTheNextOneIfItWasTooLateBefore) {
  TestGame game;
  auto& notes = NotesIn(game);
  const auto takeKite = [] {
    GameEventSystem::Report(GameEvents::CollectPowerUp, PowerCollectedEventData(29, "Power"));
    GameEventSystem::Inst().EndFrame();
  };
  takeKite();
  // The kite's note lapses during these 5 seconds and is not marked as given, so the second kite
  // explains itself. Had the first note been shown, the second gift would be silent.
  HideFor(5, game, notes);
  EXPECT_EQ(Read(notes), "");
  takeKite();
  EXPECT_EQ(Read(notes), "Kite: you fall slowly and jump far");
}

TEST(RunnerHUDNotificationsQueue, DoesNotSayThatTheChaserGivesUpWhenHeComesBack) {
  TestGame game;
  auto& notes = NotesIn(game);
  SetDanger(1, 1);
  game.Run(4);
  SetDanger(-1, 0);
  EXPECT_EQ(Read(notes), texts->Find("Run_Safe"));
  game.Run(0.5);
  // He returns while the note about his giving up is on screen, and that note must go at once. The
  // check leaves open what is shown in its place.
  SetDanger(1, 1);
  game.Run(0.1);
  EXPECT_NE(Read(notes), texts->Find("Run_Safe"));
}

TEST(RunnerHUDNotificationsQueue, TellsAllInItsOrderHoweverLateThatIs) {
  TestGame game;
  SignedInPlayer player{game};
  auto& records = game.Add<CustomMetaData::CustomMetaDataSystem>("Records");
  player.Await(records.GrantCustomMetaDataItems(true));
  player.Await(records.SyncCustomMetaData(true));
  // A score of 1000 has to be on record before the notes are made, so that the 1000 reported below
  // reaches it and brings the high score banner.
  records.SetInt(records.HIGH_SCORE_KEY, 1000);
  auto& notes = NotesIn(game);
  notes.ShowNotificationBanner("Look there");
  GameEventSystem::Report(GameEvents::RunDistanceChanged, 1, 500);
  GameEventSystem::Report(CoreEvents::GainScore, 1, 1000);
  GameEventSystem::Inst().EndFrame();
  notes.ShowGoalProgress("Jump 40 times", 0.75f);
  // The order is that of the requests. The last of the four is due only after 12 seconds and must
  // still be shown, since none of these notes lapse.
  for (const char* const banner : {"NotificationBanner", "RunDistanceBanner", "HighScoreBanner", "GoalWidget"}) {
    EXPECT_TRUE(notes.PlayingNotificationSequence() && notes.Owner().Child(banner)->ActiveItself()) << banner;
    game.Run(4);
  }
  EXPECT_FALSE(notes.PlayingNotificationSequence());
}

TEST(RunnerHUDNotificationsQueue, CountsHalfOfEachHeightInStepsOfTen) {
  TestGame game;
  auto& notes = NotesIn(game);
  const struct {
    float Height;
    const char* Note;
  } cases[] = {{19.9f, ""}, {20, "10m"}, {0, "0m"}, {-45, "-20m"}};
  // The cases build on each other. Half of 19.9 is below 10, so nothing is told; 20 gives 10m; the
  // return to 0 is a change and is told as 0m. Half of -45 is -22.5, which is cut towards zero to
  // -20m.
  for (const auto& c : cases) {
    ElevationEventArgs now;
    now.CurrentElevation = c.Height;
    GameEventSystem::Report(GameEvents::ElevationChanged, now);
    GameEventSystem::Inst().EndFrame();
    const auto& text = *notes.Owner().Child("ElevationBanner/Text")->Find<Label>();
    // The text is compared only while a note plays; otherwise the case counts as silent, whatever
    // the label holds.
    EXPECT_EQ(notes.PlayingNotificationSequence() ? text.Text() : "", c.Note) << c.Height;
    game.Run(4);
  }
}

TEST_F(NotesOfQuests, FitIntoNarrowWindowsInEachSeason) {
  SceneObject& screen = Game.Add<Canvas>().Owner();
  std::set<std::string> seen;
  for (int season = 0; season < 6; ++season) {
    for (const Quests::Achievement& quest : Goals().All()) {
      // Quests that return in a later season are measured once, because inserting a known id
      // reports false.
      if (!Quests::HasCriteria(quest) || !seen.insert(quest.Id).second) continue;
      SceneObject& notes = Instantiate(*assets->Find<SceneObject>("ui/widgets/run_notes"), &screen);
      const std::string sentence = Quests::GetDescription(quest);
      PartOf<RunnerHUDNotificationsQueue>(notes).ShowQuestCompleted(sentence, {});
      Game.Run(0.1);
      // Long sentences are the risk here: the banner's left edge must stay right of the screen's
      // edge at 0.
      EXPECT_GT(PartOf<RectTransform>(*notes.Child("QuestBanner")).WorldCorners()[0].x, 0) << sentence;
      // Removed before the next quest, so each sentence is measured on fresh notes.
      Destroy(&notes);
    }
    Turn(28 * services::Day);
    Game.Run(6);
  }
  // Without this, a list that yields no quests would pass, as nothing would have been measured.
  EXPECT_TRUE(seen.contains("stars_0_GainScore"));
}

// A runner who avoids damage at 100 percent, so the hits in the test below do no harm and chance
// plays no part.
struct Nimble final : IChosenRunner {
  std::string Id() const override { return "test"; }
  Ref<SceneObject> BodyTemplate() const override { return nullptr; }
  std::vector<std::shared_ptr<Power>> StartingPowers() const override { return {}; }
  int AvoidDamagePercentage() const override { return 100; }
};

TEST(RunnerHUDNotificationsQueue, TellsRightAtAHitWhyItDidNoHarmOrNotAtAll) {
  RunWithPowers run;
  ReplaceService<IChosenRunner>(std::make_shared<Nimble>());
  auto& notes = *Instantiate(*assets->Find<SceneObject>("ui/widgets/run_notes"), &run.World.game.Add<Canvas>().Owner())
                     .Find<RunnerHUDNotificationsQueue>();
  run.World.Step(Seconds{0.5});
  const auto isHit = [&] {
    run.Runner().TakeDamage(Damage(1, {DamageTags::ObstacleTag}, "Test"));
    run.World.Frames(1);
  };
  isHit();
  EXPECT_EQ(Read(notes), "Nimble took that hit");
  run.World.Step(Seconds{4});
  // The same avoided hit now has to wait behind another note. After 4 seconds its reason is stale,
  // so nothing may follow.
  notes.ShowNotificationBanner("Look there");
  isHit();
  run.World.Step(Seconds{4});
  EXPECT_EQ(Read(notes), "") << "too late to be about the hit";
}

}  // namespace
}  // namespace Vantor::UI
