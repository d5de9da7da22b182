#pragma once
#include <optional>

#include "engine/data/event.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/gear/card.h"
#include "game/gear/gear_helper.h"
#include "services/backend/rewards.h"

namespace Vantor::UI {

// Shows three equal pieces of gear, the result of merging them, and the difference in their effects.
class GearMergePanel final : public Component {
 public:
  static void Describe(TypeBuilder<GearMergePanel>& type);
  void SetData(const ItemPtr& gear);  // gear: one of the three; must not have the highest rarity

  Event<const ItemPtr&> Merged;  // passes the new gear
  Event<> Cancelled;

  void OnCreate() override;

 private:
  Task<> OnMergeButtonPressed();
  std::optional<services::GrantedReward> FindMerged(const services::IInventoryItem& merged, const std::string& better);
  Task<services::GrantedReward> Merge(std::vector<ItemPtr> three, std::string request);

  Ref<Card> PrimarySlot_, SecondarySlot_, TertiarySlot_, MergeResultSlot_;
  Ref<Label> Before_, After_;
  Ref<Button> MergeButton_, CancelButton_;
  ItemPtr gear_, better_;
  bool isMerging_ = false;
  bool isInDoubt_ = false;  // a merge may be booked though no answer came; ends once the bag was loaded anew
};

}  // namespace Vantor::UI
