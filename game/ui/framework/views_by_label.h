#pragma once
#include <string>
#include <vector>

#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::UI {

// The label of the assets that an object stands for.
struct ViewLabel final : Component {
  static void Describe(TypeBuilder<ViewLabel>& type);
  std::string AssetLabelReference;
};

// Puts templates into the scene by their asset labels, beside the screens that the UIManager shows.
class UIViewController final : public Component {
 public:
  static void Describe(TypeBuilder<UIViewController>& type);
  void LoadUIView(Ref<ViewLabel> label);  // ignores labels that AssetReferenceLabel does not name
  void UnloadUIView();  // removes the newest one

 private:
  std::vector<std::string> AssetReferenceLabel_;
  Ref<ViewLabel> DefaultViewLabel_;  // not used
  std::vector<Ref<SceneObject>> loaded_;
};

// For a button: loads the view with this label.
class LoadViewWithLabel final : public Component {
 public:
  static void Describe(TypeBuilder<LoadViewWithLabel>& type);
  void OnStart() override;
  void LoadView();

 private:
  std::string AssetLabelReference_;
  Ref<UIViewController> uiViewController_;  // the one in the scene
};

}  // namespace Vantor::UI
