#pragma once
#include "engine/ui/label.h"
#include "game/gear/card.h"
#include "services/backend/inventory_system.h"

namespace Vantor::UI {

inline constinit bool ShowDebugLabels = false;  // for developers: each card of gear says which one it is

void ShowGear(Card& card, const std::string& id);  // a free place for an empty id

// Says of one piece of gear what it is called and what it does.
class LargeGearInfoPanel final : public Component {
 public:
  static void Describe(TypeBuilder<LargeGearInfoPanel>& type);
  // Null for `gear`: how to choose one. `instead`: what would be taken off for it, if anything.
  void SetData(const ItemPtr& gear, const ItemPtr& instead = nullptr);

 private:
  Ref<Label> GearNameLabel_, GearDescLabel_;
  Ref<Card> GearWidget_;
};

}  // namespace Vantor::UI
