#include "game/tutorial/ftue_manager.h"

#include <algorithm>
#include <limits>
#include <ranges>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "framework/events/game_event_system.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/analytics/start_events.h"
#include "game/game_events.h"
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
  const auto* const records = CustomMetaDataSystem::Instance();
  return records && records->GetInt(id) > 0;
}

void FTUEManager::MarkAsCompleted(const std::string& id) {
  if (auto* const records = CustomMetaDataSystem::Instance()) records->SetInt(id, 1);
}

static const std::string& IdOf(const Ref<FTUESequenceData>& lesson) { return lesson->SequenceId; }

void FTUEManager::SetFTUECollection(Ref<FTUECollectionData> collection) {
  CurrentCollection_ = collection;
  AvailableTriggerList_.clear();
  if (!collection) return;
  for (const Ref<FTUESequenceData>& lesson : collection->FTUESequenceList) {
    if (!lesson || !lesson->FtueSequenceEnabled || SequenceAlreadyCompleted(lesson->SequenceId)) continue;
    Log("FTUEManager: add triggers for " + lesson->Name());
    AvailableTriggerList_.push_back(lesson);
    if (lesson->KnownBy.empty()) continue;
    GameEventSystem::ListenFor(GameEventSystem::GetEventId(lesson->KnownBy), [this, lesson](const IGameEventData*) {
      OnKnown(lesson->SequenceId);
    }).SetOwner(this);
  }
}

void FTUEManager::TeachAgain(const std::string& id) {
  if (auto* const records = CustomMetaDataSystem::Instance()) records->SetInt(id, 0);
  FTUEManager* const manager = Find();
  if (!manager || !manager->CurrentCollection_) return;
  auto& available = manager->AvailableTriggerList_;
  if (std::ranges::count(available, id, IdOf)) return;
  const auto& all = manager->CurrentCollection_->FTUESequenceList;
  const auto lesson = std::ranges::find_if(all, [&](const auto& one) { return one && IdOf(one) == id; });
  if (lesson != all.end()) available.insert(available.begin(), *lesson);
}

void FTUEManager::ForceEvaluateFTUESequencePreconditions() {
  if (CompleteOnRunEnd_) return;  // the current lesson first waits for the end of the run
  for (const Ref<FTUESequenceData>& lesson : AvailableTriggerList_) {
    if (lesson == ActiveSequenceData_) return;
    if (IsRunning() && !lesson->CannotWait) continue;
    if (SequenceAlreadyCompleted(lesson->SequenceId)) continue;
    if (!lesson->Preconditions.IsEmpty() && !lesson->Preconditions.Resolve()) continue;
    const Ref<FTUESequenceData> next = lesson;  // a copy, because completing a lesson erases it from this list
    TryForceExitActiveSequence();
    return TriggerFTUE(next);
  }
}

static void LogRemoved(std::string_view id) { Log("FTUEManager remove trigger: " + std::string(id)); }

bool FTUEManager::Forget(std::string_view id) {
  LogRemoved(id);
  const auto lesson = std::ranges::find(AvailableTriggerList_, id, IdOf);
  if (lesson == AvailableTriggerList_.end()) return false;
  AvailableTriggerList_.erase(lesson);
  OnFTUETriggerComplete(std::string(id));
  return true;
}

void FTUEManager::RemoveFTUETriggerFromPendingList(std::string_view id) {
  if (id == ALL_FTUE_SKIP_ID) {
    LogRemoved(id);
    return AvailableTriggerList_.clear();
  }
  const std::string removed(id);  // a copy, because `id` may belong to the lesson that is removed
  if (Forget(removed) && removed == ActiveSequenceId()) Reset();
}

void FTUEManager::OnKnown(const std::string& id) {
  if (ActiveSequenceId() == id) return Complete();
  if (SequenceAlreadyCompleted(id)) return;
  MarkAsCompleted(id);
  Forget(id);
}

// ---- the current lesson ----

