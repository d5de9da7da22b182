#pragma once
#include "engine/objects/component.h"

namespace engine {

// Cuts off everything below its object at the edges of its rectangle.
class ClipArea final : public Component {};

}  // namespace engine
