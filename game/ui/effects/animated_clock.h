#pragma once
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::UI {

// A clock for decoration: its hands never stop.
class AnimatedClock final : public Component {
 public:
  static void Describe(TypeBuilder<AnimatedClock>& type) {
    type.Field("Hand1", &AnimatedClock::Hand1)
        .Field("Hand2", &AnimatedClock::Hand2)
        .Field("clockSpeed", &AnimatedClock::clockSpeed);
  }

  Ref<SceneObject> Hand1, Hand2;  // the fast hand and the slow one
  float clockSpeed = 1;  // 1: the fast hand goes round in a minute

  void OnUpdate() override;
};

}  // namespace Vantor::UI
