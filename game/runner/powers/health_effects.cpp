/*
 * Gives the runner hearts, takes them as a price, or hurts him. The three giving effects share
 * Amount, which turns a formula or a fixed number into whole hearts; a negative result is a price.
 * DamageRunnerEffect works out its own number and goes through TakeDamage instead of changing the
 * health directly. Only the raised maximum is undone when the power ends, through the instance
 * data.
 */
#include "game/runner/powers/health_effects.h"

#include <algorithm>

#include "engine/text/numbers.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Powers {

void HeartsEffect::Describe(TypeBuilder<HeartsEffect>& type) {
  type.Field("Hearts", &HeartsEffect::Hearts_).Field("ValueEquation", &HeartsEffect::ValueEquation_);
}

int HeartsEffect::Hearts() const { return HasFormula() ? RoundToInt(ValueEquation_.Evaluate({}, 0)) : Hearts_; }

int HeartsEffect::Amount(const RunnerPawnHealth& health, const KeywordResolver& parameters) const {
  constexpr float Most = 100;
  if (health.IsDead()) return 0;  // hearts do not revive
  const float hearts = HasFormula() ? ValueEquation_.Evaluate(parameters, static_cast<float>(health.MaxHitPoints()))
                                    : static_cast<float>(Hearts_);
  // A price never takes the last heart.
  const int spare = std::min(health.HitPointsRemaining(), health.MaxHitPoints()) - 1;
  // Clamping before rounding keeps a huge formula result within an int. With 3 of 5 hearts, spare
  // is 2, so a price of -4 becomes -2 and one heart stays.
  return std::max(RoundToInt(std::clamp(hearts, -Most, Most)), -spare);
}

std::shared_ptr<IGameEffectInstanceData> AddHeartsEffect::ActivateOn(RunnerPawnExtension& runner, Power&,
                                                                     const KeywordResolver& parameters) const {
  RunnerPawnHealth& health = runner.PawnHealth();
  // Both numbers are read before the maximum changes. With 2 of 3 hearts and an amount of 2, one
  // heart is missing, so the maximum grows by 1 to 4 and the heal then fills it.
  const int amount = Amount(health, parameters), missing = health.MaxHitPoints() - health.HitPointsRemaining();
  health.AddMaxHealth(std::max(amount - missing, 0));
  health.AddHealth(amount);
  return nullptr;
}

void HealHeartsEffect::Describe(TypeBuilder<HealHeartsEffect>& type) {
  type.Base<HeartsEffect>().Field("FullHeal", &HealHeartsEffect::FullHeal_);
}

std::shared_ptr<IGameEffectInstanceData> HealHeartsEffect::ActivateOn(RunnerPawnExtension& runner, Power&,
                                                                      const KeywordResolver& parameters) const {
  RunnerPawnHealth& health = runner.PawnHealth();
  // A dead runner takes the other branch, where Amount gives 0.
  const bool healsAll = FullHeal_ && !HasFormula() && !health.IsDead();
  health.AddHealth(healsAll ? health.MaxHitPoints() : Amount(health, parameters));
  return nullptr;
}

namespace {

// Takes back the raised maximum of one activation. It keeps the number, as the formula could give
// another one by the time the power ends.
class RoomForHearts final : public AppliedToRunner {
 public:
  RoomForHearts(RunnerPawnExtension& runner, const IApplyToRunnerEffect& effect, int hearts)
      : AppliedToRunner(runner, effect), hearts_(hearts) {}

 private:
  void DeactivateOn(RunnerPawnExtension& runner) override { runner.PawnHealth().RemoveMaxHealth(hearts_); }

  int hearts_;
};

}  // namespace

std::shared_ptr<IGameEffectInstanceData> IncreasePawnMaxHealthEffect::ActivateOn(
    RunnerPawnExtension& runner, Power&, const KeywordResolver& parameters) const {
  RunnerPawnHealth& health = runner.PawnHealth();
  // For a dead runner this is 0, and the instance data then removes 0 as well.
  const int hearts = Amount(health, parameters);
  health.AddMaxHealth(hearts);
  health.AddHealth(hearts);
  return std::make_shared<RoomForHearts>(runner, *this, hearts);
}

void DamageRunnerEffect::Describe(TypeBuilder<DamageRunnerEffect>& type) {
  type.Field("Hearts", &DamageRunnerEffect::Hearts_)
      .Field("AsProjectile", &DamageRunnerEffect::AsProjectile_)
      .Field("UseDamageTableEntry", &DamageRunnerEffect::UseDamageTableEntry_)
      .Field("DamageTableEntry", &DamageRunnerEffect::DamageTableEntry_);
}

std::shared_ptr<IGameEffectInstanceData> DamageRunnerEffect::ActivateOn(RunnerPawnExtension& runner, Power&,
                                                                        const KeywordResolver& parameters) const {
  int hearts = Hearts_;
  if (!Price_.Source().empty()) {
    // With 3 hearts a price of 5 becomes 2. With one heart left it becomes 0, and the effect ends
    // without any damage.
    hearts = std::min(RoundToInt(Price_.Evaluate(parameters)), runner.PawnHealth().HitPointsRemaining() - 1);
    if (hearts < 1) return nullptr;
  }
  // A table row, if set, replaces the number of hearts.
  Damage damage = DamageTableEntry_ ? DamageTableEntry_->GetEntry().Instantiate() : Damage(static_cast<float>(hearts));
  if (AsProjectile_) damage.AddTag(DamageTags::ProjectileTag);
  runner.TakeDamage(std::move(damage));
  return nullptr;
}

}  // namespace Vantor::Powers
