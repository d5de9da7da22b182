#pragma once
#include "engine/data/event.h"
#include "game/names.h"

namespace Vantor::UI {

// A page whose opener decides where it leads. The back button of the gear raises no event.
struct PageWithWays {
  Event<> BackButtonClicked, PlayerUpgradeButtonClicked;
};

}  // namespace Vantor::UI
