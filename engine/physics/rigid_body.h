#pragma once
#include "engine/objects/component.h"
namespace engine {
class RigidBody final : public Component {};
}