void FTUEManager::TriggerFTUE(Ref<FTUESequenceData> sequence) {
  if (!sequence || IsRunning()) return;
  ActiveSequenceData_ = sequence;
  CompleteOnRunEnd_ = HideEndRun = false;
  ResetSequenceOnRunEnd = sequence->EjectOnplayerDeath;
  IndexInTrigger_ = 0;
  StartRoutine(OngoingFTUECoroutine_, FTUETriggerFlow(sequence));
}

// The player may have learnt the lesson on another device meanwhile. Waits only briefly for the backend.
static Task<> RefreshFromOtherDevices() {
  constexpr double Longest = 1;  // second
  auto* const server = ServiceLocator::Find<NakamaSystem>();
  if (!server || !server->Client().Connection().IsShared() || !server->Client().Connection().Online()) co_return;
  const Task<> refresh = Services().Resolve<InventorySystem>().Refresh();
  const double end = Time::Real() + Longest;
  co_await Until([&] { return refresh.Done() || Time::Real() >= end; });
}

// If a step fails, only this lesson ends, and all changes of its steps are reverted.
Routine FTUEManager::FTUETriggerFlow(Ref<FTUESequenceData> sequence) {
  if (!SequenceAlreadyCompleted(sequence->SequenceId)) {
    co_await RefreshFromOtherDevices();
    if (SequenceAlreadyCompleted(sequence->SequenceId)) {
      Forget(sequence->SequenceId);
      Reset();
      co_return ForceEvaluateFTUESequencePreconditions();
    }
  }
  Log("[FTUE] Triggering FTUE Flow " + sequence->Name());
  bool hasFailed = sequence->FlowSteps.empty();
  if (hasFailed) LogWarning("Warning: aborting FTUE Flow due to out of range or null FlowStep state.");
  try {
    for (const FTUEFlowStep& step : sequence->FlowSteps) step.SetUpConditions();
    while (IndexInTrigger_ < std::ssize(sequence->FlowSteps)) {
      co_await PlayStep(&sequence->FlowSteps[IndexInTrigger_]);
      CompleteStep();
    }
  } catch (const std::exception&) {
    LogException(std::current_exception(), "The lesson " + sequence->Name(), this);
    hasFailed = true;
  }
  if (hasFailed) {
    Forget(sequence->SequenceId);  // it would fail again; it is offered again after the next start of the game
    co_return Reset();
  }
  if (sequence->OnlyCompleteOnRunEnd && InRun_) {
    CompleteOnRunEnd_ = true;
    co_return;
  }
  Log("[FTUE] FTUE Trigger " + sequence->SequenceId + " is complete.");
  Complete();
}

Routine FTUEManager::ExecuteAll(const FTUEFlowStep::CodeSteps* steps) {
  for (const auto& step : *steps) {
    if (!step) continue;
    done_.push_back(step.get());
    co_await step->Execute();
  }
}

Routine FTUEManager::PlayStep(const FTUEFlowStep* step) {
  constexpr double Patience = 10;  // seconds until a missing target is logged
  for (double warnsAt = Time::Real() + Patience;;) {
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
    if (Time::Real() > warnsAt) {
      LogWarning("[FTUE] " + ActiveSequenceData_->Name() + " waits for '" + step->TargetObjectId +
                 "': is it named so?");
      warnsAt = std::numeric_limits<double>::infinity();
    }
    co_await EndOfFrame();
  }
  co_await ExecuteAll(&step->PreStepList);
  if (step->GenericStep) done_.push_back(step->GenericStep.get());
  co_await step->Act(*this);
  co_await ExecuteAll(&step->PostStepList);

  Analytics::FTUEStep event;
  event.StepOrder = IndexInTrigger_;
  event.SequenceId = ActiveSequenceData_->Name();
  event.CollectionVersion = GetCollectionVersion();
  event.CollectionId = GetCollectionID();
  event.StepName = step->stepName;
  event.LogEvent();
}

