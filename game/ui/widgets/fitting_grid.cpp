/*
 * Tries each possible number of rows, keeps the one that allows the largest scale, places the
 * cells centred at full size and then scales the whole grid.
 */
#include "game/ui/widgets/fitting_grid.h"

#include <algorithm>

#include "engine/objects/scene_object.h"

namespace Vantor::UI {

void FittingGrid::Describe(TypeBuilder<FittingGrid>& type) {
  type.Base<LayoutGroup>()
      .Field("CellSize", &FittingGrid::CellSize_)
      .Field("Spacing", &FittingGrid::Spacing_)
      .Field("Largest", &FittingGrid::Largest_);
}

void FittingGrid::SetLayoutVertical() {
  const int count = static_cast<int>(Children().size());
  const Vec2 room = Rectangle().Size(), step = CellSize_ + Spacing_;
  const auto scaleFor = [&](int rows) {
    // The division rounds up to the cells of the fullest row. One spacing is taken off because
    // none follows the last cell.
    const Vec2 needed = Vec2((count + rows - 1) / rows, rows) * step - Spacing_;
    return std::min({room.x / needed.x, room.y / needed.y, Largest_});
  };
  int rows = 1;
  for (int more = 2; more <= count; ++more)
    if (scaleFor(more) > scaleFor(rows)) rows = more;
  for (int row = 0, i = 0; row < rows; ++row) {
    // Rounded up as well: 5 cells in 2 rows give ends of 3 and 5, so rows of 3 and 2.
    const int end = (count * (row + 1) + rows - 1) / rows;  // upper rows hold more cells if they differ
    Vec2 place = (room + Spacing_ - Vec2(end - i, rows) * step) * 0.5f + Vec2(0, row) * step;
    for (; i < end; ++i, place.x += step.x)
      for (const int axis : {0, 1}) SetChildAlongAxis(*Children()[i], axis, place[axis], CellSize_[axis]);
  }
  if (count > 0) Owner().SetLocalScale(Vec3(scaleFor(rows)));
}

}  // namespace Vantor::UI
