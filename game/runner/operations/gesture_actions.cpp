/*
 * Lets a gesture switch another operation on for a while. Each frame the operation passes the
 * gestures to its actions in the order they were added, and each action decides from the clock,
 * the runner's state and its cooldown whether to begin, go on or end. Beginning applies the base
 * configuration through the runner's operations and keeps the returned modifier id, which ending
 * needs to take the effect back. Levels added later are kept in a stack, so that they can be
 * replayed at the next beginning and undone last first.
 */
#include "game/runner/operations/gesture_actions.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/loop/time.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/states/runner_pawn_state.h"

namespace Vantor {

void AddGestureActionOperationConfiguration::Describe(TypeBuilder<AddGestureActionOperationConfiguration>& type) {
  using Self = AddGestureActionOperationConfiguration;
  type.Base<OperationConfiguration>()
      .Field("GestureID", &Self::GestureID)
      .Field("ActionID", &Self::ActionID)
      .Field("RunnerPawnStateID", &Self::RunnerPawnStateID)
      .Field("BaseModifier", &Self::BaseModifier)
      .Field("ContinuousInput", &Self::ContinuousInput)
      .Field("MaxTimeBetweenGestures", &Self::MaxTimeBetweenGestures)
      .Field("AvailableDuration", &Self::AvailableDuration)
      .Field("CooldownPeriod", &Self::CooldownPeriod)
      .Field("PowerLevels", &Self::PowerLevels);
}

void ModifyGestureActionOperationConfiguration::Describe(TypeBuilder<ModifyGestureActionOperationConfiguration>& type) {
  using Self = ModifyGestureActionOperationConfiguration;
  type.Base<OperationConfiguration>()
      .Field("AvailableDurationModifier", &Self::AvailableDurationModifier)
      .Field("ModifierValue", &Self::ModifierValue)
      .Field("StackedModifier", &Self::StackedModifier);
}

// ---- one action ----

GestureAction::GestureAction(RunnerPawnExtension& runner, const AddGestureActionOperationConfiguration& configuration)
    : runner_(&runner),
      configuration_(configuration),
      availableDuration_(configuration.AvailableDuration),
      levels_(configuration.PowerLevels) {}

// Null gestures are skipped. A match also overwrites lastGesture_, so a caller that needs the
// earlier time must read it first.
bool GestureAction::GesturePerformed(std::span<const Ref<IGesture>> gestures) {
  const bool made = std::ranges::any_of(
      gestures, [&](const Ref<IGesture>& gesture) { return gesture && gesture->ID() == configuration_.GestureID; });
  if (made) lastGesture_ = Time::Now();
  return made;
}

// With -1 the gesture counts even if the runner has no state or one of another class; with another
// id, both of these cases fail.
bool GestureAction::IsInRequiredState() const {
  const auto* const state = dynamic_cast<const RunnerPawnState*>(runner_->CurrentState());
  return configuration_.RunnerPawnStateID == -1 || (state && state->ID() == configuration_.RunnerPawnStateID);
}

bool GestureAction::ProcessGestures(std::span<const Ref<IGesture>> gestures) {
  // The time of the previous gesture is read before GesturePerformed replaces it; otherwise the
  // gap below would be 0 whenever the gesture is made.
  const double now = Time::Now(), before = lastGesture_;
  const bool made = GesturePerformed(gestures), fits = IsInRequiredState();
  if (isActive_) {
    // The duration is evaluated anew each frame, so a level gained or lost while the action is
    // active counts at once. With a duration of 1 and a beginning at 10.0, the action is still
    // active at 11.0 and ends in the first frame after that.
    const bool isOver = now - began_ > availableDuration_.Evaluate();
    // Without ContinuousInput, only the duration ends the action here. With it, a gap also does:
    // gestures at 5.00 and 5.25 are 0.25 apart, more than the default 0.1, so it ends although the
    // gesture was made.
    const bool stops =
        configuration_.ContinuousInput && (!fits || !made || now - before > configuration_.MaxTimeBetweenGestures);
    // A frame that ends the action cannot begin it again, because beginning is in the other
    // branch. The initial ended_ of -1e9 keeps the cooldown from blocking the first use.
    if (isOver || stops) End();
  } else if (made && fits && now - ended_ > configuration_.CooldownPeriod) {
    Begin();
  }
  return isActive_;
}

void GestureAction::Begin() {
  isActive_ = true;
  began_ = Time::Now();
  ModifiableOperations& operations = runner_->Operations();
  // The id stays -1 without a BaseModifier, and then there is nothing to update or remove.
  if (configuration_.BaseModifier) activeModifier_ = operations.ApplyConfiguration(*configuration_.BaseModifier);
  // Replays the levels gained so far, oldest first, on the modifier just applied, since each
  // beginning creates a new one.
  for (const Stacked& more : stacked_) {
    if (more.Modifier && activeModifier_ != -1) operations.UpdateModifier(activeModifier_, *more.Modifier);
  }
  PlayEffectOfLevel();
}

void GestureAction::PlayEffectOfLevel() {
  const Ref<FX> look = levels_.CurrentFX();
  // A level without an effect leaves the one already playing. While inactive nothing is shown;
  // Begin calls this again.
  if (!isActive_ || !look) return;
  if (fx_) fx_->Stop();
  fx_ = &FX::Spawn(*look);
  fx_->Owner().SetParent(&runner_->FXAttachRoot(), Keep::LocalPose);
  fx_->Play();
}

void GestureAction::End() {
  // Makes a second call harmless, as the destructor calls End even if the action has already
  // ended.
  if (!std::exchange(isActive_, false)) return;
  ended_ = Time::Now();
  const int modifier = std::exchange(activeModifier_, -1);
  if (runner_ && modifier != -1) {
    // BaseModifier cannot be null here: the id differs from -1 only after Begin has applied it.
    runner_->Operations().RemoveModifier(configuration_.BaseModifier->OperationID, modifier);
  }
  if (fx_) std::exchange(fx_, nullptr)->Stop();
}

void GestureAction::Modify(const ModifyGestureActionOperationConfiguration& configuration) {
  const int link = availableDuration_.Link(configuration.AvailableDurationModifier, configuration.ModifierValue);
  // Only a plain pointer to StackedModifier is kept, so the configuration must outlive this entry.
  // The link id lets Decrement undo this very change of the duration.
  stacked_.push_back({configuration.StackedModifier.get(), link});
  levels_.IncreaseLevel(1);
  PlayEffectOfLevel();
}

void GestureAction::Decrement() {
  if (stacked_.empty()) return;
  // Copied, because pop_back destroys the entry while its link is still needed.
  const Stacked last = stacked_.back();
  stacked_.pop_back();
  availableDuration_.Unlink(last.LinkID);
  levels_.IncreaseLevel(-1);
  PlayEffectOfLevel();
  if (activeModifier_ == -1 || !last.Modifier) return;
  runner_->Operations().DecrementModifier(configuration_.BaseModifier->OperationID, activeModifier_);
}

// ---- all of them ----

GestureAction* AddGestureActionModifierOperation::Find(int id) const {
  const auto found = std::ranges::find(actions_, id, &GestureAction::ID);
  return found == actions_.end() ? nullptr : found->get();
}

int AddGestureActionModifierOperation::ApplyConfiguration(const OperationConfiguration& configuration) {
  const auto* const added = dynamic_cast<const AddGestureActionOperationConfiguration*>(&configuration);
  if (!added) throw InvalidArgument("This adds no gesture action", "configuration");
  // The action keeps a reference to the configuration, which must therefore outlive it. Adding the
  // same ActionID twice gives two actions, and Find returns the older.
  actions_.push_back(std::make_unique<GestureAction>(Runner(), *added));
  return added->ActionID;
}

void AddGestureActionModifierOperation::UpdateModifier(int modifierId, const OperationConfiguration& configuration) {
  const auto* const change = dynamic_cast<const ModifyGestureActionOperationConfiguration*>(&configuration);
  if (!change) throw InvalidArgument("This changes no gesture action", "configuration");
  // An unknown id is ignored, whereas a configuration of the wrong class throws.
  if (GestureAction* const action = Find(modifierId)) action->Modify(*change);
}

void AddGestureActionModifierOperation::DecrementModifier(int modifierId) {
  if (GestureAction* const action = Find(modifierId)) action->Decrement();
}

void AddGestureActionModifierOperation::RemoveModifier(int modifierId) {
  const auto found = std::ranges::find(actions_, modifierId, &GestureAction::ID);
  // Erasing destroys the action, and its destructor ends it, which removes the active modifier and
  // stops the effect.
  if (found != actions_.end()) actions_.erase(found);  // another power may still give the same action
}

void AddGestureActionModifierOperation::ProcessGestures(std::span<const Ref<IGesture>> gestures) {
  for (const auto& action : actions_) {
    // The first action that is active ends the loop, so those added after it do not see this
    // frame's gestures.
    if (action->ProcessGestures(gestures)) return;
  }
}

}  // namespace Vantor
