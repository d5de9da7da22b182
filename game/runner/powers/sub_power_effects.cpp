/*
 * Lets a power start another power or spend its own charges when the conditions in its formula are
 * met. AssignFormula parses the conditions once, and each activation then builds an Instance with
 * its own status checker and trigger listener. A trigger acts at once through the listener's
 * callback, while a status is polled in Tick; with neither, the constructor does the work straight
 * away. Instances refer back to their effect, which must outlive them.
 */
#include "game/runner/powers/sub_power_effects.h"

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "game/powers/active_powers.h"
#include "game/powers/key_value_text.h"
#include "game/powers/powers_table.h"
#include "game/runner/run/i_runner_game_lifetime.h"

namespace Vantor::Powers {

SubPowerConditions::SubPowerConditions(const KeyValueText& values) {
  if (const std::string* const status = values.Find("Status")) Status = SubPowerStatus::Parse(*status);
  if (const std::string* const trigger = values.Find("Trigger")) Trigger = SubPowerTrigger::Parse(*trigger);
}

// Gives 0 if "Count" is missing. The number is read as a float, so converting it to int and back
// reveals fractions: 1.5 becomes 1, which differs, and throws.
static int CountIn(const KeyValueText& values) {
  const float count = values.Number("Count", 0);
  const int whole = ToInt32(count);
  if (static_cast<float>(whole) != count) throw FormatError(Format("Count is no whole number: {0}", count));
  return whole;
}

// ---- another power ----

class ActivateSubPowerEffect::Instance final : public IGameEffectInstanceData {
 public:
  // The source must already be owned by a shared_ptr, or weak_from_this gives an empty pointer.
  // Its name is copied, so that logging does not need the power to be alive.
  Instance(const ActivateSubPowerEffect& config, Power& source)
      : config_(config), source_(source.weak_from_this()), sourceName_(source.Row().Name) {
    if (config.conditions_.Status) checker_ = config.conditions_.Status->GetChecker();
    if (config.conditions_.Trigger) {
      listener_ = config.conditions_.Trigger->Listen([this] {
        if (SpendCharges()) ActivateSubPower();
      });
    } else if (!checker_) {
      ActivateSubPower();
    }
  }

  void Tick() override {
    // Acts only when the status and the state of the other power differ, so a status that holds
    // for many ticks starts it once. If the start fails, subPowerActive_ stays false and the next
    // tick tries again while the status holds.
    if (!checker_ || checker_->GameStateIsMatch() == subPowerActive_) return;
    subPowerActive_ ? DeactivateSubPower() : ActivateSubPower();
  }
  void Deactivate() override {
    listener_ = nullptr;  // must be reset first, since the end of the other power may be its trigger
    DeactivateSubPower();
  }
  // Without a status there is nothing to wait for, so an effect with only a trigger gives false.
  bool IsWaiting() const override { return checker_ && !subPowerActive_; }

 private:
  // False if too few charges are left: the power ends in the next frame, and several events may come before that.
  bool SpendCharges() const {
    const std::shared_ptr<Power> source = source_.lock();
    // With a Count of 0, a source that has no charges or a source that is gone, there is nothing
    // to spend and the trigger goes through.
    IUsageTimer* const charges = source && config_.chargesToSpend_ > 0 ? source->Charges() : nullptr;
    if (!charges) return true;
    // Spends all or nothing: with Count=3 and 2 charges left, it returns false and leaves both.
    if (charges->NumUsesRemaining() < config_.chargesToSpend_) return false;
    charges->Use(config_.chargesToSpend_);
    return true;
  }

  void ActivateSubPower() {
    ActivePowers* const powers = IRunnerGameLifetime::ActivePowers();
    const PowersTableEntry* const row = PowersTable::Find(config_.powerNameToActivate_);
    if (!powers || !row) {
      return LogError(
          Format("There is no {0} to activate '{1}'", row ? "runner" : "row", config_.powerNameToActivate_));
    }
    Log(Format("'{0}' activating sub power '{1}'", sourceName_, row->Name));
    const std::shared_ptr<Power> power = Power::CreateFrom(*row);
    // Added before the activation, so that the new power's effects can find the source from the
    // start.
    power->InstanceData.try_emplace(typeid(SourcePowerReference), SourcePowerReference(source_.lock()));
    // The id and the flag are set before ActivatePower, so they are already right if the
    // activation leads back to this object.
    subPowerId_ = power->ID();
    subPowerActive_ = true;
    powers->ActivatePower(power);
  }

