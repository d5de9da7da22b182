#pragma once
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "framework/collections/ordered_ring_buffer.h"
#include "framework/pools/game_object_pool_collection.h"
#include "framework/random/system_random.h"
#include "game/enemies/enemy_gameplay_manager.h"
#include "game/guards/enemy_gameplay_settings.h"
#include "game/guards/enemy_library.h"
#include "game/guards/enemy_spawning_logic.h"

namespace Vantor::Enemies {

class EnemyBody;
class EnemyHealthBar;
class EnemyProjectile;

// Controls the danger level and spawns guards on the road ahead, depending on danger level and distance run. The run
// creates one and calls UpdateTick once per frame.
class EnemyDirector final : public EnemyGameplayManager {
 public:
  static EnemyDirector* Current() { return dynamic_cast<EnemyDirector*>(Instance()); }  // null if there is no run
  EnemyDirector(Ref<const EnemyGameplaySettings> settings, Ref<TrackOrchestratorConfiguration> road);
  ~EnemyDirector() override;

  void PreloadEnemyPrefabs();  // call before the run; loads all guards of this road and their projectiles
  void ChangeRoad(Ref<TrackOrchestratorConfiguration> road);  // guards already on the road stay
  void UpdateTick();
  void OnRunnerEnteredExperience(const IExperience& experience);

  int DangerLevel() const override { return dangerLevel_; }
  int MaxDangerLevel() const override;
  void SetDangerLevel(int level) override;
  const std::vector<std::shared_ptr<SpawnPoint>>& GetAllSpawnPoints() const override { return spawnPoints_; }
  void RegisterNewSpawner(Vec3 position, Quat rotation, const AssetLink<EnemyConfig>& enemyToSpawn,
                          TrackSegment& parent) override;
  SpawnPointSearch::Context SearchContext() const override;
  Vec3 TrackForward() const override;
  bool LeavesTimeToReact(const SpawnPoint& place, float seconds = SecondsToReact,
                         const SpawnPoint* from = nullptr) const override;
  float RunMetersOf(Vec3 place) const;  // distance run when the runner reaches the place
  float MetersBehindBend(Vec3 place) const;  // 0 if the place is on the same straight road as the runner
  // Like LeavesTimeToReact, but ignores obstacles and other guards.
  bool IsFarEnough(Vec3 place, float seconds = SecondsToReact) const;
  bool IsCrowded(const SpawnPoint& place, const SpawnPoint* from = nullptr) const override;

  const EnemyGameplaySettings& Settings() const { return *settings_; }
  const EnemyDifficultyExtension& Difficulty() const { return EnemyDifficultyExtension::Of(road_); }
  const EnemySpawningLogic& Spawning() const { return spawning_; }
  const std::vector<Ref<EnemyBody>>& ListAllEnemies() const { return activeEnemies_; }
  void ReturnToPool(EnemyBody& guard);

  // For developers: a guard that was put on the road, and where.
  struct DebugSpawnEventInfo {
    std::string InfoText = "unspecified enemy event";
    int TrackPositionMeters = 0;
  };
  const OrderedRingBuffer<DebugSpawnEventInfo>& LastSpawned() const { return spawned_; }
  std::string GetDebugStatus() const;
  static void DebugLog(const std::string& text);  // only builds with VNT_DEBUG_ENEMY_SPAWNING write it

  // Projectiles and health bars, all from pools.
  EnemyProjectile& CreateProjectile(EnemyProjectile& original, Vec3 position);
  void ReturnToPool(EnemyProjectile& shot);
  const std::vector<Ref<EnemyProjectile>>& ListAllProjectiles() const { return projectiles_; }  // those in flight
  EnemyHealthBar& CreateHealthBar(EnemyBody& guard);
  void Release(const Ref<EnemyHealthBar>& bar);

 private:
  friend class EnemySpawningLogic;
  void Prepare(SceneObject& original, int count);
  void Drain();
  bool IsPassed(const SpawnPoint& place) const;
  void RemovePassedSpawnPoints();
  void MeasureNextPlace();
  void DestroyAllProjectiles();
  Vec3 WayFromRunner(Vec3 place) const;  // metres to the right, up and along the road below the runner

  void SpawnNewEnemy();
  Ref<WeightedEnemyLibraryAsset> TopEnemyLibrary(const TrackSegment& segment) const;
  void Spawn(const EnemyConfig& kind, const std::shared_ptr<SpawnPoint>& point);

  Ref<const EnemyGameplaySettings> settings_;
  Ref<TrackOrchestratorConfiguration> road_;
  EnemySpawningLogic spawning_;
  // Separate from the road's random numbers, so that guards don't change the road of a seed.
  SystemRandomRandomNumberGenerator random_;
  GameObjectPoolCollection pools_{false};

  std::vector<std::shared_ptr<SpawnPoint>> spawnPoints_;  // those ahead of the runner
  std::vector<Ref<EnemyBody>> activeEnemies_;  // oldest first
  std::vector<Ref<EnemyProjectile>> projectiles_;
  OrderedRingBuffer<DebugSpawnEventInfo> spawned_{256};
  int namedHealthBars_ = 0;
  int dangerLevel_ = 0;
  double dangerChangedAt_;  // game time in seconds; setting the same level again also counts
  const IExperience* dangerousExperience_ = nullptr;  // the last experience that raised the danger level
};

}  // namespace Vantor::Enemies
