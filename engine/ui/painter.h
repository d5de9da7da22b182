#pragma once
#include <cstdint>
#include <optional>

#include "engine/math/colour.h"
#include "engine/math/rect.h"
#include "engine/ui/atlas.h"
#include "engine/ui/layered_triangles.h"

namespace engine {

inline constexpr Rect Everywhere{{-1e6f, -1e6f}, {1e6f, 1e6f}};

// How pressed a widget looks and whether it can be used: its own parts and all that lies on it follow.
struct WidgetState {
  float Pressed = 0;  // 0 to 1, and a little beyond while it springs back
  bool Off = false;
};

// What a thing inherits from those it lies on.
struct PaintContext {
  Mat4 ToScreen{1};  // from canvas units to pixels
  Vec2 Shift{0};  // canvas units that all is moved by: a pressed button goes down with what lies on it
  float Alpha = 1;
  bool Interactable = true;  // no canvas group says otherwise
  Colour Ink{1, 0.965f, 0.878f, 1};  // of text that names no colour of its own
  Colour Sign{1, 1, 1, 1};  // tints icons that are signs
  Rect Clip = Everywhere;  // pixels on the screen
  WidgetState State;
};

// Turns the parts of the interface into triangles. Places are canvas units from the pivot of the thing being drawn, y
// up. What stands still is moved onto whole pixels, so that edges and letters are sharp.
class Painter {
 public:
  // `scale`: pixels for each canvas unit while nothing is tweened. Pictures are drawn at that size.
  Painter(LayeredTriangles& triangles, engine::Atlas& atlas, float scale)
      : triangles_(triangles), atlas_(atlas), scale_(scale) {}

  void Begin(const PaintContext& context, const Material* material);
  const PaintContext& Context() const { return context_; }
  engine::Atlas& Atlas() { return atlas_; }
  float Scale() const { return scale_; }

  void Piece(const AtlasPiece& piece, const Rect& place, Colour colour);
  Rect SeenOf(const Rect& place) const;  // the part of a picture there that is not clipped away; see Atlas::File
  void Letter(const Font& font, std::uint32_t glyph, float size, Vec2 pen, float grow, Colour colour);
  // A rectangle with round corners, see Atlas::RoundedRect, or its shadow. Only what lies in `part` is drawn.
  void Rounded(const Rect& place, float radius, unsigned corners, Colour colour, float blur = 0,
               const Rect& part = Everywhere);
  // What stands out below such a rectangle, or above it, when a copy of it lies so far behind.
  void Lip(const Rect& place, float radius, unsigned corners, float height, Colour colour, bool above = false);
  void Plain(const Rect& place, Colour colour) { Rounded(place, 0, 0, colour); }
  void Sheet(const Rect& place, Colour colour);  // for materials, which ask how far along and down they are
  void Textured(const Texture& texture, const Rect& place, const Rect& uv, Colour colour);
  void Line(Vec2 from, Vec2 to, float width, Colour colour);

  // Until ShowAll, only what lies inside is drawn.
  void ShowOnly(const Rect& window) { window_ = window; }
  void ShowOnlyWedge(Vec2 centre, float share, bool backwards);  // of a full turn, clockwise from the top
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

  // Between canvas units and the screen lie "pixels at rest": pixels from the pivot as they are while nothing is
  // tweened.
  Rect OnPixels(const Rect& place) const;
  Vec2 ToScreen(Vec2 pixels) const { return origin_ + right_ * pixels.x + up_ * pixels.y; }
  void Emit(const Texture* texture, Rect place, Rect uv, std::uint32_t colour, const Rect& part = Everywhere);
  void EmitPolygon(const Texture* texture, std::span<const Corner> corners, std::uint32_t colour);
  void EmitOnScreen(const Texture* texture, std::span<const Corner> corners, std::uint32_t colour);
  std::uint32_t Bytes(Colour colour) const { return colour.WithAlpha(colour.A * context_.Alpha).Bytes(); }

  LayeredTriangles& triangles_;
  engine::Atlas& atlas_;
  float scale_;
  PaintContext context_;
  const engine::Material* material_ = nullptr;
  Vec2 origin_{0}, right_{1, 0}, up_{0, 1};  // on the screen, for one pixel at rest
  bool still_ = true, upright_ = true;
  Rect window_ = Everywhere;
  std::optional<Wedge> wedge_;
};

}  // namespace engine
