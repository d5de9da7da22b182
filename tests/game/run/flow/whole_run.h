#pragma once
#include <gmock/gmock.h>

#include <map>

#include "engine/data/assets.h"
#include "engine/input/input_script.h"
#include "engine/ui/canvas_group.h"
#include "framework/boot/scene_loader.h"
#include "framework/objects/part_of.h"
#include "game/account/player/vnt_player_data.h"
#include "game/damage/damage_tags.h"
#include "game/hub/black_board.h"
#include "game/hub/exploration_controller.h"
#include "game/hub/main_hub_view.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "game/run/hud/runner_pawn_hud.h"
#include "game/run/popups/end_game_view.h"
#include "game/run/popups/pause_menu.h"
#include "game/run/popups/save_me_popup.h"
#include "game/tutorial/ftue_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/popups/placeholder_popup.h"
#include "game/ui/widgets/choosing_frame.h"
#include "services/backend/economy_system.h"
#include "services/backend/inventory_system.h"
#include "startup/knows_it_all.h"
#include "startup/started_game.h"

namespace Vantor {

// The started game, from the hub on.
struct WholeRun : StartedGame {
  void SetUp() override {
    ASSERT_TRUE(Comes([] { return scenes->Active().Name() == "Title" && !Service<ISceneLoader>().IsLoading(); }));
    KnowsItAll();
    ExplorationController::SkipFirstBootIntro = true;
    BlackBoard::ExplorationRunnerDebugArguments = std::make_unique<ExplorationRunnerDebugArguments>();
    BlackBoard::ExplorationRunnerDebugArguments->OverrideTrackSystemSeed = 7;
    Service<ISceneLoader>().LoadAndActivateScene("ExplorationScoutMode", true);
  }

  static RunnerPawnExtension& Runner() { return *IRunnerGameLifetime::ActiveInstancePawn(); }
  static bool IsKnownToLessons(const std::string& id) {
    return FTUE::FTUEManager::Find()->GetRegisteredActionTarget(id);
  }
  static bool AsksWhetherToGetUp() {
    const auto* const question = View<UI::SaveMePopup>();
    return question && PartOf<CanvasGroup>(question->Owner()).Interactable();
  }

  static void Click(const UI::UIView& view, std::string_view button) {
    view.Owner().Child(button)->Find<Button>()->Click();
  }
  void Press(const UI::UIView& view, std::string_view button) {  // once the view takes presses
    Read(view.Owner());
    Click(view, button);
  }

  void Play(std::string_view script) {
    InputScript hand = InputScript::Read(script);
    while (!hand.Finished()) {
      hand.Play(*input, *touchscreen, Time::Real());
      Game.Step(1 / 60.0);
    }
  }

  static UI::ViewId Top() { return Service<UI::UIManager>().GetViewIdWithFocus(); }
  static SceneObject& Screen() { return Service<UI::UIManager>().GetView(Top())->Owner(); }
  // Taps through all views that lie in front of the wanted one.
  bool LooksAt(UI::ViewId wanted) {
    const UI::ViewId now = Top();
    if (now == wanted) return true;
    Game.Run(0.5);
    if (Top() != now) return false;
    const SceneObject& view = Screen();
    if (now == UI::ViewId::LevelUp) Tap(*view.Child("ContinueButton"));
    if (now == UI::ViewId::AccountLevel) Tap(*view.Child("Page/Back"));
    if (now == UI::ViewId::RewardsPopup) {
      const SceneObject& accept = *view.Child("AcceptButton");
      Tap(accept.ActiveInScene() ? accept : view);
    }
    return false;
  }
  // Presses the button that leads on from the top view, or taps the middle of the screen if there is none.
  void GoOn() {
    const auto* const view = Service<UI::UIManager>().GetView(Top());
    for (const char* path : {"AcceptButton", "ContinueButton", "Page/Back", "Popup/Buttons/CloseButton"}) {
      const SceneObject* const button = view ? view->Owner().Child(path) : nullptr;
      if (button && button->ActiveInScene()) return Tap(*button);
    }
    Tap(0.5f * ui->ScreenSize());
  }

  // Amounts of currencies, and of items with their instances, as the game knows them.
  static std::map<std::string, std::int64_t> Belongings() {
    std::map<std::string, std::int64_t> owned;
    for (const auto& [code, amount] : Service<EconomySystem>().Wallet()) owned[code] = amount;
    for (const ItemPtr& item : Service<InventorySystem>().Items()) {
      EXPECT_TRUE(owned.emplace(item->Id() + " " + item->InstanceId(), item->Count()).second) << "it is there twice";
    }
    return owned;
  }

  // The whole road of the next run lies in that land.
  static void StayIn(const std::string& land) {
    const auto road = assets->Find<TrackOrchestratorConfiguration>("track/roads/map_" + land);
    ASSERT_TRUE(road) << "there is no land " << land;
    ExplorationController::TrackOrchestratorConfigurationOverride = road;
  }
  bool HubComes() {  // after a run on the map, behind the map
    return Comes([] {
      const auto* const hub = ExplorationController::Instance();
      const bool isThere = hub && hub->HUD() && ExplorationController::RunnerSceneReady;
      const bool isShown = isThere && hub->HUD()->Shown() && !hub->HUD()->IsShowing();
      return isShown || (isThere && Top() == UI::ViewId::ExplorationScoutMenu);
    });
  }
  // Gives the player experience and more, and taps through the new levels back to the hub.
  bool GrowsBy(Amounts currencies, Amounts items = {}) {
    return Get(std::move(currencies), std::move(items)) && Comes([] { return Top() != UI::ViewId::MainHub; }) &&
           Comes([this] { return LooksAt(UI::ViewId::MainHub); }, 60);
  }
  // Opens a new hub, whose road has that seed and lies in that land.
  bool HubComesAnew(int seed, const std::string& land) {
    BlackBoard::ExplorationRunnerDebugArguments->OverrideTrackSystemSeed = seed;
    StayIn(land);
    Service<ISceneLoader>().LoadAndActivateScene("ExplorationScoutMode", true);
    VNTPlayerData::Instance()->TotalRuns = 3;  // newcomers see other popups
    return Comes([] { return !Service<ISceneLoader>().IsLoading(); }) && HubComes();
  }
  bool RunComes() {
    ExplorationController::Instance()->HUD()->ExploreButtonClicked();
    return Comes([] { return RunnerGameLifetime::Active() && RunnerGameLifetime::Active()->IsRunning(); });
  }
  void Fall() { Runner().TakeDamage(Damage(1, {DamageTags::LethalTag}, "Test")); }
  bool FallsInRun() {  // not in the player's first one
    if (!HubComes()) return false;
    VNTPlayerData::Instance()->TotalRuns = 2;
    if (!RunComes()) return false;
    Game.Run(2);
    Fall();
    return true;
  }
  bool OfferToGetUpComes() { return FallsInRun() && Comes(&AsksWhetherToGetUp); }
  bool GoesOnAfterVideo() {  // after a countdown, so that it does not come by surprise
    const SceneObject& countdown = *View<UI::RunnerPawnHUD>()->Owner().Child("Countdown");
    return Comes([&] { return countdown.ActiveInScene(); }) && Time::Scale() == 0 &&
           Comes([] { return Time::Scale() == 1; }, 5) && !View<UI::PauseMenu>();
  }
  bool ResultComes(double seconds = 15) {
    return Comes([] { return View<UI::EndGameView>() && View<UI::EndGameView>()->Shown(); }, seconds);
  }
};

}  // namespace Vantor
