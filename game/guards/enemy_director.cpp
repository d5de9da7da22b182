/*
 * Keeps the spawn points ahead of the runner and fills them with guards from pools. Points come in
 * through RegisterNewSpawner, are measured one per tick and wait until the spawning logic picks
 * one; the danger level then sets the tier, and a library supplies the kind of guard. The danger
 * level itself drains with time. Guards, projectiles and health bars share pools_ and go back
 * through ReturnToPool or Release. Most questions about positions are answered relative to the
 * active runner pawn, so they need one to exist.
 */
#include "game/guards/enemy_director.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/part_of.h"
#include "framework/pools/game_object_pool.h"
#include "framework/values/axis_aligned_rotation_utilities.h"
#include "game/fallback_settings_assets.h"
#include "game/game_events.h"
#include "game/guards/clear_view.h"
#include "game/guards/enemy_body.h"
#include "game/guards/enemy_health_bar.h"
#include "game/guards/moves/road_probe.h"
#include "game/guards/shots/enemy_projectile.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/blueprints/segment_enemy_spawner_data.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/experiences/base_experience.h"
#include "game/track/planning/track_system.h"

namespace Vantor::Enemies {
namespace {

constexpr float SecondsToLookAhead = 0.2f;  // added to the duration of the slide that defeats a guard
constexpr float SecondsToBreakIce = 1.8f;  // one to see that the runner is frozen, then four moves
constexpr float FarthestFree = 14;  // metres; longer free lanes are not measured

// Equal road seeds start the guards' random numbers equally. Without a run or a track system the
// seed is 0.
int SeedOfTheRoad() {
  const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  return run && run->ExposeTrackSystem() ? run->ExposeTrackSystem()->RandomNumberGenerator().Seed() : 0;
}

}  // namespace

// Members are initialised in the order of their declaration, so spawning_ receives this object
// before random_, the pools and the lists exist. Its constructor may keep the reference but must
// not use those members.
EnemyDirector::EnemyDirector(Ref<const EnemyGameplaySettings> settings, Ref<TrackOrchestratorConfiguration> road)
    : settings_(settings),
      road_(road),
      spawning_(*this),
      random_(SeedOfTheRoad()),
      dangerChangedAt_(Time::Now()) {}

EnemyDirector::~EnemyDirector() {
  // Objects in use are destroyed instead of released, because pools_ ends together with this
  // object.
  for (const Ref<EnemyBody>& guard : activeEnemies_) {  // the scene may have ended before
    if (guard) Destroy(&guard->Owner());
  }
  for (const Ref<EnemyProjectile>& shot : projectiles_) {
    if (shot) Destroy(&shot->Owner());
  }
}

void EnemyDirector::ChangeRoad(Ref<TrackOrchestratorConfiguration> road) {
  // Difficulty() reads road_, so the road is replaced before spawning_ hears of it and asks for
  // settings.
  road_ = road;
  spawning_.OnRoadChanged();
}

// ---- preloading ----

void EnemyDirector::PreloadEnemyPrefabs() {
  // May hold nulls and the same kind several times. The last loop skips the nulls, and Prepare
  // ignores repeats.
  std::vector<Ref<EnemyConfig>> kinds;
  const auto add = [&](const Ref<WeightedEnemyLibraryAsset>& library) {
    if (!library) return;
    for (const auto& tier : library->EnemiesByTier) {
      for (const auto& one : tier.Enemies) kinds.push_back(one.ConfigAsset);
    }
  };
  add(FallbackSettingsAssets::Or(Difficulty().DefaultEnemyLibraryAsset));
  for (const auto& entry : Difficulty().DistanceSettings) add(entry.LibraryOverride);
  for (const Ref<BaseExperience>& experience : road_->GetAllReferencedExperiences()) {
    const auto* const own = experience->TryGetExtension<EnemyExperienceExtension>();
    if (own) add(own->EnemyLibrary);
  }
  // The game lifetime must already be active here, even though the run has not begun.
  const Ref<TrackSystemConfiguration> system = IRunnerGameLifetime::ActiveInstance()->ExposeTrackSystemConfig();
  for (const Ref<TrackBlueprintTemplate>& stretch : system->BlueprintTemplates) {
    const auto* const own = stretch->TryGetExtensionData<SegmentEnemySpawnerData>();
    if (!own) continue;
    for (int i = 0; i < own->GetPointCount(); ++i) {
      if (const auto guard = own->GetSpawnerConfig(i)) kinds.push_back(AssetLink<EnemyConfig>(guard.Key()).LoadNow());
    }
  }
  for (const Ref<EnemyConfig>& kind : kinds) {
    if (!kind || !kind->EnemyPrefab) continue;
    Prepare(kind->EnemyPrefab->Owner(), 4);
    for (const auto& feature : kind->Features) {
      if (SceneObject* const thrown = feature->ThrownTemplate(*kind->EnemyPrefab)) Prepare(*thrown, 4);
    }
  }
  Prepare(settings_->HealthBarPrefab->Owner(), 16);
}

void EnemyDirector::Prepare(SceneObject& original, int count) {
  // The first call for an original fixes the count of its pool. Health bars preloaded with 16 keep
  // that, although CreateHealthBar asks for 4 later.
  if (pools_.HasPoolForAsset(original)) return;
  pools_.RegisterPoolFor(original, std::make_unique<GameObjectPool>(original, false, count, 64, 1));
}

// ---- danger level ----

int EnemyDirector::MaxDangerLevel() const {
  constexpr int WithoutSettings = 4;
  // Levels start at 0, so five entries allow levels 0 to 4, the same range as without settings.
  return settings_->SecondsToDrain.empty() ? WithoutSettings : static_cast<int>(settings_->SecondsToDrain.size()) - 1;
}

void EnemyDirector::SetDangerLevel(int level) {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  // Once the runner is dead, the level can still be reset to 0 but not set to anything higher.
  if (!runner || (runner->Health().IsDead() && level > 0)) return;
  // Clamping comes first so that the reported change is the real one: going from 3 to 9 with a
  // maximum of 4 reports 1, not 6.
  const int before = std::exchange(dangerLevel_, std::clamp(level, 0, MaxDangerLevel()));
  // The level may change before the run, but this is not reported, and the level's time does not begin with it.
  if (IRunnerGameLifetime::CurrentRunMeters() < 2) return;
  dangerChangedAt_ = Time::Now();
  const int change = dangerLevel_ - before;
  if (change == 0) return;
  if (change > 0) spawning_.OnDangerRaised();
  GameEventSystem::Report(GameEvents::DangerLevelChanged, static_cast<float>(change), static_cast<float>(dangerLevel_));
}

void EnemyDirector::Drain() {
  const auto& seconds = settings_->SecondsToDrain;
  const bool isDead = IRunnerGameLifetime::ActiveInstancePawn()->Health().IsDead();
  if (isDead || dangerLevel_ < 1 || seconds.empty()) return;
  // Levels drain one at a time. At level 3 the wait is seconds[2]; past the first two metres of
  // the run, SetDangerLevel then restarts the clock, and level 2 waits for seconds[1].
  if (Time::Now() - dangerChangedAt_ > seconds[dangerLevel_ - 1]) SetDangerLevel(dangerLevel_ - 1);
}

void EnemyDirector::OnRunnerEnteredExperience(const IExperience& experience) {
  const auto* const own = experience.TryGetExtension<EnemyExperienceExtension>();
  // The exchange happens only for experiences with this extension. Going from A through a plain
  // experience back to A therefore raises the level once, while A, B, A raises it three times.
  if (own && std::exchange(dangerousExperience_, &experience) != &experience) {
    RaiseDangerLevel(static_cast<float>(own->DangerLevelIncreaseOnEnter));
  }
}

// ---- positions relative to the runner ----

SpawnPointSearch::Context EnemyDirector::SearchContext() const {
  const RunnerPawnExtension* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  const Vec3 ahead = TrackForward();
  // Without a pawn the reference point is the origin, so this method, unlike WayFromRunner, can do
  // without one. Up cross ahead points right: with ahead (0, 0, 1) it is (1, 0, 0).
  return {.RunnerPawn = runner,
          .RunDistance = static_cast<float>(IRunnerGameLifetime::CurrentRunMeters()),
          .ReferencePoint = runner ? runner->Position() : Vec3(0),
          .TrackForward = ahead,
          .TrackRight = Cross(Up, ahead)};
}

Vec3 EnemyDirector::TrackForward() const { return IRunnerGameLifetime::TrackForwardAtPawn(); }

Vec3 EnemyDirector::WayFromRunner(Vec3 place) const {
  const RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  // The direction is snapped to an axis so that the result is measured along and across the road
  // even if the runner is turned a little. With the runner at (0, 0, 10) facing +z, the place (3,
  // 0, 50) gives (3, 0, 40).
  const Vec3 ahead = AxisAlignedRotationUtilities::ToAxisVector(runner.Owner().Forward());
  const Vec3 way = place - runner.Position();
  return {Dot(way, Cross(Up, ahead)), way.y, Dot(way, ahead)};
}

// Roads turn at right angles, so a place farther aside than any lane lies behind a bend.
float EnemyDirector::MetersBehindBend(Vec3 place) const {
  constexpr float BetweenOuterLanes = 2 * VoxelMetrics::LaneWidth;
  // From one outer lane to the other it is two lane widths, which still counts as the same road. A
  // place five lane widths aside gives three lane widths behind the bend.
  return std::max(std::abs(WayFromRunner(place).x) - BetweenOuterLanes, 0.f);
}

bool EnemyDirector::LeavesTimeToReact(const SpawnPoint& place, float seconds, const SpawnPoint* from) const {
  const RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  constexpr float FromGift = 15;  // metres; behind a gift that is nearer, the runner would not see the guard
  // Each need in metres is a time multiplied by the speed, capped at the farthest distance that is
  // measured. Without the cap no place would do for a fast runner: at 20 m/s and a slide of 0.6 s,
  // (0.6 + 0.2) * 20 = 16 m would be needed, but at most 14 are measured. The gift test looks from
  // the place back towards the runner, hence the minus sign.
  const float secondsToGetUp = runner.Settings().MinSlideTime() + SecondsToLookAhead;
  return IsFarEnough(place.Position, seconds) &&
         place.MetersFreeBehind >= std::min(secondsToGetUp * runner.ForwardSpeed(), FarthestFree) &&
         place.MetersInSight >= std::min(SecondsToReact * runner.ForwardSpeed(), SpawnPoint::FarthestSeen) &&
         place.MetersAfterIce >= std::min(SecondsToBreakIce * runner.ForwardSpeed(), SpawnPoint::FarthestSeen) &&
         !IsCrowded(place, from) && !ClearView::IsBehindGift(place.Position, place.Rotation * Forward * -FromGift);
}

bool EnemyDirector::IsCrowded(const SpawnPoint& place, const SpawnPoint* from) const {
  constexpr float Apart = 15;  // metres; enough to get up between two guards, and to see a guard behind the keystone
  const Vec3 ahead = place.Rotation * Forward, right = place.Rotation * Right;
  // Points are told apart by address, so place should be the registered point itself, not a copy,
  // or it would crowd itself. The point passed as from is left out too. Being less than half a
  // lane width aside counts as the same lane.
  const auto isInLane = [&](const SpawnPoint& other) {
    return &other != &place && &other != from &&
           std::abs(Dot(other.Position - place.Position, right)) < VoxelMetrics::LaneWidth / 2;
  };
  // Distance counts both ways along the road, so an occupied point 14 m before the place crowds it
  // as much as one 14 m after it.
  const auto isNear = [&](const auto& other) {
    return other->Occupied && isInLane(*other) && std::abs(Dot(other->Position - place.Position, ahead)) < Apart;
  };
  // Two guards in the air to the same lane would cover each other.
  const auto isFlownTo = [&](const Ref<EnemyBody>& guard) {
    // Only guards in knockback count here, and their target blocks the lane at any distance, not
    // just within 15 m.
    if (guard->Brain().MoveMode() != EnemyBrain::MovementMode::Knockback) return false;
    const auto& target = guard->Brain().SpawnPoint();
    return target && isInLane(*target);
  };
  return std::ranges::any_of(spawnPoints_, isNear) || std::ranges::any_of(activeEnemies_, isFlownTo);
}

bool EnemyDirector::IsFarEnough(Vec3 place, float seconds) const {
  const float behindBend = MetersBehindBend(place);  // visible only after the runner has turned the corner
  // Behind a bend only the metres after the corner count. At 12 m/s and 2 s, 24 m are needed, so a
  // place 30 m ahead but 10 m behind a bend is too near.
  const float inSight = behindBend > 0 ? behindBend : WayFromRunner(place).z;
  return inSight >= seconds * IRunnerGameLifetime::ActiveInstancePawn()->ForwardSpeed();
}

float EnemyDirector::RunMetersOf(Vec3 place) const {
  // The way round a corner is the sum of both legs: at 500 m run, a place 40 m ahead and 10 m
  // behind the bend is reached at 550 m.
  return static_cast<float>(IRunnerGameLifetime::CurrentRunMeters()) + WayFromRunner(place).z + MetersBehindBend(place);
}

// ---- update ----

void EnemyDirector::UpdateTick() {
  // The order matters: draining first gives SpawnNewEnemy the current danger level, and removing
  // passed points keeps the next steps from choosing a place behind the runner.
  Drain();
  RemovePassedSpawnPoints();
  MeasureNextPlace();
  // After death, old points are still removed and new ones measured, but no guard is added.
  if (IRunnerGameLifetime::ActiveInstancePawn()->Health().IsDead()) return DestroyAllProjectiles();
  SpawnNewEnemy();
}

// In the outer lane of a bend the runner gets past the start of the next road's inner lanes before he turns. These
// still lie ahead, so the directions must match, too.
bool EnemyDirector::IsPassed(const SpawnPoint& place) const {
  const SceneObject& runner = IRunnerGameLifetime::ActiveInstancePawn()->Owner();
  // 0.7 is roughly the cosine of 45 degrees. A point on the same straight road gives about 1, one
  // on a road at right angles about 0, so the latter stays until the runner has turned.
  return WayFromRunner(place.Position).z < 0 && Dot(place.Rotation * Forward, runner.Forward()) > 0.7f;
}

void EnemyDirector::RemovePassedSpawnPoints() {
  // Guards whose objects are gone must leave the list first, because the loop below uses each
  // entry without a check.
  std::erase_if(activeEnemies_, [](const Ref<EnemyBody>& guard) { return !guard; });
  std::erase_if(spawnPoints_, [&](const auto& point) { return !point->Segment || IsPassed(*point); });
  // If the runner takes the other way at a fork, the stretch below a guard may be removed before the guard.
  for (std::size_t i = activeEnemies_.size(); i-- > 0;) {
    // The loop runs backwards by index because ReturnToPool erases the guard from this very list.
    // A point dropped from spawnPoints_ just above can still be reached through its guard.
    const auto& point = activeEnemies_[i]->Brain().SpawnPoint();
    if (point && !point->Segment) ReturnToPool(*activeEnemies_[i]);
  }
}

// Measures one spawn point in each frame, which is faster than new points come into reach.
void EnemyDirector::MeasureNextPlace() {
  constexpr float Reach = 250;  // metres; obstacles up to there exist, but no guards yet
  const float farthest = static_cast<float>(IRunnerGameLifetime::CurrentRunMeters()) + Reach;
  // Takes the first unmeasured point in reach, in order of registration. A point is measured once,
  // and those beyond reach wait until the runner is closer.
  const auto next = std::ranges::find_if(
      spawnPoints_, [&](const auto& point) { return !point->IsMeasured && RunMetersOf(point->Position) < farthest; });
  if (next == spawnPoints_.end()) return;
  (*next)->MetersInSight = ClearView::MetersInSight(**next);
  (*next)->MetersFreeBehind = RoadProbe::MetersFree((*next)->Position, (*next)->Rotation * Forward, FarthestFree);
  (*next)->MetersAfterIce =
      RoadProbe::MetersAfterIce((*next)->Position, (*next)->Rotation * Forward, SpawnPoint::FarthestSeen);
  (*next)->IsMeasured = true;
}

void EnemyDirector::SpawnNewEnemy() {
  const std::shared_ptr<SpawnPoint> point = spawning_.TryGetNextSpawnPoint(random_);
  if (!point) return;
  const Ref<WeightedEnemyLibraryAsset> library = TopEnemyLibrary(*point->Segment);
  const int tier = Difficulty().GetEnemySettings(dangerLevel_).EnemyTier;
  // If there is no library, or it has no kind to offer, nothing is spawned and no cost is booked
  // for the point.
  if (const Ref<EnemyConfig> kind = library ? library->SelectNextEnemy(tier, random_) : nullptr) Spawn(*kind, point);
}

Ref<WeightedEnemyLibraryAsset> EnemyDirector::TopEnemyLibrary(const TrackSegment& segment) const {
  const EnemyExperienceExtension* const own = EnemyExperienceExtension::Of(segment);
  // The library of the segment's experience takes precedence. Otherwise the runner's present
  // distance decides, not that of the segment ahead, and a fallback asset stands in if that yields
  // none.
  if (own && own->EnemyLibrary) return own->EnemyLibrary;
  const auto metres = static_cast<float>(IRunnerGameLifetime::CurrentRunMeters());
  return FallbackSettingsAssets::Or(Difficulty().GetEnemyLibraryAt(metres));
}

void EnemyDirector::Spawn(const EnemyConfig& kind, const std::shared_ptr<SpawnPoint>& point) {
  // The cost is booked before anything can fail, so a kind without a prefab or a failed start uses
  // up budget, too.
  spawning_.OnEnemySpawned(kind.SpawnBudgetCost, *point->Segment);
  if (!kind.EnemyPrefab)
    return LogError("Cannot create enemy '" + kind.DebugName + "', prefab AssetRef null or missing");
  try {
    Prepare(kind.EnemyPrefab->Owner(), 4);
    // A point's rotation looks along the road, away from the runner, so the guard is turned half
    // round to face him.
    const Quat towardsTheRunner = point->Rotation * AngleAxis(180, Up);
    SceneObject& instance = pools_.GetInstanceOf(kind.EnemyPrefab->Owner(), point->Position, towardsTheRunner);
    activeEnemies_.push_back(instance.Find<EnemyBody>());
    activeEnemies_.back()->Initialize(kind, point);
    // The cost has been booked above, so the text shows the next spawn distance as it stands after
    // this guard.
    spawned_.Add({Format("{0}, {1}pt, nextSpawn:{2:0}m", kind.DebugNameShort(), kind.SpawnBudgetCost,
                         spawning_.NextSpawnDistance()),
                  static_cast<int>(RunMetersOf(point->Position))});
  } catch (const std::exception&) {
    LogException(std::current_exception(), "The guard could not be spawned: " + kind.DebugName);
  }
}

void EnemyDirector::RegisterNewSpawner(Vec3 position, Quat rotation, const AssetLink<EnemyConfig>& enemyToSpawn,
                                       TrackSegment& parent) {
  // The point is registered in either case. With a given kind the guard is placed at once, without
  // asking the spawning logic and before the point has been measured.
  spawnPoints_.push_back(std::make_shared<SpawnPoint>(position, rotation, false, &parent));
  if (!enemyToSpawn) return;
  if (const EnemyConfig* const kind = enemyToSpawn.LoadNow()) return Spawn(*kind, spawnPoints_.back());
  LogError("Cannot create enemy, config is null: " + enemyToSpawn.Key());
}

std::string EnemyDirector::GetDebugStatus() const {
  try {
    const auto metres = static_cast<float>(IRunnerGameLifetime::CurrentRunMeters());
    const Ref<IDifficultySequence> stages = road_ ? road_->DifficultySequence : nullptr;
    // A sequence chooses by distance; without one the road's default applies, and without a road
    // the name stays empty.
    const Ref<Tag> difficulty = stages ? stages->SelectDifficulty(metres) : road_ ? road_->DefaultDifficulty : nullptr;
    return Format(
        "\n#enemies:{0}, \n#active spawn points:{1},\ndifficulty type:{2}, \nstar rating:--, \nbudget/128m (most "
        "recent): )\nlast event:'{3}'",
        activeEnemies_.size(), spawnPoints_.size(), difficulty ? difficulty->Name() : "",
        spawned_.Count() > 0 ? spawned_.GetLast().InfoText : "");
  } catch (const std::exception& error) {  // a sequence without stages
    return std::string("ERR:") + error.what();
  }
}

void EnemyDirector::DebugLog([[maybe_unused]] const std::string& text) {
#ifdef VNT_DEBUG_ENEMY_SPAWNING
  Log("[EnemyGameplayManager] " + text);
#endif
}

// ---- pools ----

void EnemyDirector::ReturnToPool(EnemyBody& guard) {
  // Release comes last, since the pool may hand the object out again from then on.
  guard.Retire();
  std::erase(activeEnemies_, Ref(&guard));
  pools_.Release(guard.Owner());
}

EnemyProjectile& EnemyDirector::CreateProjectile(EnemyProjectile& original, Vec3 position) {
  // A projectile that preloading did not meet gets its pool here, with the first shot.
  Prepare(original.Owner(), 4);
  auto& shot = *pools_.GetInstanceOf(original.Owner(), position, NoRotation).Find<EnemyProjectile>();
  projectiles_.push_back(&shot);
  return shot;
}

void EnemyDirector::ReturnToPool(EnemyProjectile& shot) {
  std::erase(projectiles_, Ref(&shot));
  pools_.Release(shot.Owner());
}

void EnemyDirector::DestroyAllProjectiles() {
  if (!projectiles_.empty()) Log("[Projectile] destroy all called");
  // The list is emptied before the loop, so a shot that returns itself through ReturnToPool while
  // it is disposed of cannot disturb the iteration.
  for (const Ref<EnemyProjectile>& shot : std::exchange(projectiles_, {})) shot->Dispose();
}

EnemyHealthBar& EnemyDirector::CreateHealthBar(EnemyBody& guard) {
  SceneObject& original = settings_->HealthBarPrefab->Owner();
  Prepare(original, 4);
  SceneObject& object = pools_.GetInstanceOf(original);
  // Only a bar that still has the original's name is numbered. A reused one keeps its number, so
  // the names stay distinct.
  if (object.Name() == original.Name()) object.SetName(Format("HealthBar{0}", namedHealthBars_++));
  Log(object.Name(), &object);
  // The parent is set before the pose, because the height is measured from the guard's own origin.
  object.SetParent(&guard.Owner(), Keep::LocalPose);
  object.SetLocalPose(Up * guard.Config().HealthBarHeight, NoRotation);
  auto& bar = PartOf<EnemyHealthBar>(object);
  bar.Link(&guard);
  bar.UpdateHealthUI(guard.GetCurrentHealth(), guard.GetCurrentHealthMax());
  return bar;
}

void EnemyDirector::Release(const Ref<EnemyHealthBar>& bar) {
  if (!bar) return;
  bar->Unlink();
  // The bar is detached before it goes back, otherwise it would wait in the pool as a child of the
  // guard and share its fate.
  bar->Owner().SetParent(nullptr);
  pools_.Release(bar->Owner());
}

}  // namespace Vantor::Enemies
