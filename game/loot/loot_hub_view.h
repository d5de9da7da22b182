#pragma once
#include "engine/routines/task.h"
#include "framework/menus/showable.h"
#include "game/loot/loot_queue.h"
#include "game/loot/lootable_slot_widget.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor::LootHub {

// The screen of the nest. Eggs are warmed here; gems hatch an egg at once, and a video shortens the time.
class UIViewLootHub final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UIViewLootHub>& type);

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void BuildScreen(UnlockablesSystem& nest);
  void UpdateRvCount(const UnlockablesSystem& nest);
  void RefreshNest() { nest_->Refresh(); }
  Task<> WatchAd();
  void OnLootClaimed(const Unlockable& egg, Task<GrantedReward> claim);
  void OnInfoButtonClicked() { InfoPopup_->Show(); }
  void ShowQueuePopup();
  void Explain(std::string_view title, std::string_view description);  // in a tooltip at the button for videos
  void OnBackPressed() override;

  Ref<Button> BackButton_, InfoButton_, QueueButton_, WatchAdButton_;
  Ref<TweenShowable> InfoPopup_;
  Ref<LootQueuePopupController> QueuePopup_;
  Ref<SceneObject> SlotsContainer_;
  Ref<Label> WatchAdText_, RemainingRvLabel_;
  Ref<UI::TimerUI> RemainingTimeUntilAdRefresh_;
  Ref<SceneObject> NoItemsLabel_;
  Ref<LootQueueWidget> LootQueueWidget_;
  Ref<UI::UI_Tooltip> Tooltip_;

  Ref<UnlockablesSystem> nest_;
  std::vector<Ref<LootableSlotWidget>> LootSlots_;
};

}  // namespace Vantor::LootHub
