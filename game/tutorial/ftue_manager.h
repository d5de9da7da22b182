#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "framework/collections/ordered_map.h"
#include "framework/objects/service_locator.h"
#include "game/ads/i_current_lesson.h"
#include "game/analytics/ftue_named_step.h"
#include "game/tutorial/ftue_sequence_data.h"

namespace Vantor::FTUE {

class FTUEBaseActionTarget;

// Plays the lessons, one at a time. It looks for a lesson whose preconditions hold when a target is enabled, when a run
// begins, and when a screen calls LookForLesson(). A learnt lesson is never offered again.
class FTUEManager final : public Component, public Ads::ICurrentLesson, public IOfferedLessons {
 public:
  static constexpr std::string_view ALL_FTUE_SKIP_ID = "SKIP_ALL";

  static void Describe(TypeBuilder<FTUEManager>& type);
  // Null before InitializeFTUEManagerBootStep has created the manager.
  static FTUEManager* Find() { return ServiceLocator::Find<FTUEManager>(); }
  static void LookForLesson() {
    if (FTUEManager* const manager = Find()) manager->ForceEvaluateFTUESequencePreconditions();
  }

  void SetFTUECollection(Ref<FTUECollectionData> collection);  // the current lesson continues
  int GetCollectionVersion() const override { return CurrentCollection_ ? CurrentCollection_->collectionVersion : -1; }
  std::string GetCollectionID() const override { return CurrentCollection_ ? CurrentCollection_->CollectionId : ""; }
  bool HasAvailableTriggers() const override { return !AvailableTriggerList_.empty(); }
  static bool SequenceAlreadyCompleted(std::string_view id);
  static void MarkAsCompleted(const std::string& id);
  static void TeachAgain(const std::string& id);  // offers the lesson again

  void ForceEvaluateFTUESequencePreconditions();  // does nothing while a lesson is active
  // Ignores preconditions; does nothing while another lesson is active.
  void TriggerFTUE(Ref<FTUESequenceData> sequence);
  bool IsRunning() const { return static_cast<bool>(ActiveSequenceData_); }
  std::string ActiveSequenceId() const { return ActiveSequenceData_ ? ActiveSequenceData_->SequenceId : ""; }
  std::string CurrentLesson() const override { return ActiveSequenceId(); }
  bool CanSkipStep() const;  // the current step's skip condition holds; for steps that wait long, while they do
  void TryForceExitActiveSequence();  // stops the lesson; it may start again later
  void LeaveLesson();  // stops the lesson for good, because the player declined it
  // Until the collection is set again. ALL_FTUE_SKIP_ID removes all lessons.
  void RemoveFTUETriggerFromPendingList(std::string_view id);

  // ---- targets of lessons ----
  void RegisterConnectionObject(FTUEBaseActionTarget& target);  // replaces an earlier target with the same id
  void UnregisterConnectionObject(const FTUEBaseActionTarget& target);
  // Null if no enabled target has this id.
  FTUEBaseActionTarget* GetRegisteredActionTarget(const std::string& id) const;
  FTUEBaseActionTarget* ActiveTarget() const { return ActiveTarget_.Get(); }

  // ---- the run ----
  void BeginRun();
  void EndRun() { InRun_ = false; }
  bool InRun() const { return InRun_; }
  bool ResetSequenceOnRunEnd = false;
  bool HideEndRun = false;  // true hides the buttons that end the run
  void TryReset();  // called when the player leaves the finished run
  // False after a lesson until the next run, so that only one thing is taught between two runs.
  bool HasRunSinceLesson() const { return !TaughtSinceRun_; }

  Event<const std::string&> OnFTUETriggerComplete;  // called with the id of a lesson that is no longer offered
  Event<const std::string&, int> OnFTUEStepComplete;  // called with the lesson's id and the step's index

  void OnDestroy() override;

 private:
  Routine FTUETriggerFlow(Ref<FTUESequenceData> sequence);
  Routine PlayStep(const FTUEFlowStep* step);
  Routine ExecuteAll(const FTUEFlowStep::CodeSteps* steps);
  void CompleteStep();
  void Complete();
  bool Forget(std::string_view id);
  bool TrySetActiveTarget(const FTUEFlowStep& step);
  void Reset();

  std::vector<Ref<FTUESequenceData>> AvailableTriggerList_;  // lessons that can still be offered
  Ref<FTUECollectionData> CurrentCollection_;
  OrderedMap<std::string, Ref<FTUEBaseActionTarget>> RegisteredTargetObjects_;
  Ref<FTUESequenceData> ActiveSequenceData_;
  int IndexInTrigger_ = 0;
  std::vector<ICustomCodeStep*> done_;  // code steps of this lesson, to be put back if it is stopped
  bool InRun_ = false;
  bool TaughtSinceRun_ = false;  // true if a lesson has ended or was left outside of runs since the last run
  bool CompleteOnRunEnd_ = false;  // true if all steps are done, but the lesson counts only when the run ends
  Ref<FTUEBaseActionTarget> ActiveTarget_;
  RoutineHandle OngoingFTUECoroutine_;
};

}  // namespace Vantor::FTUE
