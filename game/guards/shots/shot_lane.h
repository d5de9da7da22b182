#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::Enemies {

// The arrows on the road that show where a guard shoots or rushes. Its children are the arrows; those over a hole are
// hidden, because they would look like ground.
class ShotLane final : public Component {
 public:
  void OnUpdate() override;
};

}  // namespace Vantor::Enemies
