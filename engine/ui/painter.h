#pragma once
#include <cstdint>
#include <optional>

#include "engine/math/colour.h"
#include "engine/math/rect.h"
#include "engine/ui/atlas.h"
#include "engine/ui/layered_triangles.h"

namespace engine {

inline constexpr Rect Everywhere{{-1e6f, -1e6f}, {1e6f, 1e6f}};

// How far a widget is pressed, and whether it is disabled. Everything that lies on the widget looks the same.
struct WidgetState {
  float Pressed = 0;  // 0 to 1; a little below 0 while it springs back
  bool Off = false;
};

// What a widget inherits from those that it lies on.
struct PaintContext {
  Mat4 ToScreen{1};  // from canvas units to pixels
  Vec2 Shift{0};  // moves everything, in canvas units; the content of a pressed button moves down with it
  float Alpha = 1;
  bool Interactable = true;  // false if a canvas group above disables it
  Colour Ink{1, 0.965f, 0.878f, 1};  // colour of text that has none of its own
  Colour Sign{1, 1, 1, 1};  // tint of icons that are signs
  Rect Clip = Everywhere;  // pixels on the screen
  WidgetState State;
};

// Turns the parts of the interface into triangles. Places are in canvas units from the pivot of the current graphic, y
// up. Parts that do not move are placed on whole pixels, so that edges and letters are sharp.
class Painter {
 public:
  // `scale`: pixels for each canvas unit while nothing is animated. Pictures are drawn into the atlas at that size.
  Painter(LayeredTriangles& triangles, engine::Atlas& atlas, float scale)
      : triangles_(triangles), atlas_(atlas), scale_(scale) {}

  void Begin(const PaintContext& context, const Material* material, Mask mask);
  const PaintContext& Context() const { return context_; }
  engine::Atlas& Atlas() { return atlas_; }
  float Scale() const { return scale_; }

  void Piece(const AtlasPiece& piece, const Rect& place, Colour colour);
  Rect SeenOf(const Rect& place) const;  // visible part of a picture at that place, for Atlas::File
  void Letter(const Font& font, std::uint32_t glyph, float size, Vec2 pen, float grow, Colour colour);
  // A rectangle with round corners, see Atlas::RoundedRect, or its shadow, clipped to `part`.
  void Rounded(const Rect& place, float radius, unsigned corners, Colour colour, float blur = 0,
               const Rect& part = Everywhere);
  // The outline of such a rectangle, `width` wide, around it.
  void Outline(const Rect& place, float radius, float width, Colour colour);
  // The part of a copy of such a rectangle, `height` lower or higher, that stands out from under it.
  void Lip(const Rect& place, float radius, unsigned corners, float height, Colour colour, bool above = false);
  void Plain(const Rect& place, Colour colour) { Rounded(place, 0, 0, colour); }
  // A plain rectangle with texture coordinates from 0 to 1, by which a material knows the place of each pixel in it.
  void Sheet(const Rect& place, Colour colour);
  void Textured(const Texture& texture, const Rect& place, const Rect& uv, Colour colour);
  void Line(Vec2 from, Vec2 to, float width, Colour colour);

  // Until ShowAll, drawing is clipped to this area.
  void ShowOnly(const Rect& window) { window_ = window; }
  void ShowOnlyWedge(Vec2 centre, float share, bool backwards);  // `share` of a full turn, clockwise from the top
  void ShowAll();

 private:
  struct Corner {
    Vec2 Place, Uv;
  };
  struct Wedge {
    Vec2 Centre{0};
    float Share = 1;
    bool Backwards = false;
  };

  // Internally, places are in "pixels at rest": pixels from the pivot, as they are while nothing is animated.
  Rect OnPixels(const Rect& place) const;
  Vec2 ToScreen(Vec2 pixels) const { return origin_ + right_ * pixels.x + up_ * pixels.y; }
  void Stretch(const AtlasPiece& piece, const Rect& all, float stretch, Colour colour, const Rect& part, bool isFilled);
  void Frame(const Rect& all, std::uint32_t colour);
  void Emit(const Texture* texture, Rect place, Rect uv, std::uint32_t colour, const Rect& part = Everywhere);
  void EmitPolygon(const Texture* texture, std::span<const Corner> corners, std::uint32_t colour);
  void EmitOnScreen(const Texture* texture, std::span<const Corner> corners, std::uint32_t colour);
  std::uint32_t Bytes(Colour colour) const { return colour.WithAlpha(colour.A * context_.Alpha).Bytes(); }

  LayeredTriangles& triangles_;
  engine::Atlas& atlas_;
  float scale_;
  PaintContext context_;
  const engine::Material* material_ = nullptr;
  Mask mask_ = Mask::None;
  Vec2 origin_{0}, right_{1, 0}, up_{0, 1};  // position and axes on the screen, for one pixel at rest
  bool still_ = true, upright_ = true;
  Rect window_ = Everywhere;
  std::optional<Wedge> wedge_;
};

}  // namespace engine
