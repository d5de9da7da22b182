/*
 * Turns the drawing calls of widgets into coloured, textured corners for the triangle list. Begin
 * comes first, as the other methods read the transform, clip, material and mask that it stores. A
 * call scales its place to pixels, takes its picture from the atlas or a given texture if it needs
 * one, and passes the shape to Emit or EmitPolygon. Those cut away what lies outside the clip and
 * hand the rest to EmitOnScreen, which adds it to the list.
 */
#include "engine/ui/painter.h"

#include <algorithm>
#include <cmath>

#include "engine/rendering/material.h"
#include "engine/ui/text/font.h"

namespace engine {

namespace {

// Largest blur that is drawn, in pixels; larger shadows are stretched, which is invisible.
constexpr float ShadowDetail = 4;
// Pixels from which a plain middle is drawn without a texture, in a call of its own.
constexpr float LargePlain = 40000;

// Cuts a rectangle down to its part inside `to`, and its texture coordinates likewise. False when nothing is left.
bool Trim(Rect& place, Rect& uv, const Rect& to) {
  // Texture y runs down while place y runs up, so a cut at the top moves uv.Min.y: a place 10 high
  // that loses its upper 4 goes from 0..1 to 0.4..1. On false, both stay as they were.
  const Rect inside{glm::max(place.Min, to.Min), glm::min(place.Max, to.Max)};
  if (inside.Min.x >= inside.Max.x || inside.Min.y >= inside.Max.y) return false;
  if (inside == place) return true;
  const Vec2 unit = uv.Size() / place.Size();
  uv = {{uv.Min.x + (inside.Min.x - place.Min.x) * unit.x, uv.Min.y + (place.Max.y - inside.Max.y) * unit.y},
        {uv.Max.x - (place.Max.x - inside.Max.x) * unit.x, uv.Max.y - (inside.Min.y - place.Min.y) * unit.y}};
  place = inside;
  return true;
}

// A convex shape that can be cut along straight lines.
template <class Corner>
struct Shape {
  // A cut adds at most one corner to a convex shape. Four corners, two wedge edges and four clip
  // sides make at most 10, so 16 is enough.
  Corner Corners[16];
  int Count = 0;

