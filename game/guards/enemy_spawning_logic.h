#pragma once
#include <memory>
#include <vector>

#include "framework/random/random_number_generator.h"
#include "game/enemies/spawn_point.h"

namespace Vantor::Enemies {

class EnemyDirector;

// Chooses the place of the next guard. Its distance to the last one depends on danger level and distance run.
class EnemySpawningLogic {
 public:
  explicit EnemySpawningLogic(const EnemyDirector& director);  // owned by the director
  void OnRoadChanged();

  // Searches the nearest stretch with enough free places, and returns a random one of them. Null if no guard is due.
  std::shared_ptr<SpawnPoint> TryGetNextSpawnPoint(IRandomNumberGenerator& random);
  void OnEnemySpawned(int cost, const TrackSegment& segment);  // cost: points of the budget
  void OnDangerRaised();  // delays the next guard, because the runner was probably just hurt

  // Stretches with no more free places than these are skipped, because players would learn where guards stand.
  static constexpr int TooFew = 2;

  // Metres; no guard is placed before this distance of the run.
  float NextSpawnDistance() const { return nextSpawnDistance_; }
  int EnemyDensity() const;  // points for 256 metres
  int GetEnemyDensityFor(int dangerLevel) const;  // the same, if the danger were at this level

 private:
  std::shared_ptr<SpawnPoint> FindPointFrom(const Ref<TrackSegment>& segment, float nearest, float farthest,
                                            IRandomNumberGenerator& random);
  float DensityMultiplier(const TrackSegment& segment) const;

  const EnemyDirector& director_;
  float nextSpawnDistance_ = 0;
  std::vector<const std::shared_ptr<SpawnPoint>*> usable_;  // reused by each search, so that it allocates nothing
};

}  // namespace Vantor::Enemies
