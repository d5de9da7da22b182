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

constexpr float EyeHeight = 4.5f, EyeBehind = 7.9f;  // metres from the runner's feet
constexpr float EyeAside = 0.75f * VoxelMetrics::LaneWidth;  // metres from the middle, in an outer lane

// The keystone is one, coins are none: they are too small to hide anybody.
bool IsGift(const SceneObject& object) {
  return object.FindInParents<PowerPickup>() || object.FindInParents<RelicPseudoEnemyBehaviour>();
}

// Guards hide nobody: whoever sees one knows that there is danger.
bool Hides(const SceneObject& object) {
  if (object.Layer() == Layer::Pickup) return IsGift(object);
  return !object.FindInParents<IEnemy>() && !object.FindInParents<IEnemyProjectile>();
}

bool IsBlocked(Vec3 from, Vec3 to) {
  std::array<Hit, 32> hits;
  const auto met = RayCastAll(from, to - from, Distance(from, to), hits, LayerMasks::RunnerTouches);
  return std::ranges::any_of(met, [](const Hit& hit) { return Hides(hit.Collider->Owner()); });
}

// The picture bends the world down with the distance: what looks straight there sags here.
bool IsHidden(Vec3 place, Vec3 eye, Vec3 right) {
  constexpr float Sag = 0.0002f;  // metres in the middle, for each square metre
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
  constexpr float Turning = 6;  // metres behind a corner, in which the camera still turns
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
  constexpr float Smallest = 1 / 40.f;  // of the picture's height
  const Camera* const camera = Camera::Main();
  if (!camera) return true;
  const View view = camera->View();
  const Vec3 point = view.ViewportPoint(place + Up);
  const float high = view.ViewportPoint(place + Up * height).y - view.ViewportPoint(place).y;
  if (point.z < 0 || high < Smallest) return false;
  const Vec3 right = view.Rotation * Right;
  // Who leaves the picture beside the runner is known; who stands farther aside is still to come, behind a bend.
  constexpr float AcrossTheRoad = 5.5f;  // metres from the eye, beside one outer lane, to the other
  const bool isBeside = std::abs(Dot(place - view.Position, right)) < AcrossTheRoad;
  return (isBeside || (point.x > 0 && point.x < 1)) && !IsHidden(place, view.Position, right);
}

}  // namespace Vantor::Enemies
