/*
 * Plays a scale curve on a star whenever it is enabled, then leaves it at its resting size.
 */
#include "game/run/hud/enemy_star_icon_behaviour.h"

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"

namespace Vantor::UI {

void EnemyStarIconBehaviour::Describe(TypeBuilder<EnemyStarIconBehaviour>& type) {
  type.Field("BounceCurve", &EnemyStarIconBehaviour::BounceCurve_)
      .Field("BounceSize", &EnemyStarIconBehaviour::BounceSize_)
      .Field("BounceDuration", &EnemyStarIconBehaviour::BounceDuration_)
      .Field("InitialScale", &EnemyStarIconBehaviour::InitialScale_)
      .Operation("ChangeInitialScale", &EnemyStarIconBehaviour::ChangeInitialScale);
}

void EnemyStarIconBehaviour::ChangeInitialScale(float scale) {
  // A running bounce picks the new size up at its next step; a star at rest keeps its old size
  // until it bounces again.
  if (scale != 0) InitialScale_ = scale;
}

void EnemyStarIconBehaviour::OnEnable() { StartRoutine(bounce_, Bounce()); }

Routine EnemyStarIconBehaviour::Bounce() {
  // A duration of 0 skips the loop, and with it the division.
  for (float time = 0; time < BounceDuration_; time += Time::Delta()) {
    Owner().SetLocalScale(Vec3(BounceSize_ * InitialScale_ * BounceCurve_.At(time / BounceDuration_)));
    co_await NextFrame();
  }
  // Sets the exact resting size, since the last step falls short of the curve's end.
  Owner().SetLocalScale(Vec3(InitialScale_));
}

}  // namespace Vantor::UI
