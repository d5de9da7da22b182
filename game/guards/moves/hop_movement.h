#pragma once
#include <memory>
#include <optional>

#include "game/enemies/spawn_point.h"
#include "game/guards/enemy_config.h"
#include "game/guards/enemy_feature.h"

namespace Vantor::Enemies {

// Lets a guard hop between spawn points: into the runner's lane, out of it, or towards him.
class EnemyHopMovement final : public IEnemyFeature {
 public:
  enum class LaneChangeMode { None, SameLaneAsRunner, DifferentLaneFromRunner };
  friend EnumNames<LaneChangeMode> NamesOf(LaneChangeMode);
  enum class RelativeLane { LeftLane = -1, SameLane, RightLane };

  struct Config final : IEnemyFeatureConfig {
    static void Describe(TypeBuilder<Config>& type);
    std::unique_ptr<IEnemyFeature> MakeFeature() const override;

    LaneChangeMode Mode = LaneChangeMode::None;
    bool OwnLaneHoppingEnabled = false;  // also hops when it already stands in the preferred lane
    float CooldownSeconds = 0;  // seconds from landing to the next hop
    float PrepareSeconds = 0;  // seconds of warning before a hop
    float MinJumpDurationSeconds = 0;  // shortest hop; 0 counts as 0.3
    // Distance range ahead of the runner in which it hops by itself, metres.
    float MinEnabledDistance = 0, MaxEnabledDistance = 0;
    float MaxDistanceBackward = 0, MaxDistanceForward = 0;  // longest hop away from the runner, and towards him, metres
    bool DisableAutomaticTimer = false;  // hops only when other code calls TryHop
    bool OverrideKnockback = false;  // knockbacks land in the preferred lane, too
    bool RequireRunnerAtRest = false;  // waits until the runner has finished changing lanes
  };

  explicit EnemyHopMovement(const Config& settings) : settings_(settings) {}
  const Config& Settings() const { return settings_; }

  void Register(EnemyBody& owner) override { owner_ = &owner; }
  void Update() override;
  void SetThreatening(bool on) override;

  bool TryHop(std::optional<RelativeLane> forced = {});  // returns false if there is no place to hop to
  void Hop(const std::shared_ptr<SpawnPoint>& point);  // takes longer to a place far away
  // Returns a point in the preferred lane, or null.
  std::shared_ptr<SpawnPoint> FindPointAheadOfRunner(float distance) const;

 private:
  bool WantsToHop() const;
  // The nearest place in reach, even if another guard stands there: the landing decides which of them stays.
  std::shared_ptr<SpawnPoint> FindPlace(std::optional<RelativeLane> forced, float secondsToReact) const;
  bool IsInTargetLane(Vec3 place) const;

  const Config& settings_;
  EnemyBody* owner_ = nullptr;
  bool isNew_ = true;  // until the guard has stood in its first place
  double lastHop_ = 0;  // game time in seconds of the last hop or landing
  std::optional<double> preparesSince_;
};

}  // namespace Vantor::Enemies
