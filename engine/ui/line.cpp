#include "engine/ui/line.h"

#include "engine/ui/painter.h"

namespace engine {

void Line::Describe(TypeBuilder<Line>& type) { type.Base<Graphic>().Field("Points", &Line::points_).Field("Width", &Line::width_); }

void Line::Draw(Painter& painter) {
  const Vec2 half(width_ / 2);
  for (std::size_t i = 0; i < points_.size(); ++i) {
    if (i > 0) painter.Line(points_[i - 1], points_[i], width_, Colour());
    painter.Rounded({points_[i] - half, points_[i] + half}, width_ / 2, 15, Colour());
  }
}

}  // namespace engine
