#pragma once
#include <string>

#include "engine/rendering/camera.h"
#include "game/ui/framework/ui_view.h"

namespace samples {

// Lists the hub and all samples, and opens them. The back key, or the arrow, leads back here.
class SampleMenu final : public Vantor::UI::UIView {
 public:
  static void Describe(engine::TypeBuilder<SampleMenu>& type);
  void OnStart() override;

 private:
  void AddRow(const std::string& text, std::function<void()> open);
  void OpenHub();
  engine::Routine Open(std::string scene);
  void Return();
  void ShowList(bool on);
  void OnBackPressed() override;

  engine::Ref<engine::SceneObject> Page_, List_;
  std::vector<std::string> Unlisted_;  // samples that are only there to be looked at
  engine::Ref<engine::SceneObject> Row_;  // a template
  engine::Ref<engine::SceneObject> Return_;  // the arrow over a sample
  engine::Ref<engine::Camera> camera_;  // the game's own: each sample brings another
};

}  // namespace samples
