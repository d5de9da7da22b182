#pragma once
#include <memory>

#include "game/guards/enemy_config.h"
#include "game/guards/enemy_feature.h"
#include "game/guards/moves/road_probe.h"

namespace Vantor::Enemies {

// Charges along its lane: breaks what stands there, rams slower guards, and falls into holes.
class EnemyRushMovement final : public IEnemyFeature {
 public:
  enum class CannotContinueBehaviour { Stop, Knockback, Die, LaneChange };
  friend EnumNames<CannotContinueBehaviour> NamesOf(CannotContinueBehaviour);

  struct Config final : IEnemyFeatureConfig {
    static void Describe(TypeBuilder<Config>& type);
    std::unique_ptr<IEnemyFeature> MakeFeature() const override;

    float Speed = 0;  // metres a second
    float DelayBeforeMovement = 0;  // seconds in which it shows that it will run
    float StartDistance = 1000;  // metres ahead of the runner at which it begins
    bool BreaksObstacles = true;
    BoxAround ObstacleBreakZone, OtherEnemyBumpZone;
    CannotContinueBehaviour IfCannotContinue = CannotContinueBehaviour::Stop;  // at a wall, or the end of its lane
    float MaxRampSlope = 0.75f;  // it runs up; 1 is upright
    float MaxDropDistance = 12;  // metres down to what is still a floor for it
    float GravityScale = 10;  // times that of the world
    bool IgnorePlayerDirection = false;  // it also runs round the corner from the runner
  };

  explicit EnemyRushMovement(const Config& settings);
  void Register(EnemyBody& owner) override { owner_ = &owner; }
  void Update() override;
  void SetThreatening(bool on) override;  // it begins anew after each landing

  bool IsStopped() const { return state_ == State::Stopped; }
  float Speed() const { return settings_.Speed; }

 private:
  enum class State { Stopped, Waiting, Preparing, Running };
  bool FacesAlongTheRoad() const;
  void Prepare();
  void Run();
  void Ram();
  bool CanBumpOther(const EnemyBody& other) const;
  void HandleStopCondition();

  const Config& settings_;
  EnemyBody* owner_ = nullptr;
  RoadMover mover_;
  State state_ = State::Stopped;
  double preparesSince_ = 0;  // seconds of game time
};

}  // namespace Vantor::Enemies
