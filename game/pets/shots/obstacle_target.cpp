/*
 * Trigger events choose the obstacle to look at, and each update turns the pet towards it, or back
 * to the rotation of this component's object.
 */
#include "game/pets/shots/obstacle_target.h"

#include <utility>

#include "engine/input/input.h"
#include "engine/physics/collider.h"
#include "engine/tweens/tween.h"
#include "game/pets/shots/pets_shooting.h"
#include "game/platform/developer.h"
#include "game/track/obstacles/obstacle.h"

namespace Vantor::Pets {

void ObstacleTarget::OnTriggerEnter(Collider& other) {
  SceneObject& thing = other.Owner();
  if (thing.Layer() != Layer::Obstacle || !thing.Find<Obstacle>()) return;
  ObstaclesFound_.emplace_back(&thing);
  Target_ = &thing;
}

void ObstacleTarget::OnTriggerExit(Collider& other) {
  // If A enters and then B, the exit of A leaves B as the target, while the exit of B leaves none,
  // even if A is still inside.
  if (Target_ == &other.Owner()) Target_ = nullptr;
}

void ObstacleTarget::OnUpdate() {
  constexpr float Far = 50;  // metres
  if (IsDeveloper() && input->ValueOf(ControlOf(Key::P)) > 0) ClearAway();
  if (!Pet_) return;
  const bool isSeen =
      Target_ && Owner().Find<PetsShooting>() && Distance(Target_->Position(), Pet_->Position()) < Far;
  Pet_->SetRotation(isSeen ? LookRotation(Target_->Position() - Pet_->Position()) : Owner().Rotation());
}

void ObstacleTarget::ClearAway() {
  for (const Ref<SceneObject>& thing : std::exchange(ObstaclesFound_, {})) {
    if (!thing) continue;
    // Needs no null test because OnTriggerEnter records only things with an Obstacle.
    thing->Find<Obstacle>()->SetEnabled(false);
    ScaleTo(*thing, 0, 0.4f);
  }
}

}  // namespace Vantor::Pets
