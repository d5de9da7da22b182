#pragma once
#include <algorithm>
#include <array>
#include <map>
#include <memory>

#include "engine/loop/time.h"
#include "engine/physics/queries.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/renderer.h"
#include "game/guards/enemy_body.h"
#include "game/guards/keystone/relic_pseudo_enemy_behaviour.h"
#include "game/guards/shots/projectile_launcher.h"
#include "game/layer_masks.h"
#include "game/track/gifts/power_pickup.h"
#include "track/building/built_road.h"

namespace Vantor::Enemies {

// Measures how long the picture of a run shows each guard before it, or what it throws, could first hurt a runner in
// any lane who does nothing. Needs a camera; call Look after each frame.
class Lookout {
 public:
  struct Meeting {
    std::string Kind;  // kind of the guard; "shooter's shot" for its projectile
    float InSight = 0, Warned = 0;  // seconds in the picture before the hit; of these, with a warning
    std::string Story;  // details for messages
  };
  std::vector<Meeting> Meetings;
  std::vector<std::string> Harmless;  // stories of guards whom the runner reached before they could hurt him

  explicit Lookout(const BuiltRoad& road) : road_(road), runner_(road.World.runner()) {}

  void Look() {
    for (const Ref<EnemyBody>& guard : road_.Guards->ListAllEnemies()) {
      if (guard) Watch(*guard);
    }
    for (const Ref<EnemyProjectile>& shot : road_.Guards->ListAllProjectiles()) {
      if (shot && shot->IsLaunched()) Watch(*shot);
    }
    std::erase_if(guards_, [](const auto& guard) { return guard.first->Brain().OutOfPlay(); });
    std::erase_if(shots_, [](const auto& shot) { return !shot.first->IsLaunched(); });
  }

 private:
  enum Sight { Seen, Small, Aside, Covered };
  struct Watched {
    std::string Kind;
    std::array<float, 4> Seconds{};  // seconds for each kind of Sight
    float InSight = 0, Warned = 0;
    bool HasWarned = false, IsMet = false;
    float Since = 0;  // metres run when it was first watched
    Meeting Met(const std::string& what) const {
      return {Kind + what, InSight, Warned,
              Format("{0}{1}, there since {2} m: seen for {3} s, small for {4}, aside for {5}, covered for {6}", Kind,
                     what, Since, Seconds[Seen], Seconds[Small], Seconds[Aside], Seconds[Covered])};
    }
  };

  void Watch(EnemyBody& guard) {
    const EnemyBrain::MovementMode mode = guard.Brain().MoveMode();
    if (mode <= EnemyBrain::MovementMode::Hiding || mode == EnemyBrain::MovementMode::Defeated) return;
    std::shared_ptr<Watched>& known = guards_[&guard];
    if (!known) {
      Begin(known, guard);
    } else if (known->IsMet) {
      constexpr float ThrownAhead = 5;  // metres
      if (Dot(guard.Owner().Position() - runner_.Position(), runner_.Owner().Forward()) < ThrownAhead) return;
      Begin(known, guard);
    }
    Watched& watched = *known;
    const Sight sight = See(guard);
    watched.Seconds[sight] += Time::Delta();
    if (sight == Seen ||
        (sight == Aside && watched.InSight > 0)) {  // once seen, a guard is known beside the runner, too
      watched.InSight += Time::Delta();
      if (watched.HasWarned) watched.Warned += Time::Delta();
    }
    watched.IsMet = mode == EnemyBrain::MovementMode::Threatening &&
                    Reaches(guard.Owner(), guard.Owner().Find<BoxCollider>()->Size().z / 2);
    if (!watched.IsMet) return;
    const Meeting met = watched.Met("");
    guard.Brain().MayHurt() ? Meetings.push_back(met) : Harmless.push_back(met.Story);
  }

  void Begin(std::shared_ptr<Watched>& watched, EnemyBody& guard) const {
    watched = std::make_shared<Watched>(Watched{.Kind = guard.Config().Name(), .Since = runner_.TotalDistanceRan()});
    guard.PrepAttackFeedback.Add([watched = std::weak_ptr(watched)] {
      if (const auto still = watched.lock()) still->HasWarned = true;
    });
  }

