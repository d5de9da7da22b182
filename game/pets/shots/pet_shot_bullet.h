#pragma once
#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "framework/effects/fx.h"
#include "game/names.h"

namespace Vantor::Pets {

// What a pet shoots. It finds its target, a guard or an obstacle, which may move or be gone by then.
class PetShotBullet final : public Component {
 public:
  static void Describe(TypeBuilder<PetShotBullet>& type) { type.Field("BurstFX", &PetShotBullet::BurstFX_); }
  void Shoot(SceneObject& target, float speed, float lifetime, float damage);
  SceneObject* Target() const { return target_.Get(); }
  Event<PetShotBullet&> Finished;  // whoever shot it takes it back

  void OnUpdate() override;

 private:
  void Hit();

  Ref<FX> BurstFX_;  // where it hits; a template
  Ref<SceneObject> target_;
  float speed_ = 0, damage_ = 0;
  double end_ = 0;  // game time
};

}  // namespace Vantor::Pets
