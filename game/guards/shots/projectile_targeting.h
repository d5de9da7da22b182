#pragma once
#include "engine/objects/scene_object.h"
#include "game/names.h"

namespace Vantor::Enemies {

// What a launcher aims at.
class IProjectileTargeting {
 public:
  virtual ~IProjectileTargeting() = default;
  virtual bool HasTarget() const = 0;
  virtual Vec3 GetTargetCurrentPosition() const = 0;
  virtual Vec3 GetTargetVelocity() const = 0;  // m/s
  virtual Ref<SceneObject> GetOptionalTargetTransform() const = 0;  // null without a target
};

// Aims at the runner while he is in the guard's zone.
class PawnTargeting final : public IProjectileTargeting {
 public:
  bool CanBeHit() const;  // whether there is a runner to hit, wherever he is
  bool HasTarget() const override;
  Vec3 GetTargetCurrentPosition() const override;
  Vec3 GetTargetVelocity() const override;
  Ref<SceneObject> GetOptionalTargetTransform() const override;

  float TargetingZoneWidth = 0, TargetingZoneHeight = 0;  // metres, with the guard in the middle; 0: no limit
  Ref<SceneObject> Source;  // the guard
  bool IgnorePawnDeathState = false;  // also aims at a dead runner
  bool IgnoreTargetDirection = false;  // also aims at a runner around a corner
};

}  // namespace Vantor::Enemies
