/*
 * Takes whole runs through pauses and checks when the clock stops, which view gets the keys and
 * when the run goes on. A pause comes from a key, from the HUD or from a covered window; leaving
 * the menu starts a countdown in which the time scale stays 0, so a scale of 1 is the sign that
 * the run goes on. Some tests ask for a pause right next to a fall, a video or a perk choice, and
 * there the order of the calls is what is tested.
 */
#include "ads/test_videos.h"
#include "engine/objects/world.h"
#include "framework/effects/time_scale_manager.h"
#include "game/perks/choice/perk_choice_ui_controller.h"
#include "game/run/hud/runner_pawn_hud.h"
#include "game/run/popups/head_start_booster_popup.h"
#include "game/runner/hearts/runner_health_display.h"
#include "run/flow/whole_run.h"

namespace Vantor {
namespace {

TEST_F(WholeRun, PausesAndShowsThePerksOfTheRunner) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  // Two perks, for the two icons that the menu is expected to list.
  for (const char* name : {"Power_Perk_OakShield", "Power_Perk_Magnet"}) {
    Runner().ActivePowers()->ActivatePower(Power::CreateFrom(*PowersTable::Current()->GetEntryByName(name)));
  }
  Game.Run(1.5);  // the hearts have been shown
  Play("0 key p");
  const auto hasFocus = [](UI::ViewId id) { return Service<UI::UIManager>().GetViewIdWithFocus() == id; };
  ASSERT_TRUE(Comes([&] { return hasFocus(UI::ViewId::PauseMenu); }));
  const UI::PauseMenu& menu = *View<UI::PauseMenu>();
  EXPECT_EQ(menu.Owner().Child("PausePanel/ActivePerks/List/Window/Icons")->ChildCount(), 2);
  const auto& display = PartOf<CanvasGroup>(View<UI::RunnerPawnHUD>()->Owner());
  Game.Run(0.3);
  EXPECT_EQ(display.Alpha(), 0) << "the menu has the same figures";
  Press(menu, "PausePanel/Others/SettingsButton");
  ASSERT_TRUE(Comes([&] { return hasFocus(UI::ViewId::Options); }));
  Game.Run(0.5);
  Play("0 key escape");
  ASSERT_TRUE(Comes([&] { return hasFocus(UI::ViewId::PauseMenu); }));
  // Escape has closed the options only; the run must still stand still behind the menu.
  EXPECT_EQ(Time::Scale(), 0);
  EXPECT_EQ(display.Alpha(), 0);
  Press(menu, "PausePanel/ResumeButton");
  Game.Run(1);
  EXPECT_EQ(display.Alpha(), 1) << "the countdown leaves time to look at the score";
  Play("0 key p");
  // Long enough for a countdown that was not stopped to reach its end and set the scale to 1.
  Game.Run(4);
  EXPECT_EQ(Time::Scale(), 0) << "the key stops the countdown, too";
  EXPECT_EQ(display.Alpha(), 0);
  Press(menu, "PausePanel/ResumeButton");
  EXPECT_TRUE(Comes([] { return Time::Scale() == 1; }));
  Game.Run(0.2);
  // The first showing of the hearts was over before the pause, so hearts seen here have been shown
  // anew.
  EXPECT_EQ(Runner().Owner().FindInChildren<RunnerHealthDisplay>()->HeartsVisible(), 3);
}

// The preview is up before the key is pressed, so P has to reach the run and Enter the menu in
// spite of it. The preview must then go away by itself.
TEST_F(WholeRun, AnswersKeysWhileGiftsAreAnnounced) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(1.5);
  auto& views = Service<UI::UIManager>();
  views.LoadView(UI::ViewId::PerkPreview);
  Game.Run(0.5);
  PressKey(Key::P);
  ASSERT_TRUE(Comes([] { return View<UI::PauseMenu>() != nullptr; }));
  Game.Run(0.5);
  PressKey(Key::Enter);
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }, 5));
  EXPECT_TRUE(Comes([&] { return !views.GetView(UI::ViewId::PerkPreview); }, 5));
  Game.Run(0.5);
  // With the menu and the preview gone, the HUD has to be first in line for the keys again.
  EXPECT_EQ(menuFocus->First(), View<UI::RunnerPawnHUD>());
}

