#pragma once
#include <cstdint>

#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor::UI {

// How a view is stacked.
enum class UIViewRole : std::uint8_t {
  Primary,  // a screen: replaces all screens and popups
  Page,  // a full page: hides the views below until it closes
  Secondary,  // a popup: lies on top of screens and pages
  Special  // a view of the tutorial: above everything, on a stack of its own
};
EnumNames<UIViewRole> NamesOf(UIViewRole);

}  // namespace Vantor::UI
