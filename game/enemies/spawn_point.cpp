/*
 * Searches the manager's spawn points with conditions that callers chain together. The Add methods
 * end in Where, which stores a condition; nothing is tested until GetAll or GetNearest runs, and a
 * point must then meet all of them. Conditions on position measure from the reference point in the
 * Context, which GetAll fills in. SpawnPoint::Change keeps the Occupied flag that
 * AddVacancyRequirement reads.
 */
#include "game/enemies/spawn_point.h"

#include <algorithm>
#include <cmath>
#include <iterator>
#include <utility>

#include "game/enemies/enemy_gameplay_manager.h"

namespace Vantor::Enemies {
namespace {

constexpr float LaneWidth = 3;  // metres; equals VoxelMetrics::LaneWidth, which this folder must not include

float SquaredDistance(Vec3 a, Vec3 b) { return Dot(a - b, a - b); }

// Signed distance along the track: positive ahead of the reference point, negative behind it.
float Along(const SpawnPoint& point, const SpawnPointSearch::Context& context) {
  return Dot(point.Position - context.ReferencePoint, context.TrackForward);
}

}  // namespace

// The old point is freed before the new one is taken, so passing the point already held leaves it
// occupied. Null only frees.
void SpawnPoint::Change(std::shared_ptr<SpawnPoint>& held, std::shared_ptr<SpawnPoint> next) {
  if (held) held->Occupied = false;
  held = std::move(next);
  if (held) held->Occupied = true;
}

using Search = SpawnPointSearch;

Search& Search::AddVacancyRequirement() {
  return Where([](const SpawnPoint& point) { return !point.Occupied; });
}
Search& Search::AddRoomRequirement() {
  // Instance() needs no null check in the conditions, as GetAll returns before testing any if
  // there is no manager.
  return Where([](const SpawnPoint& point) { return !EnemyGameplayManager::Instance()->IsCrowded(point); });
}
Search& Search::AddSameLaneRequirement() {
  return Where([](const SpawnPoint& point, const Context& context) {
    // To either side: a point 2.9 m off passes, the middle of the next lane at 3 m does not.
    return std::abs(Dot(point.Position - context.ReferencePoint, context.TrackRight)) < LaneWidth;
  });
}
Search& Search::AddHeightRequirement(float heightAmount) {
  return Where([=](const SpawnPoint& point, const Context& context) {
    return std::abs(point.Position.y - context.ReferencePoint.y) < heightAmount;
  });
}
Search& Search::AddDistanceRequirement(float farthest) {
  return AddMinDistanceRequirement(0).Where(
      [=](const SpawnPoint& point, const Context& context) { return Along(point, context) <= farthest; });
}
Search& Search::AddMinDistanceRequirement(float minDistance) {
  return Where([=](const SpawnPoint& point, const Context& context) { return Along(point, context) >= minDistance; });
}
Search& Search::AddMaxDistanceRequirement(float maxDistance) {
  return Where([=](const SpawnPoint& point, const Context& context) {
    const float along = Along(point, context);
    // Leaves out a point level with the reference, which AddDistanceRequirement accepts: with a
    // limit of 20, a distance of 0 fails here and passes there.
    return along > 0 && along <= maxDistance;
  });
}
// The pointer is kept in the condition, so `from` must live until the search has run.
Search& Search::AddTimeToReactRequirement(const SpawnPoint* from) {
  return Where([=](const SpawnPoint& point) {
    return EnemyGameplayManager::Instance()->LeavesTimeToReact(point, EnemyGameplayManager::SecondsToReact, from);
  });
}
Search& Search::AddSameDirectionAsPawnRequirement() {
  return Where([](const SpawnPoint& point, const Context& context) {
    return Approximately(point.Rotation * Forward, context.TrackForward);
  });
}

Search& Search::Where(std::function<bool(const SpawnPoint&)> accepts) {
  // Adapts conditions that need no context, so that the list holds a single kind of function.
  return Where([accepts = std::move(accepts)](const SpawnPoint& point, const Context&) { return accepts(point); });
}
Search& Search::Where(Condition accepts) {
  conditions_.push_back(std::move(accepts));
  return *this;
}

std::shared_ptr<SpawnPoint> Search::GetNearest() const {
  const std::vector<std::shared_ptr<SpawnPoint>> found = GetAll(true);
  return found.empty() ? nullptr : found.front();
}

std::vector<std::shared_ptr<SpawnPoint>> Search::GetAll(bool sort) const {
  std::vector<std::shared_ptr<SpawnPoint>> found;
  const EnemyGameplayManager* const manager = EnemyGameplayManager::Instance();
  if (!manager) return found;
  Context context = manager->SearchContext();
  // Written back to the context so that the conditions and the sorting use the same point, even
  // when the caller has set its own.
  const Vec3 from = context.ReferencePoint = referencePoint_.value_or(context.ReferencePoint);
  std::ranges::copy_if(manager->GetAllSpawnPoints(), std::back_inserter(found), [&](const auto& point) {
    return std::ranges::all_of(conditions_, [&](const Condition& accepts) { return accepts(*point, context); });
  });
  // Sorts by straight distance, height included, not by distance along the track. Squares give the
  // same order without a root, and points equally far away keep the manager's order.
  if (sort) std::ranges::stable_sort(found, {}, [=](const auto& p) { return SquaredDistance(p->Position, from); });
  return found;
}

}  // namespace Vantor::Enemies