  explicit Shape(std::span<const Corner> corners) : Count(static_cast<int>(corners.size())) {
    std::copy(corners.begin(), corners.end(), Corners);
  }
  void Cut(Vec2 inwards, float offset) {  // keeps the side where dot(inwards, place) >= offset
    Corner kept[16];
    int count = 0;
    for (int i = 0; i < Count; ++i) {
      const Corner &a = Corners[i], &b = Corners[(i + 1) % Count];
      const float da = glm::dot(inwards, a.Place) - offset, db = glm::dot(inwards, b.Place) - offset;
      if (da >= 0) kept[count++] = a;
      // An edge that crosses the line gets a new corner there: with da = 3 and db = -1, t is 0.75.
      // One of the two is negative and the other is not, so da - db cannot be 0.
      if ((da >= 0) != (db >= 0)) {
        const float t = da / (da - db);
        kept[count++] = {a.Place + (b.Place - a.Place) * t, a.Uv + (b.Uv - a.Uv) * t};
      }
    }
    std::copy_n(kept, count, Corners);
    Count = count;
  }
};

}  // namespace

void Painter::Begin(const PaintContext& context, const Material* material, Mask mask) {
  context_ = context;
  material_ = material;
  mask_ = mask;
  const Mat4& m = context.ToScreen;
  origin_ = Vec2(m[3]) + context.Shift * scale_;
  // Places are already multiplied by scale_ when they are transformed, so the axes lose that
  // factor.
  right_ = Vec2(m[0]) / scale_;
  up_ = Vec2(m[1]) / scale_;
  const auto near = [](float a, float b) { return std::abs(a - b) < 1e-4f; };
  upright_ = near(right_.y, 0) && near(up_.x, 0) && right_.x > 0 && up_.y > 0;
  // One unit along each axis is then one pixel on screen, which OnPixels and Letter need to snap
  // to the pixel grid.
  still_ = upright_ && near(right_.x, 1) && near(up_.y, 1);
  ShowAll();
}

void Painter::ShowOnlyWedge(Vec2 centre, float share, bool backwards) {
  wedge_ = Wedge{centre * scale_, share, backwards};
}

void Painter::ShowAll() {
  window_ = Everywhere;
  wedge_.reset();
}

Rect Painter::OnPixels(const Rect& place) const {
  Rect pixels{place.Min * scale_, place.Max * scale_};
  // Rounds the place on screen, then takes origin_ off again: with an origin of 0.3, an edge at
  // 10.4 becomes 10.7, which is 11 on screen. Rectangles that share an edge still meet, as both
  // round it alike.
  if (still_) pixels = {glm::round(pixels.Min + origin_) - origin_, glm::round(pixels.Max + origin_) - origin_};
  return pixels;
}

void Painter::Piece(const AtlasPiece& piece, const Rect& place, Colour colour) {
  if (piece.Page) Emit(piece.Page, OnPixels(place), piece.Uv, Bytes(colour));
}

Rect Painter::SeenOf(const Rect& place) const {
  const Rect pixels = OnPixels(place);
  Rect onScreen{ToScreen(pixels.Min), ToScreen(pixels.Max)}, seen = engine::Atlas::Whole;
  // Trim shortens the texture square along with the rectangle, which leaves the share inside the
  // clip. A turned rectangle, or one wholly outside, counts as whole.
  return upright_ && Trim(onScreen, seen, context_.Clip) ? seen : engine::Atlas::Whole;
}

void Painter::Sheet(const Rect& place, Colour colour) {
  if (colour.A <= 0) return;
  if (material_ && material_->Shader() == Shader::Frame) return Frame(OnPixels(place), Bytes(colour));
  Emit(nullptr, OnPixels(place), {{0, 0}, {1, 1}}, Bytes(colour));
}

// Draws rings and leaves the middle free: even a clear pixel costs time where the processor draws the picture. The
// texture coordinates hold the strength of the colour.
void Painter::Frame(const Rect& all, std::uint32_t colour) {
  constexpr int Steps = 16;  // rings that follow the curve of the fade
  const ShaderValues& look = material_->Values;
  const float size = look.Float("_FrameSize"), fade = std::max(look.Float("_FrameFade"), 0.0001f),
              power = std::max(look.Float("_FrameFadePower"), 0.01f), haze = look.Float("_FadeMax"),
              hazeSize = std::max(look.Float("_FadeSize"), 0.0001f);
  // Corner i of the rectangle after `inside`, a share of its size, is taken off each side; at 0.5
  // all four meet in the centre. The frame has strength 1 up to size and falls to 0 at size +
  // fade; the haze counts where it is stronger.
  const auto corner = [&](float inside, int i) -> Corner {
    const Vec2 low = all.Min + inside * all.Size(), high = all.Max - inside * all.Size();
    const float frame = std::pow(std::clamp(1 - (inside - size) / fade, 0.f, 1.f), power);
    return {{i < 2 ? low.x : high.x, i % 3 == 0 ? low.y : high.y},
            {std::max(frame, haze * std::max(1 - inside / hazeSize, 0.f)), 0}};
  };
  float from = 0;
  for (int step = 0; step <= Steps + 1; ++step) {
    // Size 0.05 and fade 0.16 end the rings at 0.05, 0.06 and so on up to 0.21. The haze beyond
    // falls off evenly, so a single last ring up to hazeSize shows it.
    const float end = step <= Steps ? size + fade * static_cast<float>(step) / Steps : haze > 0 ? hazeSize : 0;
    const float to = std::min(end, 0.5f);
    if (to <= from) continue;
    for (int i = 0; i < 4; ++i) {
      const int next = (i + 1) % 4;
      const Corner side[] = {corner(from, i), corner(from, next), corner(to, next), corner(to, i)};
      EmitPolygon(nullptr, side, colour);
    }
    from = to;
  }
}

void Painter::Textured(const Texture& texture, const Rect& place, const Rect& uv, Colour colour) {
  Emit(&texture, OnPixels(place), uv, Bytes(colour));
}

void Painter::Letter(const Font& font, std::uint32_t glyph, float size, Vec2 pen, float grow, Colour colour) {
  Vec2 at = pen * scale_;
  int quarter = 0;
  if (still_) {
    const Vec2 onScreen = at + origin_;
    // Letters snap to whole pixels in height and to quarter pixels along the line: x = 10.3 gives
    // 41 quarters, so pixel 10 and quarter 1. floor keeps the quarter within 0 to 3 left of zero
    // too: -0.3 gives pixel -1 and quarter 3.
    const float x = std::round(onScreen.x * 4);
    quarter = static_cast<int>(x - std::floor(x / 4) * 4);
    at = Vec2(std::floor(x / 4), std::round(onScreen.y)) - origin_;
  }
  const GlyphPiece& drawn = atlas_.Glyph(font, glyph, size * scale_, quarter, grow * scale_);
  if (!drawn.Piece.Page) return;
  const Vec2 corner = at + drawn.Corner;
  Emit(drawn.Piece.Page, {{corner.x, corner.y - drawn.Piece.Pixels.y}, {corner.x + drawn.Piece.Pixels.x, corner.y}},
       drawn.Piece.Uv, Bytes(colour));
}

void Painter::Rounded(const Rect& place, float radius, unsigned corners, Colour colour, float blur, const Rect& part) {
  const Rect solid = OnPixels(place);
  const Vec2 size = solid.Size();
  if (size.x <= 0 || size.y <= 0 || colour.A <= 0) return;
  // A blur of 12 pixels gives stretch 3: the atlas piece is made with blur 4 and a third of the
  // radius, and Stretch enlarges it again.
  const float blurred = blur * scale_, stretch = std::max(blurred / ShadowDetail, 1.f);
  const float round = std::min({radius * scale_, size.x / 2, size.y / 2});
  const AtlasPiece& piece = atlas_.RoundedRect(round / stretch, corners, blurred / stretch);
  // Below an opaque widget a shadow needs no middle.
  const bool isFilled = blur <= 0 || context_.Alpha < 1;
  Stretch(piece, {solid.Min - blurred, solid.Max + blurred}, stretch, colour, part, isFilled);
}

void Painter::Outline(const Rect& place, float radius, float width, Colour colour) {
  // The ring lies outside `place`, so the rectangle grows by the width and the outer radius with
  // it; the middle stays free.
  const Rect all = OnPixels({place.Min - width, place.Max + width});
  const float round = std::min({(radius + width) * scale_, all.Width() / 2, all.Height() / 2});
  Stretch(atlas_.RoundedOutline(round, width * scale_), all, 1, colour, Everywhere, false);
}

// Draws the corners of the piece `stretch` times as large, and stretches the two columns and rows between them.
void Painter::Stretch(const AtlasPiece& piece, const Rect& all, float stretch, Colour colour, const Rect& part,
                      bool isFilled) {
  // A piece 18 pixels wide has corners of 8.
  const float texels = piece.Pixels.x / 2 - 1;  // width of a corner; the two columns between the corners are stretched
  // In a rectangle too small for both corners each takes half, so they do not overlap.
  const Vec2 edge = glm::min(Vec2(texels * stretch), all.Size() / 2.f);
  const Vec2 edgeUv = texels / piece.Pixels * piece.Uv.Size();
  const float x[] = {all.Min.x, all.Min.x + edge.x, all.Max.x - edge.x, all.Max.x};
  const float y[] = {all.Max.y, all.Max.y - edge.y, all.Min.y + edge.y, all.Min.y};
  const float u[] = {piece.Uv.Min.x, piece.Uv.Min.x + edgeUv.x, piece.Uv.Max.x - edgeUv.x, piece.Uv.Max.x};
  const float v[] = {piece.Uv.Min.y, piece.Uv.Min.y + edgeUv.y, piece.Uv.Max.y - edgeUv.y, piece.Uv.Max.y};
  const std::uint32_t bytes = Bytes(colour);
  const Rect within = part == Everywhere ? part : OnPixels(part);
  const bool large = (x[2] - x[1]) * (y[1] - y[2]) > LargePlain && !material_;
  const auto emit = [&](const Texture* texture, int row, int column) {
    Emit(texture, {{x[column], y[row + 1]}, {x[column + 1], y[row]}},
         {{u[column], v[row]}, {u[column + 1], v[row + 1]}}, bytes, within);
  };
  for (int row = 0; row < 3; ++row) {
    for (int column = 0; column < 3; ++column) {
      if (row != 1 || column != 1) emit(piece.Page, row, column);
    }
  }
  // The middle comes last: without a texture it would otherwise split its neighbours into two batches.
  if (isFilled) emit(large ? nullptr : piece.Page, 1, 1);
}

// Draws a strip in three columns along the lower edge, or along the upper one if `above` is set.
// The atlas piece is made for the lower edge, so for the upper one the corner bits 1 and 8, and 2
// and 4, change places and the texture runs upside down.
void Painter::Lip(const Rect& place, float radius, unsigned corners, float height, Colour colour, bool above) {
  const Rect solid = OnPixels(place);
  const int pixels = static_cast<int>(std::lround(height * scale_));
  if (pixels <= 0 || solid.Width() <= 0) return;
  if (above) {
    // Mirrors the corners upside down.
    corners = (corners & 1) << 3 | (corners & 2) << 1 | (corners & 4) >> 1 | (corners & 8) >> 3;
  }
  const float round = std::min({radius * scale_, solid.Width() / 2, solid.Height() / 2});
  const AtlasPiece& piece = atlas_.LipBelow(round, corners, pixels);
  const float texels = piece.Pixels.x / 2 - 1, edge = std::min(texels, solid.Width() / 2),
              edgeUv = texels / piece.Pixels.x * piece.Uv.Width();
  const float x[] = {solid.Min.x, solid.Min.x + edge, solid.Max.x - edge, solid.Max.x};
  const float u[] = {piece.Uv.Min.x, piece.Uv.Min.x + edgeUv, piece.Uv.Max.x - edgeUv, piece.Uv.Max.x};
  const float low =
      above ? solid.Max.y + static_cast<float>(pixels) - piece.Pixels.y : solid.Min.y - static_cast<float>(pixels);
  const float top = above ? piece.Uv.Max.y : piece.Uv.Min.y, bottom = above ? piece.Uv.Min.y : piece.Uv.Max.y;
  for (int i = 0; i < 3; ++i) {
    Emit(piece.Page, {{x[i], low}, {x[i + 1], low + piece.Pixels.y}}, {{u[i], top}, {u[i + 1], bottom}}, Bytes(colour));
  }
}

void Painter::Line(Vec2 from, Vec2 to, float width, Colour colour) {
  const Vec2 along = to - from;
  const float length = glm::length(along);
  if (length <= 0) return;
  // Stands square to the line and is half its width long: (3, 4) with width 10 gives (-4, 3),
  // which has length 5, before scale_.
  const Vec2 side = Vec2(-along.y, along.x) * (width / 2 / length) * scale_;
  const AtlasPiece& white = atlas_.RoundedRect(0, 0);
  // One point of a plain atlas piece serves all corners, so a line can share a batch with other
  // pieces of that page.
  const Vec2 uv = white.Uv.Centre();
  const Corner corners[] = {
      {from * scale_ - side, uv}, {from * scale_ + side, uv}, {to * scale_ + side, uv}, {to * scale_ - side, uv}};
  EmitPolygon(white.Page, corners, Bytes(colour));
}

void Painter::Emit(const Texture* texture, Rect place, Rect uv, std::uint32_t colour, const Rect& part) {
  if (part != Everywhere && !Trim(place, uv, part)) return;
  if (window_ != Everywhere && !Trim(place, uv, OnPixels(window_))) return;
  // An upright rectangle is still one on screen, so trimming is enough; a turned or wedged one has
  // to be cut as a polygon.
  if (upright_ && !wedge_) {
    Rect onScreen{ToScreen(place.Min), ToScreen(place.Max)};
    if (!Trim(onScreen, uv, context_.Clip)) return;
    const Corner corners[] = {{onScreen.Min, {uv.Min.x, uv.Max.y}},
                              {{onScreen.Min.x, onScreen.Max.y}, uv.Min},
                              {onScreen.Max, {uv.Max.x, uv.Min.y}},
                              {{onScreen.Max.x, onScreen.Min.y}, uv.Max}};
    return EmitOnScreen(texture, corners, colour);
  }
  const Corner corners[] = {{place.Min, {uv.Min.x, uv.Max.y}},
                            {{place.Min.x, place.Max.y}, uv.Min},
                            {place.Max, {uv.Max.x, uv.Min.y}},
                            {{place.Max.x, place.Min.y}, uv.Max}};
  EmitPolygon(texture, corners, colour);
}

void Painter::EmitPolygon(const Texture* texture, std::span<const Corner> corners, std::uint32_t colour) {
  const auto finish = [&](Shape<Corner> shape) {
    for (int i = 0; i < shape.Count; ++i) shape.Corners[i].Place = ToScreen(shape.Corners[i].Place);
    const Rect& clip = context_.Clip;
    if (clip != Everywhere) {
      shape.Cut({1, 0}, clip.Min.x);
      shape.Cut({0, 1}, clip.Min.y);
      // Cut keeps what is at or above an offset, so upper limits are negated: -x >= -Max.x means x
      // <= Max.x.
      shape.Cut({-1, 0}, -clip.Max.x);
      shape.Cut({0, -1}, -clip.Max.y);
    }
    if (shape.Count > 2) EmitOnScreen(texture, {shape.Corners, static_cast<std::size_t>(shape.Count)}, colour);
  };
  if (!wedge_ || wedge_->Share >= 1) return finish(Shape<Corner>(corners));
  // A wedge of more than half a turn is not convex, so it is drawn in two parts.
  for (float from = 0; from < wedge_->Share; from += 0.5f) {
    Shape<Corner> shape(corners);
    // Angles start at the top: side(0) is (1, 0), which keeps the right half, and side(0.25) is
    // (0, -1). With share 0.25 the second cut, by the negative (0, 1), leaves the upper right
    // quarter. Backwards mirrors x, so the wedge opens to the left. Share 0.75 is drawn as 0 to
    // 0.5 and 0.5 to 0.75.
    const float sign = wedge_->Backwards ? -1.f : 1.f;
    const auto side = [&](float turn) {  // normal of the edge at that angle, pointing clockwise
      const float angle = turn * 2 * Pi;
      return Vec2(std::cos(angle) * sign, -std::sin(angle));
    };
    const Vec2 first = side(from), last = -side(std::min(from + 0.5f, wedge_->Share));
    shape.Cut(first, glm::dot(first, wedge_->Centre));
    shape.Cut(last, glm::dot(last, wedge_->Centre));
    finish(shape);
  }
}

void Painter::EmitOnScreen(const Texture* texture, std::span<const Corner> corners, std::uint32_t colour) {
  // Holds as many corners as a Shape can.
  FlatVertex vertices[16];
  for (std::size_t i = 0; i < corners.size(); ++i) vertices[i] = {Vec3(corners[i].Place, 0), corners[i].Uv, colour};
  triangles_.Add(texture, material_, {vertices, corners.size()}, mask_);
}

}  // namespace engine
