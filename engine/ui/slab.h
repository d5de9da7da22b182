#pragma once
#include <optional>

#include "engine/ui/sprite.h"

namespace engine {

enum class Corners : std::uint8_t {
  None = 0,
  Top = 0b0011,
  Right = 0b0110,
  Bottom = 0b1100,
  Left = 0b1001,
  All = 0b1111
};

// The solid parts of the interface: a rounded face with a lighter rim along its top and a darker lip below. A well has
// a dark rim and no lip; the filling of a bar has a lighter upper half. Lengths are canvas units.
class Slab final : public Sprite {
 public:
  static void Describe(TypeBuilder<Slab>& type);

  Vec2 Size() const override { return Vec2(0); }
  void Draw(Painter& painter, const Rect& place, Colour colour) const override;
  void AdjustContext(PaintContext& context) const override;
  float LipHeight() const { return lipHeight_; }
  float RadiusOf(Vec2 size) const;  // radius of its corners at that size

 private:
  const Slab& For(const PaintContext& context) const;

  Colour face_{1, 1, 1, 1};
  std::optional<Colour> rim_, lip_;
  std::optional<float> radius_;  // none: follows from the height, the same for all buttons
  Corners corners_ = Corners::All;  // which corners are round
  float rimHeight_ = 0;  // height of the lighter strip along the top
  float upperShare_ = 0;  // instead of rimHeight_: share of the height, from the top, that has the rim's colour
  float lipHeight_ = 0;  // how far the lip stands out below
  std::optional<Colour> ring_;  // a line around the whole slab; a slab with a clear face is this line alone
  float ringWidth_ = 0;
  float shadowDown_ = 0, shadowBlur_ = 0, shadowAlpha_ = 0;  // an alpha of 0: no shadow

  std::optional<Colour> ink_, sign_;  // colours of text and signs that lie on it; none: those from around it

  // For buttons that use this slab.
  std::optional<Colour> pressedFace_;
  float sinks_ = 0;  // how far it goes down into its lip while it is pressed
  Ref<Slab> off_;  // replaces it while the button is disabled
};

}  // namespace engine
