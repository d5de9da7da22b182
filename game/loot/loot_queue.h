#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "framework/menus/showable.h"
#include "game/names.h"
#include "game/rewards/reward_previews.h"
#include "game/ui/widgets/ui_tooltip.h"

// Eggs that wait for a place in the nest: their ids, the next one first.
namespace Vantor::LootHub {

// How many there are.
class LootQueueWidget final : public Component {
 public:
  static void Describe(TypeBuilder<LootQueueWidget>& type);
  void SetQueue(const std::vector<std::string>& eggs);  // hidden while there are none

 private:
  Ref<Image> LootImage_;  // the next one
  Ref<Label> amount_;
};

// Who comes next, and the others page by page.
class LootQueuePopupController final : public TweenShowable {
 public:
  static void Describe(TypeBuilder<LootQueuePopupController>& type);
  void Initialize(std::vector<std::string> eggs, UI::UI_Tooltip& tooltip);  // shows them

  void OnCreate() override;

 private:
  void SetupPage(int page);  // or the nearest that there is
  void NextPage() { SetupPage(CurrentPage_ + 1); }
  void PreviousPage() { SetupPage(CurrentPage_ - 1); }
  void Explain(Rewards::RewardPreviewElement& egg);

  Ref<Button> LeftPageButton_, RightPageButton_;
  Ref<Label> PageCountLabel_;
  Ref<Rewards::RewardPreviewElement> NextEgg_;
  Ref<SceneObject> ItemSlots_;  // its children are the places of one page

  std::vector<std::string> eggs_;
  Ref<UI::UI_Tooltip> tooltip_;
  int CurrentPage_ = 0;
};

}  // namespace Vantor::LootHub
