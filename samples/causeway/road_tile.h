#pragma once
#include "engine/objects/component.h"

namespace samples {

using engine::Quat;
using engine::Vec3;

struct RoadPlace {
  Vec3 Position{0};
  Quat Rotation = engine::NoRotation;  // forward is where the road leads
};

// A piece of road. It begins at its object, in the middle of the road, and leads away along z.
class RoadTile final : public engine::Component {
 public:
  static void Describe(engine::TypeBuilder<RoadTile>& type);

  float Length() const;  // metres along the middle of the road
  // On the tile: so many metres from its beginning, and beside the middle (right is above 0).
  RoadPlace At(float metres, float aside = 0) const;

 private:
  float Size_ = 12;  // metres from edge to edge
  float Turn_ = 0;  // degrees: 90 turns right, -90 left, 0 leads on
  float Rise_ = 0;  // metres that its end lies above its beginning
  float RiseAt_ = 6;  // metres from its beginning at which it rises
};

}  // namespace samples
