#pragma once
#include "engine/math/vector.h"

// The other side of the road: what lay to the left lies to the right.
namespace Ostrel::Nembra::RunnerMode {

inline engine::Vec3 Mirrored(engine::Vec3 position) { return {-position.x, position.y, position.z}; }
inline engine::Quat Mirrored(engine::Quat rotation) { return {rotation.w, rotation.x, -rotation.y, -rotation.z}; }

}  // namespace Ostrel::Nembra::RunnerMode
