#pragma once
#include <memory>
#include <vector>

#include "framework/random/random_number_generator.h"
#include "game/enemies/spawn_point.h"

namespace Vantor::Enemies {

class EnemyDirector;
struct EnemyDifficultyExtension;

// Where the next guard stands: as far behind the last one as danger and distance ask for.
class EnemySpawningLogic {
 public:
  // A part of its director. Without a difficulty the danger level alone decides how many guards there are.
  EnemySpawningLogic(const EnemyDirector& director, const EnemyDifficultyExtension* difficulty);

  // One of the free places on the first stretch ahead that has enough of them. Null: nobody is due.
  std::shared_ptr<SpawnPoint> TryGetNextSpawnPoint(IRandomNumberGenerator& random);
  void OnEnemySpawned(int cost, const TrackSegment& segment);  // in points of the budget
  void OnDangerRaised();  // who has just been hurt meets nobody new at once

  static constexpr int TooFew = 2;  // free places of a stretch: everybody would know where the next one stands

  float NextSpawnDistance() const { return nextSpawnDistance_; }  // metres of the run, before which nobody else comes
  int EnemyDensity() const;  // points for each 256 metres

 private:
  std::shared_ptr<SpawnPoint> FindPointFrom(const Ref<TrackSegment>& segment, float nearest, float farthest,
                                            IRandomNumberGenerator& random);
  float DensityMultiplier(const TrackSegment& segment) const;

  const EnemyDirector& director_;
  const EnemyDifficultyExtension* difficulty_;
  float nextSpawnDistance_;
  std::vector<const std::shared_ptr<SpawnPoint>*> usable_;  // scratch
};

}  // namespace Vantor::Enemies
