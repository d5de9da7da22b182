#pragma once
#include <vector>

#include "engine/ui/graphic.h"

namespace engine {

// A line through points, in canvas units from the pivot of its rectangle. A material with the value "_Progress" shows
// only that part of it, 0 to 1 from its start.
class Line final : public Graphic {
 public:
  static void Describe(TypeBuilder<Line>& type);

  const std::vector<Vec2>& Points() const { return points_; }
  void SetPoints(std::vector<Vec2> points) { points_ = std::move(points); }
  float Width() const { return width_; }
  void SetWidth(float width) { width_ = width; }

  void Draw(Painter& painter) override;

 private:
  std::vector<Vec2> points_;
  float width_ = 8;  // canvas units
};

}  // namespace engine
