#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "framework/menus/showable.h"
#include "game/names.h"
#include "game/rewards/reward_previews.h"
#include "game/ui/widgets/ui_tooltip.h"

// The queue of eggs that wait for a place in the nest. Eggs are given by id, the next one first.
namespace Vantor::LootHub {

// Shows the number of waiting eggs.
class LootQueueWidget final : public TweenShowable {
 public:
  static void Describe(TypeBuilder<LootQueueWidget>& type);
  void SetQueue(const std::vector<std::string>& eggs);  // the widget fades out when the queue is empty

 private:
  Ref<Image> LootImage_;  // picture of the next egg
  Ref<Label> amount_;
};

// Lists the next egg and, page by page, all others.
class LootQueuePopupController final : public TweenShowable {
 public:
  static void Describe(TypeBuilder<LootQueuePopupController>& type);
  void Initialize(std::vector<std::string> eggs, UI::UI_Tooltip& tooltip);  // displays the queue

  void OnCreate() override;

 private:
  void SetupPage(int page);  // shows the nearest existing page
  void NextPage() { SetupPage(CurrentPage_ + 1); }
  void PreviousPage() { SetupPage(CurrentPage_ - 1); }
  void Explain(Rewards::RewardPreviewElement& egg);

  Ref<Button> LeftPageButton_, RightPageButton_;
  Ref<Label> PageCountLabel_;
  Ref<Rewards::RewardPreviewElement> NextEgg_;
  Ref<SceneObject> ItemSlots_;  // its children are the slots of one page

  std::vector<std::string> eggs_;
  Ref<UI::UI_Tooltip> tooltip_;
  int CurrentPage_ = 0;
};

}  // namespace Vantor::LootHub
