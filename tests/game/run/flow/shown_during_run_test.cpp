/*
 * Checks what reaches the player before the result comes: notes, the hazard meter, the shaking of
 * the screen and gestures that count as a hold. The tests act on the runner, the options or the
 * input, let some time pass and then look at the objects of the display. The lengths of these
 * waits matter, as much of what is checked lasts only a moment.
 */
#include "engine/ui/label.h"
#include "engine/ui/text/texts.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "game/run/hud/runner_hud_notifications_queue.h"
#include "game/run/hud/runner_pawn_hud.h"
#include "run/flow/whole_run.h"

namespace Vantor {
namespace {

TEST_F(WholeRun, ShowsNotesAgainThatAPerkChoiceHasCovered) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(0.5);
  auto& notes = *View<UI::RunnerPawnHUD>()->Owner().FindInChildren<UI::RunnerHUDNotificationsQueue>();
  notes.ShowNotificationBanner("Look there");
  Game.Run(0.5);
  RunnerGameLifetime::Active()->ShowPerkChoice();
  Game.Run(2);
  ASSERT_TRUE(RunnerGameLifetime::Active()->InPerkChoiceMoment());
  EXPECT_FALSE(notes.PlayingNotificationSequence());
  PressKey(Key::RightArrow);
  PressKey(Key::Enter);
  ASSERT_TRUE(Comes([] { return !RunnerGameLifetime::Active()->InPerkChoiceMoment(); }));
  // Nothing is asked to be shown a second time. The note that was cut short has to come back by
  // itself.
  EXPECT_TRUE(Comes([&] { return notes.PlayingNotificationSequence(); }, 3));
}

TEST_F(WholeRun, ShakesAsMuchAsThePlayerWantsAlsoAfterHeChangedIt) {
  ASSERT_TRUE(HubComes());
  auto& options = Services().Resolve<ISaveDataStorage<SaveSystem::SaveData>>().Data()->OptionsSaveData;
  options.ScreenShakeIntensity = 0.25f;
  // Writing the field tells nobody, so the change has to be announced for the camera to take it
  // over.
  options.NotifyOptionsChanged();
  // The camera is there as soon as the hub is, so no run is needed.
  EXPECT_EQ(RunnerGameLifetime::Active()->RunnerVirtualCamera()->ScreenShakeIntensity(), 0.25f);
}

TEST_F(WholeRun, SaysWhatAFullHazardMeterDoes) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  const auto& notes = *scenes->FindAny<UI::RunnerHUDNotificationsQueue>();
  const SceneObject& banner = *notes.Owner().Child("NotificationBanner");
  const auto isExplained = [&] {
    // Nearly fills the ice meter, then gives the banner 2 seconds to come up with the text for
    // ice.
    Runner().PawnHealth().Meters.at(HazardTypes::Ice).SetCurrentStacks(0.9f);
    return Comes(
        [&] {
          return notes.PlayingNotificationSequence() && banner.ActiveInScene() &&
                 banner.Child("Text")->Find<Label>()->Text() == texts->Find("Run_Ice");
        },
        2);
  };
  EXPECT_TRUE(isExplained());
  Game.Run(1.3);
  // The explanation has been visible for little more than a second by now. Hidden so early it does
  // not count as read, and the next filling of the meter has to bring it again.
  notes.Owner().SetActive(false);  // a perk choice hides the notes
  Game.Run(1);
  notes.Owner().SetActive(true);
  Game.Run(0.5);
  EXPECT_TRUE(isExplained()) << "it went too soon to be read";
}

TEST_F(WholeRun, ShowsForAMomentWhichHazardHasKilledTheRunner) {
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 2;
  ASSERT_TRUE(RunComes());
  Game.Run(1);
  const auto& display = *View<UI::RunnerPawnHUD>();
  const SceneObject& skull = *display.Owner().Child("PoisonMeter/SkullContainer/SkullPoison");
  // Each poll deals one more hit, until the poison has killed the runner.
  ASSERT_TRUE(Comes([&] {
    Runner().TakeDamage(Damage(1, {DamageTags::PoisonTag, DamageTags::DamageOverTime}, "Test"));
    return Runner().Health().IsDead();
  }));
  Game.Run(0.5);
  // Half a second after the death the display is still fully opaque and the skull enlarged, so the
  // player can see the cause.
  EXPECT_EQ(PartOf<CanvasGroup>(display.Owner()).Alpha(), 1);
  EXPECT_TRUE(skull.ActiveInScene());
  EXPECT_GT(skull.LocalScale().x, 1.5f);
}

TEST_F(WholeRun, ShakesTheHazardMeterWhenAMoveCracksTheIce) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(0.5);
  const SceneObject& meter = *scenes->FindByName("PoisonMeter");
  const Vec3 place = meter.LocalPosition();
  const auto away = [&] { return glm::length(meter.LocalPosition() - place); };
  Runner().ActivateIceHazardEffects();
  float furthest = 0;
  for (int move = 0; move < 2; ++move) {
    Runner().AddToActionsToBreakIce(1);
    for (int frame = 0; frame < 20; ++frame) {
      Game.Frames(1);
      // A shaking meter swings back through its place, so a single look could find it at rest. The
      // greatest distance over 20 frames after each move is kept instead.
      furthest = std::max(furthest, away());
    }
  }
  EXPECT_GT(furthest, 3);
  Game.Run(1.2);
  // The meter has to return to its old place, or repeated shaking would shift it bit by bit.
  EXPECT_LT(away(), 0.01f);
}

TEST_F(WholeRun, TellsHowToGetOutOfTheIceUntilOneIsOut) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(0.5);
  const SceneObject& note = *View<UI::RunnerPawnHUD>()->Owner().Child("IceNote");
  EXPECT_FALSE(note.ActiveInScene());
  Runner().ActivateIceHazardEffects();
  // The display gets two frames to follow the state of the runner.
  Game.Frames(2);
  EXPECT_TRUE(note.ActiveInScene());
  EXPECT_EQ(note.Child("Text")->Find<Label>()->Text(), "Keep moving to break the ice!");
  Runner().DeactivateIceHazardEffects();
  Game.Frames(2);
  EXPECT_FALSE(note.ActiveInScene());
}

TEST_F(WholeRun, TakesARestingFingerAndAKeyThatIsHeldInTheAirForAHold) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(0.5);
  int holds = 0;
  GameEventSystem::ListenFor(CoreEvents::BeginHoldGesture, [&](const IGameEventData*) { ++holds; });
  // Only one of the two presses may begin a hold, and it is not the longer one: 0.3 seconds on the
  // ground do not count, 0.2 in the air do.
  Play("0 key w for 0.3\n0.4 key w for 0.2");  // the second press comes in the air
  EXPECT_EQ(holds, 1);
  // A finger that rests on one spot for half a second adds the second hold.
  Play("0 hold 50 40 for 0.5");
  EXPECT_EQ(holds, 2);
}

}  // namespace
}  // namespace Vantor
