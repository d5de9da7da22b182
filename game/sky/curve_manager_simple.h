#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::Sky {

// A fixed bend, to look at models with it in a scene without a run.
class CurveManagerSimple final : public Component {
 public:
  static void Describe(TypeBuilder<CurveManagerSimple>& type);
  void OnEnable() override;
  void OnDestroy() override { SetCurveEnabled(false); }

  void SetCurveEnabled(bool enabled);
  void UpdateCurve(float horizontal);  // metres aside for each square metre; does nothing while the bend is off

 private:
  bool SetCurveEnabled_ = true;
  float Horizontal_ = 0, Distance_ = 0, Vertical_ = 0;  // -1 to 1
  float skyBoxParallax_ = 0;  // grows with each change
};

}  // namespace Vantor::Sky
