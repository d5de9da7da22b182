/*
 * Chooses moves for a runner from the colliders ahead of it. A call of Think probes the runner's
 * lane with LookAhead, which returns the nearest danger and its distance, and gives at most one
 * move. Nothing is remembered between calls but the reference to the runner, which must outlive
 * the bot.
 */
#pragma once
#include <cmath>

#include "engine/objects/scene_object.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "samples/causeway/runner.h"

// Plays the causeway as a careful player would: looks at what stands in each lane, and makes one move at a time.
class CausewayBot {
 public:
  explicit CausewayBot(samples::Runner& runner) : runner_(runner) {}

  void Think() {
    using samples::RunnerMove;
    const float speed = runner_.Speed();
    const Danger here = LookAhead(runner_.Lane(), speed * 1.1f);
    if (runner_.Grounded() && !runner_.Sliding()) {
      // Distances grow with speed, so they stand for times: at 10 m/s a low obstacle is jumped
      // from under 2 m, a hole only from under 0.8 m.
      if ((here.Kind == Danger::Low || here.Kind == Danger::Hole) &&
          here.Metres < speed * (here.Kind == Danger::Hole ? 0.08f : 0.2f)) {
        return runner_.Do(RunnerMove::Jump);
      }
      if (here.Kind == Danger::High && here.Metres < speed * 0.2f) return runner_.Do(RunnerMove::Slide);
    }
    // While a sideways move is under way no second one is given.
    if (here.Kind != Danger::Wall || runner_.AsideSpeed() != 0) return;
    for (const int side : {-1, 1}) {
      const int lane = runner_.Lane() + side;
      if (std::abs(lane) > 1) continue;
      const Danger there = LookAhead(lane, speed * 0.9f);
      // Lanes run from -1 to 1, and the left one is tried first. With nothing found Metres stays
      // at 99, which passes the second condition.
      if (there.Kind == Danger::Wall || there.Metres < speed * 0.45f) continue;
      return runner_.Do(side < 0 ? RunnerMove::Left : RunnerMove::Right);
    }
  }

 private:
  struct Danger {
    enum { Nothing, Low, High, Wall, Hole } Kind = Nothing;
    float Metres = 99;
  };

  Danger LookAhead(int lane, float metres) const {
    using namespace engine;
    // Another lane is searched from 1.5 m behind the runner, since a step aside could hit an
    // obstacle that is level with it.
    for (float ahead = lane == runner_.Lane() ? 0.3f : -1.5f; ahead < metres; ahead += 0.25f) {
      const Vec3 place =
          runner_.Way().At(runner_.Distance() + ahead, static_cast<float>(lane) * runner_.Way().LaneWidth()).Position;
      ColliderRef found[2];
      for (const ColliderRef& obstacle :
           OverlapCapsule(place + Up * 0.3f, place + Up * 1.5f, 0.3f, found, 1u << Layer::Obstacle)) {
        const Bounds box = obstacle->WorldBounds();
        // Heights are above the road: a box from 0 to 0.8 m is Low, one from 1.2 to 2 m High, and
        // one from 0 to 2 m a Wall.
        if (box.Max().y - place.y < 1) return {Danger::Low, ahead};
        return {box.Min().y - place.y > 1 ? Danger::High : Danger::Wall, ahead};
      }
      // The ray reaches from 1 m above the road to 1 m below it. Pawns are left out, or the runner
      // itself could pass for ground.
      if (!RayCast(place + Up * 1.f, -Up, 2, DefaultLayers & ~(1u << Layer::Pawn), Triggers::Ignore).Collider)
        return {Danger::Hole, ahead};
    }
    return {};
  }

  samples::Runner& runner_;
};
