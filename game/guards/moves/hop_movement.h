#pragma once
#include <memory>
#include <optional>

#include "game/enemies/spawn_point.h"
#include "game/guards/enemy_config.h"
#include "game/guards/enemy_feature.h"

namespace Vantor::Enemies {

// Hops from place to place: into the runner's lane, out of it, or towards the runner.
class EnemyHopMovement final : public IEnemyFeature {
 public:
  enum class LaneChangeMode { None, SameLaneAsRunner, DifferentLaneFromRunner };
  friend EnumNames<LaneChangeMode> NamesOf(LaneChangeMode);
  enum class RelativeLane { LeftLane = -1, SameLane, RightLane };

  struct Config final : IEnemyFeatureConfig {
    static void Describe(TypeBuilder<Config>& type);
    std::unique_ptr<IEnemyFeature> MakeFeature() const override;

    LaneChangeMode Mode = LaneChangeMode::None;
    bool OwnLaneHoppingEnabled = false;  // it also hops where it need not change its lane
    float CooldownSeconds = 0;  // from a landing to the next hop
    float PrepareSeconds = 0;  // in which it shows that it will hop
    float MinJumpDurationSeconds = 0.3f;
    float MinEnabledDistance = 0, MaxEnabledDistance = 0;  // metres ahead of the runner where it hops by itself
    float MaxDistanceBackward = 0, MaxDistanceForward = 0;  // metres of a hop, away from the runner and towards it
    bool DisableAutomaticTimer = false;  // it hops only when it must
    bool OverrideKnockback = false;  // who is thrown lands in the lane that it prefers
    bool RequireRunnerAtRest = false;  // it waits until the runner has changed lanes
  };

  explicit EnemyHopMovement(const Config& settings) : settings_(settings) {}
  const Config& Settings() const { return settings_; }

  void Register(EnemyBody& owner) override { owner_ = &owner; }
  void Update() override;
  void SetThreatening(bool on) override;

  bool TryHop(std::optional<RelativeLane> forced = {});  // false: there is no place to hop to
  std::shared_ptr<SpawnPoint> FindPointAheadOfRunner(float distance) const;  // in the lane that it prefers

 private:
  bool WantsToHop() const;
  bool IsInTargetLane(Vec3 place) const;

  const Config& settings_;
  EnemyBody* owner_ = nullptr;
  bool isNew_ = true;  // it has not stood anywhere yet
  double lastHop_ = 0;  // seconds of game time; the landing counts
  std::optional<double> preparesSince_;
};

}  // namespace Vantor::Enemies
