#pragma once
#include "engine/objects/component.h"

namespace engine {

// Shows what lies below its object only within its rectangle.
class ClipArea final : public Component {};

}  // namespace engine
