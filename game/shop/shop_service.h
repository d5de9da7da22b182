// Stand-in: there is nothing to buy.
#pragma once
#include "engine/data/event.h"
#include "game/names.h"

namespace Vantor::Shop {

// Sells, and gives the gem pass its daily gems.
class ShopService {
 public:
  bool ShouldShowCallToAction() const { return false; }  // something waits to be claimed
  Event<bool> OnAttentionNeeded;  // when that changes
};

}  // namespace Vantor::Shop
