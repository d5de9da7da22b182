#pragma once
#include "engine/data/event.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/gear/card.h"
#include "game/gear/gear_helper.h"
#include "services/backend/rewards.h"

namespace Vantor::UI {

// Three of a kind, the better piece that they become, and what will be different.
class GearMergePanel final : public Component {
 public:
  static void Describe(TypeBuilder<GearMergePanel>& type);
  void SetData(const ItemPtr& gear);  // one of the three

  Event<const ItemPtr&> Merged;  // the better piece
  Event<> Cancelled;

  void OnCreate() override;

 private:
  Task<> OnMergeButtonPressed();
  Task<services::GrantedReward> Merge(std::vector<ItemPtr> three);
  void ShowWhatChanges(GearSystem::GearHelper::CannotMerge why, int copies);

  Ref<Card> PrimarySlot_, SecondarySlot_, TertiarySlot_, MergeResultSlot_;
  Ref<Label> Before_, After_;
  Ref<Button> MergeButton_, CancelButton_;
  Ref<SceneObject> MergeButtonCostParent_;
  Ref<Label> MergeButtonCostText_;
  ItemPtr gear_, better_;
};

}  // namespace Vantor::UI
