#pragma once
#include "engine/ui/canvas.h"
#include "game/names.h"

namespace Vantor::UI {

enum class CustomScreenMatchMode : std::uint8_t {
  MatchWidthOrHeight,  // a blend of the two scales
  Expand,  // the smaller one: nothing is cut off
  Shrink,  // the larger one
  AdjustToRatioDifference,  // the smaller one on screens wider than the reference, else the larger one
  ReverseAdjustToRatioDifference  // the other way round
};
EnumNames<CustomScreenMatchMode> NamesOf(CustomScreenMatchMode);

// Scales a canvas as if no screen were much narrower or wider than the reference.
class CustomCanvasScaler final : public CanvasScaler {
 public:
  static void Describe(TypeBuilder<CustomCanvasScaler>& type);

  float BaseAspectRatio() const { return ReferenceResolution.x / ReferenceResolution.y; }
  float UsableAspectRatio() const { return UsableAspectRatio(PixelSize()); }
  float ScaleFor(Vec2 screen) const;  // pixels

 protected:
  void HandleScaleWithScreenSize() override { SetScaleFactor(ScaleFor(PixelSize())); }

 private:
  Vec2 PixelSize() const;
  float UsableAspectRatio(Vec2 screen) const;

  float NarrowerScaleFactorCap_ = 0.5f;  // how far below the reference's width by height a screen's may count
  float WiderScaleFactorCap_ = 0.25f;  // how far above
  CustomScreenMatchMode CustomScreenMatchMode_ = CustomScreenMatchMode::AdjustToRatioDifference;
};

}  // namespace Vantor::UI
