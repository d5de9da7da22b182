#pragma once
#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "framework/effects/fx.h"
#include "game/pets/shots/projectile_table_scriptable.h"

namespace Vantor::Pets {

// What a pet shoots. It flies to a target, which may move or be gone by then, or to a place.
class PetShotBullet final : public Component {
 public:
  struct Flight {
    Ref<SceneObject> Target;  // a guard or an obstacle; null: the place
    Vec3 Place{0};
    float Seconds = 1;
    bool InAnArc = false;
    Projectile::Target Hurts = Projectile::Target::All;
    float Damage = 0;  // hit points of a guard; an obstacle breaks
  };
  static void Describe(TypeBuilder<PetShotBullet>& type);
  void Shoot(Flight flight);
  SceneObject* Target() const { return flight_.Target.Get(); }
  Event<PetShotBullet&> Finished;  // whoever shot it takes it back

  float ArcHeight = 3;  // metres above the straight way, at most
  float SplashRange = 0;  // metres around it in which it hurts; 0: only its target

  void OnUpdate() override;

  static bool CanHit(SceneObject& thing, Projectile::Target targets);
  static Vec3 MiddleOf(const SceneObject& target) { return target.Position() + Up * 0.7f; }

 private:
  void Burst();

  Ref<FX> BurstFX_;  // where it hits; a template

  Flight flight_;
  bool isAtTarget_ = false;  // else it flies to a place
  Vec3 start_{0};
  float progress_ = 0;  // 0 to 1
};

}  // namespace Vantor::Pets
