#pragma once
#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "framework/effects/fx.h"
#include "game/damage/damage.h"
#include "game/pets/shots/projectile_table_scriptable.h"

namespace Vantor::Pets {

// A pet's projectile. It flies to a target, which may move or disappear on the way, or to a fixed place.
class PetShotBullet final : public Component {
 public:
  struct Flight {
    Ref<SceneObject> Target;  // a guard or an obstacle; null: fly to Place
    Vec3 Place{0};
    float Seconds = 1;
    bool InAnArc = false;
    Projectile::Target Hurts = Projectile::Target::All;
    Damage Hit{0};  // in hit points, for guards; obstacles always break
  };
  static void Describe(TypeBuilder<PetShotBullet>& type);
  void Shoot(Flight flight);
  SceneObject* Target() const { return flight_.Target.Get(); }
  Event<PetShotBullet&> Finished;  // tells the shooter to take the bullet back

  float ArcHeight = 3;  // metres above the straight line
  float SplashRange = 0;  // radius in metres in which the hit deals damage; 0: only the target

  void OnUpdate() override;

  static bool CanHit(SceneObject& thing, Projectile::Target targets);
  static Vec3 MiddleOf(const SceneObject& target) { return target.Position() + Up * 0.7f; }

 private:
  void Burst();
  bool BreaksOnTheWay(Vec3 next);

  Ref<FX> BurstFX_;  // prefab, plays at the hit

  Flight flight_;
  bool isAtTarget_ = false;  // true: aims at Target, false: at Place
  Vec3 start_{0};
  float progress_ = 0;  // 0 to 1
};

}  // namespace Vantor::Pets
