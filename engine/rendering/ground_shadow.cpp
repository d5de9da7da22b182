/*
 * Casts a ray down from the object in every late update and hands the renderer a blob for the
 * ground it meets. Nothing is kept between updates.
 */
#include "engine/rendering/ground_shadow.h"

#include "engine/objects/scene_object.h"
#include "engine/physics/queries.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/renderer.h"

namespace engine {

void GroundShadow::Describe(TypeBuilder<GroundShadow>& type) {
  type.Field("Radius", &GroundShadow::Radius_)
      .Field("Strength", &GroundShadow::Strength_)
      .Field("Reach", &GroundShadow::Reach_);
}

void GroundShadow::OnLateUpdate() {
  if (!AreDrawn) return;
  constexpr float Lift = 0.3f;  // metres; the ray starts inside the body, which may have sunk into the ground
  // Bodies and pickups are left out, so that the shadow falls on the ground beneath them.
  const LayerMask ground = DefaultLayers & ~(1u << Layer::Pawn | 1u << Layer::PawnChild | 1u << Layer::Pickup);
  const Hit hit = RayCast(Owner().Position() + Up * Lift, -Up, Reach_, ground, Triggers::Ignore);
  if (!hit.Collider) return;
  // 0 on the ground, also when the body has sunk in. With a Reach_ of 8 and a hit at 4.3 it is 4 /
  // 8 = 0.5: the radius grows by half and the strength halves.
  const float height = std::max(hit.Distance - Lift, 0.f) / Reach_;
  const auto* const figure = renderer->Quality.ShapedShadows ? Owner().FindInChildren<FigureRenderer>() : nullptr;
  const float radius = Radius_ * std::abs(Owner().Scale().x) * (1 + height);
  renderer->DrawBlob({hit.Point, hit.Normal, radius, Strength_ * (1 - height), figure});
}

}  // namespace engine
