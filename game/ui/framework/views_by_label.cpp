/*
 * Instantiates templates that are found by asset label and removes them again, newest first. A
 * button's LoadViewWithLabel wraps its string in a ViewLabel and passes it to the scene's
 * UIViewController, which loads the asset and keeps the copy on a stack.
 */
#include "game/ui/framework/views_by_label.h"

#include <algorithm>

#include "engine/data/loading.h"
#include "engine/log/log.h"
#include "engine/scenes/scenes.h"

namespace Vantor::UI {

void ViewLabel::Describe(TypeBuilder<ViewLabel>& type) {
  type.Field("AssetLabelReference", &ViewLabel::AssetLabelReference);
}

void UIViewController::Describe(TypeBuilder<UIViewController>& type) {
  type.Field("AssetReferenceLabel", &UIViewController::AssetReferenceLabel_)
      .Field("DefaultViewLabel", &UIViewController::DefaultViewLabel_)
      .Operation("LoadUIView", &UIViewController::LoadUIView)
      .Operation("UnloadUIView", &UIViewController::UnloadUIView);
}

void UIViewController::LoadUIView(Ref<ViewLabel> label) {
  const std::string& wanted = label->AssetLabelReference;
  if (!std::ranges::count(AssetReferenceLabel_, wanted)) return;
  const std::vector<std::string> found = assets->WithLabel(wanted);
  // Only the first asset with the label is loaded, even if several carry it.
  if (found.empty()) return LogError("Asset failed to load: nothing has the label " + wanted);
  // The controller may be gone when the load finishes, so the callback holds a Ref and tests it
  // before touching loaded_.
  Load<SceneObject>(found.front()).WhenDone([self = Ref(this)](const Handle<SceneObject>& view) {
    if (!self) return;
    if (!view.Result()) return LogException(view.Error(), "Asset failed to load");
    // Copies are stacked in the order in which their loads finish, not in which they were asked
    // for. Loading a label twice gives two copies.
    self->loaded_.push_back(&Instantiate(*view.Result()));
  });
}

void UIViewController::UnloadUIView() {
  // A load that is still running is not on the stack yet, so this call does not cancel it.
  if (loaded_.empty()) return;
  Destroy(loaded_.back());
  loaded_.pop_back();
}

void LoadViewWithLabel::Describe(TypeBuilder<LoadViewWithLabel>& type) {
  type.Field("AssetLabelReference", &LoadViewWithLabel::AssetLabelReference_)
      .Operation("LoadView", &LoadViewWithLabel::LoadView);
}
void LoadViewWithLabel::OnStart() { uiViewController_ = scenes->FindAny<UIViewController>(); }
void LoadViewWithLabel::LoadView() {
  // The controller takes a component rather than a string, so one is added at the first press and
  // reused afterwards.
  auto* label = Owner().Find<ViewLabel>();
  if (!label) label = &Owner().Add<ViewLabel>();
  label->AssetLabelReference = AssetLabelReference_;
  uiViewController_->LoadUIView(label);
}

}  // namespace Vantor::UI
