/*
 * Fills a list with a row for the hub and one for each sample scene that is not held back, and
 * switches between this list and an open sample. A click on a sample's row starts Open, which
 * loads the scene and hides the list only once that scene is loaded. Return goes the other way: it
 * shows the list and loads HubScene. Open waits for a load that is already running, while Return
 * does nothing during one. ShowList keeps the page, the arrow and the game's camera in step.
 */
#include "samples/menu/sample_menu.h"

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/log/log.h"
#include "engine/scenes/scenes.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/label.h"
#include "framework/boot/scene_loader.h"
#include "framework/objects/service_locator.h"
#include "game/ui/framework/ui_manager.h"

namespace samples {

using namespace engine;
using Ostrel::Nembra::GameCore::ServiceLocator;

static constexpr std::string_view Folder = "scenes/samples/", HubScene = "ExplorationScoutMode";

void SampleMenu::Describe(TypeBuilder<SampleMenu>& type) {
  type.Base<UIView>()
      .Field("Page", &SampleMenu::Page_)
      .Field("List", &SampleMenu::List_)
      .Field("Row", &SampleMenu::Row_)
      .Field("Unlisted", &SampleMenu::Unlisted_)
      .Field("Return", &SampleMenu::Return_)
      .Operation("Return", &SampleMenu::Return);
}

void SampleMenu::OnStart() {
  UIView::OnStart();
  camera_ = Camera::Main();
  AddRow("Hub", [this] { OpenHub(); });
  for (const std::string& address : assets->Addresses()) {
    if (!address.starts_with(Folder)) continue;
    // An address such as "scenes/samples/map" gives the name "map", which is also the form that
    // Unlisted_ holds.
    const std::string sample = address.substr(Folder.size());
    if (std::ranges::find(Unlisted_, sample) != Unlisted_.end()) continue;
    // The row reads "Map" and opens the scene "samples/map". The sum gives a capital only if the
    // name begins with a small letter from a to z.
    AddRow(static_cast<char>(sample[0] - 'a' + 'A') + sample.substr(1),
           [this, sample] { StartRoutine(Open("samples/" + sample)); });
  }
}

void SampleMenu::AddRow(const std::string& text, std::function<void()> open) {
  SceneObject& row = Instantiate(*Row_, List_.Get());
  auto* const button = row.Find<Button>();
  auto* const label = row.FindInChildren<Label>();
  if (!button || !label) return LogError("A row of the menu needs a button and a label", this);
  label->SetText(text);
  button->Clicked.Add(this, std::move(open));
}

void SampleMenu::OpenHub() { Manager().LoadView(Vantor::UI::ViewId::MainHub); }

void SampleMenu::ShowList(bool on) {
  Page_->SetActive(on);
  Return_->SetActive(!on);
  if (camera_) camera_->Owner().SetActive(on);
}

// The list stays until the sample is there: nobody looks at an empty window.
Routine SampleMenu::Open(std::string scene) {
  auto& touches = *Owner().Find<CanvasGroup>();
  // Touches stay off until the end, so that no second row can be clicked while this sample loads.
  touches.SetInteractable(false);
  auto& loader = ServiceLocator::Current().SceneLoader();
  const auto idle = [&loader] { return !loader.IsLoading(); };
  co_await Until(idle);  // the hub may be on its way back
  loader.LoadAndActivateScene(scene, true, [](bool success, const std::string& reason) {
    if (!success) LogError(reason);
  });
  co_await Until(idle);
  // After a failed load the scene is not there, so the list stays up and another row can be
  // chosen.
  ShowList(!scenes->IsLoaded(scene));
  touches.SetInteractable(true);
}

void SampleMenu::Return() {
  auto& loader = ServiceLocator::Current().SceneLoader();
  if (loader.IsLoading()) return;
  ShowList(true);
  loader.LoadAndActivateScene(std::string(HubScene), true);
}

void SampleMenu::OnBackPressed() {
  // While the list shows, no sample is open to return from, and the key does nothing.
  if (!Page_->ActiveItself()) Return();
}

}  // namespace samples
