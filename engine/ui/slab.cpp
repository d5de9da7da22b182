/*
 * Draws a slab from back to front: shadow, ring, lip, then rim and face. How far it is pressed and
 * whether it is disabled come from the paint context; a disabled slab hands the work to the one in
 * off_. AdjustContext passes the same state on to what lies on the slab, so that text and signs
 * sink with it and take its colours.
 */
#include "engine/ui/slab.h"

#include <algorithm>
#include <cmath>

#include "engine/ui/painter.h"

namespace engine {

static constexpr Colour ShadowColour{0.043f, 0.067f, 0.094f, 1};

static constexpr std::pair<std::string_view, Corners> CornersNames[] = {
    {"None", Corners::None},     {"Top", Corners::Top},   {"Right", Corners::Right},
    {"Bottom", Corners::Bottom}, {"Left", Corners::Left}, {"All", Corners::All}};
static EnumNames<Corners> NamesOf(Corners) { return CornersNames; }

void Slab::Describe(TypeBuilder<Slab>& type) {
  type.Field("Face", &Slab::face_)
      .Field("Rim", &Slab::rim_)
      .Field("Lip", &Slab::lip_)
      .Field("Radius", &Slab::radius_)
      .Field("Corners", &Slab::corners_)
      .Field("RimHeight", &Slab::rimHeight_)
      .Field("UpperShare", &Slab::upperShare_)
      .Field("LipHeight", &Slab::lipHeight_)
      .Field("Ring", &Slab::ring_)
      .Field("RingWidth", &Slab::ringWidth_)
      .Field("ShadowDown", &Slab::shadowDown_)
      .Field("ShadowBlur", &Slab::shadowBlur_)
      .Field("ShadowAlpha", &Slab::shadowAlpha_)
      .Field("Ink", &Slab::ink_)
      .Field("Sign", &Slab::sign_)
      .Field("PressedFace", &Slab::pressedFace_)
      .Field("Sinks", &Slab::sinks_)
      .Field("Off", &Slab::off_);
}

const Slab& Slab::For(const PaintContext& context) const { return context.State.Off && off_ ? *off_ : *this; }

void Slab::AdjustContext(PaintContext& context) const {
  const Slab& worn = For(context);
  if (worn.ink_) context.Ink = *worn.ink_;
  if (worn.sign_) context.Sign = *worn.sign_;
  // The same distance by which Draw lowers the face, so the content stays in its place on it.
  context.Shift.y -= worn.sinks_ * context.State.Pressed;
}

float Slab::RadiusOf(Vec2 size) const {
  // A given radius is limited to half the shorter side, where the ends become semicircles.
  if (radius_) return std::min({*radius_, size.x / 2, size.y / 2});
  const float share = std::abs(size.x - size.y) < 1 ? 0.3f : 1 / 3.f;  // squares look rounder than they are
  // Rounds down to a multiple of 4: a slab of 160 by 48 gets 16, a square of 40 gets 12. The 0.01
  // keeps a quotient such as 2.9999 from falling to the step below.
  return std::floor(size.y * share / 4 + 0.01f) * 4;
}

void Slab::Draw(Painter& painter, const Rect& place, Colour tint) const {
  const Slab& worn = For(painter.Context());
  if (&worn != this) return worn.Draw(painter, place, tint);
  const auto corners = static_cast<unsigned>(corners_);
  const float pressed = painter.Context().State.Pressed, sunk = sinks_ * pressed;
  const bool down = pressed > 0.5f;
  const float radius = RadiusOf(place.Size());
  const auto moved = [&](float by) { return Rect{{place.Min.x, place.Min.y - by}, {place.Max.x, place.Max.y - by}}; };

  if (shadowAlpha_ > 0 && !down) {
    painter.Rounded(moved(shadowDown_), radius, corners, ShadowColour.WithAlpha(shadowAlpha_ * tint.A), shadowBlur_);
  }
  // Behind a solid face the ring is a larger slab whose middle gets covered; its radius grows by
  // the same width, so the ring is even around the corners. A clear face would let it show
  // through, hence the outline.
  if (ring_ && face_.A > 0) {
    painter.Rounded({place.Min - ringWidth_, place.Max + ringWidth_}, radius + ringWidth_, corners, *ring_ * tint);
  } else if (ring_) {
    painter.Outline(place, radius, ringWidth_, *ring_ * tint);
  }
  const Rect at = moved(sunk);
  // The lip loses what the slab sinks, so its lower edge stays put: a lip of 6 with a slab sunk by
  // 4 still shows 2.
  if (lip_) painter.Lip(at, radius, corners, lipHeight_ - sunk, *lip_ * tint);
  const Colour face = down && pressedFace_ ? *pressedFace_ : face_;
  if (!rim_ || (rimHeight_ <= 0 && upperShare_ <= 0) || (down && sinks_ > 0)) {
    return painter.Rounded(at, radius, corners, face * tint);
  }
  // Both parts are drawn as the full rounded shape, limited to the area above or below the split,
  // so the corners fit together.
  if (upperShare_ > 0) {
    const float split = at.Max.y - at.Height() * upperShare_;
    painter.Rounded(at, radius, corners, *rim_ * tint, 0, {{at.Min.x, split}, at.Max});
    return painter.Rounded(at, radius, corners, face * tint, 0, {at.Min, {at.Max.x, split}});
  }
  // The face ends rimHeight_ lower, which leaves that strip along the top to the rim.
  const Rect below{at.Min, {at.Max.x, at.Max.y - rimHeight_}};
  painter.Lip(below, radius, corners, rimHeight_, *rim_ * tint, true);
  painter.Rounded(below, radius, corners, face * tint);
}

}  // namespace engine
