/*
 * Brings the game from its first scene to the hub and checks when a run may begin, what holds it
 * back and what the hub hands to the run. Most tests share a fixture that presses the start
 * button; the others build a game of their own. Input and services are driven directly, then the
 * game runs for a slice of time so that loads and views can follow. The outcome is mostly read
 * from static state such as ReadyToStartRun, or from the popup that the UI manager returns.
 */
#include <gmock/gmock.h>

#include <set>

#include "engine/data/assets.h"
#include "engine/input/input.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/merging/merged_parts.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "framework/boot/scene_loader.h"
#include "framework/files/player_prefs_plus.h"
#include "framework/objects/service_locator.h"
#include "game/account/account_level_service.h"
#include "game/account/records/daily_login_streak.h"
#include "game/account/records/save_data.h"
#include "game/hub/black_board.h"
#include "game/hub/exploration_controller.h"
#include "game/hub/main_hub_view.h"
#include "game/hub/vorhold_interior_pedestal_behaviour.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/spawning/menu_actor_positions.h"
#include "game/server_clock.h"
#include "game/sound/audio_manager.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/experiences/experience_sequence.h"
#include "game/track/planning/track_system_configuration.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/popups/placeholder_popup.h"
#include "services/backend/nakama_system.h"
#include "services/backend/outbox.h"
#include "services/local/local_service.h"
#include "startup/asked_before.h"
#include "startup/knows_it_all.h"
#include "storage/trouble.h"

namespace Vantor {
namespace {

// The game from its start to the hub, without the first flight of the camera.
struct InHub : testing::Test {
  // The order counts. The member game exists before this body runs; AskedBefore comes ahead of the
  // first frame, and KnowsItAll after the start has had 1.5 seconds. The intro is switched off
  // before the button is pressed, since that press leads to the hub.
  InHub() {
    AskedBefore();
    game.Run(1.5);
    KnowsItAll();
    ExplorationController::SkipFirstBootIntro = true;
    Press("StartButton");
    game.Run(2);
  }
  // Clicks the component itself, wherever the button is on the screen. The name must be present in
  // the scene, for the result is used unchecked.
  static void Press(std::string_view button) { scenes->FindByName(button)->Find<Button>()->Click(); }
  // A whole press takes one second of game time: half of it with the key down, half after its
  // release. Waits that count presses have to include it.
  void Press(Key key) {
    for (const bool down : {true, false}) {
      input->SendKey(key, down, Time::Real());
      game.Run(0.5);
    }
  }
  // Valid while the hub is there; once a run has taken over, Instance() gives null.
  static ExplorationController& Hub() { return *ExplorationController::Instance(); }

