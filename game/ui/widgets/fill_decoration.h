/*
 * Passes each change of a slider on to an image through the Changed event. The amount is not
 * rescaled, so the slider's range must suit SetFillAmount.
 */
#pragma once
#include "engine/ui/slider.h"
#include "game/names.h"

namespace Vantor::UI {

// An image whose fill amount follows a slider.
class FillDecoration final : public Component {
 public:
  static void Describe(TypeBuilder<FillDecoration>& type) {
    type.Field("Slider", &FillDecoration::Slider_).Field("Image", &FillDecoration::Image_);
  }
  void OnCreate() override {
    if (Slider_) Slider_->Changed.Add(this, &FillDecoration::CopyAmount);
  }
  void CopyAmount(float amount) {
    if (Image_) Image_->SetFillAmount(amount);
  }

 private:
  Ref<Slider> Slider_;
  Ref<Image> Image_;
};

}  // namespace Vantor::UI
