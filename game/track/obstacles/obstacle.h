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

// How something hurts whoever runs into it.
struct ObstacleTraits {
  enum class ForgivenessCategory { None, Partial, Full };  // what a mere brush costs: all, less, nothing
  friend EnumNames<ForgivenessCategory> NamesOf(ForgivenessCategory);

  bool IsVolumetric = false;  // lets everybody in and hurts as long as they stay
  ForgivenessCategory Forgiveness = ForgivenessCategory::None;
  // Both from rows of the damage table, by whoever sets the obstacle up.
  std::optional<Damage> CollisionDamage, PartialForgivenessDamage;

  static void Describe(TypeBuilder<ObstacleTraits>& type);
  Damage GetDamage(bool isForgiven) const;
};

struct ObstacleCollision {
  const ObstacleTraits& Traits;
  Obstacle& Source;
};

// Makes a look on the road an obstacle. It tells the runner of the touch; the runner may forgive it and lets it strike.
class Obstacle : public Component, public IRunnerPawnCollidable {
 public:
  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;
  void HandlePawnColliderStayed(IRunnerPawn& pawn) override;
  virtual void InflictCollisionDamage(IDamageable& target, bool isForgiven, const ObstacleTraits& traits);
  virtual void SetUp(ObstacleTraits traits, Ref<const PartTemplate> source);

  bool IsSetUp() const { return collisionDamageSender_.has_value(); }
  ObstacleTraits& Traits() { return traits_; }
  Ref<const PartTemplate> Source;  // that it was made from; its tags say what kind of obstacle this is
  Event<> SetupCompleted;

 private:
  void RequireSetUp() const;

  ObstacleTraits traits_;
  std::optional<DamageSender> collisionDamageSender_;
};

// The look's obstacle, made when there is none. A look from a pool may still have one of another kind.
template <class T = Obstacle>
T& ObstacleOn(SceneObject& look) {
  Obstacle* const former = look.Find<Obstacle>();
  if (former && typeid(*former) == typeid(T)) return static_cast<T&>(*former);
  if (former) Destroy(former);
  return look.Add<T>();
}

// What data says of pieces that hurt.
class ObstacleSettings {
 public:
  static void Describe(TypeBuilder<ObstacleSettings>& type);
  ObstacleTraits Instantiate(const std::string& part) const;  // with the damages of its rows

 private:
  ObstacleTraits Traits_;
  DamageTableEntryHandle CollisionDamageHandle_, PartialForgivenessDamageHandle_;
};

// The kind of piece that becomes one.
class ObstaclePartTemplate : public PartTemplate, public ObstacleSettings {
 public:
  static void Describe(TypeBuilder<ObstaclePartTemplate>& type);
  // Sees each damage that an obstacle is given: the run adds the hazard of the land.
  inline static constinit void (*PostProcessDamageFunction)(Damage&) = nullptr;

  void LookInstanceComplete(SceneObject& look, PartInstance& part,
                            const std::vector<PartColliderCreator*>* colliderCreators,
                            TrackSegment& segment) const override;

 protected:
  // Of looks that one can run into. One that moves or acts brings its own kind of obstacle.
  virtual void SetUpObstacleData(SceneObject& look, const PartInstance& part) const;
  ObstacleTraits InstantiateForTheLand() const;
};

}  // namespace Ostrel::Nembra::RunnerMode
