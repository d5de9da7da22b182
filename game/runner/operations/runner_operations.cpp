/*
 * Carries out what powers ask of the runner: changes to hearts and coins, protection from damage,
 * solid surfaces and swapped controls. Each operation reads its own kind of configuration and acts
 * on the runner given to Serve, which has to come first. Changes to hearts and coins happen at
 * once and leave nothing to remove. Invincibility and solid surfaces are also noted in a list
 * under the power's id, and RemoveModifier uses that entry to undo the right kind.
 */
#include "game/runner/operations/runner_operations.h"

#include <algorithm>

#include "framework/objects/service_locator.h"
#include "game/runner/input/reverse_runner_pawn_controller.h"
#include "game/runner/runner_pawn_extension.h"

namespace Ostrel::Nembra::RunnerMode {
EnumNames<InvincibilityType> NamesOf(InvincibilityType) {
  static constexpr std::pair<std::string_view, InvincibilityType> names[] = {{"NoDamage", InvincibilityType::NoDamage},
                                                                             {"NoDeath", InvincibilityType::NoDeath}};
  return names;
}
}  // namespace Ostrel::Nembra::RunnerMode

namespace Vantor {
namespace {

// Removes the first entry of a power from the list and returns its value.
template <class T>
std::optional<T> Take(std::vector<std::pair<int, T>>& list, int power) {
  // The list is in order of adding, so the oldest entry goes first. From (7, NoDamage) and (7,
  // NoDeath), taking 7 returns NoDamage and leaves NoDeath for the next call.
  const auto found = std::ranges::find(list, power, &std::pair<int, T>::first);
  if (found == list.end()) return {};
  // Copied before the erase, which would invalidate the iterator. An empty result tells the caller
  // that there is nothing to undo.
  const T value = found->second;
  list.erase(found);
  return value;
}

// Needs the concrete manager behind the interface; the cast to a reference throws std::bad_cast if
// another class provides the service.
EtherealManager& Surfaces() { return dynamic_cast<EtherealManager&>(Services().Resolve<IEtherealManager>()); }

}  // namespace

// ---- hearts ----

EnumNames<HealthOperation> NamesOf(HealthOperation) {
  using enum HealthOperation;
  static constexpr std::pair<std::string_view, HealthOperation> names[] = {
      {"Partial", Partial}, {"Full", Full}, {"MaxHealth", MaxHealth}};
  return names;
}

void AddHealthModifierOperationConfiguration::Describe(TypeBuilder<AddHealthModifierOperationConfiguration>& type) {
  // The name in the data is "HealthOperation", while the member is called Operation; renaming one
  // does not change the other.
  type.Base<OperationConfiguration>()
      .Field("HealthOperation", &AddHealthModifierOperationConfiguration::Operation)
      .Field("Amount", &AddHealthModifierOperationConfiguration::Amount);
}

void SpecialHealthModifierOperationConfiguration::Describe(
    TypeBuilder<SpecialHealthModifierOperationConfiguration>& type) {
  // Building on the configuration for added health keeps its Operation and Amount fields, which
  // apply when a heart is missing.
  type.Base<AddHealthModifierOperationConfiguration>().Field(
      "HitPointsIfMaxHealth", &SpecialHealthModifierOperationConfiguration::HitPointsIfMaxHealth);
}

static void Change(Health& health, const AddHealthModifierOperationConfiguration& change) {
  switch (change.Operation) {
    case HealthOperation::Partial: return health.AddHealth(change.Amount);
    // Amount has no influence on a full heal.
    case HealthOperation::Full: return health.FullHeal();
    case HealthOperation::MaxHealth: return health.AddMaxHealth(change.Amount);
  }
}

int AddHealthModifierOperation::ApplyConfiguration(const OperationConfiguration& configuration) {
  Change(Runner().PawnHealth(), Read<AddHealthModifierOperationConfiguration>(configuration));
  // Nothing is recorded, so the 0 stands for no entry that could be removed later.
  return 0;
}

int SpecialHealthModifierOperation::ApplyConfiguration(const OperationConfiguration& configuration) {
  const auto& change = Read<SpecialHealthModifierOperationConfiguration>(configuration);
  Health& health = Runner().PawnHealth();
  // With no heart missing, Operation and Amount are ignored. For 3 of 3 hearts and a
  // HitPointsIfMaxHealth of 1, the maximum rises by 1 and the full heal then fills the new heart.
  // The early return keeps the normal change from being added on top.
  if (health.HitPointsRemaining() >= health.MaxHitPoints()) {
    health.AddMaxHealth(change.HitPointsIfMaxHealth);
    health.FullHeal();
    return 0;
  }
  Change(health, change);
  // Raising the maximum is followed by healing the same Amount, so that the new hearts are filled.
  // The other two operations have already healed in Change and must not do so twice.
  if (change.Operation == HealthOperation::MaxHealth) health.AddHealth(change.Amount);
  return 0;
}

// ---- safety ----

void AddDamageInvincibilityModifierConfiguration::Describe(
    TypeBuilder<AddDamageInvincibilityModifierConfiguration>& type) {
  type.Base<OperationConfiguration>()
      .Field("PowerID", &AddDamageInvincibilityModifierConfiguration::PowerID)
      .Field("Invincibility", &AddDamageInvincibilityModifierConfiguration::Invincibility);
}

int AddDamageInvincibilityModifierOperation::ApplyConfiguration(const OperationConfiguration& configuration) {
  const auto& wanted = Read<AddDamageInvincibilityModifierConfiguration>(configuration);
  Runner().AddInvincibility(wanted.Invincibility);
  // Remembers the type along with the power, because RemoveModifier receives only an id but the
  // runner must be told which type to drop.
  added_.emplace_back(wanted.PowerID, wanted.Invincibility);
  return wanted.PowerID;
}

void AddDamageInvincibilityModifierOperation::RemoveModifier(int modifierId) {
  // An id without an entry changes nothing, so a repeated removal cannot take away the
  // invincibility of another power.
  if (const auto type = Take(added_, modifierId)) Runner().RemoveInvincibility(*type);
}

void AddInvincibilityDamageModifierOperationConfiguration::Describe(
    TypeBuilder<AddInvincibilityDamageModifierOperationConfiguration>& type) {
  type.Base<OperationConfiguration>().Field(
      "InvincibilityDamageType", &AddInvincibilityDamageModifierOperationConfiguration::InvincibilityDamageType);
}

int AddInvincibilityDamageModifierOperation::ApplyConfiguration(const OperationConfiguration& configuration) {
  const auto& wanted = Read<AddInvincibilityDamageModifierOperationConfiguration>(configuration);
  // Keeps no list, unlike the operation above: removal clears the runner's damage kinds as a whole
  // and needs no id.
  Runner().AddDamageInvincibility(wanted.InvincibilityDamageType);
  return 0;
}

void AddTrackInvulnerabilityOperationConfiguration::Describe(
    TypeBuilder<AddTrackInvulnerabilityOperationConfiguration>& type) {
  type.Base<OperationConfiguration>()
      .Field("TrackInvulnerabilityType", &AddTrackInvulnerabilityOperationConfiguration::TrackInvulnerabilityType)
      .Field("PowerID", &AddTrackInvulnerabilityOperationConfiguration::PowerID);
}

// Takes the remaining duration from the power's timer at the moment of the call. It is a snapshot,
// so it has to be called again when the duration starts anew.
static void ShowSurfaces(EtherealPartsType type, const Power& power) {
  Surfaces().Show(type,
                  std::make_shared<EtherealManager::ExpirationInfo>(
                      power.Row().DurationMode, power.Timer().RemainingDuration(), power.Row().ExtinguishingValue));
}

int AddTrackInvulnerabilityOperation::ApplyConfiguration(const OperationConfiguration& configuration) {
  const auto& wanted = Read<AddTrackInvulnerabilityOperationConfiguration>(configuration);
  Power* const power = Runner().ActivePowers()->GetActivePowerByID(wanted.PowerID);
  // Without an active power there is no duration to show. It returns before anything is
  // subscribed, shown or recorded, and -1 tells the caller that no modifier exists.
  if (!power) return -1;
  const EtherealPartsType type = wanted.TrackInvulnerabilityType;
  // Shows the surfaces again with fresh times whenever the power's duration is reset. The type is
  // captured by value, since local variables are gone by then, and the power arrives as the
  // argument.
  power->DurationReset.Add(&Runner(), [type](const Power& again) { ShowSurfaces(type, again); });
  ShowSurfaces(type, *power);
  added_.emplace_back(wanted.PowerID, type);
  return wanted.PowerID;
}

void AddTrackInvulnerabilityOperation::RemoveModifier(int modifierId) {
  // Hides the type stored when the modifier was added; an unknown id leaves the surfaces as they
  // are.
  if (const auto type = Take(added_, modifierId)) Surfaces().Hide(*type);
}

// ---- coins and controls ----

void AddCoinsModifierOperationConfiguration::Describe(TypeBuilder<AddCoinsModifierOperationConfiguration>& type) {
  type.Base<OperationConfiguration>()
      .Field("Amount", &AddCoinsModifierOperationConfiguration::Amount)
      .Field("AddWithEffect", &AddCoinsModifierOperationConfiguration::AddWithEffect);
}

int AddCoinsModifierOperation::ApplyConfiguration(const OperationConfiguration& configuration) {
  const auto& coins = Read<AddCoinsModifierOperationConfiguration>(configuration);
  // The coins go to the inventory at once, so there is no modifier to take them back.
  Runner().AddCoinsToInventory(coins.Amount, coins.AddWithEffect);
  return 0;
}

int ChallengeModeModifierOperation::ApplyConfiguration(const OperationConfiguration& configuration) {
  // Returns -1 for a missing runner or another kind of configuration, where the operations using
  // Read and Runner throw. HasRunner is tested first because Runner must not be called without
  // one.
  if (!HasRunner() || !dynamic_cast<const ChallengeModeModifierOperationConfiguration*>(&configuration)) return -1;
  // The new controller needs the input actions and gesture provider of the present one, so a
  // controller of any other class, or none, leaves the controls unchanged.
  const auto* const player = dynamic_cast<const RunnerPawnController*>(Runner().Controller());
  if (!player) return -1;
  // Built on the same input actions and gesture provider as the player's controller, so the same
  // input goes on steering the runner.
  Runner().PushController(
      std::make_shared<ReverseRunnerPawnController>(*player->InputActions, *player->GestureProvider));
  return 0;
}

// ---- kept for old data, without an effect ----

void AddIntermittencyModifierOperationConfiguration::Describe(
    TypeBuilder<AddIntermittencyModifierOperationConfiguration>& type) {
  using Self = AddIntermittencyModifierOperationConfiguration;
  // The fields stay described so that old data can still name them, although the operation returns
  // 0 without reading its configuration.
  type.Base<OperationConfiguration>()
      .Field("CurrentPerkID", &Self::CurrentPerkID)
      .Field("ActiveTime", &Self::ActiveTime)
      .Field("CooldownToActivateAgain", &Self::CooldownToActivateAgain)
      .Field("PercentageFeedbackActivation", &Self::PercentageFeedbackActivation);
}

void DestroyObstaclesModifierOperationConfiguration::Describe(
    TypeBuilder<DestroyObstaclesModifierOperationConfiguration>& type) {
  using Self = DestroyObstaclesModifierOperationConfiguration;
  // As above, these values are described but have no effect: the operation ignores the
  // configuration it is given.
  type.Base<OperationConfiguration>()
      .Field("DurationTime", &Self::DurationTime)
      .Field("TimeToActivateAgain", &Self::TimeToActivateAgain)
      .Field("PercentageToActivateFeedback", &Self::PercentageToActivateFeedback)
      .Field("CoinsToGivePerObstacle", &Self::CoinsToGivePerObstacle)
      .Field("ObstacleDestructionFX", &Self::ObstacleDestructionFX);
}

}  // namespace Vantor
