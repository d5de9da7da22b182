/*
 * Draws a polyline as straight pieces with a round dot at each point, which rounds the ends and
 * fills the joints, and stops at the share of the total length that _Progress gives.
 */
#include "engine/ui/line.h"

#include <algorithm>

#include "engine/ui/painter.h"

namespace engine {

void Line::Describe(TypeBuilder<Line>& type) {
  type.Base<Graphic>().Field("Points", &Line::points_).Field("Width", &Line::width_);
}

void Line::Draw(Painter& painter) {
  const bool grows = Material() && Material()->Values.Has("_Progress");
  float length = 0;
  for (std::size_t i = 1; i < points_.size(); ++i) length += glm::length(points_[i] - points_[i - 1]);
  float left = length * (grows ? std::clamp(Material()->Values.Float("_Progress"), 0.f, 1.f) : 1);
  // Also leaves when there are fewer than two points, so front() below has one.
  if (left <= 0) return;

  const auto dot = [&](Vec2 at) { painter.Rounded({at - width_ / 2, at + width_ / 2}, width_ / 2, 15, Colour()); };
  dot(points_.front());
  for (std::size_t i = 1; i < points_.size() && left > 0; ++i) {
    const Vec2 from = points_[i - 1], whole = points_[i] - from;
    const float part = glm::length(whole);
    // Of two pieces of 100 at progress 0.75, the second has 50 left and ends halfway.
    const Vec2 to = from + whole * (part > left ? left / part : 1);
    painter.Line(from, to, width_, Colour());
    dot(to);
    left -= part;
  }
}

}  // namespace engine
