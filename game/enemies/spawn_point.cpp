#include "game/enemies/spawn_point.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "game/enemies/enemy_gameplay_manager.h"

namespace Vantor::Enemies {
namespace {

constexpr float LaneWidth = 3;  // metres; equals VoxelMetrics::LaneWidth, which this folder must not include

float SquaredDistance(Vec3 a, Vec3 b) { return Dot(a - b, a - b); }

}  // namespace

SpawnPointSearch& SpawnPointSearch::AddVacancyRequirement() {
  vacant_ = true;
  return *this;
}
SpawnPointSearch& SpawnPointSearch::AddRoomRequirement() {
  room_ = true;
  return *this;
}
SpawnPointSearch& SpawnPointSearch::AddSameLaneRequirement() {
  sameLane_ = true;
  return *this;
}
SpawnPointSearch& SpawnPointSearch::AddHeightRequirement(float heightAmount) {
  height_ = heightAmount;
  return *this;
}
SpawnPointSearch& SpawnPointSearch::AddDistanceRequirement(float farthest) {
  farthest_ = std::min(farthest_, farthest);
  return AddMinDistanceRequirement(0);
}
SpawnPointSearch& SpawnPointSearch::AddMinDistanceRequirement(float minDistance) {
  nearest_ = std::max(nearest_, minDistance);
  return *this;
}
SpawnPointSearch& SpawnPointSearch::AddMaxDistanceRequirement(float maxDistance) {
  farthest_ = std::min(farthest_, maxDistance);
  ahead_ = true;
  return *this;
}
SpawnPointSearch& SpawnPointSearch::AddTimeToReactRequirement(const SpawnPoint* from) {
  from_ = from;
  timeToReact_ = true;
  return *this;
}
SpawnPointSearch& SpawnPointSearch::AddSameDirectionAsPawnRequirement() {
  sameDirection_ = true;
  return *this;
}

SpawnPointSearch& SpawnPointSearch::Where(std::function<bool(const SpawnPoint&)> accepts) {
  conditions_.push_back(std::move(accepts));
  return *this;
}

bool SpawnPointSearch::Accepts(const SpawnPoint& point, Vec3 from, Vec3 trackForward) const {
  if (vacant_ && point.Occupied) return false;
  const Vec3 way = point.Position - from;
  const float along = Dot(way, trackForward);
  if (along < nearest_ || along > farthest_ || (ahead_ && along <= 0)) return false;
  if (sameLane_ && std::abs(Dot(way, Cross(trackForward, Up))) >= LaneWidth) return false;
  if (std::abs(way.y) >= height_) return false;
  if (room_ && EnemyGameplayManager::Instance()->IsCrowded(point)) return false;
  constexpr float Seconds = EnemyGameplayManager::SecondsToReact;
  if (timeToReact_ && !EnemyGameplayManager::Instance()->LeavesTimeToReact(point, Seconds, from_)) return false;
  if (sameDirection_ && !Approximately(point.Rotation * Forward, trackForward)) return false;
  return std::ranges::all_of(conditions_, [&](const auto& accepts) { return accepts(point); });
}

std::shared_ptr<SpawnPoint> SpawnPointSearch::GetNearest() const {
  const EnemyGameplayManager* const manager = EnemyGameplayManager::Instance();
  if (!manager) return nullptr;
  const Vec3 from = referencePoint_.value_or(manager->RunnerPosition()), ahead = manager->TrackForward();
  const std::shared_ptr<SpawnPoint>* nearest = nullptr;
  for (const std::shared_ptr<SpawnPoint>& point : manager->GetAllSpawnPoints()) {
    if (!Accepts(*point, from, ahead)) continue;
    const bool isNearer =
        !nearest || SquaredDistance(point->Position, from) < SquaredDistance((*nearest)->Position, from);
    if (isNearer) nearest = &point;
  }
  return nearest ? *nearest : nullptr;
}

std::vector<std::shared_ptr<SpawnPoint>> SpawnPointSearch::GetAll(bool sort) const {
  std::vector<std::shared_ptr<SpawnPoint>> found;
  const EnemyGameplayManager* const manager = EnemyGameplayManager::Instance();
  if (!manager) return found;
  const Vec3 from = referencePoint_.value_or(manager->RunnerPosition()), ahead = manager->TrackForward();
  for (const std::shared_ptr<SpawnPoint>& point : manager->GetAllSpawnPoints()) {
    if (Accepts(*point, from, ahead)) found.push_back(point);
  }
  if (sort) std::ranges::stable_sort(found, {}, [=](const auto& p) { return SquaredDistance(p->Position, from); });
  return found;
}

}  // namespace Vantor::Enemies
