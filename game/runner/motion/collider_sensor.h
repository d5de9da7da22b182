#pragma once
#include <array>
#include <functional>
#include <span>
#include <vector>

#include "engine/data/event.h"
#include "engine/physics/collider.h"
#include "engine/physics/queries.h"
#include "game/runner_pawn_collidable.h"

namespace Ostrel::Nembra::RunnerMode {

struct SensorCollisionInfo {
  engine::Hit Hit;
  Vec3 DesiredEndPosition{0};  // end of the move, as far as earlier touches allow it
  Vec3 SensorPositionRestingOnCollider{0};
  Vec3 MoveDelta{0};  // the whole move
};

struct SensorCollisionResponse {
  Vec3 Position{0};  // the new end of the move
  MotorCollisionResponse::ResponseType Type = MotorCollisionResponse::ResponseType::Ignore;
};

// A shape that moves through the world and reports the colliders that it touches: at the first touch, where the
// listener may stop or redirect the move, then with every move, and at the end of the touch. Sub-classes give the
// shape.
class ColliderSensor {
 public:
  static constexpr int MaxHits = 20;
  using ReportEnter = std::function<SensorCollisionResponse(const SensorCollisionInfo&)>;

  // `body`: the runner's own collider, which is never reported. A collider that it still touches counts as touched.
  ColliderSensor(Vec3 startingPosition, LayerMask layerMask, const Collider& body);
  virtual ~ColliderSensor() = default;

  Vec3 Position() const { return position_; }
  void SetPosition(Vec3 newPosition) { position_ = newPosition; }  // reports nothing until the next move

  Vec3 Move(Vec3 moveDelta);  // returns how far the shape has really moved
  // Returns the hits sorted by distance.
  std::span<Hit> Sweep(Vec3 moveDelta, std::span<Hit> sweepHits, LayerMask layerMask);

  float GroundOffset = 0;  // metres between the feet and the lower end of the shape
  ReportEnter ColliderEnteredListener;
  Event<Collider&> ColliderStayed, ColliderExited;  // not raised for destroyed colliders

 protected:
  virtual void UpdateBounds() = 0;  // moves the shape to position_
  virtual std::span<Hit> PhysicsSweep(Vec3 direction, std::span<Hit> hitBuffer, float sweepDistance,
                                      LayerMask layerMask) = 0;
  virtual std::span<ColliderRef> PhysicsOverlap(std::span<ColliderRef> hitBuffer, LayerMask layerMask) = 0;

 private:
  Vec3 CollectActiveCollisions(Vec3 moveDelta, std::vector<ColliderRef>& active);
  void ReportStayedAndExited(std::vector<ColliderRef>& active);
  bool BodyTouches(const Collider& collider) const;
  void DrawDebug(Vec3 moveDelta, std::span<const Hit> hits) const;

  Vec3 position_;
  LayerMask layerMask_;
  Ref<const Collider> body_;
  std::array<Hit, MaxHits> sweepHits_;
  std::array<ColliderRef, MaxHits> overlapHits_;
  std::vector<ColliderRef> lastCheckedCollisions_;  // colliders touched after the last move, oldest first
};

// An upright capsule, the sensor of the runner's motor.
class CapsuleColliderSensor final : public ColliderSensor {
 public:
  CapsuleColliderSensor(Vec3 startingPosition, float capsuleRadius, float capsuleHeight, LayerMask layerMask,
                        const Collider& body);

  float CapsuleHeight;  // metres from tip to tip
  Vec3 CylinderTop() const { return cylinderTop_; }  // centres of the round ends
  Vec3 CylinderBottom() const { return cylinderBottom_; }

 private:
  void UpdateBounds() override;
  std::span<Hit> PhysicsSweep(Vec3 direction, std::span<Hit> hitBuffer, float sweepDistance,
                              LayerMask layerMask) override;
  std::span<ColliderRef> PhysicsOverlap(std::span<ColliderRef> hitBuffer, LayerMask layerMask) override;

  float capsuleRadius_;
  Vec3 cylinderTop_{0}, cylinderBottom_{0};
};

}  // namespace Ostrel::Nembra::RunnerMode
