/*
 * Offers tutorial lessons whose preconditions hold and plays one at a time as a routine. Setting a
 * collection fills the list of offered lessons, leaving out those that the account records as
 * learnt; evaluating the list starts the first lesson that qualifies, and its routine walks the
 * steps by an index kept in the manager. Code steps are noted before they run, so that stopping a
 * lesson can revert them, while completing it clears the notes first and keeps the changes. The
 * active lesson's reference doubles as the running flag, and Reset is where it is emptied.
 */
#include "game/tutorial/ftue_manager.h"

#include <algorithm>
#include <limits>
#include <ranges>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/analytics/start_events.h"
#include "game/tutorial/ftue_action_targets.h"
#include "game/tutorial/ftue_highlight_overlay.h"
#include "services/backend/connection.h"
#include "services/backend/inventory_system.h"
#include "services/backend/nakama_system.h"

namespace Vantor::FTUE {

using CustomMetaData::CustomMetaDataSystem;

void FTUEManager::Describe(TypeBuilder<FTUEManager>&) {}

void FTUEManager::OnDestroy() { Reset(); }

// ---- available lessons ----

bool FTUEManager::SequenceAlreadyCompleted(std::string_view id) {
  // A value above 0 means learnt. If the records do not exist, the lesson counts as not learnt.
  const auto* const records = CustomMetaDataSystem::Instance();
  return records && records->GetInt(id) > 0;
}

void FTUEManager::MarkAsCompleted(const std::string& id) { CustomMetaDataSystem::Instance()->SetInt(id, 1); }

static const std::string& IdOf(const Ref<FTUESequenceData>& lesson) { return lesson->SequenceId; }

void FTUEManager::SetFTUECollection(Ref<FTUECollectionData> collection) {
  CurrentCollection_ = collection;
  // The list is rebuilt from nothing, so a lesson that Forget dropped without a completion record,
  // such as one that failed, is offered again from here on.
  AvailableTriggerList_.clear();
  for (const Ref<FTUESequenceData>& lesson : collection->FTUESequenceList) {
    // The order of the asset is kept, because it decides which of several ready lessons starts
    // first.
    if (!lesson || !lesson->FtueSequenceEnabled || SequenceAlreadyCompleted(lesson->SequenceId)) continue;
    Log("FTUEManager: add triggers for " + lesson->Name());
    AvailableTriggerList_.push_back(lesson);
  }
}

void FTUEManager::TeachAgain(const std::string& id) {
  // The record must be cleared before the collection is set again, or the lesson would be filtered
  // out as learnt.
  CustomMetaDataSystem::Instance()->SetInt(id, 0);
  auto& manager = Services().Resolve<FTUEManager>();
  manager.SetFTUECollection(manager.CurrentCollection_);
}

void FTUEManager::ForceEvaluateFTUESequencePreconditions() {
  if (IsRunning()) return;
  for (const Ref<FTUESequenceData>& lesson : AvailableTriggerList_) {
    // A listed lesson can be recorded as learnt without leaving the list, for instance by
    // MarkSequenceAsCompletedCodeStep, so the record is asked again.
    if (SequenceAlreadyCompleted(lesson->SequenceId)) continue;
    // Empty preconditions count as met. Returning at once starts only one lesson and ends the loop
    // before that lesson can change the list.
    if (lesson->Preconditions.IsEmpty() || lesson->Preconditions.Resolve()) return TriggerFTUE(lesson);
  }
}

static void LogRemoved(std::string_view id) { Log("FTUEManager remove trigger: " + std::string(id)); }

// Tells whether the lesson was still listed, and raises the event only then. The erase comes
// first, so listeners see the list without the lesson; `id` must therefore stay readable after the
// erase.
bool FTUEManager::Forget(std::string_view id) {
  LogRemoved(id);
  const auto lesson = std::ranges::find(AvailableTriggerList_, id, IdOf);
  if (lesson == AvailableTriggerList_.end()) return false;
  AvailableTriggerList_.erase(lesson);
  OnFTUETriggerComplete(std::string(id));
  return true;
}

void FTUEManager::RemoveFTUETriggerFromPendingList(std::string_view id) {
  // This empties the list without raising OnFTUETriggerComplete, and a lesson that is playing goes
  // on.
  if (id == ALL_FTUE_SKIP_ID) {
    LogRemoved(id);
    return AvailableTriggerList_.clear();
  }
  const std::string removed(id);  // a copy, because `id` may belong to the lesson that is removed
  // A lesson that was triggered directly and is not in the list is not stopped here, because
  // Forget returns false for it.
  if (Forget(removed) && removed == ActiveSequenceId()) Reset();
}

// ---- the current lesson ----

void FTUEManager::TriggerFTUE(Ref<FTUESequenceData> sequence) {
  if (!sequence || IsRunning()) return;
  // All state that the routine reads is set before it starts. ResetSequenceOnRunEnd begins with
  // the lesson's own setting, which ToggleEjectOnDeathCodeStep can change during play.
  ActiveSequenceData_ = sequence;
  CompleteOnRunEnd_ = HideEndRun = false;
  ResetSequenceOnRunEnd = sequence->EjectOnplayerDeath;
  IndexInTrigger_ = 0;
  StartRoutine(OngoingFTUECoroutine_, FTUETriggerFlow(sequence));
}

// The player may have learnt the lesson on another device meanwhile. Waits only briefly for the backend.
static Task<> RefreshFromOtherDevices() {
  constexpr double Longest = 1;  // second
  const auto& connection = Services().Resolve<NakamaSystem>().Client().Connection();
  if (!connection.IsShared() || !connection.Online()) co_return;
  const Task<> refresh = Services().Resolve<InventorySystem>().Refresh();
  // A refresh that needs 3 seconds delays the lesson by about 1; the caller then decides by the
  // records as they stand.
  const double end = Time::Real() + Longest;
  co_await Until([&] { return refresh.Done() || Time::Real() >= end; });
}

// If a step fails, only this lesson ends, and all changes of its steps are reverted.
Routine FTUEManager::FTUETriggerFlow(Ref<FTUESequenceData> sequence) {
  // A learnt lesson that is triggered directly skips this check and plays again.
  if (!SequenceAlreadyCompleted(sequence->SequenceId)) {
    co_await RefreshFromOtherDevices();
    if (SequenceAlreadyCompleted(sequence->SequenceId)) {
      Forget(sequence->SequenceId);
      // Reset has to precede the evaluation, which does nothing while a lesson is active.
      Reset();
      co_return ForceEvaluateFTUESequencePreconditions();
    }
  }
  Log("[FTUE] Triggering FTUE Flow " + sequence->Name());
  if (sequence->FlowSteps.empty()) {
    LogWarning("Warning: aborting FTUE Flow due to out of range or null FlowStep state.");
    Forget(sequence->SequenceId);
    co_return Reset();
  }
  try {
    // The conditions of all steps are set up before the first step plays, so an event during step
    // 0 can already count for step 2. Reset tears them down.
    for (const FTUEFlowStep& step : sequence->FlowSteps) step.SetUpConditions();
    while (IndexInTrigger_ < std::ssize(sequence->FlowSteps)) {
      co_await PlayStep(&sequence->FlowSteps[IndexInTrigger_]);
      CompleteStep();
    }
  } catch (const std::exception&) {
    LogException(std::current_exception(), "The lesson " + sequence->Name(), this);
    Forget(sequence->SequenceId);  // it would fail again; it is offered again when the lessons are next loaded
    co_return Reset();
  }
  // The routine ends here but the lesson stays active, which keeps others from starting. TryReset
  // completes it later; until then a stop still reverts its steps.
  if (sequence->OnlyCompleteOnRunEnd && InRun_) {
    CompleteOnRunEnd_ = true;
    co_return;
  }
  Log("[FTUE] FTUE Trigger " + sequence->SequenceId + " is complete.");
  Complete();
}

Routine FTUEManager::ExecuteAll(const FTUEFlowStep::CodeSteps* steps) {
  for (const auto& step : *steps) {
    // Noted before it runs, so that a step which fails or is stopped halfway is put back too.
    done_.push_back(step.get());
    co_await step->Execute();
  }
}

Routine FTUEManager::PlayStep(const FTUEFlowStep* step) {
  constexpr double Patience = 10;  // seconds until a missing target is logged
  for (double warnsAt = Time::Real() + Patience;;) {
    // Skipping is asked before the preconditions, so a step that cannot act yet can still be
    // skipped. Its pre and post steps, its action and its analytics event are then left out, but
    // CompleteStep still follows.
    if (step->CanBeSkippedNow()) {
      co_await ExecuteAll(&step->PostSkipStepList);
      co_return;
    }
    if (!step->CanActNow()) {
      co_await RealSeconds(0.1);
      continue;
    }
    co_await EndOfFrame();
    if (TrySetActiveTarget(*step)) break;
    // The patience counts from the start of the step, including the wait for preconditions: if
    // they hold only after 30 seconds, the first failed search already warns. Infinity then keeps
    // the warning from repeating.
    if (Time::Real() > warnsAt) {
      LogWarning("[FTUE] " + ActiveSequenceData_->Name() + " waits for '" + step->TargetObjectId +
                 "': is it named so?");
      warnsAt = std::numeric_limits<double>::infinity();
    }
    co_await EndOfFrame();
  }
  co_await ExecuteAll(&step->PreStepList);
  // Act runs this step without ExecuteAll, so it is noted here.
  if (step->GenericStep) done_.push_back(step->GenericStep.get());
  co_await step->Act(*this);
  co_await ExecuteAll(&step->PostStepList);

  Analytics::FTUEStep event;
  // CompleteStep has not raised the index yet, so the first step reports 0.
  event.StepOrder = IndexInTrigger_;
  event.SequenceId = ActiveSequenceData_->Name();
  event.CollectionVersion = GetCollectionVersion();
  event.CollectionId = GetCollectionID();
  event.StepName = step->stepName;
  event.LogEvent();
}

// Needs an active lesson with a step still to finish: after the last step the index equals the
// number of steps.
bool FTUEManager::CanSkipStep() const { return ActiveSequenceData_->FlowSteps[IndexInTrigger_].CanBeSkippedNow(); }

void FTUEManager::CompleteStep() {
  OnFTUEStepComplete(ActiveSequenceId(), IndexInTrigger_);
  if (auto* const overlay = FTUEHighlightOverlay::Instance()) overlay->CleanupAndHide();
  ++IndexInTrigger_;
}

void FTUEManager::Complete() {
  done_.clear();  // what the steps have set stays
  LeaveLesson();
}

// Also the last part of Complete, which has emptied the notes by then; called directly, it reverts
// the steps. The id is copied because Reset clears the lesson. Forget comes last, so its listeners
// find the record written and no lesson active, and may start another.
void FTUEManager::LeaveLesson() {
  if (!IsRunning()) return;
  const std::string id = ActiveSequenceId();
  // A lesson that ends during a run leaves the flag as it was; one that ends outside sets it until
  // BeginRun.
  TaughtSinceRun_ |= !InRun_;
  MarkAsCompleted(id);
  Reset();
  Forget(id);
}

void FTUEManager::TryForceExitActiveSequence() {
  if (!IsRunning()) return;
  TaughtSinceRun_ |= !InRun_;
  Reset();
}

void FTUEManager::BeginRun() {
  InRun_ = true;
  TaughtSinceRun_ = false;
}

void FTUEManager::TryReset() {
  if (!IsRunning()) return;
  // Asked first, so a lesson with all steps done counts as learnt even if ResetSequenceOnRunEnd is
  // set. With neither flag the lesson simply continues after the run.
  if (CompleteOnRunEnd_) {
    Complete();
  } else if (ResetSequenceOnRunEnd) {
    Reset();
  }
}

// May be called from inside the lesson's own routine, which then ends at its next co_await.
void FTUEManager::Reset() {
  // The member is emptied before anything is reverted, so IsRunning() is already false then and a
  // nested call finds nothing left to do.
  if (const Ref<FTUESequenceData> sequence = std::exchange(ActiveSequenceData_, nullptr)) {
    for (const FTUEFlowStep& step : sequence->FlowSteps) step.TearDownConditions();
  }
  const std::vector<ICustomCodeStep*> done = std::exchange(done_, {});
  // The last change is reverted first: after steps A and B, B is put back before A.
  for (ICustomCodeStep* const step : std::views::reverse(done)) step->PutBack();
  HideEndRun = CompleteOnRunEnd_ = false;
  ActiveTarget_ = nullptr;
  if (auto* const overlay = FTUEHighlightOverlay::Instance()) {
    overlay->ToggleRaycastBlocker(false);
    overlay->CleanupAndHide();
  }
  OngoingFTUECoroutine_.Stop();
}

// ---- targets ----

void FTUEManager::RegisterConnectionObject(FTUEBaseActionTarget& target) {
  RegisteredTargetObjects_[target.Id()] = &target;
  ForceEvaluateFTUESequencePreconditions();
}

void FTUEManager::UnregisterConnectionObject(const FTUEBaseActionTarget& target) {
  const Ref<FTUEBaseActionTarget>* const known = RegisteredTargetObjects_.Find(target.Id());
  // A newer target may have taken over the id; removing by id alone would drop that one.
  if (known && known->EvenDestroyed() == &target) RegisteredTargetObjects_.Remove(target.Id());
}

FTUEBaseActionTarget* FTUEManager::GetRegisteredActionTarget(const std::string& id) const {
  const Ref<FTUEBaseActionTarget>* const known = RegisteredTargetObjects_.Find(id);
  return known ? known->Get() : nullptr;
}

bool FTUEManager::TrySetActiveTarget(const FTUEFlowStep& step) {
  if (step.TargetObjectId.empty()) return true;
  // A failed search leaves null here, so while a step waits for its target, ActiveTarget() does
  // not return the previous one.
  ActiveTarget_ = GetRegisteredActionTarget(step.TargetObjectId);
  if (ActiveTarget_) Log("FTUE: " + step.TargetObjectId + " - " + ActiveTarget_->Name() + " set as active target");
  return static_cast<bool>(ActiveTarget_);
}

}  // namespace Vantor::FTUE
