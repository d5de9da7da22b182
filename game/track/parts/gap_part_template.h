#pragma once
#include "game/track/obstacles/obstacle.h"
#include "game/track/parts/ground_part_template.h"

namespace Ostrel::Nembra::RunnerMode {

// A hole in the road. It has cells like a floor, but they are air.
class GapPartTemplate : public GroundPartTemplate, public ObstacleSettings {
 public:
  static void Describe(TypeBuilder<GapPartTemplate>& type);
  void LookInstanceComplete(SceneObject& look, PartInstance& part,
                            const std::vector<PartColliderCreator*>* colliderCreators,
                            TrackSegment& segment) const override;

 protected:
  virtual Obstacle& SetUpObstacleComponent(SceneObject& look) const { return ObstacleOn(look); }
};

// Throws whoever survives it back up.
class BounceableGapObstacle final : public Obstacle {
 public:
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;

  float MinBounceHeight = 0, MaxBounceHeight = 0;  // metres; between them as high as the runner fell
};

class BounceableGapPartTemplate final : public GapPartTemplate {
 public:
  static void Describe(TypeBuilder<BounceableGapPartTemplate>& type);

 private:
  Obstacle& SetUpObstacleComponent(SceneObject& look) const override;

  float MinBounceHeight_ = 0, MaxBounceHeight_ = 0;  // metres
};

}  // namespace Ostrel::Nembra::RunnerMode
