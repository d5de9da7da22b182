#pragma once
#include <memory>
#include <span>
#include <vector>

#include "framework/gestures/gesture.h"
#include "game/powers/modifiers/modifier_chain.h"
#include "game/powers/power_levels.h"
#include "game/runner/operations/runner_operations.h"

namespace Vantor {

// A gesture that activates another operation for some seconds, and then has a cooldown.
struct AddGestureActionOperationConfiguration final : OperationConfiguration {
  int GestureID = 0;  // IGesture's id
  int ActionID = 0;  // id by which modifiers and removals refer to the action
  int RunnerPawnStateID = -1;  // id of the only state of the runner in which the gesture counts; -1: any state
  std::unique_ptr<OperationConfiguration> BaseModifier;  // the operation that the gesture activates
  bool ContinuousInput = false;  // true: ends in the first frame without the gesture
  float MaxTimeBetweenGestures = 0.1f;  // seconds; longer frames also end a continuous one
  float AvailableDuration = 1, CooldownPeriod = 0;  // seconds
  std::vector<Ostrel::Nembra::RunnerMode::PowerLevels::PowerLevelConfiguration> PowerLevels;

  static void Describe(TypeBuilder<AddGestureActionOperationConfiguration>& type);
};

// Raises an action by one level: it lasts longer, does more, and shows the effect of that level.
struct ModifyGestureActionOperationConfiguration final : OperationConfiguration {
  AttributeModifier AvailableDurationModifier = AttributeModifier::Constant;
  float ModifierValue = 0;  // amount by which AvailableDuration changes
  std::unique_ptr<OperationConfiguration> StackedModifier;  // may be null

  static void Describe(TypeBuilder<ModifyGestureActionOperationConfiguration>& type);
};

class GestureAction {
 public:
  GestureAction(RunnerPawnExtension& runner, const AddGestureActionOperationConfiguration& configuration);
  ~GestureAction() { End(); }
  GestureAction(const GestureAction&) = delete;

  int ID() const { return configuration_.ActionID; }
  bool IsActive() const { return isActive_; }
  // Call each frame; returns whether the action is active.
  bool ProcessGestures(std::span<const Ref<IGesture>> gestures);
  void Modify(const ModifyGestureActionOperationConfiguration& configuration);
  void Decrement();  // removes the last level

 private:
  bool GesturePerformed(std::span<const Ref<IGesture>> gestures);
  bool IsInRequiredState() const;
  void Begin();
  void End();
  void PlayEffectOfLevel();  // replaces the effect of the level before

  struct Stacked {
    const OperationConfiguration* Modifier;
    int LinkID;
  };

  Ref<RunnerPawnExtension> runner_;
  const AddGestureActionOperationConfiguration& configuration_;  // owned by the power that added the action
  ModifierChain availableDuration_;
  std::vector<Stacked> stacked_;
  PowerLevels levels_;
  bool isActive_ = false;
  int activeModifier_ = -1;
  double began_ = 0, ended_ = -1e9, lastGesture_ = 0;  // game time in seconds
  Ref<FX> fx_;
};

// All gesture actions of the runner's powers. One of them is active at a time.
class AddGestureActionModifierOperation final : public RunnerOperation {
 public:
  static void Describe(TypeBuilder<AddGestureActionModifierOperation>& type) { type.Base<RunnerOperation>(); }
  void Reset() override { actions_.clear(); }
  int ApplyConfiguration(const OperationConfiguration& configuration) override;
  void UpdateModifier(int modifierId, const OperationConfiguration& configuration) override;
  void DecrementModifier(int modifierId) override;
  void RemoveModifier(int modifierId) override;

  void ProcessGestures(std::span<const Ref<IGesture>> gestures);
  GestureAction* Find(int id) const;  // null if the runner has no such action

 private:
  std::vector<std::unique_ptr<GestureAction>> actions_;
};

}  // namespace Vantor
