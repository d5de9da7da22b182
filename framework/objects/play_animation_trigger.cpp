#include "framework/objects/play_animation_trigger.h"

#include <algorithm>

#include "engine/objects/scene_object.h"
#include "engine/physics/collider.h"

namespace Ostrel::Nembra::Utilities {

void PlayAnimationTrigger::Describe(TypeBuilder<PlayAnimationTrigger>& type) {
  type.Field("OnTriggerEntered", &PlayAnimationTrigger::OnTriggerEntered_);
}

void PlayAnimationTrigger::OnTriggerEnter(Collider& other) {
  const SceneObject& object = other.Owner();
  // The runner's classes belong to a higher layer, which this one cannot include: so it compares their registered name.
  const bool runner = std::ranges::any_of(object.Components(),
                                          [](const Component* c) { return c->Type().Name == "RunnerPawnExtension"; });
  if (runner || object.Tag() == "Player") OnTriggerEntered_();
}

}  // namespace Ostrel::Nembra::Utilities
