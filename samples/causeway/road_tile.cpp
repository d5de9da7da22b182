/*
 * Works out how long a tile is and where its places lie, straight with one step in height or along
 * an arc.
 */
#include "samples/causeway/road_tile.h"

#include <algorithm>
#include <cmath>

namespace samples {

void RoadTile::Describe(engine::TypeBuilder<RoadTile>& type) {
  type.Field("Size", &RoadTile::Size_)
      .Field("Turn", &RoadTile::Turn_)
      .Field("Rise", &RoadTile::Rise_)
      .Field("RiseAt", &RoadTile::RiseAt_);
}

float RoadTile::Length() const { return Turn_ == 0 ? Size_ : Size_ / 2 * std::abs(Turn_) * engine::ToRadians; }

RoadPlace RoadTile::At(float metres, float aside) const {
  if (Turn_ == 0) return {{aside, metres < RiseAt_ ? 0 : Rise_, metres}, engine::NoRotation};
  // An arc around the inner corner.
  const float side = Turn_ > 0 ? 1.f : -1.f, radius = Size_ / 2;
  const Quat turn = engine::AngleAxis(Turn_ * metres / Length(), engine::Up);
  // With Size_ 12 and Turn_ 90 the centre is (6, 0, 0) and the arc 9.42 m long; its end comes out
  // at (6, 0, 6).
  return {Vec3(side * radius, 0, 0) + turn * Vec3(aside - side * radius, 0, 0), turn};
}

}  // namespace samples
