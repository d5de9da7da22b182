#pragma once
#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "framework/effects/fx.h"
#include "game/damage/damage.h"
#include "game/pets/shots/projectile_table_scriptable.h"

namespace Vantor::Pets {

// A pet's projectile. It flies straight on until it strikes, or in an arc that ends at its target.
class PetShotBullet final : public Component {
 public:
  struct Flight {
    Ref<SceneObject> Target;  // a guard or an obstacle; may be null
    Vec3 Place{0};  // of the target, or where the shot is aimed without one
    float Speed = 30;  // m/s
    bool InAnArc = false;  // follows the target when it moves
    Projectile::Target Hurts = Projectile::Target::All;
    Damage Hit{0};  // in hit points, for guards; obstacles always break
  };
  static void Describe(TypeBuilder<PetShotBullet>& type);
  void Shoot(Flight flight);
  Event<PetShotBullet&> Finished;  // tells the shooter to take the bullet back

  float ArcHeight = 3;  // metres above the straight line
  float SplashRange = 0;  // radius in metres in which the hit deals damage; 0: only the target

  void OnUpdate() override;

  static bool CanHit(SceneObject& thing, Projectile::Target targets);
  static Vec3 MiddleOf(const SceneObject& target);

 private:
  void FlyStraight();
  void FlyInAnArc();
  bool EndsOnTheWay(Vec3 next);
  void Burst();

  float Speed_ = 0;  // m/s; above 0: instead of the projectile's BulletSpeed
  float Lifetime_ = 5;  // seconds after which a shot that strikes nothing ends
  Ref<FX> BurstFX_;  // prefab, plays at the hit
  Ref<FX> SplashVFX_;  // prefab, plays at a hit with a SplashRange, scaled to its diameter; may be null

  Flight flight_;
  Vec3 start_{0}, velocity_{0};
  double startTime_ = 0;  // game time
  float progress_ = 0, stepScale_ = 0;  // of an arc, 0 to 1, and its growth per second
};

}  // namespace Vantor::Pets
