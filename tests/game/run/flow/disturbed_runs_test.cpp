/*
 * Plays runs from the hub and back under random input and then compares what the player owns with
 * what the service knows. Play makes each run either wild or steered by a RunPlayer with short
 * bursts of noise. Disturb sends at most one event in a frame and notes what stays pressed; Calm
 * lets go of it, and ComesHome finds the way to the hub from whatever view is open. One generator,
 * started from SEED, makes the choices, and RUNS sets how many runs are played.
 */
#include <map>

#include "engine/rendering/renderer.h"
#include "game/map/screens/exploration_scout_map_hud.h"
#include "from_environment.h"
#include "run/player/run_player.h"
#include "said.h"

// Runs in which every device sends what it likes, while the window changes its size and loses the focus. Nothing may be
// logged, nothing may be owned that the service does not know of, and the way home stays open.
namespace Vantor {
namespace {

struct DisturbedRuns : WholeRun {
  engine::Random Chance{FromEnvironment("SEED", 1)};
  std::map<int, float> held_;  // controls that are not at rest
  // The last place of each finger that is down; Calm needs it to lift the finger there.
  std::map<int, Vec2> fingers_;

  // Random keys and pad controls go through here, since Calm can only release what is noted in
  // held_. A value of 0 means at rest and removes the entry.
  void SendControl(Control control, float value) {
    value == 0 ? (void)held_.erase(static_cast<int>(control)) : (void)(held_[static_cast<int>(control)] = value);
    input->Send(control, value, Time::Real());
  }
  void Resize(Vec2 to) {
    engine::renderer->SetSize(static_cast<int>(to.x), static_cast<int>(to.y));
    input->SetScreen(to, 160);
  }
  void AnyKey() {
    constexpr Key Keys[] = {Key::A,         Key::D,         Key::W,         Key::S,          Key::Space,
                            Key::Enter,     Key::P,         Key::LeftArrow, Key::RightArrow, Key::UpArrow,
                            Key::DownArrow, Key::LeftShift, Key::Escape};
    const Control key = ControlOf(Keys[Chance.Below(std::size(Keys))]);
    // A key that is held is released and another one is pressed, so keys stay down over many
    // frames and together with others.
    SendControl(key, held_.contains(static_cast<int>(key)) ? 0 : 1);
  }
  void AnyPad() {
    const bool isAxis = Chance.Unit() < 0.4;
    const Control control = isAxis ? engine::ControlAt(Control::FirstPadAxis, Chance.Below(6))
                                   : engine::ControlAt(Control::FirstPadButton, Chance.Below(16));
    const bool isHeld = held_.contains(static_cast<int>(control));
    // An axis goes to a value from -1 to 1, for instance 0.75 becomes 0.5, a button to 1; a
    // control that is held returns to 0.
    SendControl(control, isHeld ? 0 : isAxis ? 2 * Chance.Unit() - 1 : 1);
  }
  void AnyFinger() {
    const int finger = Chance.Below(4);
    const Vec2 place = Vec2(Chance.Unit(), Chance.Unit()) * engine::ui->ScreenSize();
    const bool isDown = fingers_.contains(finger);
    // A finger must begin before it can move or end, so only one that is down gets those phases.
    const TouchPhase phase = !isDown ? TouchPhase::Began : Chance.Unit() < 0.5 ? TouchPhase::Moved : TouchPhase::Ended;
    input->SendFinger(finger, phase, place, Time::Real());
    phase == TouchPhase::Ended ? (void)fingers_.erase(finger) : (void)(fingers_[finger] = place);
  }
  void Disturb() {
    // One number decides for the frame: 5 percent keys, 3 pad, 3 fingers, 0.2 focus, 0.3 window
    // size, and nothing in the other 88.5.
    const double what = Chance.Unit();
    if (what < 0.05) return AnyKey();
    if (what < 0.08) return AnyPad();
    if (what < 0.11) return AnyFinger();
    if (what < 0.112) return world->RaiseFocus(Chance.Unit() < 0.5);
    if (what < 0.115) Resize(Vec2(200 + Chance.Below(2000), 200 + Chance.Below(2000)));
  }
  void Calm() {
    // The exchange empties the notes while the loop walks through the old ones, so the next run
    // begins with nothing held.
    for (const auto& [control, value] : std::exchange(held_, {}))
      input->Send(static_cast<Control>(control), 0, Time::Real());
    for (const auto& [finger, place] : std::exchange(fingers_, {}))
      input->SendFinger(finger, TouchPhase::Ended, place, Time::Real());
    world->RaiseFocus(true);
    Resize({540, 960});
    Game.Frames(3);
  }

