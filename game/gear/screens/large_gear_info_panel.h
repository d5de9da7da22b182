#pragma once
#include "engine/ui/label.h"
#include "game/gear/card.h"
#include "services/backend/inventory_system.h"

namespace Vantor::UI {

inline constinit bool ShowDebugLabels = false;  // for developers: cards show the item id of their gear

// An empty id shows an empty slot.
void ShowGear(Card& card, const ItemPtr& gear);  // with a short name: "Purse"
void ShowGearRarity(Card& card, const std::string& id);  // with the word for its rarity: "Common"

// Shows name and effect of one piece of gear.
class LargeGearInfoPanel final : public Component {
 public:
  static void Describe(TypeBuilder<LargeGearInfoPanel>& type);
  void SetData(const ItemPtr& gear);  // null: shows an empty slot

 private:
  Ref<Label> GearNameLabel_, GearDescLabel_;
  Ref<Label> GearChargesLabel_, RarityLabel_;  // may be null: the description names the number, the card the rarity
  Ref<Card> GearWidget_;
};

}  // namespace Vantor::UI
