/*
 * Opens the debug menu by key, fingers or call, and keeps the debug overlays up to date every
 * frame. Begin creates one object that survives scene changes and carries the opener. Components
 * that PutAside has disabled are remembered there until ShowDebugHacks enables them again. The
 * readouts and the perk button are made at first need and then merely shown or hidden.
 */
#include "tools/pages/debug_hacks_opener.h"

#include "engine/data/assets.h"
#include "engine/input/keyboard.h"
#include "engine/input/touchscreen.h"
#include "engine/loop/time.h"
#include "engine/objects/world.h"
#include "engine/scenes/scenes.h"
#include "engine/ui/button.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/save_data.h"
#include "game/account/save_data_storage.h"
#include "game/hub/exploration_controller.h"
#include "game/platform/developer.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "tools/pages/debug_hud.h"
#include "tools/pages/debug_menu.h"
#include "tools/pages/debug_pages.h"
#include "tools/pages/debug_state_applier.h"
#include "tools/pages/run_drawing.h"
#include "tools/pages/runner_snapshots.h"

namespace Vantor::Tools {

static constexpr const char* MenuTemplate = "tools/debug_menu";
static constexpr int Fingers = 4;  // three fingers open the console
static constexpr float RestSeconds = 0.5f;

void DebugHacksOpener::Begin() {
  if (!IsDeveloper()) return;
  SceneObject& object = world->Create("Debug Hacks");
  scenes->KeepAcrossScenes(object);
  object.Add<DebugHacksOpener>();
  object.Add<RunnerPawnDebugSnapshotsCollector>();
  CollectAnalytics();
  assets->Find<SceneObject>(MenuTemplate);  // loaded now, so that opening the menu does not stop a run
}

void DebugHacksOpener::OnStart() { StartRoutine(ApplySavedState()); }

Routine DebugHacksOpener::ApplySavedState() {
  // The storage may appear later than this object, so the saved state waits for it.
  co_await Until([] { return ServiceLocator::Find<ISaveDataStorage<SaveSystem::SaveData>>() != nullptr; });
  DebugStateApplier::Apply();
}

void DebugHacksOpener::OnUpdate() {
  const bool rest = touchscreen->Fingers().size() >= Fingers;
  // Fewer than four fingers reset the time to 0. Unscaled time lets the gesture work while the
  // game is slowed or paused.
  const float before = std::exchange(fingersRest_, rest ? fingersRest_ + Time::UnscaledDelta() : 0);
  // True in just the frame that crosses the limit: 0.49 then 0.51 asks, 0.51 then 0.53 does not.
  // Holding on therefore does not toggle the menu again.
  const bool isAsked = before < RestSeconds && fingersRest_ >= RestSeconds;
  if (isAsked || keyboard->WasPressed(Key::F1)) {
    const auto* const views = ServiceLocator::Find<UI::UIManager>();
    // Both arms must be void, so the returned Task is dropped.
    views && views->GetView<DebugMenu>() ? HideDebugHacks() : void(ShowDebugHacks());
  }
  ShowReadouts();
  ShowPerkSelectButton();
  if (RunDrawing::IsOn() && IsInRun()) RunDrawing::Draw();
}

void DebugHacksOpener::ShowReadouts() {
  const auto* const saves = ServiceLocator::Find<ISaveDataStorage<SaveSystem::SaveData>>();
  // The run is over, but the hub has not come yet.
  const bool isOver = readouts_ && readouts_->ActiveItself() && !ExplorationController::Instance();
  const bool isWanted = saves && (IsInRun() || isOver) && DebugHud::ShowsAnything(DebugStateApplier::State());
  if (isWanted && !readouts_) readouts_ = &Instantiate(assets->Get<SceneObject>("tools/debug_hud"), &Owner());
  if (readouts_) readouts_->SetActive(isWanted);
}

// The button over the cards of a perk choice, which leads to the page "Perks".
void DebugHacksOpener::ShowPerkSelectButton() {
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  const bool isWanted = IsInRun() && run->InPerkChoiceMoment();
  if (isWanted && !perkSelectButton_) {
    perkSelectButton_ = &Instantiate(assets->Get<SceneObject>("tools/perk_select_button"), &Owner());
    // Connected once, since the button is made once and afterwards only shown or hidden.
    PartOf<Button>(*perkSelectButton_->Child("Button")).Clicked.Add(this, [] { ShowDebugHacks("Perks"); });
  }
  if (perkSelectButton_) perkSelectButton_->SetActive(isWanted);
}

Task<> DebugHacksOpener::ShowDebugHacks(std::string page) {
  if (!Instance()) co_return;  // only developers have a menu
  // The list is emptied before the first component is enabled, so code that runs on enabling may
  // put something aside again. A Ref may have lost its component meanwhile, for example by a scene
  // change.
  for (const Ref<Component>& component : std::exchange(Instance()->putAside_, {})) {
    if (component) component->SetEnabled(true);
  }
  auto* const views = ServiceLocator::Find<UI::UIManager>();
  if (!views) co_return;  // the game is still starting: there are no views yet
  views->SetTemplate(UI::ViewId::DebugMenu, assets->Find<SceneObject>(MenuTemplate));
  co_await views->Load<DebugMenu>(UI::ViewId::DebugMenu, [page = std::move(page)](DebugMenu& menu) {
    if (!page.empty()) menu.GoToPage(page);
  });
}

void DebugHacksOpener::PutAside(Component& component) {
  // What was already disabled is not recorded; otherwise opening the menu would switch on
  // something that had been off before.
  if (!component.Enabled()) return;
  Instance()->putAside_.push_back(&component);
  component.SetEnabled(false);
}

void DebugHacksOpener::HideDebugHacks() {
  if (auto* const views = ServiceLocator::Find<UI::UIManager>()) views->PopDownTo(UI::ViewId::DebugMenu, true);
}

}  // namespace Vantor::Tools
