#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/quests/quests_data.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::Quests {

// On the result of a run: how far it has brought an errand. A touch tells which one it is.
class ErrandOfRun final : public Component {
 public:
  static void Describe(TypeBuilder<ErrandOfRun>& type);
  void Setup(const DailyQuestsService::RunProgress& progress, Ref<Sprite> icon, UI::UI_Tooltip& tooltip);
  void ShowText() { Text_->Owner().SetActive(true); }  // where there is room for it

 private:
  Ref<engine::Image> Icon_, Fill_;
  Ref<Label> Text_, Count_;
  Ref<SceneObject> Done_;  // marks one that the run has finished
  Ref<Button> Button_;
};

// The nearest of them, side by side.
class ErrandsOfRun final : public Component {
 public:
  static void Describe(TypeBuilder<ErrandsOfRun>& type);
  bool Show();  // false when there is none

 private:
  Ref<SceneObject> Template_;
  Ref<QuestsData> QuestsData_;
  Ref<UI::UI_Tooltip> Tooltip_;
};

}  // namespace Vantor::Quests
