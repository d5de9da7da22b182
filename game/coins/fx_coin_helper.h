#pragma once
#include "engine/rendering/mesh_renderer.h"
#include "engine/routines/routine.h"
#include "game/names.h"

namespace Vantor {

// Makes a coin blink before it disappears.
class FX_CoinHelper final : public Component {
 public:
  static void Describe(TypeBuilder<FX_CoinHelper>& type);
  void SetCoinWarning(bool active);
  void ToggleWarning() { SetCoinWarning(!blinking_.Running()); }
  const Ref<MeshRenderer>& CoinRenderer() const { return renderer_; }
  void OnDisable() override;

 private:
  Routine Blink();

  Ref<MeshRenderer> renderer_;
  float warning_frequency_ = 1;  // blinks in two seconds
  float warning_amplitude_ = 0.5f;  // share of the time in which the coin is visible
  RoutineHandle blinking_;
};

}  // namespace Vantor
