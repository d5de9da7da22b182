#pragma once
#include "engine/objects/component.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Does nothing itself: others start routines on it.
class CoroutineLauncher final : public Component {};

}  // namespace Ostrel::Nembra::Utilities
