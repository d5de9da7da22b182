#pragma once
#include "game/track/obstacles/obstacle.h"
#include "game/track/parts/part_initialization_data.h"

namespace Ostrel::Nembra::RunnerMode {

enum class BeamDirection { Left, Right };
EnumNames<BeamDirection> NamesOf(BeamDirection);

// One beam of a post. It repeats three phases: a glowing warning, the burning beam, a pause.
struct BeamSettings {
  static void Describe(TypeBuilder<BeamSettings>& type);

  bool Enabled = true;
  BeamDirection Direction = BeamDirection::Left;
  int BeamLength = 1;  // lanes that it covers; below 0 the beam leads to the left of its object
  bool ConstantBeam = false;  // burns all the time, without warning and pause
  float ActivatingTime = 1, Duration = 1, Cooldown = 1;  // seconds of warning, beam and pause
  float StartingDelay = 0;  // seconds before the first warning
};

struct BeamObstaclePartInitializationData final : PartSpecificInitializationData {
  static void Describe(TypeBuilder<BeamObstaclePartInitializationData>& type);

  int Height = 3;  // height of the post above the road, 1 to 3 steps of 1.5 m; more counts as 3
  BeamSettings BottomBeamSettings, MiddleBeamSettings, TopBeamSettings;
};

struct WallBeamObstaclePartInitializationData final : PartSpecificInitializationData {
  static void Describe(TypeBuilder<WallBeamObstaclePartInitializationData>& type);

  RunnerMode::BeamSettings BeamSettings;
};

// A beam that reaches 3 m to the right of its object for each lane.
class BeamObstacle final : public Obstacle {
 public:
  enum class BeamStates { Activating, Active, Cooldown };

  static void Describe(TypeBuilder<BeamObstacle>& type);
  void CheckContent(const Reader& reader) const;
  void FinishSetup(const BeamSettings& settings);  // call after SetUp; starts with the delay
  BeamStates State() const { return state_; }
  const Ref<SceneObject>& Beam() const { return Beam_; }

 private:
  Routine WarnBurnAndRest();
  void Pulse(float secondsLeft);
  void Enter(BeamStates state);

  Ref<SceneObject> Warning_;  // glows before the beam burns
  Ref<SceneObject> Beam_;  // the burning beam, with its own collider
  BeamSettings settings_;
  BeamStates state_ = BeamStates::Cooldown;
  RoutineHandle cycle_;
};

// Names the parts of a post's look.
struct BeamObstacleWrapper final : Component {
  struct Beams {  // the two beams at one height
    static void Describe(TypeBuilder<Beams>& type);
    Ref<BeamObstacle> Left, Right;
  };
  static void Describe(TypeBuilder<BeamObstacleWrapper>& type);

  Ref<Obstacle> Body;  // the post, with all beams as children
  Beams BottomBeams, MiddleBeams, TopBeams;
};

// A post in one lane with beams over the lanes beside it. Post and beams deal different damage.
class BeamObstaclePartTemplate final : public ObstaclePartTemplate {
 public:
  static void Describe(TypeBuilder<BeamObstaclePartTemplate>& type);

 private:
  void SetUpObstacleData(SceneObject& look, const PartInstance& part) const override;
  void SetUp(BeamObstacle* beam, BeamSettings settings, BeamDirection side) const;

  ObstacleSettings Beam_;
};

// A single beam from the wall beside the road. Its box reaches from the piece's place over the lanes on one side.
class WallBeamObstaclePartTemplate final : public ObstaclePartTemplate {
 public:
  void LookInstanceComplete(SceneObject& look, PartInstance& part,
                            const std::vector<PartColliderCreator*>* colliderCreators,
                            TrackSegment& segment) const override;
};

}  // namespace Ostrel::Nembra::RunnerMode
