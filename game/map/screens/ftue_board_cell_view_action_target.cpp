#include "game/map/screens/ftue_board_cell_view_action_target.h"

#include <algorithm>

#include "engine/rendering/camera.h"
#include "framework/objects/part_of.h"
#include "game/map/screens/game_board_cell_view.h"

namespace Vantor::FTUE {

using ExplorationScoutMode::GameBoardCellView;

void FTUEBoardCellViewActionTarget::OnStart() {
  const auto& cell = PartOf<GameBoardCellView>(Owner());
  if (!cell.CanBePlayed()) return;
  SetId(Id() + "_" + Coordinates(cell.Place().Coordinates).ToString());
  hasPlace_ = true;
  RegisterSelf();
}

void FTUEBoardCellViewActionTarget::OnClick() { PartOf<GameBoardCellView>(Owner()).OnPointerClick(); }

std::array<Vec3, 4> FTUEBoardCellViewActionTarget::GetCanvasCoordinates() const {
  const Camera* const eye = Camera::Main();
  if (!eye) return {};
  const Bounds area = PartOf<GameBoardCellView>(Owner()).TouchArea();
  const Vec3 min = area.Min(), max = area.Max();
  Vec2 from = Vec2(eye->ScreenPoint(min)), to = from;
  for (const float x : {min.x, max.x})
    for (const float y : {min.y, max.y})
      for (const float z : {min.z, max.z}) {
        const auto corner = Vec2(eye->ScreenPoint({x, y, z}));
        from = glm::min(from, corner);
        to = glm::max(to, corner);
      }
  constexpr float Wider = 0.65f;  // share of the cell's size; 0.5 would cut off objects at its edge
  const Vec2 centre = (from + to) / 2.f, half = Vec2(Wider * std::max(to.x - from.x, to.y - from.y));
  from = centre - half;
  to = centre + half;
  return {Vec3(from, 0), Vec3(from.x, to.y, 0), Vec3(to, 0), Vec3(to.x, from.y, 0)};
}

}  // namespace Vantor::FTUE
