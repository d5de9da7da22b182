/*
 * Declares the widget for one nest slot. Its owner calls Initialize once the object exists, then
 * LoadItem for a slot with an egg or a free one, or SetLocked for one still to be bought. Presses
 * are handled inside, and OnClaim tells the outside about an opening egg.
 */
#pragma once
#include "engine/data/event.h"
#include "engine/routines/task.h"
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/loot/loot_service.h"
#include "game/ui/widgets/timer_ui.h"
#include "game/ui/widgets/ui_tooltip.h"

namespace Vantor::LootHub {

// One slot of the nest: its egg, and the button for the next possible action.
class LootableSlotWidget final : public Component {
 public:
  static void Describe(TypeBuilder<LootableSlotWidget>& type);

  void Initialize(UnlockablesSystem& nest, UI::UI_Tooltip& tooltip);
  void LoadItem(const Unlockable& egg);
  void SetLocked();

  // The task yields the reward, or throws if the request fails.
  Event<const Unlockable&, Task<GrantedReward>> OnClaim;  // called when the player opens the egg

  void OnCreate() override;

 private:
  void Show(SlotStatus status);
  void LetOfferComeIn();
  Routine FollowPrice();
  void ShowAgain();
  void HandleTap();
  void HandleUnlockButton();
  Task<> StartUnlocking();
  void AccelerateUnlocking();
  void Claim();
  Task<GrantedReward> Open(Task<GrantedReward> claim);
  Task<> BuyLockedSlot();

  Ref<Image> Egg_;
  Ref<SceneObject> RemainingTimeContainer_, StatusContainer_;
  Ref<Label> StatusLabel_, UnlockButtonText_, BuySlotButtonText_;
  Ref<Image> CurrencyIcon_, BuySlotCurrencyIcon_;
  Ref<UI::TimerUI> RemainingTimeLabel_;
  Ref<Button> ClaimButton_, UnlockButton_, BuySlotButton_;

  Ref<UnlockablesSystem> nest_;
  Ref<UI::UI_Tooltip> tooltip_;
  // A copy of the last loaded egg, with an empty Id if the slot holds none.
  Unlockable egg_;
  // Starts as Empty, so the first Show plays no entrance.
  SlotStatus status_ = SlotStatus::Empty;
  // The running FollowPrice loop.
  RoutineHandle price_;
};

}  // namespace Vantor::LootHub
