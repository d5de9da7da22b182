#pragma once
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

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

// Keeps the danger level, and puts guards on the road ahead: as many as the danger and the distance allow. The run
// makes one, and ticks it once a frame.
class EnemyDirector final : public EnemyGameplayManager {
 public:
  static EnemyDirector* Current() { return dynamic_cast<EnemyDirector*>(Instance()); }  // of the run, or null
  EnemyDirector(Ref<const EnemyGameplaySettings> settings, Ref<TrackOrchestratorConfiguration> road);
  ~EnemyDirector() override;

  void PreloadEnemyPrefabs();  // before the run: whoever may come on this road, and what they throw
  void UpdateTick();
  void OnRunnerEnteredExperience(const IExperience& experience);

  int DangerLevel() const override { return dangerLevel_; }
  int MaxDangerLevel() const override;
  float DangerLeft() const override;
  void SetDangerLevel(int level) override;
  const std::vector<std::shared_ptr<SpawnPoint>>& GetAllSpawnPoints() const override { return spawnPoints_; }
  void RegisterNewSpawner(Vec3 position, Quat rotation, const AssetLink<EnemyConfig>& enemyToSpawn,
                          TrackSegment& parent) override;
  Vec3 RunnerPosition() const override;
  Vec3 TrackForward() const override;
  bool LeavesTimeToReact(const SpawnPoint& place, float seconds = SecondsToReact,
                         const SpawnPoint* from = nullptr) const override;
  bool IsFarEnough(Vec3 place, float seconds = SecondsToReact) const;  // the same on an empty road
  bool IsCrowded(const SpawnPoint& place, const SpawnPoint* from = nullptr) const override;

  const EnemyGameplaySettings& Settings() const { return *settings_; }
  const EnemySpawningLogic& Spawning() const { return spawning_; }
  const std::vector<Ref<EnemyBody>>& ListAllEnemies() const { return activeEnemies_; }
  void ReturnToPool(EnemyBody& guard);

  // What guards throw, and the bars over their heads. All come from pools.
  EnemyProjectile& CreateProjectile(EnemyProjectile& original, Vec3 position);
  void ReturnToPool(EnemyProjectile& shot);
  const std::vector<Ref<EnemyProjectile>>& ListAllProjectiles() const { return projectiles_; }  // in flight
  EnemyHealthBar* CreateHealthBar(EnemyBody& guard);  // null when the run has none
  void Release(const Ref<EnemyHealthBar>& bar);

 private:
  friend class EnemySpawningLogic;
  void Prepare(SceneObject& original, int count);
  void Drain();
  bool IsPassed(const SpawnPoint& place) const;
  void ForgetWhatIsGone();
  void LookAtNextPlace();
  void DestroyAllProjectiles();
  Vec3 WayFromRunner(Vec3 place) const;  // to the right, up, and along the road under his feet
  float MetersBehindBend(Vec3 place) const;  // 0 on the road under his feet
  float RunMetersOf(Vec3 place) const;  // that the runner will have run there

  void SpawnNewEnemy();
  Ref<WeightedEnemyLibraryAsset> TopEnemyLibrary(const TrackSegment& segment) const;
  void Spawn(const EnemyConfig& kind, const std::shared_ptr<SpawnPoint>& point);

  Ref<const EnemyGameplaySettings> settings_;
  Ref<TrackOrchestratorConfiguration> road_;
  const EnemyDifficultyExtension* difficulty_;  // of that road; null when it has none
  EnemySpawningLogic spawning_;
  SystemRandomRandomNumberGenerator random_;  // its own: guards change nothing about the road of a seed
  GameObjectPoolCollection pools_{false};

  std::vector<std::shared_ptr<SpawnPoint>> spawnPoints_;  // still ahead
  std::vector<Ref<EnemyBody>> activeEnemies_;  // the oldest first
  std::vector<Ref<EnemyProjectile>> projectiles_;
  int dangerLevel_ = 0;
  double dangerChangedAt_;  // seconds of game time; a change to the same level counts
  const IExperience* dangerousExperience_ = nullptr;  // that raised the danger last
};

}  // namespace Vantor::Enemies
