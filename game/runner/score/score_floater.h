#pragma once
#include <optional>
#include <string>

#include "engine/math/curve.h"
#include "engine/ui/label.h"
#include "game/names.h"

namespace Vantor {

// A number of points or damage that rises and vanishes.
class ScoreFloater final : public Component {
 public:
  static void Describe(TypeBuilder<ScoreFloater>& type);
  // Shows a text that moves along with `bearer`, or stays at its place in the world. Does nothing without a template.
  static void SpawnText(const Ref<ScoreFloater>& kind, std::string text, Vec3 position, Vec3 forward,
                        std::optional<float> seconds = {}, SceneObject* bearer = nullptr);
  // Without a position the text starts where this object is.
  void Init(std::string scoreText, std::optional<Vec3> initialPosition = {});
  void SetDuration(float seconds) { SecondsUntilDisappear_ = seconds; }
  void OnUpdate() override;

 private:
  Ref<Label> ScoreText_;
  float FloatUpAmount_ = 1;  // metres
  float FloatRightAmount_ = 0;  // metres
  // Height, way to the right and size during the floater's life; all axes from 0 to 1.
  Curve FloatUpCurve_, FloatRightCurve_, ScaleCurve_;
  float SecondsUntilDisappear_ = 0.5f;
  bool DebugLoop_ = false;  // true: begins again instead of vanishing, to try out the curves

  float age_ = 0;  // seconds
  Vec3 initialPosition_{0};
};

}  // namespace Vantor