  void DeactivateSubPower() {
    subPowerActive_ = false;
    if (!subPowerId_) return;
    Log("Deactivating sub power " + config_.powerNameToActivate_);
    // Clears the id before the other power is ended, so that a nested call returns early and does
    // not end it twice.
    const int id = *std::exchange(subPowerId_, std::nullopt);
    ActivePowers* const powers = IRunnerGameLifetime::ActivePowers();
    // The other power may have ended on its own by now, so its id is looked up first.
    if (powers && powers->GetActivePowerByID(id)) powers->DeactivatePower(id, false);
  }

  const ActivateSubPowerEffect& config_;
  std::weak_ptr<Power> source_;
  std::string sourceName_;
  std::unique_ptr<StateConditionChecker> checker_;
  std::unique_ptr<SubPowerTriggerListener> listener_;
  std::optional<int> subPowerId_;
  bool subPowerActive_ = false;
};

void ActivateSubPowerEffect::AssignFormula(const std::string& source) {
  const KeyValueText values(source);
  powerNameToActivate_ = values.Text("Power");
  chargesToSpend_ = CountIn(values);
  conditions_ = SubPowerConditions(values);
}

std::shared_ptr<IGameEffectInstanceData> ActivateSubPowerEffect::Activate(Power& power, const KeywordResolver&) const {
  return std::make_shared<Instance>(*this, power);
}

// ---- charges ----

class DecreaseChargesOnTriggerEffect::Instance final : public IGameEffectInstanceData {
 public:
  Instance(const DecreaseChargesOnTriggerEffect& config, Power& power) : config_(config), power_(power) {
    if (config.conditions_.Status) checker_ = config.conditions_.Status->GetChecker();
    if (config.conditions_.Trigger) {
      listener_ = config.conditions_.Trigger->Listen([this] { DecreaseCharges(); });
    } else if (!checker_) {
      DecreaseCharges();
    }
  }

  void Tick() override {
    if (!checker_) return;
    const bool holds = checker_->GameStateIsMatch();
    // Spends only on the change from false to true. If the status gives true, true, false, true
    // from the start, just the fourth tick spends charges.
    if (holds && waitingForCondition_) DecreaseCharges();
    waitingForCondition_ = !holds;
  }
  void Deactivate() override {
    Log("Deactivate trigger for decrease Charges " + power_.Row().Name);
    if (!listener_) return;
    listener_ = nullptr;
    Log(Format("Deactivate trigger StopListening called DecreaseChargesOnTriggerEffect '{0}'", power_.Row().Name));
  }

 private:
  void DecreaseCharges() {
    Log(Format("Decreasing '{0}' charges for: '{1}'", config_.numChargesToDecrease_, power_.Row().Name));
    if (IUsageTimer* const charges = power_.Charges()) charges->Use(config_.numChargesToDecrease_);
  }

  const DecreaseChargesOnTriggerEffect& config_;
  Power& power_;  // owns this object
  std::unique_ptr<StateConditionChecker> checker_;
  std::unique_ptr<SubPowerTriggerListener> listener_;
  bool waitingForCondition_ = false;  // a status that holds from the start counts when it begins again
};

void DecreaseChargesOnTriggerEffect::AssignFormula(const std::string& source) {
  const KeyValueText values(source);
  numChargesToDecrease_ = CountIn(values);
  conditions_ = SubPowerConditions(values);
}

std::shared_ptr<IGameEffectInstanceData> DecreaseChargesOnTriggerEffect::Activate(Power& power,
                                                                                  const KeywordResolver&) const {
  return std::make_shared<Instance>(*this, power);
}

}  // namespace Vantor::Powers
