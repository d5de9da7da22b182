#pragma once
#include "engine/objects/scene_object.h"

namespace samples {

// Every part of the interface on a few pages: the kit, texts, a long list, a body between layers, a popup.
class ScreenSample final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<ScreenSample>& type);

  void Open(int page);  // counted from 0
  void Ask();  // opens the popup
  void OnStart() override;

 private:
  void FillList();
  engine::Routine HoldForEver();  // keeps the buttons of held_ pressed, to show that look

  std::vector<engine::Ref<engine::SceneObject>> pages_, tabMarks_;
  std::vector<engine::Ref<engine::SceneObject>> held_;
  engine::Ref<engine::SceneObject> list_, row_, popup_;  // the list; templates of a row and of the popup
  int rowCount_ = 200;
};

}  // namespace samples