  // The random input may already have opened the question, in which case it only needs to be
  // confirmed.
  void LeaveRun(const UI::PauseMenu& menu) {
    const SceneObject* const popup = menu.Owner().Child("ComfirmExitPopup");
    if (popup->ActiveItself()) return Press(menu, "ComfirmExitPopup/Buttons/Confirm");
    Press(menu, "PausePanel/Others/EndRunButton");  // the question must be open: a hidden button takes no click
    Press(menu, "ComfirmExitPopup/Buttons/Confirm");
  }

  bool ComesHome() {
    // 200 tries of 0.7 s are 140 s of play. Each try answers the view that has the focus, and the
    // hub counts only once the next run could start from it.
    for (int tries = 0; tries < 200; ++tries) {
      Game.Run(0.7);
      if (Top() == UI::ViewId::MainHub && View<Hub::MainHubUIView>()->Shown() &&
          ExplorationController::RunnerSceneReady)
        return true;
      if (auto* const menu = View<UI::PauseMenu>(); menu && menu->HasFocus()) {
        LeaveRun(*menu);
        continue;
      }
      if (auto* const offer = View<UI::SaveMePopup>(); offer && offer->HasFocus()) {
        Press(*offer, "PopupRoot/Others/EndRunButton");
        continue;
      }
      if (auto* const result = View<UI::EndGameView>(); result && result->HasFocus()) {
        Press(*result, "MenuButton");
        continue;
      }
      if (auto* const map = View<UI::ExplorationScoutMapHUD>(); map && map->HasFocus()) {
        Press(*map, "HUDElements/BackButton");  // the back key asks whether to leave the game
        continue;
      }
      // Every third try uses the back key, for views that GoOn does not get past.
      tries % 3 == 2 ? PressKey(Key::Escape) : GoOn();
    }
    return false;
  }

  void Play(int runs) {
    ASSERT_TRUE(HubComes());
    const auto log = LogWatch::Start();
    long frames = 0;
    for (int run = 0; run < runs; ++run) {
      SCOPED_TRACE(testing::Message() << "run " << run);
      BlackBoard::ExplorationRunnerDebugArguments->OverrideTrackSystemSeed = Chance.Below(1'000'000);
      ExplorationController::Instance()->HUD()->ExploreButtonClicked();
      const bool isWild = Chance.Unit() < 0.5;  // from the first frame on, else a player runs far, with short bursts
      // A wild run has 200 to 1699 frames, at most 28 s; the other kind up to 12199, more than 3
      // minutes.
      const int length = 200 + Chance.Below(isWild ? 1500 : 12'000);
      std::optional<RunPlayer> player;
      int burst = 0;
      for (int frame = 0; frame < length; ++frame, ++frames) {
        const auto* const now = RunnerGameLifetime::Active();
        const bool isRunning = now && now->IsRunning();
        // A player belongs to one run and is made anew for the next.
        if (!isRunning) player.reset();
        if (isRunning && !player && !isWild) player.emplace(RunPlayer::IsCareful, Chance.Below(1000));
        // The count falls below 0 in calm frames, which does no harm because a new burst sets it.
        // During a burst the player does not think.
        if (isWild || burst-- > 0)
          Disturb();
        else if (Chance.Unit() < 0.004)
          burst = Chance.Below(80);
        else if (player)
          player->Think();
        // About one frame in 500 takes up to 2 s, as if the game had been stuck.
        Game.Step(Chance.Unit() < 0.002 ? 2 * Chance.Unit() : 1 / 60.0);
      }
      player.reset();
      const int top = static_cast<int>(Top());
      Calm();
      ASSERT_TRUE(ComesHome()) << "stuck in view " << static_cast<int>(Top()) << " of " << top;
      Game.Run(15);
      // Noted before the refresh, so that it is the game's own account which is compared with the
      // answer of the service.
      const auto shown = Belongings();
      const auto economy = Service<EconomySystem>().Refresh();
      const auto inventory = Service<InventorySystem>().Refresh();
      ASSERT_TRUE(Comes([&] { return economy.Done() && inventory.Done(); }, 60));
      EXPECT_EQ(shown, Belongings()) << "the service knows better";
      // The exchange empties the log, so each run answers only for its own lines.
      EXPECT_THAT(std::exchange(log->Lines, {}), testing::IsEmpty());
      std::printf("run %d: %ld frames, %s, from view %d\n", run, frames, isWild ? "wild" : "bursts", top);
      std::fflush(stdout);
    }
    engine::SetLogHandler(nullptr);
  }
};

TEST_F(DisturbedRuns, LeadHomeAndLoseNothing) { Play(FromEnvironment("RUNS", 3)); }

}  // namespace
}  // namespace Vantor
