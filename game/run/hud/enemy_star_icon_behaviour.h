#pragma once
#include "engine/math/curve.h"
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::UI {

// Lets a star of the danger level bounce each time it is shown.
class EnemyStarIconBehaviour final : public Component {
 public:
  static void Describe(TypeBuilder<EnemyStarIconBehaviour>& type);
  void ChangeInitialScale(float scale);  // 0 changes nothing
  void OnEnable() override;

 private:
  Routine Bounce();

  Curve BounceCurve_;  // size over the bounce, whose time goes from 0 to 1
  float BounceSize_ = 1;  // factor for the whole curve
  float BounceDuration_ = 0.5f;  // seconds
  float InitialScale_ = 1;  // size of the star at rest

  RoutineHandle bounce_;
};

}  // namespace Vantor::UI
