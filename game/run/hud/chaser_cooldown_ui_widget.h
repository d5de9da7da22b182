#pragma once
#include "engine/ui/image.h"
#include "game/names.h"

namespace Vantor::UI {

// The remaining rest of the chaser, as a ring.
class ChaserCooldownUIWidget final : public Component {
 public:
  static void Describe(TypeBuilder<ChaserCooldownUIWidget>& type) {
    type.Field("RadialFillImage", &ChaserCooldownUIWidget::RadialFillImage_);
  }
  void SetFillAmount(float share) { RadialFillImage_->SetFillAmount(share); }  // 0 to 1

 private:
  Ref<Image> RadialFillImage_;
};

}  // namespace Vantor::UI