bool FTUEManager::CanSkipStep() const {
  return ActiveSequenceData_ && IndexInTrigger_ < std::ssize(ActiveSequenceData_->FlowSteps) &&
         ActiveSequenceData_->FlowSteps[IndexInTrigger_].CanBeSkippedNow();
}

void FTUEManager::CompleteStep() {
  OnFTUEStepComplete(ActiveSequenceId(), IndexInTrigger_);
  if (auto* const overlay = FTUEHighlightOverlay::Instance()) overlay->CleanupAndHide();
  ++IndexInTrigger_;
}

void FTUEManager::Complete() {
  const std::string id = ActiveSequenceId();
  TaughtSinceRun_ |= !InRun_;
  MarkAsCompleted(id);
  Reset();
  Forget(id);
}

void FTUEManager::TryForceExitActiveSequence() {
  if (IsRunning()) Reset();
}

void FTUEManager::PostponeLesson() {
  const auto lesson = std::ranges::find(AvailableTriggerList_, ActiveSequenceData_);
  if (lesson != AvailableTriggerList_.end()) std::rotate(lesson, lesson + 1, AvailableTriggerList_.end());
  TryForceExitActiveSequence();
}

void FTUEManager::LeaveLesson() {
  if (IsRunning()) Complete();
}

void FTUEManager::BeginRun() {
  InRun_ = true;
  TaughtSinceRun_ = false;
  GameEventSystem::ListenFor(GameEvents::EverySecond, this, &FTUEManager::OnSecondOfRun);
}

void FTUEManager::EndRun() {
  if (std::exchange(InRun_, false)) GameEventSystem::StopListening(GameEvents::EverySecond, this);
  if (IsRunning() && ResetSequenceOnRunEnd && !CompleteOnRunEnd_) Reset();
}

void FTUEManager::TryReset() {
  if (!IsRunning()) return;
  if (CompleteOnRunEnd_) {
    Complete();
  } else if (ResetSequenceOnRunEnd) {
    Reset();
  }
}

// May be called from inside the lesson's own routine, which then ends at its next co_await.
void FTUEManager::Reset() {
  if (const Ref<FTUESequenceData> sequence = std::exchange(ActiveSequenceData_, nullptr)) {
    for (const FTUEFlowStep& step : sequence->FlowSteps) step.TearDownConditions();
  }
  const std::vector<ICustomCodeStep*> done = std::exchange(done_, {});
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
  if (known && known->EvenDestroyed() == &target) RegisteredTargetObjects_.Remove(target.Id());
}

FTUEBaseActionTarget* FTUEManager::GetRegisteredActionTarget(const std::string& id) const {
  const Ref<FTUEBaseActionTarget>* const known = RegisteredTargetObjects_.Find(id);
  return known ? known->Get() : nullptr;
}

void FTUEManager::OnPressed(const std::string& target) {
  OnTargetPressed(target);
  if (auto* const overlay = FTUEHighlightOverlay::Instance()) overlay->OnTargetPressed(target);
  const std::vector<Ref<FTUESequenceData>> lessons = AvailableTriggerList_;
  for (const Ref<FTUESequenceData>& lesson : lessons) {
    if (lesson == ActiveSequenceData_ || lesson->FlowSteps.empty()) continue;
    const FTUEFlowStep& last = lesson->FlowSteps.back();
    if (last.StepType != FTUEFlowStepType::UITarget || last.TargetObjectId != target) continue;
    OnKnown(lesson->SequenceId);
  }
}

bool FTUEManager::TrySetActiveTarget(const FTUEFlowStep& step) {
  if (step.TargetObjectId.empty()) return true;
  ActiveTarget_ = GetRegisteredActionTarget(step.TargetObjectId);
  if (ActiveTarget_) Log("FTUE: " + step.TargetObjectId + " - " + ActiveTarget_->Name() + " set as active target");
  return static_cast<bool>(ActiveTarget_);
}

}  // namespace Vantor::FTUE