  TestGame game{{.FirstScene = "Application"}};
};

TEST_F(InHub, WaitsForThePlayerOverTheSceneOfTheRun) {
  EXPECT_EQ(scenes->Active().Name(), "Runner");
  EXPECT_FALSE(scenes->IsLoaded("Title"));
  ASSERT_TRUE(Hub().HUD());
  EXPECT_TRUE(Hub().HUD()->Shown());
  EXPECT_FALSE(ExplorationController::ReadyToStartRun);
  Press("Run");
  game.Run(0.2);
  EXPECT_TRUE(ExplorationController::ReadyToStartRun);
}

TEST_F(InHub, TheRunnerDoesNotStandStillForEver) {
  const RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  // One sample a second, 25 in all. The set drops repeats, so its size is the number of different
  // animator states that were seen.
  std::set<int> moves;
  for (int seconds = 0; seconds < 25; ++seconds) {
    game.Run(1);
    moves.insert(runner.AnimatorWrapper().GetCurrentStateInfoInLayer(0).FullPathHash);
  }
  EXPECT_GE(moves.size(), 4) << "he waits, and has four moves, which come in turn";
}

TEST_F(InHub, LetsTheEnterKeyBeginTheRunUnlessAQuestionIsOpen) {
  Press(Key::Escape);
  Press(Key::Enter);  // answers "Stay"
  EXPECT_FALSE(ExplorationController::ReadyToStartRun);
  Press(Key::Enter);
  EXPECT_TRUE(ExplorationController::ReadyToStartRun);
}

TEST_F(InHub, TheBackKeyAsksWhetherToLeaveTheGame) {
  const auto& views = Services().Resolve<UI::UIManager>();
  // Staying is tried first, because the other answer makes the engine quit and would leave nothing
  // to ask about.
  for (const bool leaves : {false, true}) {
    input->SendKey(Key::Escape, true, Time::Real());
    game.Run(0.5);
    input->SendKey(Key::Escape, false, Time::Real());
    auto* const question = views.GetView<UI::PlaceholderPopup>();
    ASSERT_TRUE(question);
    EXPECT_FALSE(question->Owner().Child("Popup/TapToClose")->ActiveInScene()) << "one might tap to close the game";
    question->ClosePopup(leaves);
    game.Run(0.5);
    EXPECT_EQ(engine::Engine::Quitting(), leaves);
  }
}

TEST_F(InHub, HasItsOwnMusicUntilTheRunBegins) {
  // The reference is held across the start of the run: the same source has to change its clip.
  const SoundSource& music = Services().Resolve<AudioManager>().Music();
  EXPECT_EQ(music.Clip->Name(), "hub");
  Press("Run");
  game.Run(1);
  EXPECT_EQ(music.Clip->Name(), "running");
}

TEST_F(InHub, StaysWithANoticeWhileTheServerIsAway) {
  // Without the server the press ends in a popup and not in a run. The popup is closed before the
  // connection returns, so the second press meets a free hub and shows that the refusal left
  // nothing behind.
  LocalService::Running()->SetOnline(false);
  Press("Run");
  game.Run(1);
  EXPECT_FALSE(ExplorationController::ReadyToStartRun);
  auto& views = Services().Resolve<UI::UIManager>();
  ASSERT_TRUE(views.GetView<UI::PlaceholderPopup>());
  views.GetView<UI::PlaceholderPopup>()->ClosePopup(false);

  LocalService::Running()->SetOnline(true);
  game.Run(0.5);
  Press("Run");
  game.Run(0.5);
  EXPECT_TRUE(ExplorationController::ReadyToStartRun);
}

TEST_F(InHub, KnowsItsScreenAgainAfterAnotherOneWasThere) {
  auto& views = Services().Resolve<UI::UIManager>();
  // Takes the hub's own screen away as well, so HUD() becomes null. The hub has to pick up the
  // view that is loaded next, or the run button on it would lead nowhere.
  views.RemoveAllLoadedViews();
  game.Run(0.5);
  EXPECT_FALSE(Hub().HUD());
  views.LoadView(UI::ViewId::MainHub);
  game.Run(0.5);
  EXPECT_TRUE(Hub().HUD()->Shown());
  Press("Run");
  game.Run(0.2);
  EXPECT_TRUE(ExplorationController::ReadyToStartRun);
}

TEST_F(InHub, LeadsToTheGiftsOfANewLevelBeforeTheNextRun) {
  auto& views = Services().Resolve<UI::UIManager>();
  EXPECT_EQ(scenes->FindByName("Level")->Child("Number")->Find<Label>()->Text(), "1");
  Press("Level");
  game.Run(1);
  EXPECT_FALSE(views.GetView(UI::ViewId::AccountLevel)) << "the first level has nothing to show";
  // Enough for several levels at once, so there are several gifts to page through below.
  Services().Resolve<AccountLevel::AccountLevelService>().ApplyRunExperience(100000);
  game.Run(2);
  views.PopDownTo(UI::ViewId::LevelUp, true);
  Press("Run");
  game.Run(1);
  ASSERT_TRUE(views.GetView(UI::ViewId::LevelUp));
  EXPECT_FALSE(ExplorationController::ReadyToStartRun);
  const auto multiplier = [] { return scenes->FindByName("ScoreMultiplierText"); };
  // Pages through the gifts until the label turns up. The bound of 20 ends the test with a
  // failure, not a hang, if it never does.
  for (int levels = 0; levels < 20 && !multiplier(); ++levels) {
    Press("ContinueButton");
    game.Run(1);
  }
  ASSERT_TRUE(multiplier()) << "level 5 raises it";
  EXPECT_EQ(multiplier()->Find<Label>()->Text(), "+1 to your score multiplier");

  Press("Level");
  game.Run(3);
  EXPECT_TRUE(views.GetView(UI::ViewId::AccountLevel));
  // Even turns press Enter and odd ones Escape, each turn taking 1.5 seconds. The loop has to stop
  // as soon as the hub has the focus, because one more Enter there would begin the run that the
  // next check rules out.
  for (int presses = 0; presses < 60 && !views.ViewHasFocus(UI::ViewId::MainHub); ++presses) {
    Press(presses % 2 == 0 ? Key::Enter : Key::Escape);  // takes the gifts, then returns
    game.Run(0.5);
  }
  EXPECT_FALSE(ExplorationController::ReadyToStartRun) << "one press leads to the hub, another one to the run";
  Press("Run");
  game.Run(0.5);
  EXPECT_TRUE(ExplorationController::ReadyToStartRun);
}

TEST_F(InHub, CountsTheDayOnWhichThePlayerComesBackToTheOpenGame) {
  ASSERT_EQ(Progression::DailyLoginStreak::CurrentStreak(), 1);
  // The server's clock and the game's offset to it both move by 86400 seconds, one day, so that
  // the two still agree afterwards.
  LocalService::Running()->ClockAhead += 86400;
  Progression::ServerClock::SetServerTimeOffset(Progression::ServerClock::ServerTimeOffset() + 86400);
  game.Run(6);
  EXPECT_EQ(Progression::DailyLoginStreak::CurrentStreak(), 1) << "nobody is there";
  // Losing the focus and getting it back is the player's return; six seconds of play on the new
  // day did not count it.
  for (const bool focused : {false, true}) world->RaiseFocus(focused);
  game.Run(0.5);
  EXPECT_EQ(Progression::DailyLoginStreak::CurrentStreak(), 2);
}

TEST_F(InHub, SendsTheNextRunWhereTheLastOneEndedUnlessALessonWantsAnotherRoad) {
  // A reference to the static handle itself, so each check below sees what the latest
  // SetBlackboardArguments left there.
  const auto& told = BlackBoard::ExplorationScoutRunnerArguments;
  EXPECT_FALSE(told->OverrideConfigurationStart) << "nobody has ever run";

  // The stored theme decides both the theme and the sequence at the start: "sands" leads to
  // "sands_way".
  PlayerPrefsPlus::SetString("LastDeathTheme", "track/themes/sands");
  Hub().SetBlackboardArguments();
  EXPECT_TRUE(told->OverrideConfigurationStart);
  EXPECT_EQ(told->StartingTheme, "track/themes/sands");
  EXPECT_EQ(told->StartingSequence.Get(), assets->Find<BaseExperienceInstigator>("track/sequences/sands_way"));

  auto* const lessons = assets->Find<TrackOrchestratorConfiguration>("track/roads/first_run");
  // The overrides win over the stored theme, which is still set here: the start is no longer
  // overridden and the chosen road is passed on.
  ExplorationController::TrackSystemConfigurationOverride =
      assets->Find<TrackSystemConfiguration>("track/roads/system");
  ExplorationController::TrackOrchestratorConfigurationOverride = lessons;
  Hub().SetBlackboardArguments();
  EXPECT_FALSE(told->OverrideConfigurationStart);
  EXPECT_EQ(told->TrackOrchestratorConfiguration.Get(), lessons);
}

TEST_F(InHub, KeepsTheRoadThatWasChosenUntilARunHasTakenIt) {
  const Ref<TrackOrchestratorConfiguration> chosen =
      assets->Find<TrackOrchestratorConfiguration>("track/roads/first_run");
  ExplorationController::TrackOrchestratorConfigurationOverride = chosen;
  // Loads the hub again with no run in between; the choice has to survive that.
  Services().SceneLoader().LoadAndActivateScene("ExplorationScoutMode", true);
  game.Run(3);
  EXPECT_EQ(BlackBoard::ExplorationScoutRunnerArguments->TrackOrchestratorConfiguration, chosen);
  Press("Run");
  // Waits up to 20 seconds for the hub to go, since the choice is dropped when the run takes it
  // and not at the press.
  for (int second = 0; second < 20 && ExplorationController::Instance(); ++second) game.Run(1);
  EXPECT_FALSE(ExplorationController::OverrideConfigs());
}

TEST_F(InHub, TellsOnceThatCoinsDoNotFitOnTheDisk) {
  // Offline, the coins cannot be handed over at once and have to wait in the outbox, which is kept
  // on the disk.
  LocalService::Running()->SetOnline(false);
  // Looks the popup up anew at each call, because the one seen before may have been closed and
  // followed by another.
  const auto message = [] { return Services().Resolve<UI::UIManager>().GetView<UI::PlaceholderPopup>(); };
  const auto comeBack = [this] {
    Services().SceneLoader().LoadAndActivateScene("ExplorationScoutMode", true);
    game.Run(3);
  };
  auto& server = Services().Resolve<NakamaSystem>();
  {
    // The disk is full for as long as this object lives, so the braces mark where room returns.
    const FullDisk disk(4);
    server.ApplySurely({.Currencies = {{"coins", 7}}});
    comeBack();
    // The first answer tries again, fails on the disk that is still full and brings the message
    // back; the second one gives up.
    for (const bool triesAgain : {true, false}) {
      ASSERT_TRUE(message());
      EXPECT_THAT(scenes->FindByName("Message")->Find<Label>()->Text(), testing::HasSubstr("no room"));
      message()->ClosePopup(triesAgain);
      game.Run(1);
    }
    comeBack();
    EXPECT_FALSE(message()) << "he plays on all the same";
  }
  // There is room now, and the outbox gets written without a word to the player.
  comeBack();
  EXPECT_FALSE(message());
  EXPECT_TRUE(server.Outbox().IsKept());

  auto& saves = Services().Resolve<ISaveDataStorage<SaveSystem::SaveData>>();
  {
    // A save that fails is new trouble, so it is told although the message about the coins was
    // dismissed before.
    const FullDisk disk(4);
    saves.Save({});
    comeBack();
    ASSERT_TRUE(message()) << "the map's progress is not kept either";
  }
  // The disk has room again, so this time trying again succeeds and no second message follows.
  message()->ClosePopup(true);
  game.Run(1);
  EXPECT_FALSE(message());
  EXPECT_TRUE(saves.IsKept());
}

TEST(Hub, IsNotSeenBeforeTheGroundUnderTheRunner) {
  // As in a window, where the looks of the road are merged a little in each frame.
  engine::Engine game({.DataFolder = testing::TempDir() + "vantor-hub", .FirstScene = "Application"});
  // Runs frames of a sixtieth of a second until the condition holds or 60 seconds have passed,
  // then asks once more for the result.
  const auto comes = [&](bool (*what)()) {
    for (const double start = Time::Real(); !what() && Time::Real() - start < 60;) game.Frame(1 / 60.0);
    return what();
  };
  AskedBefore();
  ASSERT_TRUE(comes([] { return scenes->Active().Name() == "Title" && !Services().SceneLoader().IsLoading(); }));
  KnowsItAll();
  ExplorationController::SkipFirstBootIntro = true;
  Services().SceneLoader().LoadAndActivateScene("ExplorationScoutMode", true);
  ASSERT_TRUE(comes([] { return ExplorationController::RunnerSceneReady; }));
  // Looked at right after the scene calls itself ready, with no frame in between: one more frame
  // might finish the merging and hide that it came too late.
  const Ref<TrackSegment> start = IRunnerGameLifetime::ActiveInstance()->GetCurrentTrackSegment();
  EXPECT_TRUE(start->Owner().Find<engine::MergedParts>()->Done());
}

TEST(Pedestal, MakesRoomOnTheRunnersOwnScreen) {
  TestGame game;
  auto& screens = game.Add<UI::MenuActorPositions>();
  auto& pedestal = game.Add<Hub::VorholdInteriorPedestalBehaviour>();
  // The handlers turn the two events into a scale of 1 or 0 that can be read below. Nothing here
  // joins the pedestal to the screens, so it has to hear of their change by itself.
  pedestal.ShowEvent.Add([&] { pedestal.Owner().SetLocalScale(Vec3(1)); });
  pedestal.HideEvent.Add([&] { pedestal.Owner().SetLocalScale(Vec3(0)); });
  game.Run(0.1);
  screens.OnViewCharacterScreen();
  EXPECT_EQ(pedestal.Owner().LocalScale(), Vec3(0));
  screens.OnViewHubScreen();
  EXPECT_EQ(pedestal.Owner().LocalScale(), Vec3(1));
}

TEST(Hub, TellsWhenTheSceneOfTheRunCannotBeReadAndTriesAgain) {
  TestGame game({.FirstScene = "Application"});
  AskedBefore();
  // JSON that breaks off, put in place before the start button asks for the scene.
  assets->AddText("scenes/runner", R"({"type": )");
  game.Run(1.5);
  scenes->FindByName("StartButton")->Find<Button>()->Click();
  // The second round shows that agreeing to the notice really loads again: the scene is still
  // unreadable, so another notice must come.
  for (int tries = 0; tries < 2; ++tries) {
    game.Run(2);
    auto* const notice = Services().Resolve<UI::UIManager>().GetView<UI::PlaceholderPopup>();
    ASSERT_TRUE(notice);
    notice->ClosePopup(true);
  }
}

}  // namespace
}  // namespace Vantor
