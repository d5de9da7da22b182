#pragma once
#include "engine/rendering/mesh_renderer.h"
#include "engine/routines/routine.h"
#include "game/names.h"

namespace Vantor {

// Lets a coin blink before it goes.
class FX_CoinHelper final : public Component {
 public:
  static void Describe(TypeBuilder<FX_CoinHelper>& type);
  void SetCoinWarning(bool active);
  void OnDisable() override;

 private:
  Routine Blink();

  Ref<MeshRenderer> renderer_;
  float warning_frequency_ = 1;  // half blinks a second
  float warning_amplitude_ = 0.5f;  // share of the time in which it is seen
  RoutineHandle blinking_;
};

}  // namespace Vantor