TEST_F(WholeRun, TakesATapOnPauseForNoTapOnTheRoad) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  const int whistle = PowersTable::Current()->GetEntryByName("SubPower_Whistle")->ID;
  Runner().ActivePowers()->ActivatePower(
      Power::CreateFrom(*PowersTable::Current()->GetEntryByName("Power_Perk_TinWhistle")));
  Game.Run(1.5);
  Tap(*View<UI::RunnerPawnHUD>()->Owner().Child("PauseButton"));
  ASSERT_TRUE(Comes([] { return View<UI::PauseMenu>() != nullptr; }));
  EXPECT_FALSE(Runner().ActivePowers()->GetActivePowerByID(whistle));
  Press(*View<UI::PauseMenu>(), "PausePanel/ResumeButton");
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  // The counterpart to the tap on the button: it proves that the perk was ready, and that the
  // whistle was missing before only because the tap had hit the button.
  Tap(engine::ui->ScreenSize() / 2.f);
  EXPECT_TRUE(Comes([&] { return Runner().ActivePowers()->GetActivePowerByID(whistle) != nullptr; }, 1));
}

// A run with the offer of a video on screen. Watch and Pause do not wait for their effect, so a
// test can call them back to back in either order.
struct RunWithOffer : WholeRun {
  bool OfferComes() {
    if (!HubComes()) return false;
    // Has to be set before the run begins, since the popup is awaited as soon as the run is there.
    VNTPlayerData::Instance()->TotalRuns = 3;
    if (!RunComes() || !Comes([] { return View<UI::HeadStartBoosterPopup>() != nullptr; })) return false;
    Game.Run(1);
    return true;
  }
  void Watch() { Press(*View<UI::HeadStartBoosterPopup>(), "Offer/ShowAdButton"); }
  void Pause() { View<UI::RunnerPawnHUD>()->GamePaused(); }
};

TEST_F(RunWithOffer, StartsNoVideoInTheFrameOfAPause) {
  ASSERT_TRUE(OfferComes());
  // The first round pauses and then asks for the video, the second the other way round. The offer
  // must outlive the first round, or the second would have no button to press.
  for (const bool pausesFirst : {true, false}) {
    if (pausesFirst) Pause();
    Watch();
    if (!pausesFirst) Pause();
    ASSERT_TRUE(Comes([] { return View<UI::PauseMenu>() && View<UI::PauseMenu>()->Shown(); }));
    Press(*View<UI::PauseMenu>(), "PausePanel/ResumeButton");
    ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
    EXPECT_TRUE(View<UI::HeadStartBoosterPopup>()) << "the video can still be watched";
    Game.Run(0.2);
  }
}

TEST_F(RunWithOffer, StartsNoVideoInTheFrameOfADeadlyHit) {
  ASSERT_TRUE(OfferComes());
  Watch();
  Fall();
  Game.Run(0.5);
  // The clock must not be left paused for a video when the runner has fallen; the question whether
  // to get up has to come instead.
  EXPECT_FALSE(Service<ITimeScaleManager>().IsPaused());
  EXPECT_TRUE(Comes(&AsksWhetherToGetUp));
}

TEST_F(WholeRun, ShowsNoPauseMenuAfterADeadlyHitInTheSameFrame) {
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 2;
  ASSERT_TRUE(RunComes());
  Game.Run(2);
  // The pause is asked for first and the hit follows with no frame between them, yet the hit must
  // win.
  View<UI::RunnerPawnHUD>()->GamePaused();
  Fall();
  ASSERT_TRUE(Comes(&AsksWhetherToGetUp));
  EXPECT_FALSE(View<UI::PauseMenu>());
}

// Getting up starts a countdown, the first P stops it with the menu, and the second P leaves the
// menu, which counts anew. Two sequences at the end would mean that the first had gone on beside
// the second.
TEST_F(WholeRun, CountsOnlyOnceWhenPausedRightAfterGettingUp) {
  ASSERT_TRUE(OfferToGetUpComes());
  Press(*View<UI::SaveMePopup>(), "PopupRoot/ReviveButton");
  Game.Run(1);
  PressKey(Key::P);
  Game.Run(1);
  PressKey(Key::P);
  Game.Run(0.2);
  EXPECT_EQ(scenes->FindAll<UI::UICountdownSequence>().size(), 1);
  EXPECT_TRUE(Comes([] { return Time::Scale() == 1; }, 4));
}

