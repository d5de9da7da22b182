#pragma once
#include "game/powers/powers_table_entry_handle.h"
#include "game/runner/lookout/hazard_flags.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

// Rewards for obstacles that the runner passes: coins for hazards, a higher score multiplier, a magnet. Each is off
// until its method below is called, and then lasts for the run. On an object that moves with the runner.
class ObstaclesDetector final : public Component {
 public:
  // A passed hazard of these kinds activates the power `coinMultiplier` times for `duration` seconds, then rests for
  // `interval` seconds. Without a power the hazards ahead become that many coins in turns: see HazardsDetector.
  void ExtraCoinsOnHazards(HazardFlags::Hazards hazards, int coinMultiplier, float interval, float duration,
                           PowersTableEntryHandle coinPower);
  // Activates the power, and adds `scoreMultiplier` to the score multiplier for each obstacle passed.
  void ExtraScoreOnDestroyObstacles(float scoreMultiplier, PowersTableEntryHandle destroyObstacles);
  // Activates `magnetPower` once, after that many obstacles. Passed ones count only if `destroyObstaclesPower` is set.
  // The magnet's own row says how long it lasts; the three seconds given here are not used.
  void PrototypeMagnet(float cooldown, float duration, float addedTime, int obstaclesDestroyed,
                       PowersTableEntryHandle magnetPower, PowersTableEntryHandle destroyObstaclesPower);

  // For obstacles that the pet breaks ahead of the runner. The pet raises ObstaclesDestroyedCounter itself.
  void ActivateScoreWhenPetShot();
  void ActivateMagnetWhenPetShot();
  bool IsExtraScoreActive() const { return scoreOfObstacle_ > 0; }
  bool IsObstacleMagnetActive() const { return magnet_.has_value(); }
  int ObstaclesDestroyedCounter = 0;

  Event<const std::string& /*damage source*/> OnObstacleEntered, OnObstacleExit;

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
    int After = 0;  // number of obstacles after which the magnet starts
    PowersTableEntryHandle Power, DestroyObstacles;
  };
  Routine GiveCoins();

  Ref<RunnerPawnExtension> runner_;
  CoinsOnHazards coins_;
  float scoreOfObstacle_ = 0;
  std::optional<Magnet> magnet_;  // empty after the magnet was activated
  RoutineHandle givingCoins_;
};

}  // namespace Vantor
