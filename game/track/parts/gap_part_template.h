#pragma once
#include "game/track/obstacles/obstacle.h"
#include "game/track/parts/ground_part_template.h"

namespace Ostrel::Nembra::RunnerMode {

// A hole in the road. It fills cells of the ground grid like a floor, but shows no surface there.
class GapPartTemplate : public GroundPartTemplate, public ObstacleSettings {
 public:
  static void Describe(TypeBuilder<GapPartTemplate>& type);
  void LookInstanceComplete(SceneObject& look, PartInstance& part,
                            const std::vector<PartColliderCreator*>* colliderCreators,
                            TrackSegment& segment) const override;

 protected:
  virtual Obstacle& SetUpObstacleComponent(SceneObject& look) const { return ObstacleOn(look); }
};

// A hole that throws the runner back up if he survives the fall.
class BounceableGapObstacle final : public Obstacle {
 public:
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;

  float MinBounceHeight = 0, MaxBounceHeight = 0;  // metres; limits for the bounce, which is as high as the fall
};

class BounceableGapPartTemplate final : public GapPartTemplate {
 public:
  static void Describe(TypeBuilder<BounceableGapPartTemplate>& type);

 private:
  Obstacle& SetUpObstacleComponent(SceneObject& look) const override;

  float MinBounceHeight_ = 0, MaxBounceHeight_ = 0;  // metres
};

}  // namespace Ostrel::Nembra::RunnerMode
