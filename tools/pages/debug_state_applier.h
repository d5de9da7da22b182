#pragma once
#include "game/account/records/debug_menu_state_data.h"

namespace Vantor::Tools {

// What developers have switched on, and how the game follows it. Readouts look it up themselves.
struct DebugStateApplier {
  static DebugMenuStateData& State();  // of this device, once its save file is loaded
  static void Apply();  // after each change, and once at the start
  static void Save();
};

}  // namespace Vantor::Tools
