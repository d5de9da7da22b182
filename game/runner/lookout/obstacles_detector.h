#pragma once
#include "game/powers/powers_table_entry_handle.h"
#include "game/runner/lookout/hazard_flags.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

// Makes the obstacles that the runner passes worth something: coins beside hazards, points, a magnet. Rides with the
// runner; each of the three is off until somebody switches it on, and lasts for the run.
class ObstaclesDetector final : public Component {
 public:
  // Passing a hazard of these kinds gives the power so many times for some seconds, then rests.
  void ExtraCoinsOnHazards(HazardFlags::Hazards hazards, int coinMultiplier, float interval, float duration,
                           PowersTableEntryHandle coinPower);
  // Each obstacle adds to what points are worth; the power lasts.
  void ExtraScoreOnDestroyObstacles(float scoreMultiplier, PowersTableEntryHandle destroyObstacles);
  // After so many obstacles a magnet, once. Those that the runner passes count when there is a power to break them. Its
  // row says how long a magnet lasts, whatever a prototype would like.
  void PrototypeMagnet(float cooldown, float duration, float addedTime, int obstaclesDestroyed,
                       PowersTableEntryHandle magnetPower, PowersTableEntryHandle destroyObstaclesPower);

  // For a pet that breaks an obstacle before the runner gets there. It counts it here itself.
  void ActivateScoreWhenPetShot();
  void ActivateMagnetWhenPetShot();
  bool IsExtraScoreActive() const { return scoreOfObstacle_ > 0; }
  bool IsObstacleMagnetActive() const { return magnet_.has_value(); }
  int ObstaclesDestroyedCounter = 0;

  Event<const std::string& /*damage source*/> OnObstacleExit;

  void OnCreate() override { runner_ = Owner().FindInParents<RunnerPawnExtension>(); }
  void OnTriggerEnter(Collider& other) override;
  void OnTriggerExit(Collider& other) override;

 private:
  struct CoinsOnHazards {
    HazardFlags Hazards;
    int Multiplier = 1;
    float Interval = 0, Duration = 0;  // seconds
    PowersTableEntryHandle Power;
  };
  struct Magnet {
    int After = 0;  // obstacles
    PowersTableEntryHandle Power, DestroyObstacles;
  };
  Routine GiveCoins();

  Ref<RunnerPawnExtension> runner_;
  std::optional<CoinsOnHazards> coins_;
  float scoreOfObstacle_ = 0;
  std::optional<Magnet> magnet_;  // until it has been given
  RoutineHandle givingCoins_;
};

}  // namespace Vantor
