#pragma once
#include "engine/objects/component.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// An object on which other code starts its routines.
class CoroutineLauncher final : public Component {};

}  // namespace Ostrel::Nembra::Utilities