  void Watch(EnemyProjectile& shot) {
    auto& [thrower, isMet] = shots_[&shot];
    if (!thrower) thrower = WhoThrew(shot);
    if (isMet || !Reaches(shot.Owner(), 0.3f)) return;
    isMet = true;
    Meetings.push_back(thrower->Met("'s shot"));
  }
  std::shared_ptr<Watched> WhoThrew(const EnemyProjectile& shot) const {
    return std::ranges::min_element(
               guards_, {},
               [&](const auto& guard) {
                 const bool throws = guard.first->template TryGetFeature<EnemyProjectileLauncher>();
                 return throws ? Distance(guard.first->Owner().Position(), shot.Owner().Position()) : 1000;
               })
        ->second;
  }

  bool Reaches(const SceneObject& object, float depth) const {
    constexpr float Runner = 0.35f, AStep = 0.3f, AllLanes = 6.8f;  // metres
    const Vec3 way = object.Position() - runner_.Position();
    return std::abs(Dot(way, runner_.Owner().Forward())) < depth + Runner + AStep &&
           std::abs(Dot(way, runner_.Owner().Right())) < AllLanes && std::abs(way.y) < 5;
  }

  // Seen: in the picture, at least half uncovered, and at least 24 of 960 pixels high.
  static Sight See(const EnemyBody& guard) {
    constexpr float High = 24 / 960.f;
    const View view = Camera::Main()->View();
    const Vec3 feet = guard.Owner().Position(), right = guard.Owner().Right();
    const Vec3 head = feet + Up * guard.Owner().FindInChildren<FigureRenderer>()->WorldBounds().Size().y;
    if (view.ViewportPoint(Bent(view, head)).y - view.ViewportPoint(Bent(view, feet)).y < High) return Small;
    const Vec3 size = guard.Owner().Find<BoxCollider>()->Size();
    int aside = 0, covered = 0;
    for (const float x : {-0.4f, 0.f, 0.4f}) {
      for (const float y : {0.25f, 0.6f, 0.95f}) {
        const Vec3 place = feet + right * (size.x * x) + Up * (size.y * y);
        const Vec3 point = view.ViewportPoint(Bent(view, place));
        const bool isInside = point.z > 0 && point.x > 0 && point.x < 1 && point.y > 0 && point.y < 1;
        isInside ? covered += IsCovered(view, place) : ++aside;
      }
    }
    return aside > 4 ? Aside : aside + covered > 4 ? Covered : Seen;
  }

  // The shaders bend the distant world down and aside.
  static Vec3 Bend(const View& view) {
    const Vec4 curve = renderer->Globals.Vector("_CurveSettings");
    return Normalized(Vec3(1, 0, 1) * (view.Rotation * Right)) * curve.x - Up * curve.y;
  }
  static Vec3 Bent(const View& view, Vec3 place) {
    const Vec3 way = Vec3(1, 0, 1) * (place - view.Position);
    return place + Bend(view) * Dot(way, way);
  }
  static bool Covers(const SceneObject& object) {
    if (object.FindInParents<PowerPickup>() || object.FindInParents<RelicPseudoEnemyBehaviour>()) return true;
    return object.Layer() != Layer::Pickup && !object.FindInParents<IEnemy>() &&
           !object.FindInParents<IEnemyProjectile>();
  }
  // Because of the bend, a straight line of sight is an arc in the world.
  static bool IsCovered(const View& view, Vec3 place) {
    constexpr int Steps = 4;
    const Vec3 way = place - view.Position, flat = Vec3(1, 0, 1) * way, sag = Bend(view) * Dot(flat, flat);
    Vec3 from = view.Position;
    for (int i = 1; i <= Steps; ++i) {
      const float t = static_cast<float>(i) / Steps;
      const Vec3 to = view.Position + way * t + sag * (t - t * t);
      std::array<Hit, 32> hits;
      const auto met = RayCastAll(from, to - from, Distance(from, to), hits, LayerMasks::RunnerTouches);
      if (std::ranges::any_of(met, [](const Hit& hit) { return Covers(hit.Collider->Owner()); })) return true;
      from = to;
    }
    return false;
  }

  const BuiltRoad& road_;
  const RunnerPawn& runner_;
  std::map<EnemyBody*, std::shared_ptr<Watched>> guards_;
  std::map<EnemyProjectile*, std::pair<std::shared_ptr<Watched>, bool>> shots_;  // the thrower; whether it has passed
};

}  // namespace Vantor::Enemies
