/*
 * Turns holes in the road into obstacles, one kind of which throws a surviving runner back up. The
 * virtual SetUpObstacleComponent chooses the component, and LookInstanceComplete fills it once the
 * ground's own work is done.
 */
#include "game/track/parts/gap_part_template.h"

#include <algorithm>

#include "framework/values/global_game_values.h"
#include "game/track/runner/runner_pawn_interface.h"

namespace Ostrel::Nembra::RunnerMode {

void GapPartTemplate::Describe(TypeBuilder<GapPartTemplate>& type) {
  type.Base<GroundPartTemplate>().Base<ObstacleSettings>();
}

void GapPartTemplate::LookInstanceComplete(SceneObject& look, PartInstance& part,
                                           const std::vector<PartColliderCreator*>* colliderCreators,
                                           TrackSegment& segment) const {
  GroundPartTemplate::LookInstanceComplete(look, part, colliderCreators, segment);
  // Each look gets its own instance of the settings.
  SetUpObstacleComponent(look).SetUp(Instantiate(Name()), this);
}

void BounceableGapPartTemplate::Describe(TypeBuilder<BounceableGapPartTemplate>& type) {
  type.Base<GapPartTemplate>()
      .Field("MinBounceHeight", &BounceableGapPartTemplate::MinBounceHeight_)
      .Field("MaxBounceHeight", &BounceableGapPartTemplate::MaxBounceHeight_);
}

Obstacle& BounceableGapPartTemplate::SetUpObstacleComponent(SceneObject& look) const {
  auto& obstacle = ObstacleOn<BounceableGapObstacle>(look);
  obstacle.MinBounceHeight = MinBounceHeight_;
  obstacle.MaxBounceHeight = MaxBounceHeight_;
  return obstacle;
}

void BounceableGapObstacle::HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) {
  // A value above 0 switches the whole hole off, damage included.
  if (GlobalGameValues::Get<float>("IgnoreBounceableGap").Value() > 0) return;
  Obstacle::HandlePawnColliderEntered(pawn, info);
  // The base call above may have killed the runner, and a dead one must not bounce.
  if (pawn.Health().IsDead()) return;
  const float fallen = pawn.LastFallHeight() - pawn.Transform().Position().y;
  // A fall from 5 to -2 is 7 m; limits of 2 and 6 make the bounce 6 m. A fall of 1 m gives 2 m.
  // The upper limit is applied last, so it wins if the two contradict each other.
  pawn.ForceJump(std::min(std::max(fallen, MinBounceHeight), MaxBounceHeight));
}

}  // namespace Ostrel::Nembra::RunnerMode
