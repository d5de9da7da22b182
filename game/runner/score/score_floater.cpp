/*
 * Creates a floating text from a template and animates it until it vanishes. SpawnText places the
 * copy, sets its duration if one is given and calls Init, which stores the starting point that
 * OnUpdate measures each frame's offset from.
 */
#include "game/runner/score/score_floater.h"

#include <algorithm>

#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "framework/objects/part_of.h"

namespace Vantor {

void ScoreFloater::Describe(TypeBuilder<ScoreFloater>& type) {
  type.Field("ScoreText", &ScoreFloater::ScoreText_)
      .Field("FloatUpAmount", &ScoreFloater::FloatUpAmount_)
      .Field("FloatUpCurve", &ScoreFloater::FloatUpCurve_)
      .Field("FloatRightAmount", &ScoreFloater::FloatRightAmount_)
      .Field("FloatRightCurve", &ScoreFloater::FloatRightCurve_)
      .Field("ScaleCurve", &ScoreFloater::ScaleCurve_)
      .Field("SecondsUntilDisappear", &ScoreFloater::SecondsUntilDisappear_)
      .Field("DebugLoop", &ScoreFloater::DebugLoop_);
}

void ScoreFloater::SpawnText(const Ref<ScoreFloater>& kind, std::string text, Vec3 position, Vec3 forward,
                             std::optional<float> seconds, SceneObject* bearer) {
  if (!kind) return;
  auto& floater = PartOf<ScoreFloater>(Instantiate(kind->Owner(), position, LookRotation(forward), bearer));
  if (seconds) floater.SetDuration(*seconds);
  floater.Init(std::move(text));
}

void ScoreFloater::Init(std::string scoreText, std::optional<Vec3> initialPosition) {
  ScoreText_->SetText(std::move(scoreText));
  if (initialPosition) Owner().SetPosition(*initialPosition);
  // Read after the world position is set, and in local coordinates, because OnUpdate moves the
  // text relative to its parent.
  initialPosition_ = Owner().LocalPosition();
  age_ = 0;
  Owner().SetLocalScale(Vec3(ScaleCurve_.At(0)));
}

void ScoreFloater::OnUpdate() {
  age_ += Time::Delta();
  // Share of the lifetime that has passed: 0.25 seconds of 0.5 give 0.5. The duration is a divisor
  // and must be above 0.
  const float life = age_ / SecondsUntilDisappear_;
  const float height = FloatUpAmount_ * std::clamp(FloatUpCurve_.At(life), 0.0f, 1.0f);
  const float aside = FloatRightAmount_ * std::clamp(FloatRightCurve_.At(life), 0.0f, 1.0f);
  // The offset starts from the stored point each time, so frames do not add up errors. Turning it
  // by the local rotation makes "aside" the text's own right.
  Owner().SetLocalPosition(initialPosition_ + Owner().LocalRotation() * Vec3(aside, height, 0));
  Owner().SetLocalScale(Vec3(ScaleCurve_.At(life)));
  // The last frame can sample the curves a little beyond 1, as the end is tested after moving. The
  // loop needs only a new age, since the starting point is unchanged.
  if (life <= 1) return;
  if (!DebugLoop_) return Destroy(&Owner());
  age_ = 0;
}

}  // namespace Vantor
