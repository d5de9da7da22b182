#pragma once
#include "engine/math/vector.h"

// Swaps the left and the right side of the road.
namespace Ostrel::Nembra::RunnerMode {

inline engine::Vec3 Mirrored(engine::Vec3 position) { return {-position.x, position.y, position.z}; }
inline engine::Quat Mirrored(engine::Quat rotation) { return {rotation.w, rotation.x, -rotation.y, -rotation.z}; }

}  // namespace Ostrel::Nembra::RunnerMode
