#include "game/guards/clear_view.h"

#include <algorithm>
#include <array>
#include <cmath>

#include "engine/physics/colliders.h"
#include "engine/physics/queries.h"
#include "engine/rendering/camera.h"
#include "game/enemies/enemy.h"
#include "game/guards/keystone/relic_pseudo_enemy_behaviour.h"
#include "game/guards/moves/road_probe.h"
#include "game/layer_masks.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/gifts/power_pickup.h"

namespace Vantor::Enemies {
namespace {

constexpr float EyeHeight = 4.5f, EyeBehind = 7.9f;  // metres above and behind the runner's feet
// Metres from the middle of the road while the runner is in an outer lane.
constexpr float EyeAside = 0.75f * VoxelMetrics::LaneWidth;

// Gifts can hide a guard, and so can the keystone. Coins are too small.
bool IsGift(const SceneObject& object) {
  return object.FindInParents<PowerPickup>() || object.FindInParents<RelicPseudoEnemyBehaviour>();
}

// Guards and projectiles don't count: if one of them hides a guard, the player is warned anyway.
bool Hides(const SceneObject& object) {
  if (object.Layer() == Layer::Pickup) return IsGift(object);
  return !object.FindInParents<IEnemy>() && !object.FindInParents<IEnemyProjectile>();
}

bool IsBlocked(Vec3 from, Vec3 to) {
  std::array<Hit, 32> hits;
  const auto met = RayCastAll(from, to - from, Distance(from, to), hits, LayerMasks::RunnerTouches);
  return std::ranges::any_of(met, [](const Hit& hit) { return Hides(hit.Collider->Owner()); });
}

// The renderer bends the distant road downwards, so points there appear lower than they are.
bool IsHidden(Vec3 place, Vec3 eye, Vec3 right) {
  constexpr float Sag = 0.0002f;  // metres of sag in the middle of the line of sight, per square metre of distance
  for (const float aside : {-0.5f, 0.5f}) {
    const Vec3 chest = place + Up * 0.7f + right * aside, way = chest - eye;
    const Vec3 middle = eye + way * 0.5f - Up * (Sag * Dot(way, way));
    if (IsBlocked(eye, middle) || IsBlocked(middle, chest)) return true;
  }
  return false;
}

}  // namespace

float ClearView::MetersInSight(const SpawnPoint& place) {
  constexpr float Step = 3;  // metres
  const Vec3 ahead = place.Rotation * Forward, right = place.Rotation * Right;
  const Vec3 middle = place.Position - right * place.Segment->Owner().LocalPoint(place.Position).x;
  constexpr float Turning = 6;  // metres after a corner during which the camera is still turning
  float seen[3] = {};  // metres, by lane
  float bend = 0;
  for (float metres = Step; metres <= SpawnPoint::FarthestSeen; metres += Step) {
    const Vec3 runner = middle - ahead * metres;
    if (Distance(RoadProbe::OnLane(runner), runner) > VoxelMetrics::LaneWidth) {
      bend = Turning;
      break;
    }
    const float floor = RoadProbe::FloorBelow(runner + Up * 8.f, 16).value_or(runner.y);
    const Vec3 eye = Vec3(runner.x, floor + EyeHeight, runner.z) - ahead * EyeBehind;
    for (int lane = 0; lane < 3; ++lane) {
      if (!IsHidden(place.Position, eye + right * (EyeAside * static_cast<float>(lane - 1)), right)) seen[lane] += Step;
    }
  }
  return std::max(*std::ranges::min_element(seen) - bend, 0.f);
}

bool ClearView::IsBehindGift(Vec3 place, Vec3 way) {
  constexpr float Chest = 0.8f;  // metres
  std::array<Hit, 32> hits;
  const auto met = RayCastAll(place + Up * Chest, way, Length(way), hits, LayerMasks::Pickups);
  return std::ranges::any_of(met, [](const Hit& hit) { return IsGift(hit.Collider->Owner()); });
}

bool ClearView::Shows(Vec3 place, float height) {
  constexpr float Smallest = 1 / 40.f;  // share of the picture's height
  const Camera* const camera = Camera::Main();
  if (!camera) return true;
  const View view = camera->View();
  const Vec3 point = view.ViewportPoint(place + Up);
  const float high = view.ViewportPoint(place + Up * height).y - view.ViewportPoint(place).y;
  if (point.z < 0 || high < Smallest) return false;
  const Vec3 right = view.Rotation * Right;
  // Places beside the runner may be outside of the picture, because the player has seen them before. Those farther
  // aside lie behind a bend and are still to come.
  constexpr float AcrossTheRoad = 5.5f;  // metres from the camera beside one outer lane to the other one
  const bool isBeside = std::abs(Dot(place - view.Position, right)) < AcrossTheRoad;
  return (isBeside || (point.x > 0 && point.x < 1)) && !IsHidden(place, view.Position, right);
}

}  // namespace Vantor::Enemies
