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
  return Where([accepts = std::move(accepts)](const SpawnPoint& point, const Context&) { return accepts(point); });
}
SpawnPointSearch& SpawnPointSearch::Where(Condition accepts) {
  conditions_.push_back(std::move(accepts));
  return *this;
}

bool SpawnPointSearch::Accepts(const SpawnPoint& point, const Context& context) const {
  if (vacant_ && point.Occupied) return false;
  const Vec3 way = point.Position - context.ReferencePoint;
  const float along = Dot(way, context.TrackForward);
  if (along < nearest_ || along > farthest_ || (ahead_ && along <= 0)) return false;
  if (sameLane_ && std::abs(Dot(way, context.TrackRight)) >= LaneWidth) return false;
  if (std::abs(way.y) >= height_) return false;
  if (room_ && EnemyGameplayManager::Instance()->IsCrowded(point)) return false;
  constexpr float Seconds = EnemyGameplayManager::SecondsToReact;
  if (timeToReact_ && !EnemyGameplayManager::Instance()->LeavesTimeToReact(point, Seconds, from_)) return false;
  if (sameDirection_ && !Approximately(point.Rotation * Forward, context.TrackForward)) return false;
  return std::ranges::all_of(conditions_, [&](const auto& accepts) { return accepts(point, context); });
}

SpawnPointSearch::Context SpawnPointSearch::ContextOf(const EnemyGameplayManager& manager) const {
  Context context = manager.SearchContext();
  if (referencePoint_) context.ReferencePoint = *referencePoint_;
  return context;
}

std::shared_ptr<SpawnPoint> SpawnPointSearch::GetNearest() const {
  const EnemyGameplayManager* const manager = EnemyGameplayManager::Instance();
  if (!manager) return nullptr;
  const Context context = ContextOf(*manager);
  const Vec3 from = context.ReferencePoint;
  const std::shared_ptr<SpawnPoint>* nearest = nullptr;
  for (const std::shared_ptr<SpawnPoint>& point : manager->GetAllSpawnPoints()) {
    if (!Accepts(*point, context)) continue;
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
  const Context context = ContextOf(*manager);
  const Vec3 from = context.ReferencePoint;
  for (const std::shared_ptr<SpawnPoint>& point : manager->GetAllSpawnPoints()) {
    if (Accepts(*point, context)) found.push_back(point);
  }
  if (sort) std::ranges::stable_sort(found, {}, [=](const auto& p) { return SquaredDistance(p->Position, from); });
  return found;
}

}  // namespace Vantor::Enemies
