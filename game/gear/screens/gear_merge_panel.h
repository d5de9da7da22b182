#pragma once
#include <optional>

#include "engine/data/event.h"
#include "engine/ui/button.h"
#include "engine/ui/label.h"
#include "game/gear/card.h"
#include "game/gear/gear_helper.h"
#include "game/gear/screens/legacy_gear_merge_settings.h"
#include "game/ui/widgets/ui_tooltip.h"
#include "services/backend/rewards.h"

namespace Vantor::UI {

// Shows the chosen piece of gear with two copies of it, the result of merging them, and the difference in their
// effects. What is missing explains itself when it is pressed.
class GearMergePanel final : public Component {
 public:
  static void Describe(TypeBuilder<GearMergePanel>& type);
  void SetData(const ItemPtr& gear);  // null if none is chosen

  Event<const ItemPtr&> Merged;  // passes the new gear
  Event<> Cancelled;

  void OnCreate() override;

 private:
  void Explain(const Card& slot, std::string_view reason) const;  // the reason is the id of a text
  void ExplainRefusal(GearSystem::GearHelper::CannotMerge why) const;
  Task<> OnMergeButtonPressed();
  std::optional<services::GrantedReward> FindMerged(const services::IInventoryItem& merged, const std::string& better);
  Task<services::GrantedReward> Merge(std::vector<ItemPtr> three, std::string request);

  Ref<Card> PrimarySlot_, SecondarySlot_, TertiarySlot_, MergeResultSlot_;
  Ref<Label> Before_, After_;
  Ref<Button> MergeButton_, CancelButton_;
  Ref<Image> MergeButtonCostIcon_;
  Ref<UI_Tooltip> Tooltip_;
  Ref<GearSystem::LegacyGearMergeSettings> MergeSettings_;
  ItemPtr gear_, better_;
  bool isMerging_ = false;
  bool isInDoubt_ = false;  // a merge may be booked though no answer came; ends once the bag was loaded anew
};

}  // namespace Vantor::UI
