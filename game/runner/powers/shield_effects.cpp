/*
 * Gives the runner shields and ties them to the power that brought them. AssignFormula fills the
 * settings, from which ActivateOn later builds a shield or strengthens the one already there. The
 * instance data returned to the power does the follow-up work: one kind removes the shield with
 * the power and can end the power once the shield is gone, the other copies the shield's strength
 * to the power's charges on each tick. The chaser shield returns none, so it outlasts its power.
 */
#include "game/runner/powers/shield_effects.h"

#include <algorithm>

#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "game/powers/key_value_text.h"
#include "game/powers/power.h"
#include "game/powers/powers_table.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Powers {

void ShieldEffect::Describe(TypeBuilder<ShieldEffect>& type) {
  type.Field("ShieldSettings", &ShieldEffect::ShieldSettings);
}

// Numbers that the formula leaves out come from a fresh DamageLimitShieldSettings, so
// "ShieldStrength=2" sets the strength and puts the other three back to their defaults.
void ShieldEffect::AssignFormula(const std::string& source) {
  const KeyValueText values(source);
  const DamageLimitShieldSettings usual;
  ShieldSettings.ShieldStrength = ToInt32(values.Number("ShieldStrength", static_cast<float>(usual.ShieldStrength)));
  ShieldSettings.MeteredDamageConversion = values.Number("MeteredDamageConversion", usual.MeteredDamageConversion);
  ShieldSettings.AutomaticRechargeRate = values.Number("AutomaticRechargeRate", usual.AutomaticRechargeRate);
  ShieldSettings.AutomaticRechargeCooldown =
      values.Number("AutomaticRechargeCooldown", usual.AutomaticRechargeCooldown);
  // Unlike the numbers, a missing flag means false rather than the default, and so does a value
  // other than "true" in upper or lower case.
  const std::string* const adds = values.Find("StackingIncreasesMaxStrength");
  ShieldSettings.StackingIncreasesMaxStrength = adds && EqualsIgnoringCase(*adds, "true");
}

namespace {

// A power whose only effect is a shield ends with it, so that its icon does not promise protection any more.
class ShieldOfPower final : public AppliedToRunner {
 public:
  // isAll_ holds if the power's row lists exactly one advanced effect. With two or more, the power
  // runs on without its shield.
  ShieldOfPower(RunnerPawnExtension& runner, const ShieldEffect& effect, const Power& power,
                std::shared_ptr<IShield> shield)
      : AppliedToRunner(runner, effect),
        shield_(std::move(shield)),
        power_(power.ID()),
        isAll_(power.Row().AdvancedPowerEffects.size() == 1) {}
  void Tick() override {
    // Looks for this very shield by pointer. As shield_ shares its ownership, no other shield can
    // get the same address in the meantime.
    if (!isAll_ || !runner_ || std::ranges::count(runner_->Shields.AllShields(), shield_)) return;
    runner_->ActivePowers()->DeactivatePower(power_, false);
  }

 private:
  void DeactivateOn(RunnerPawnExtension& runner) override { runner.Shields.RemoveShield(*shield_); }

  std::shared_ptr<IShield> shield_;
  int power_;  // id of the power
  bool isAll_;
};

// Keeps the charges of a power equal to the hits that its shield still takes. So the power's icon shows their number,
// and the power ends with the shield.
class ChargesOfShield final : public IGameEffectInstanceData {
 public:
  // Keeps a plain reference to the charges, so they must outlive this object. The weak pointer
  // does not keep a used-up shield alive.
  ChargesOfShield(IUsageTimer& charges, std::weak_ptr<const DamageLimitShield> shield)
      : charges_(charges), shield_(std::move(shield)) {}
  void Tick() override {
    const auto shield = shield_.lock();
    // Rounding up keeps a last charge while some strength is left: 2.3 gives 3 and 0.2 gives 1. A
    // shield that is gone gives 0.
    const int left = shield ? CeilToInt(shield->ShieldStrength()) : 0;
    // The difference to `left` may exceed an int, and SetUses changes the maximum, too.
    charges_.Use(charges_.NumUsesRemaining());
    // With 5 charges and a strength of 2.3, the line above uses up all 5 and this one adds 3.
    charges_.IncreaseNumUsesRemaining(left);
  }

 private:
  IUsageTimer& charges_;
  std::weak_ptr<const DamageLimitShield> shield_;  // expired once the shield is used up
};

}  // namespace

std::shared_ptr<IGameEffectInstanceData> AddDamageLimitShieldEffect::ActivateOn(RunnerPawnExtension& runner,
                                                                                Power& power,
                                                                                const KeywordResolver&) const {
  // Just the presence of the entry counts, so it must be in InstanceData before this effect is
  // activated.
  const bool isOfPet = power.InstanceData.contains(typeid(StartedByPet));
  const auto shield = std::make_shared<DamageLimitShield>(ShieldSettings, isOfPet);
  runner.Shields.AddShield(shield);
  return std::make_shared<ShieldOfPower>(runner, *this, power, shield);
}

std::shared_ptr<IGameEffectInstanceData> AddChaserShieldEffect::ActivateOn(RunnerPawnExtension& runner, Power&,
                                                                           const KeywordResolver&) const {
  runner.Shields.AddShield(std::make_shared<ChaserShield>(ShieldSettings));
  return nullptr;
}

template <class Shield>
std::shared_ptr<IGameEffectInstanceData> AddSingleShieldEffect<Shield>::ActivateOn(RunnerPawnExtension& runner,
                                                                                   Power& power,
                                                                                   const KeywordResolver&) const {
  const auto strength = static_cast<float>(ShieldSettings.ShieldStrength);
  auto shield = runner.Shields.TryGetShield<Shield>();
  if (shield) {
    // The two settings are independent. If neither is set, a second activation leaves the shield
    // as it is, but still links the new power to it below.
    if (ShieldSettings.StackingReplenishesShieldStrength) shield->Replenish(strength, true);
    if (ShieldSettings.StackingIncreasesMaxStrength) shield->IncreaseCap(strength);
  } else {
    shield = std::make_shared<Shield>(ShieldSettings);
    runner.Shields.AddShield(shield);
  }
  power.InstanceData[typeid(ShieldGiven)] = ShieldGiven{shield};
  IUsageTimer* const charges = power.Charges();
  return charges ? std::make_shared<ChargesOfShield>(*charges, shield) : nullptr;
}
// The template's body is in this source file, so each shield type needs its own instantiation
// here, or using its effect elsewhere fails to link.
template class AddSingleShieldEffect<CoinDamageLimitShield>;
template class AddSingleShieldEffect<EnemyShield>;
template class AddSingleShieldEffect<ObstacleShield>;
template class AddSingleShieldEffect<ProjectileShield>;

}  // namespace Vantor::Powers
