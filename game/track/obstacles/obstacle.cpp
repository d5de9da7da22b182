/*
 * Carries damage from a template's data to whoever touches the obstacle. A template copies its
 * settings, turns the named table rows into Damage values, runs them through an optional hook and
 * hands the result to SetUp on the look's Obstacle. On contact the obstacle passes its traits and
 * itself to the pawn, and InflictCollisionDamage later chooses the damage and sends it. The sender
 * exists from SetUp on, so a collision before that throws.
 */
#include "game/track/obstacles/obstacle.h"

#include "engine/errors/errors.h"
#include "engine/text/format.h"
#include "game/track/runner/runner_pawn_interface.h"

namespace Ostrel::Nembra::RunnerMode {

EnumNames<ObstacleTraits::ForgivenessCategory> NamesOf(ObstacleTraits::ForgivenessCategory) {
  using enum ObstacleTraits::ForgivenessCategory;
  static constexpr std::pair<std::string_view, ObstacleTraits::ForgivenessCategory> names[] = {
      {"None", None}, {"Partial", Partial}, {"Full", Full}};
  return names;
}

void ObstacleTraits::Describe(TypeBuilder<ObstacleTraits>& type) {
  // The two damages are not fields here, because ObstacleSettings::Instantiate fills them from
  // table rows.
  type.Field("IsVolumetric", &ObstacleTraits::IsVolumetric)
      .Field("SkipInvalidObstacleCheck", &ObstacleTraits::SkipInvalidObstacleCheck)
      .Field("ForgivenessCategory", &ObstacleTraits::Forgiveness);
}

// Forgiveness matters only for a forgiven touch; otherwise CollisionDamage applies. A forgiven
// touch in category None still deals CollisionDamage, but the result is marked IsForgiven.
Damage ObstacleTraits::GetDamage(bool isForgiven) const {
  const auto dealt = [&]() -> std::optional<Damage> {
    if (!isForgiven) return CollisionDamage;
    switch (Forgiveness) {
      case ForgivenessCategory::None: return CollisionDamage;
      case ForgivenessCategory::Partial: return PartialForgivenessDamage;
      case ForgivenessCategory::Full: return {};
    }
    // Reached only when Forgiveness holds a number that matches no enumerator, since the cases
    // above return.
    throw NotImplemented(
        Format("No corresponding case exists for {0}. Make sure a case is provided for each ForgivenessCategory entry",
               static_cast<int>(Forgiveness)));
  };
  // An empty optional, from category Full or from a handle without a row, becomes Damage(0). The
  // target thus still receives a damage with the tag and the forgiven mark.
  Damage damage = dealt().value_or(Damage(0));
  damage.IsForgiven = isForgiven;
  damage.AddTag(DamageTags::ObstacleTag);
  return damage;
}

void ObstacleSettings::Describe(TypeBuilder<ObstacleSettings>& type) {
  type.Field("Traits", &ObstacleSettings::Traits_)
      .Field("CollisionDamageHandle", &ObstacleSettings::CollisionDamageHandle_)
      .Field("PartialForgivenessDamageHandle", &ObstacleSettings::PartialForgivenessDamageHandle_);
}

ObstacleTraits ObstacleSettings::Instantiate(const std::string& part) const {
  // Works on a copy, so the settings stay as loaded and can be instantiated again for the next
  // look.
  ObstacleTraits traits = Traits_;
  const auto instantiate = [&](const DamageTableEntryHandle& row, const char* field) -> std::optional<Damage> {
    if (row.ID == 0) return {};  // the data names no row
    return row.InstantiateFor(part + ", " + field);
  };
  // Both damages are overwritten, also with an empty value when the handle names no row.
  traits.CollisionDamage = instantiate(CollisionDamageHandle_, "CollisionDamageHandle");
  traits.PartialForgivenessDamage = instantiate(PartialForgivenessDamageHandle_, "PartialForgivenessDamageHandle");
  return traits;
}

void ObstaclePartTemplate::Describe(TypeBuilder<ObstaclePartTemplate>& type) {
  type.Base<PartTemplate>().Base<ObstacleSettings>();
}

void ObstaclePartTemplate::LookInstanceComplete(SceneObject& look, PartInstance& part,
                                                const std::vector<PartColliderCreator*>* colliderCreators,
                                                TrackSegment& segment) const {
  PartTemplate::LookInstanceComplete(look, part, colliderCreators, segment);
  if (IsObstacle()) SetUpObstacleData(look, part);
}

void ObstaclePartTemplate::OverrideCollidersTo(SceneObject& look,
                                               const std::vector<PartColliderCreator*>* creators) const {
  const Obstacle* const body = look.FindInChildren<Obstacle>();
  PartTemplate::OverrideCollidersTo(body ? body->Owner() : look, creators);
}

void ObstaclePartTemplate::SetUpObstacleData(SceneObject& look, const PartInstance&) const {
  // An Obstacle found in the look is set up again, which keeps a moving child as the one that
  // hurts. Only a look without one gets a new Obstacle.
  Obstacle* const own = look.FindInChildren<Obstacle>();
  (own ? *own : look.Add<Obstacle>()).SetUp(InstantiateForTheLand(), this);
}

ObstacleTraits ObstaclePartTemplate::InstantiateForTheLand() const {
  ObstacleTraits traits = Instantiate(Name());
  // The pointers lead into the local copy, so the hook edits the damages in place. Empty damages
  // are skipped: a missing row stays missing and the hook is not called for it.
  for (std::optional<Damage>* damage : {&traits.CollisionDamage, &traits.PartialForgivenessDamage}) {
    if (PostProcessDamageFunction && *damage) PostProcessDamageFunction(**damage);
  }
  return traits;
}

void Obstacle::SetUp(ObstacleTraits traits, Ref<const PartTemplate> source) {
  traits_ = std::move(traits);
  Source = source;
  collisionDamageSender_.emplace(InstanceId());
  // Raised last, because listeners such as ObstacleChanger edit the traits just stored. A repeated
  // SetUp replaces those edits, and this event lets the listeners apply them again.
  SetupCompleted();
}

void Obstacle::RequireSetUp() const {
  if (IsSetUp()) return;
  throw InvalidOperation("An operation of obstacle \"" + Name() +
                         "\" was invoked, but the obstacle was not set up. Please ensure this obstacle is set up by "
                         "calling SetUp.");
}

void Obstacle::HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) {
  RequireSetUp();
  pawn.OnObstacleCollisionEntered({traits_, *this}, info);
}

void Obstacle::HandlePawnColliderStayed(IRunnerPawn& pawn) {
  RequireSetUp();
  pawn.OnObstacleCollisionStay({traits_, *this});
}

void Obstacle::InflictCollisionDamage(IDamageable& target, bool isForgiven, const ObstacleTraits& traits) {
  RequireSetUp();
  // Takes the damage from the argument, not from traits_, so a caller can pass altered traits. The
  // prototype is set before each sending because isForgiven can differ from hit to hit.
  collisionDamageSender_->SetDamagePrototype(traits.GetDamage(isForgiven));
  collisionDamageSender_->HandleDamageable(target);
}

}  // namespace Ostrel::Nembra::RunnerMode
