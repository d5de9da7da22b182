#pragma once
#include "game/names.h"
#include "game/ui/widgets/pressed_by_enter.h"
#include "services/backend/entries.h"

namespace Vantor {

// Gives a button its price: the button's price tag shows it, if there is one, and from now on the button looks disabled
// while the player cannot pay. Call it for every button that costs something.
void SetPrice(const Component& button, Amounts price);

class PriceOnButton final : public UI::CostsSomething {
 public:
  void Set(Amounts price);
  void OnCreate() override;

 private:
  void Compare();
  Amounts price_;
};

}  // namespace Vantor
