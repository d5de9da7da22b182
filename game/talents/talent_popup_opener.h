#pragma once
#include <functional>

#include "game/names.h"

namespace Vantor::UI {
class UIView;
}

namespace Vantor::TalentUpgrades {

// The scene's component that opens the popup about a talent.
class TalentPopupOpener {
 public:
  virtual ~TalentPopupOpener() = default;
  // `fill` gets the popup before the player sees it, or null if none comes.
  virtual void ToTalentPopup(std::function<void(UI::UIView*)> fill) = 0;
};

}  // namespace Vantor::TalentUpgrades