TEST_F(WholeRun, CountsDownAfterTheVideoForAllPerks) {
  ASSERT_TRUE(HubComes());
  TestVideos& videos = TestVideos::Provide(Game, {{"RV_PickEmAll", {{"minimumRuns", "0"}, {"limit", "1"}}}});
  ASSERT_TRUE(RunComes());
  Game.Run(1);
  IRunnerGameLifetime::ShowPerkChoicePopup();
  Game.Run(1);
  scenes->FindAny<PerkChoice::PerkChoiceUIController>()->Owner().Child("Content/PickAll")->Find<Button>()->Click();
  Game.Run(0.5);
  videos.End();
  ASSERT_TRUE(Comes([] { return !IRunnerGameLifetime::ActiveInstance()->InPerkChoiceMoment(); }));
  // The choice is over, but its own countdown still holds the clock after two seconds, and this is
  // when Escape has to open the menu.
  Game.Run(2);
  EXPECT_EQ(Time::Scale(), 0);
  PressKey(Key::Escape);
  ASSERT_TRUE(Comes([] { return View<UI::PauseMenu>() != nullptr; }, 1));
  // Outlasts what is left of the countdown after the choice, which must not start the clock behind
  // the open menu.
  Game.Run(4);
  EXPECT_EQ(Time::Scale(), 0);
  Press(*View<UI::PauseMenu>(), "PausePanel/ResumeButton");
  Game.Run(1);
  EXPECT_EQ(Time::Scale(), 0) << "the menu has a countdown of its own";
  EXPECT_TRUE(Comes([] { return Time::Scale() == 1; }, 4));
}

TEST_F(WholeRun, HearsKeysInTheLastSecondOfTheCountdown) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(1);
  PressKey(Key::P);
  Game.Run(1);
  PressKey(Key::Enter);
  Game.Run(1);
  PressKey(Key::D);  // a swipe long before the corner does not count
  EXPECT_TRUE(Comes([] { return Time::Scale() == 1; }));
  Game.Run(0.5);
  EXPECT_NEAR(Runner().Position().x, 0, 0.5);
  PressKey(Key::P);
  Game.Run(1);
  PressKey(Key::Enter);
  Game.Run(2.5);
  PressKey(Key::D);
  // Makes sure that the key came before the clock started, so that the move to the side can only
  // stem from a remembered key.
  EXPECT_EQ(Time::Scale(), 0);
  EXPECT_TRUE(Comes([] { return Time::Scale() == 1; }));
  Game.Run(0.5);
  EXPECT_GT(Runner().Position().x, 1);
}

TEST_F(WholeRun, WaitsWhileItsWindowIsCoveredFromBeforeItsStart) {
  ASSERT_TRUE(HubComes());
  ExplorationController::Instance()->HUD()->ExploreButtonClicked();
  Game.Run(0.5);  // the request is under way
  world->RaiseFocus(false);
  // Allows 20 seconds, because the run has yet to begin before it can be paused.
  EXPECT_TRUE(Comes([] { return View<UI::PauseMenu>() != nullptr; }, 20));
  const Vec3 place = Runner().Position();
  Game.Run(2);
  // Compares exactly: a paused runner does not move at all.
  EXPECT_EQ(Runner().Position(), place);
}

TEST_F(WholeRun, PausesWithItsFirstStepIfAskedDuringTheOpeningShot) {
  ASSERT_TRUE(HubComes());
  // Each round presses its key at another moment after the button: Escape after 0.1 s, Escape
  // after 1 s, P after 1 s.
  for (const auto& [key, seconds] : {std::pair(Key::Escape, 0.1), {Key::Escape, 1.}, {Key::P, 1.}}) {
    ExplorationController::Instance()->HUD()->ExploreButtonClicked();
    Game.Run(seconds);
    PressKey(key);
    for (const bool isSeen : {false, true}) world->RaiseFocus(isSeen);  // the pause is still wanted
    // The key must have come before the run was under way, or the round would test an ordinary
    // pause.
    ASSERT_FALSE(RunnerGameLifetime::Active()->IsRunning());
    ASSERT_TRUE(Comes([] { return RunnerGameLifetime::Active()->IsRunning(); }));
    // Only 0.1 s is allowed, so that the runner gets no way to go before the clock stops.
    EXPECT_TRUE(Comes([] { return Time::Scale() == 0; }, 0.1)) << seconds;
    EXPECT_TRUE(Comes([] { return View<UI::PauseMenu>() != nullptr; }));
    Game.Run(0.5);
    EXPECT_EQ(PartOf<CanvasGroup>(View<UI::RunnerPawnHUD>()->Owner()).Alpha(), 0);
    ASSERT_TRUE(HubComesAnew(7, "sands"));
  }
}

