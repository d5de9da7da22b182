#pragma once
#include <vector>

#include "engine/objects/component.h"
#include "game/names.h"

namespace engine {
class Line;
class RectTransform;
}  // namespace engine

namespace Vantor::UI {

// Sets how much of a line is drawn.
class UILineRendererController final : public Component {
 public:
  static void Describe(TypeBuilder<UILineRendererController>& type);
  void SetProgress01(float progress);
  void SetProgressPercent(float progress) { SetProgress01(progress / 100); }
  void OnEnable() override;

 private:
  Ref<Line> lineRenderer_;
};

// The settings of a smoothed line.
class UILineRendererSmoother final : public Component {
 public:
  static void Describe(TypeBuilder<UILineRendererSmoother>& type);
  Ref<engine::Line> Line;
  std::vector<Vec3> InitialState = {Zero};
  float SmoothingLength = 2;
  int SmoothingSections = 10;
  std::vector<Ref<RectTransform>> RectTransformPoints;
};

}  // namespace Vantor::UI
