#pragma once
#include <cstdint>

#include "engine/data/describe.h"
#include "game/names.h"

namespace Vantor::UI {

// Where a view goes when it is shown.
enum class UIViewRole : std::uint8_t {
  Primary,  // a screen: replaces all screens and popups
  Page,  // a full page: what lies below is hidden while it is there, and comes back when it closes
  Secondary,  // a popup: lies on top of them
  Special  // the tutorial's layer, above everything and on a stack of its own
};
EnumNames<UIViewRole> NamesOf(UIViewRole);

}  // namespace Vantor::UI
