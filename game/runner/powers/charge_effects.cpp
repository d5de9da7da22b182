/*
 * Changes the number of charges that powers have left. Some effects do so once, on activation, and
 * return no state, so there is nothing to undo. The effects that spend charges on moves instead
 * return a SpendsCharges, which listens to an event of the runner until it is deactivated. The
 * last two effects work on all active powers, and use StartWith to begin a power that isn't active
 * with a given number of charges.
 */
#include "game/runner/powers/charge_effects.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "game/powers/key_value_text.h"
#include "game/powers/powers_table.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Powers {

std::shared_ptr<IGameEffectInstanceData> SpendChargeEffect::Activate(Power& power, const KeywordResolver&) const {
  if (IUsageTimer* const charges = power.Charges()) charges->Use(1);
  return nullptr;
}

void SetChargesEffect::Describe(TypeBuilder<SetChargesEffect>& type) {
  type.Field("ValueEquation", &SetChargesEffect::ValueEquation_);
}

std::shared_ptr<IGameEffectInstanceData> SetChargesEffect::Activate(Power& power,
                                                                    const KeywordResolver& parameters) const {
  IUsageTimer* const charges = power.Charges();
  if (!charges) return nullptr;
  const auto left = static_cast<float>(charges->NumUsesRemaining());
  // The count is replaced, not raised: with 3 left, "$input + 1" sets 4, while "5" sets 5.
  charges->SetUses(ToInt32(ValueEquation_.Evaluate(parameters, left)));
  return nullptr;
}

// ---- charges spent by moves ----

namespace {

class SpendsCharges final : public AppliedToRunner {
 public:
  // The listener keeps a reference to the charges, so they must exist for as long as it is
  // subscribed.
  SpendsCharges(RunnerPawnExtension& runner, const IApplyToRunnerEffect& effect, Event<>& trigger, IUsageTimer& charges)
      : AppliedToRunner(runner, effect), trigger_(trigger), token_(trigger.Add([&charges] { charges.Use(1); })) {}

 private:
  // Runs only while the runner still exists. That matters because trigger_ is a reference to one
  // of his members.
  void DeactivateOn(RunnerPawnExtension&) override { trigger_.Remove(token_); }

  Event<>& trigger_;  // of the runner
  Event<>::Token token_;
};

}  // namespace

std::shared_ptr<IGameEffectInstanceData> LegacyDecrementChargesEffect::ActivateOn(RunnerPawnExtension& runner,
                                                                                  Power& power,
                                                                                  const KeywordResolver&) const {
  // Without charges there is nothing to spend, so no listener is added and no state is returned.
  IUsageTimer* const charges = power.Charges();
  return charges ? std::make_shared<SpendsCharges>(runner, *this, GetTriggerAction(runner), *charges) : nullptr;
}

Event<>& DoubleJumpSpendsChargeEffect::GetTriggerAction(RunnerPawnExtension& runner) const {
  return runner.OnExtraJumpPerformed;
}
Event<>& SlamDownSpendsChargeEffect::GetTriggerAction(RunnerPawnExtension& runner) const {
  return runner.OnFastFallLanded;
}

// ---- charges of all powers ----

static void StartWith(int charges, const PowersTableEntry& row, ActivePowers& powers) {
  const std::shared_ptr<Power> power = Power::CreateFrom(row);
  powers.ActivatePower(power);
  // The timer begins with the row's own duration, so only the difference is added. For 2 charges
  // on a row that starts with 5, that is -3.
  power->Timer().AddDuration(static_cast<float>(charges) - power->Timer().StartingDuration());
}

std::shared_ptr<IGameEffectInstanceData> IncreaseAllPowerChargesEffect::ActivateOn(
    RunnerPawnExtension& runner, Power&, const KeywordResolver& parameters) const {
  const int count = RoundToInt(Formula_.Evaluate(parameters));
  if (count < 1) return nullptr;

  ActivePowers& powers = *runner.ActivePowers();
  std::vector<std::shared_ptr<Power>> active;
  // The active powers are collected before perks are restarted below, so a restarted perk begins
  // with count charges and doesn't get the raise as well.
  powers.GetAllActivePowers(active);
  for (const auto& power : active) {
    if (IUsageTimer* const charges = power->Charges()) charges->IncreaseNumUsesRemaining(count);
  }

  const std::vector<int> chosen = runner.PerksIDChosenOnRun();
  for (const int id : chosen) {
    // A perk that is still active had its raise in the loop above. The others are restarted, but
    // only if their row expires by charges.
    if (powers.TryGetActivePowerWithID(id)) continue;
    const PowersTableEntry* const row = PowersTable::Find(id);
    if (!row) {
      // A missing row is logged and skipped, so the remaining perks still get their charges.
      LogError(Format("There is no row {0} of a perk that was chosen in this run", id));
    } else if (row->DurationMode == ExpirationMode::Charges) {
      StartWith(count, *row, powers);
    }
  }
  return nullptr;
}

void AddJumpChargesEffect::AssignFormula(const std::string& source) {
  const KeyValueText values(source);
  // Without a Count it is 0, and then the effect adds nothing and starts no power.
  count_ = ToInt32(values.Number("Count", 0));
  powerIfNoneIsActive_ = values.Text("Power");
}

std::shared_ptr<IGameEffectInstanceData> AddJumpChargesEffect::ActivateOn(RunnerPawnExtension& runner, Power&,
                                                                          const KeywordResolver&) const {
  // A power counts as one of jumps if its row lists a DoubleJumpSpendsChargeEffect, whatever its
  // name or id.
  const auto isSpentByJumps = [](const auto& effect) {
    return dynamic_cast<const DoubleJumpSpendsChargeEffect*>(effect.get()) != nullptr;
  };
  ActivePowers& powers = *runner.ActivePowers();
  std::vector<std::shared_ptr<Power>> active;
  powers.GetAllActivePowers(active);
  bool haveJumpsLeft = false;
  for (const auto& power : active) {
    IUsageTimer* const charges = power->Charges();
    if (!charges || !std::ranges::any_of(power->Row().AdvancedPowerEffects, isSpentByJumps)) continue;
    // Each matching power gets the full count: with Count=3 and two such powers, both gain 3.
    charges->IncreaseNumUsesRemaining(count_);
    haveJumpsLeft = true;
  }
  if (haveJumpsLeft || count_ < 1) return nullptr;  // the power of boots ends with their last jump
  const PowersTableEntry* const row = PowersTable::Find(powerIfNoneIsActive_);
  if (!row) {
    LogError(Format("AddJumpCharges names the power '{0}', which does not exist", powerIfNoneIsActive_));
  } else {
    StartWith(count_, *row, powers);
  }
  return nullptr;
}

}  // namespace Vantor::Powers
