#pragma once
#include "engine/objects/component.h"
#include "game/names.h"
#include "services/backend/economy_system.h"

namespace Vantor {

// From now on the button looks dark while the purse holds less. Every button that costs something is told its price.
void SetPrice(const Component& button, Amounts price);

class PriceOnButton final : public Component {
 public:
  void Set(Amounts price);
  void OnCreate() override;

 private:
  void Compare(EconomySystem&);
  Amounts price_;
};

}  // namespace Vantor
