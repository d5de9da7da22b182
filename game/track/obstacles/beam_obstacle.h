#pragma once
#include "game/track/obstacles/obstacle.h"
#include "game/track/parts/part_initialization_data.h"

namespace Ostrel::Nembra::RunnerMode {

enum class BeamDirection { Left, Right };
EnumNames<BeamDirection> NamesOf(BeamDirection);

// One beam of a post: it glows as a warning, burns, and rests.
struct BeamSettings {
  static void Describe(TypeBuilder<BeamSettings>& type);

  bool Enabled = true;
  BeamDirection Direction = BeamDirection::Left;
  int BeamLength = 1;  // lanes that it covers
  bool ConstantBeam = false;  // burns without end
  float ActivatingTime = 1, Duration = 1, Cooldown = 1;  // seconds of warning, of burning, of rest
  float StartingDelay = 0;  // seconds before its first warning
};

struct BeamObstaclePartInitializationData final : PartSpecificInitializationData {
  static void Describe(TypeBuilder<BeamObstaclePartInitializationData>& type);

  int Height = 3;  // 1 to 3: how far the post stands out of the road
  BeamSettings BottomBeamSettings, MiddleBeamSettings, TopBeamSettings;
};

struct WallBeamObstaclePartInitializationData final : PartSpecificInitializationData {
  static void Describe(TypeBuilder<WallBeamObstaclePartInitializationData>& type);

  RunnerMode::BeamSettings BeamSettings;
};

// A beam, three metres to the right of its object for each lane.
class BeamObstacle final : public Obstacle {
 public:
  enum class BeamStates { Activating, Active, Cooldown };

  static void Describe(TypeBuilder<BeamObstacle>& type);
  void FinishSetup(const BeamSettings& settings);  // after SetUp; it begins with its delay
  void OnUpdate() override;
  BeamStates State() const { return state_; }

 private:
  bool IsPassed() const;  // by the runner
  void Enter(BeamStates state);
  void Pulse();

  Ref<SceneObject> Warning_;  // seen before it burns
  Ref<SceneObject> Beam_;  // burns, and hurts with its own collider
  BeamSettings settings_;
  BeamStates state_ = BeamStates::Cooldown;
  float stateTimeRemaining_ = 0;  // seconds
};

// Knows the parts of a post.
struct BeamObstacleWrapper final : Component {
  struct Beams {  // of one height, to both sides
    static void Describe(TypeBuilder<Beams>& type);
    Ref<BeamObstacle> Left, Right;
  };
  static void Describe(TypeBuilder<BeamObstacleWrapper>& type);

  Ref<Obstacle> Body;  // all the rest hangs on it
  Beams BottomBeams, MiddleBeams, TopBeams;
};

// A post in one lane with beams over those beside it. The post hurts as any obstacle does, its beams in their own way.
class BeamObstaclePartTemplate final : public ObstaclePartTemplate {
 public:
  static void Describe(TypeBuilder<BeamObstaclePartTemplate>& type);

 private:
  void SetUpObstacleData(SceneObject& look, const PartInstance& part) const override;
  void SetUp(BeamObstacle* beam, BeamSettings settings, BeamDirection side) const;

  ObstacleSettings Beam_;
};

// A single beam out of the wall beside the road.
class WallBeamObstaclePartTemplate final : public ObstaclePartTemplate {
 public:
  void LookInstanceComplete(SceneObject& look, PartInstance& part,
                            const std::vector<PartColliderCreator*>* colliderCreators,
                            TrackSegment& segment) const override;
};

}  // namespace Ostrel::Nembra::RunnerMode