TEST_F(WholeRun, IsPausedAfterAPerkChoiceIfTheWindowWasCoveredOnceACardWasTaken) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  // The round without a menu comes first, because the other one ends with the game paused and
  // could not be followed by a further choice.
  for (const bool isTaken : {false, true}) {
    Game.Run(0.5);
    IRunnerGameLifetime::ShowPerkChoicePopup();
    Game.Run(2);
    // The window is seen again at once, so a pause can only come from its having been covered, not
    // from its still being so.
    const auto coverWindow = [] {
      world->RaiseFocus(false);
      world->RaiseFocus(true);
    };
    if (!isTaken) coverWindow();
    PressKey(Key::RightArrow);
    PressKey(Key::Enter);
    if (isTaken) coverWindow();
    ASSERT_TRUE(Comes([] { return !RunnerGameLifetime::Active()->InPerkChoiceMoment(); }));
    // In the first round the menu has a full second to appear and must not; in the second it must
    // appear within that time.
    EXPECT_EQ(Comes([] { return View<UI::PauseMenu>() != nullptr; }, 1), isTaken);
  }
}

TEST_F(WholeRun, IsLeftByTheKeysAlone) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(1);
  PressKey(Key::Escape);
  Game.Run(1);
  for (const Key key : {Key::DownArrow, Key::LeftArrow, Key::Enter, Key::Enter}) {  // at first Enter means to stay
    PressKey(key);
    Game.Run(0.5);
  }
  EXPECT_TRUE(RunnerGameLifetime::Active()->IsRunning());
  PressKey(Key::Escape);
  Game.Run(1);
  // The further LeftArrow moves from staying to leaving, so the last Enter, which kept the run
  // going before, now ends it.
  for (const Key key : {Key::DownArrow, Key::LeftArrow, Key::Enter, Key::LeftArrow, Key::Enter}) {
    PressKey(key);
    Game.Run(0.5);
  }
  EXPECT_TRUE(ResultComes());
}

TEST_F(WholeRun, GoesOnByEnterWhenAskedWhetherToEndIt) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(0.5);
  Play("0 key p");
  ASSERT_TRUE(Comes([] { return View<UI::PauseMenu>() && View<UI::PauseMenu>()->Shown(); }));
  Press(*View<UI::PauseMenu>(), "PausePanel/Others/EndRunButton");
  Game.Run(0.5);
  Play("0 key enter");
  // Enter leads straight back into the run, not just from the question to the menu.
  EXPECT_TRUE(Comes([] { return Time::Scale() == 1; }));
  EXPECT_FALSE(Runner().Health().IsDead());
}

TEST_F(WholeRun, CannotBePausedOnceTheRunnerHasFallen) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(0.5);
  Fall();
  Game.Run(0.2);
  // The key comes 0.2 s after the fall. It must neither open the menu nor keep the result from
  // coming.
  Play("0 key escape");
  Game.Run(0.2);
  EXPECT_FALSE(View<UI::PauseMenu>());
  EXPECT_TRUE(ResultComes());
}

struct WithoutPauseMenu : WholeRun {
  // GoogleTest constructs the fixture before it calls SetUp, so the empty template is in place
  // before the test asks for the hub.
  WithoutPauseMenu() { assets->AddText("ui/views/pause", R"({"type": "Template", "root": {}})"); }
};

// With no menu there is no button to resume with, so a clock left at 0 would hold the run for
// good. The distance shows that the runner really moves again.
TEST_F(WithoutPauseMenu, TheRunGoesOnAtOnce) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(0.5);
  Play("0 key p");
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  const float before = Runner().TotalDistanceRan();
  Game.Run(0.5);
  EXPECT_GT(Runner().TotalDistanceRan(), before);
}

}  // namespace
}  // namespace Vantor
