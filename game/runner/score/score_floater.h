#pragma once
#include <optional>
#include <string>

#include "engine/math/curve.h"
#include "engine/ui/label.h"
#include "game/names.h"

namespace Vantor {

// A number that rises from where it was won or dealt, and vanishes.
class ScoreFloater final : public Component {
 public:
  static void Describe(TypeBuilder<ScoreFloater>& type);
  // A new one that looks that way. It goes along with its bearer, or else with the runner. Nothing without a template.
  static void SpawnText(const Ref<ScoreFloater>& kind, std::string text, Vec3 position, Vec3 forward,
                        std::optional<float> seconds = {}, SceneObject* bearer = nullptr);
  void Init(std::string scoreText, std::optional<Vec3> initialPosition = {});  // else it starts where it is
  void OnUpdate() override;

 private:
  Ref<Label> ScoreText_;
  float FloatUpAmount_ = 1;  // metres
  Curve FloatUpCurve_, ScaleCurve_;  // over its life from 0 to 1
  float SecondsUntilDisappear_ = 0.5f;

  float age_ = 0;  // seconds
  Vec3 initialPosition_{0};
};

}  // namespace Vantor
