#include "game/map/screens/exploration_scout_mode_camera.h"

#include "engine/cameras/target_group.h"
#include "engine/errors/errors.h"
#include "engine/objects/world.h"
#include "game/map/screens/game_board_view.h"

namespace Vantor::ExplorationScoutMode {

void ExplorationScoutModeCamera::Describe(TypeBuilder<ExplorationScoutModeCamera>& type) {
  type.Base<BaseCamera>().Field("VirtualCamera", &ExplorationScoutModeCamera::VirtualCamera_);
}

void ExplorationScoutModeCamera::FollowGameBoard(const GameBoardView& gameBoardView) {
  constexpr Vec3 LookFromOffset{-3, 13, 0};  // metres from the middle of the first row
  SetLookTargetsForBoard(gameBoardView);
  Owner().SetPosition(gameBoardView.GetCenterAxisOfBoard() + LookFromOffset);
}

void ExplorationScoutModeCamera::SetLookTargetsForBoard(const GameBoardView& gameBoardView) {
  SceneObject& target = engine::world->Create("LookAt", &Owner());
  SetLookTarget(&target);
  auto& group = target.Add<engine::TargetGroup>();
  for (const Ref<GameBoardCellView>& corner : gameBoardView.GetCorners())
    group.Members.push_back({.Target = &corner->Owner(), .Weight = 1, .Radius = corner->CellScale()});
  const GameBoardCellView& goal = gameBoardView.ViewAt({.IsGrandVorhold = true});
  group.Members.push_back({.Target = &goal.Owner(), .Weight = 0.6f, .Radius = goal.CellScale()});
}

void ExplorationScoutModeCamera::SetLookTarget(SceneObject* target) {
  if (VirtualCamera_->LookAt) Destroy(VirtualCamera_->LookAt.Get());
  VirtualCamera_->LookAt = target;
}

void ExplorationScoutModeCamera::AdjustFOV(float, float) { throw NotImplemented("The map's camera cannot zoom"); }

}  // namespace Vantor::ExplorationScoutMode
