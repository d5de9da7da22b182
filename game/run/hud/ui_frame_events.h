#pragma once
#include "engine/ui/image.h"
#include "game/damage/damage.h"
#include "game/damage/hazard_types.h"
#include "game/names.h"

namespace Vantor {
class RunnerPawnExtension;
}

namespace Vantor::UI {

// A coloured frame around the picture. It shows the hazards that affect the runner, stronger as they build up, and
// flashes when he is hit.
class UI_FrameEvents final : public Component {
 public:
  static void Describe(TypeBuilder<UI_FrameEvents>& type);

  void OnUpdate() override;
  void OnDisable() override;

 private:
  void Flash(Colour colour);
  Colour OfHazards() const;

  Ref<Image> FrameImage_;
  Colour Poison_ = Colour::Hex(0x8BC34AFF), Ice_ = Colour::Hex(0x8FD8F0FF), Fire_ = Colour::Hex(0xFF8A30FF);
  Colour Damage_ = Colour::Hex(0xD9482FFF), Death_ = Colour::Hex(0x8A1F1AFF);
  float DamageDuration_ = 0.5f;  // seconds

  Ref<RunnerPawnExtension> runner_;
  Colour flash_;
  float left_ = 0;  // remaining seconds of the flash
};

}  // namespace Vantor::UI
