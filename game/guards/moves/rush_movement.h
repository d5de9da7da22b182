#pragma once
#include <memory>

#include "game/guards/enemy_config.h"
#include "game/guards/enemy_feature.h"
#include "game/guards/moves/road_probe.h"

namespace Vantor::Enemies {

// Lets a guard charge along its lane. It breaks obstacles, rams slower guards and falls into holes.
class EnemyRushMovement final : public IEnemyFeature {
 public:
  enum class CannotContinueBehaviour { Stop, Knockback, Die, LaneChange };
  friend EnumNames<CannotContinueBehaviour> NamesOf(CannotContinueBehaviour);

  struct Config final : IEnemyFeatureConfig {
    static void Describe(TypeBuilder<Config>& type);
    std::unique_ptr<IEnemyFeature> MakeFeature() const override;

    float Speed = 0;  // m/s
    float DelayBeforeMovement = 0;  // seconds of warning before it runs
    float StartDistance = 1000;  // metres ahead of the runner at which it starts
    bool BreaksObstacles = true;
    float DamageToOtherEnemies = 0;  // not used: see EnemyConfig::BumpSettings
    // Boxes around the guard, whose z axis points forward: half of the size and the centre, in metres.
    Vec3 ObstacleBreakZoneExtents{1}, ObstacleBreakZoneOffsetLocal{0};
    Vec3 OtherEnemyBumpZoneExtent{1}, OtherEnemyBumpZoneOffsetLocal{0};
    // What the guard does at a wall or the end of its lane.
    CannotContinueBehaviour IfCannotContinue = CannotContinueBehaviour::Stop;
    float MaxRampSlope = 0.75f;  // steepest ramp that it can run up; 1 is vertical
    float MaxDropDistance = 12;  // metres; deeper ground does not count as floor
    float GravityScale = 10;  // multiplies the world's gravity
    bool IgnorePlayerDirection = false;  // also starts if the runner is around a corner
  };

  explicit EnemyRushMovement(const Config& settings);
  void Register(EnemyBody& owner) override { owner_ = &owner; }
  void Update() override;
  void SetThreatening(bool on) override;  // starts again after each landing

  bool IsStopped() const { return state_ == State::Stopped || state_ == State::Waiting; }  // also before it starts
  float Speed() const { return settings_.Speed; }

 private:
  enum class State { Stopped, Waiting, Preparing, Running };
  bool CanRush() const;  // false before the runner is within StartDistance, and while he is around a corner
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
