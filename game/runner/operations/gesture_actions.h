#pragma once
#include <memory>
#include <span>
#include <vector>

#include "framework/effects/fx.h"
#include "framework/gestures/gesture.h"
#include "game/powers/modifiers/modifier_chain.h"
#include "game/runner/operations/runner_operations.h"

namespace Vantor {

// A gesture that changes something for a while, and then rests.
struct AddGestureActionOperationConfiguration final : OperationConfiguration {
  int GestureID = 0;  // the gesture's own
  int ActionID = 0;  // by which it is changed and removed
  int RunnerPawnStateID = -1;  // the runner must be in that state; -1: in any
  std::unique_ptr<OperationConfiguration> BaseModifier;  // what it does, by another operation of the runner
  bool ContinuousInput = false;  // it ends with the gesture
  float MaxTimeBetweenGestures = 0.1f;  // seconds for which such a gesture may pause
  float AvailableDuration = 1, CooldownPeriod = 0;  // seconds
  std::vector<Ref<FX>> PowerLevels;  // what is seen meanwhile: templates, the first one at first

  static void Describe(TypeBuilder<AddGestureActionOperationConfiguration>& type);
};

// Stacks onto it: it lasts longer, does more, and looks stronger.
struct ModifyGestureActionOperationConfiguration final : OperationConfiguration {
  AttributeModifier AvailableDurationModifier = AttributeModifier::Constant;
  float ModifierValue = 0;  // of its duration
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
  bool ProcessGestures(std::span<const Ref<IGesture>> gestures);  // each frame; whether it is active now
  void Modify(const ModifyGestureActionOperationConfiguration& configuration);
  void Decrement();  // takes the latest modification back

 private:
  bool GesturePerformed(std::span<const Ref<IGesture>> gestures);
  bool IsInRequiredState() const;
  void Begin();
  void End();

  struct Stacked {
    const OperationConfiguration* Modifier;
    int LinkID;
  };

  Ref<RunnerPawnExtension> runner_;
  const AddGestureActionOperationConfiguration& configuration_;  // the power's
  ModifierChain availableDuration_;
  std::vector<Stacked> stacked_;
  bool isActive_ = false;
  int activeModifier_ = -1;
  double began_ = 0, ended_ = -1e9, lastGesture_ = 0;  // game time
  Ref<FX> fx_;
};

// Those that the runner's powers have made. One is active at a time.
class AddGestureActionModifierOperation final : public RunnerOperation {
 public:
  static void Describe(TypeBuilder<AddGestureActionModifierOperation>& type) { type.Base<RunnerOperation>(); }
  void Reset() override { actions_.clear(); }
  int ApplyConfiguration(const OperationConfiguration& configuration) override;
  void UpdateModifier(int modifierId, const OperationConfiguration& configuration) override;
  void DecrementModifier(int modifierId) override;
  void RemoveModifier(int modifierId) override;

  void ProcessGestures(std::span<const Ref<IGesture>> gestures);
  GestureAction* Find(int id) const;  // null when there is none

 private:
  std::vector<std::unique_ptr<GestureAction>> actions_;
};

}  // namespace Vantor
