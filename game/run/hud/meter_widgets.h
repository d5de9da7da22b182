/*
 * Two small bars for the display of a run. Neither keeps a value itself: the setters hand it
 * straight to the image, slider or labels that are linked by the field names in Describe. Nothing
 * checks these links first, so they have to be filled in before a setter is called.
 */
#pragma once
#include <string>

#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/slider.h"
#include "framework/menus/showable.h"
#include "game/names.h"

namespace Vantor::UI {

// A bar that fills.
class MeterWidget final : public Showable {
 public:
  static void Describe(TypeBuilder<MeterWidget>& type) {
    type.Base<Showable>().Field("MeterFill", &MeterWidget::MeterFill_);
  }
  void SetFill(float amount) { MeterFill_->SetFillAmount(amount); }  // 0 to 1

 private:
  Ref<Image> MeterFill_;
};

// A bar with a name and a text about its progress.
class DurationBarWidget final : public Component {
 public:
  static void Describe(TypeBuilder<DurationBarWidget>& type) {
    type.Field("DurationBar", &DurationBarWidget::DurationBar_)
        .Field("NameLabel", &DurationBarWidget::NameLabel_, "Label")
        .Field("DetailsLabel", &DurationBarWidget::DetailsLabel_);
  }
  void SetNameLabelText(std::string text) { NameLabel_->SetText(std::move(text)); }
  void SetDetailsLabelText(std::string text) { DetailsLabel_->SetText(std::move(text)); }
  // The value goes on unchanged, so a caller that counts seconds divides first: 3 of 12 seconds is
  // 0.25.
  void SetValue(float value) { DurationBar_->SetValue(value); }  // 0 to 1

 private:
  Ref<Slider> DurationBar_;
  Ref<Label> NameLabel_, DetailsLabel_;
};

}  // namespace Vantor::UI
