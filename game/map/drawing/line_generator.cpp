/*
 * Finds a way from the beginning to the end through visible waypoints, smooths it and draws it as
 * a flat band. FindAllWaypoints fills path_ and line_ when it is called, while OnLateUpdate only
 * turns the stored points into quads. Moved objects therefore change the line only after another
 * call.
 */
#include "game/map/drawing/line_generator.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/math/curve.h"
#include "engine/physics/colliders.h"
#include "engine/physics/queries.h"
#include "engine/rendering/renderer.h"
#include "engine/scenes/scenes.h"

namespace Vantor::ExplorationScoutMode {

void LineGenerator::Describe(TypeBuilder<LineGenerator>& type) {
  type.Field("smoothingSections", &LineGenerator::smoothingSections_)
      .Field("overlapRadius", &LineGenerator::overlapRadius_)
      .Field("width", &LineGenerator::width_)
      .Field("colour", &LineGenerator::colour_)
      .Operation("GenerateLine", &LineGenerator::GenerateLine);
}

static bool Sees(Vec3 from, Vec3 to) {
  const float distance = Distance(from, to);
  // Two equal points see each other; the test also keeps the division from being by zero.
  return distance <= 0 || !engine::RayCast(from, (to - from) / distance, distance).Collider;
}

// Each waypoint must be closer to the end than the last one, so the search always ends.
static std::vector<Vec3> WayThrough(Vec3 begin, Vec3 end, std::vector<Vec3> waypoints) {
  std::vector<Vec3> way{begin};
  for (;;) {
    const Vec3 here = way.back();
    // This drops the current point too, since its distance is equal, so no point is visited twice.
    // With the end 10 metres away, a waypoint 12 metres from it is dropped as well.
    std::erase_if(waypoints, [&](Vec3 point) { return Distance(point, end) >= Distance(here, end); });
    std::ranges::stable_sort(waypoints, {}, [&](Vec3 point) { return Distance(point, here); });
    // The list is sorted by distance from here, so the first visible point is the nearest one. If
    // none is visible, the way goes straight to the end.
    const auto next = std::ranges::find_if(waypoints, [&](Vec3 point) { return Sees(here, point); });
    if (next == waypoints.end()) break;
    way.push_back(*next);
  }
  way.push_back(end);
  return way;
}

// The whole part of place selects a stretch and the rest the position on it: 2.25 is a quarter of
// the way from point 2 to point 3. The slope at a point is half the difference of its neighbours,
// so stretches join without a kink. Beyond the ends, clamping repeats the first or last point.
static Vec3 Smoothly(const std::vector<Vec3>& points, float place) {
  const int last = static_cast<int>(points.size()) - 1, before = std::clamp(static_cast<int>(place), 0, last);
  const auto at = [&](int i) { return points[std::clamp(i, 0, last)]; };
  const Vec3 from = at(before), to = at(before + 1);
  return Hermite(from, (to - at(before - 1)) * 0.5f, to, (at(before + 2) - from) * 0.5f,
                 place - static_cast<float>(before));
}

void LineGenerator::FindAllWaypoints() {
  // Cleared first, so that no old line stays visible if a tagged object is missing.
  path_.clear();
  line_.clear();
  const SceneObject *const begin = scenes->FindByTag("Beginning"), *const end = scenes->FindByTag("Vorhold");
  if (!begin || !end) return LogWarning("A way over the map needs objects with the tags Beginning and Vorhold");

  std::vector<Vec3> waypoints;
  for (SceneObject* const waypoint : scenes->FindAllByTag("Waypoint")) {
    bool isFree = true;
    for (const SphereCollider* const round : scenes->FindAll<SphereCollider>()) {
      // Measured to the obstacle's centre.
      if (Distance(round->Owner().Position(), waypoint->Position()) >= overlapRadius_) continue;
      Log("Waypoint " + waypoint->Name() + " is inside " + round->Owner().Name());
      isFree = false;
    }
    waypoint->SetActive(isFree);
    if (isFree) waypoints.push_back(waypoint->Position());
  }
  path_ = WayThrough(begin->Position(), end->Position(), std::move(waypoints));

  const int count = static_cast<int>(path_.size()) * std::max(smoothingSections_, 1);
  // Spreads the points so that the last falls on the end. Four path points with 5 sections give 20
  // points and a step of 3/19, so point 19 is at place 3. The path has at least its two ends.
  const float step = static_cast<float>(path_.size() - 1) / static_cast<float>(std::max(count - 1, 1));
  for (int i = 0; i < count; ++i) line_.push_back(Smoothly(path_, static_cast<float>(i) * step));
}

void LineGenerator::OnLateUpdate() {
  list_.Clear();
  for (std::size_t i = 1; i < line_.size(); ++i) {
    const Vec3 from = line_[i - 1], to = line_[i];
    // Equal points have no direction to normalize.
    if (from == to) continue;
    // Level and at right angles to the stretch. Half the width goes to each side, 0.1 metres for a
    // width of 0.2.
    const Vec3 aside = Normalized(Cross(Up, to - from)) * (width_ / 2);
    const std::uint32_t colour = colour_.Bytes();
    list_.AddQuad(
        {},
        {{from - aside, {}, colour}, {from + aside, {}, colour}, {to + aside, {}, colour}, {to - aside, {}, colour}});
  }
  if (!list_.Empty()) renderer->DrawInWorld(list_);
}

}  // namespace Vantor::ExplorationScoutMode
