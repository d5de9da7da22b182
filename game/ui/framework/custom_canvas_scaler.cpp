/*
 * Computes a canvas scale from the screen size and the reference resolution. ScaleFor first limits
 * the aspect ratio, then derives one scale by width and one by height, and the match mode picks or
 * blends them. The header's HandleScaleWithScreenSize feeds it the current screen size and applies
 * the result.
 */
#include "game/ui/framework/custom_canvas_scaler.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/interface.h"

namespace Vantor::UI {

EnumNames<CustomScreenMatchMode> NamesOf(CustomScreenMatchMode) {
  using enum CustomScreenMatchMode;
  static constexpr std::pair<std::string_view, CustomScreenMatchMode> names[] = {
      {"MatchWidthOrHeight", MatchWidthOrHeight},
      {"Expand", Expand},
      {"Shrink", Shrink},
      {"AdjustToRatioDifference", AdjustToRatioDifference},
      {"ReverseAdjustToRatioDifference", ReverseAdjustToRatioDifference}};
  return names;
}

void CustomCanvasScaler::Describe(TypeBuilder<CustomCanvasScaler>& type) {
  type.Base<CanvasScaler>()
      .Field("NarrowerScaleFactorCap", &CustomCanvasScaler::NarrowerScaleFactorCap_)
      .Field("WiderScaleFactorCap", &CustomCanvasScaler::WiderScaleFactorCap_)
      .Field("CustomScreenMatchMode", &CustomCanvasScaler::CustomScreenMatchMode_);
}

Vec2 CustomCanvasScaler::PixelSize() const { return ui->ScreenSize(); }

float CustomCanvasScaler::UsableAspectRatio(Vec2 screen) const {
  // With a reference ratio of 2 and the default caps the range is 1.5 to 2.25, so a ratio of 3
  // counts as 2.25. The caps must not add up to less than zero, since std::clamp needs ordered
  // bounds.
  return std::clamp(screen.x / screen.y, BaseAspectRatio() - NarrowerScaleFactorCap_,
                    BaseAspectRatio() + WiderScaleFactorCap_);
}

float CustomCanvasScaler::ScaleFor(Vec2 screen) const {
  const float usable = UsableAspectRatio(screen);
  const float width = screen.y * usable / ReferenceResolution.x, height = screen.y / ReferenceResolution.y;
  const float smaller = std::min(width, height), larger = std::max(width, height);
  const bool isWide = usable > BaseAspectRatio();
  switch (CustomScreenMatchMode_) {
    case CustomScreenMatchMode::MatchWidthOrHeight:
      // Blends the logarithms, so scales of 1 and 4 meet at 2 halfway, not at 2.5.
      return std::exp2(std::log2(width) +
                       (std::log2(height) - std::log2(width)) * std::clamp(MatchWidthOrHeight, 0.f, 1.f));
    case CustomScreenMatchMode::Expand: return smaller;
    case CustomScreenMatchMode::Shrink: return larger;
    // The width scale exceeds the height scale exactly when isWide holds, so this mode yields the
    // height scale and the next one the width scale.
    case CustomScreenMatchMode::AdjustToRatioDifference: return isWide ? smaller : larger;
    case CustomScreenMatchMode::ReverseAdjustToRatioDifference: return isWide ? larger : smaller;
  }
  return ScaleFactor();
}

}  // namespace Vantor::UI
