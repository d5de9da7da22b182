#pragma once
#include <optional>
#include <typeinfo>

#include "engine/data/event.h"
#include "game/damage/damage_sender.h"
#include "game/damage/damage_table.h"
#include "game/runner_pawn_collidable.h"
#include "game/track/parts/part_template.h"

namespace Ostrel::Nembra::RunnerMode {

class Obstacle;

// How an obstacle damages a runner who touches it.
struct ObstacleTraits {
  enum class ForgivenessCategory { None, Partial, Full };  // damage of a light touch: the full damage, less, or none
  friend EnumNames<ForgivenessCategory> NamesOf(ForgivenessCategory);

  bool IsVolumetric = false;  // the runner can enter it and takes damage as long as he stays
  bool SkipInvalidObstacleCheck = false;  // not used
  ForgivenessCategory Forgiveness = ForgivenessCategory::None;
  // Read from rows of the damage table when the obstacle is set up.
  std::optional<Damage> CollisionDamage, PartialForgivenessDamage;

  static void Describe(TypeBuilder<ObstacleTraits>& type);
  Damage GetDamage(bool isForgiven) const;
};

struct ObstacleCollision {
  const ObstacleTraits& Traits;
  Obstacle& Source;
};

// Makes a look on the road an obstacle. It reports each collision to the runner, who decides whether the touch is
// forgiven and then calls InflictCollisionDamage.
class Obstacle : public Component, public IRunnerPawnCollidable {
 public:
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;
  void HandlePawnColliderStayed(IRunnerPawn& pawn) override;
  virtual void InflictCollisionDamage(IDamageable& target, bool isForgiven, const ObstacleTraits& traits);
  virtual void SetUp(ObstacleTraits traits, Ref<const PartTemplate> source);

  bool IsSetUp() const { return collisionDamageSender_.has_value(); }
  int DamageSenderID() const {  // the SenderID of its damage
    RequireSetUp();
    return collisionDamageSender_->Id;
  }
  ObstacleTraits& Traits() { return traits_; }
  Ref<const PartTemplate> Source;  // the template that made the obstacle; its tags tell the kind of obstacle
  Event<> SetupCompleted;

 private:
  void RequireSetUp() const;

  ObstacleTraits traits_;
  std::optional<DamageSender> collisionDamageSender_;
};

// The look's obstacle, created if missing. It replaces an obstacle of another class that a pooled look may still have.
template <class T = Obstacle>
T& ObstacleOn(SceneObject& look) {
  Obstacle* const former = look.Find<Obstacle>();
  if (former && typeid(*former) == typeid(T)) return static_cast<T&>(*former);
  if (former) Destroy(former);
  return look.Add<T>();
}

// The damage settings of a piece of road in its data file.
class ObstacleSettings {
 public:
  static void Describe(TypeBuilder<ObstacleSettings>& type);
  // Fills in the damage from the table; `part` appears in error messages.
  ObstacleTraits Instantiate(const std::string& part) const;
  void InitializeForUnitTest(ObstacleTraits traits, DamageTableEntryHandle damageHandle) {
    Traits_ = std::move(traits);
    CollisionDamageHandle_ = damageHandle;
  }

 private:
  ObstacleTraits Traits_;
  DamageTableEntryHandle CollisionDamageHandle_, PartialForgivenessDamageHandle_;
};

// A template for pieces that become obstacles.
class ObstaclePartTemplate : public PartTemplate, public ObstacleSettings {
 public:
  static void Describe(TypeBuilder<ObstaclePartTemplate>& type);
  // Called with each damage that an obstacle gets; the run adds the hazard of the theme.
  inline static constinit void (*PostProcessDamageFunction)(Damage&) = nullptr;

  void LookInstanceComplete(SceneObject& look, PartInstance& part,
                            const std::vector<PartColliderCreator*>* colliderCreators,
                            TrackSegment& segment) const override;

  // How far the obstacle may have moved from its place when the runner meets it, in metres: right, up, along the road.
  // Tests let their runners avoid all of this way.
  virtual Vec3 FarthestMove() const { return Zero; }

 protected:
  virtual bool IsObstacle() const { return HasColliders(); }  // whether its looks hurt
  // The colliders belong to the object that has the look's Obstacle, which may move, and else to the look.
  void OverrideCollidersTo(SceneObject& look, const std::vector<PartColliderCreator*>* creators) const override;
  // Called each time that a look of an obstacle is placed. Templates for moving obstacles override it to set
  // up their own class.
  virtual void SetUpObstacleData(SceneObject& look, const PartInstance& part) const;
  ObstacleTraits InstantiateForTheLand() const;
};

}  // namespace Ostrel::Nembra::RunnerMode
