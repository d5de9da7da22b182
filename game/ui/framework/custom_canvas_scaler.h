#pragma once
#include "engine/ui/canvas.h"
#include "game/names.h"

namespace Vantor::UI {

enum class CustomScreenMatchMode : std::uint8_t {
  MatchWidthOrHeight,  // blends the scales by width and by height
  Expand,  // the smaller of the two scales: nothing is cut off
  Shrink,  // the larger of the two scales
  AdjustToRatioDifference,  // the smaller scale on screens wider than the reference, else the larger one
  ReverseAdjustToRatioDifference  // the larger scale on screens wider than the reference, else the smaller one
};
EnumNames<CustomScreenMatchMode> NamesOf(CustomScreenMatchMode);

// Scales a canvas by the screen's aspect ratio, which is first limited to a range around the reference's ratio.
class CustomCanvasScaler final : public CanvasScaler {
 public:
  static void Describe(TypeBuilder<CustomCanvasScaler>& type);

  float BaseAspectRatio() const { return ReferenceResolution.x / ReferenceResolution.y; }
  float UsableAspectRatio() const { return UsableAspectRatio(PixelSize()); }
  float ScaleFor(Vec2 screen) const;  // `screen` in pixels

 protected:
  void HandleScaleWithScreenSize() override { SetScaleFactor(ScaleFor(PixelSize())); }

 private:
  Vec2 PixelSize() const;
  float UsableAspectRatio(Vec2 screen) const;

  float NarrowerScaleFactorCap_ = 0.5f;  // how far the aspect ratio may lie below the reference's
  float WiderScaleFactorCap_ = 0.25f;  // how far the aspect ratio may lie above the reference's
  CustomScreenMatchMode CustomScreenMatchMode_ = CustomScreenMatchMode::AdjustToRatioDifference;
};

}  // namespace Vantor::UI
