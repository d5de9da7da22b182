#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "framework/collections/ordered_map.h"
#include "framework/events/game_event_data.h"
#include "framework/objects/service_locator.h"
#include "game/ads/applovin_initializer.h"
#include "game/analytics/ftue_named_step.h"
#include "game/tutorial/ftue_sequence_data.h"

namespace Vantor::FTUE {

class FTUEBaseActionTarget;

// Plays the lessons, one at a time. In a run it looks each second whether the time of one has come; elsewhere whoever
// changes what a lesson may wait for calls LookForLesson(). A lesson that was learnt is never offered again.
class FTUEManager final : public Component, public Ads::ICurrentLesson, public IOfferedLessons {
 public:
  static constexpr std::string_view ALL_FTUE_SKIP_ID = "SKIP_ALL";

  static void Describe(TypeBuilder<FTUEManager>& type);
  static FTUEManager* Find() { return ServiceLocator::Find<FTUEManager>(); }  // null while nobody teaches
  static void LookForLesson() {
    if (FTUEManager* const manager = Find()) manager->ForceEvaluateFTUESequencePreconditions();
  }

  void SetFTUECollection(Ref<FTUECollectionData> collection);  // the lesson that is under way goes on
  int GetCollectionVersion() const override { return CurrentCollection_ ? CurrentCollection_->collectionVersion : -1; }
  std::string GetCollectionID() const override { return CurrentCollection_ ? CurrentCollection_->CollectionId : ""; }
  bool HasAvailableTriggers() const override { return !AvailableTriggerList_.empty(); }
  static bool SequenceAlreadyCompleted(std::string_view id);
  static void MarkAsCompleted(const std::string& id);
  static void TeachAgain(const std::string& id);  // before all other lessons

  void ForceEvaluateFTUESequencePreconditions();
  void TriggerFTUE(Ref<FTUESequenceData> sequence);  // whatever its conditions say; nothing while another is under way
  bool IsRunning() const { return static_cast<bool>(ActiveSequenceData_); }
  std::string ActiveSequenceId() const { return ActiveSequenceData_ ? ActiveSequenceData_->SequenceId : ""; }
  std::string CurrentLesson() const override { return ActiveSequenceId(); }
  bool CanSkipStep() const;  // the current one has become needless; for routines that wait long
  void TryForceExitActiveSequence();  // it may come again
  void LeaveLesson();  // the player does not want it: it never comes again
  void RemoveFTUETriggerFromPendingList(std::string_view id);  // not in this game any more; or ALL_FTUE_SKIP_ID

  // ---- what a lesson points at ----
  void RegisterConnectionObject(FTUEBaseActionTarget& target);  // in place of an earlier one with its id
  void UnregisterConnectionObject(const FTUEBaseActionTarget& target);
  FTUEBaseActionTarget* GetRegisteredActionTarget(const std::string& id) const;  // null for none
  FTUEBaseActionTarget* ActiveTarget() const { return ActiveTarget_.Get(); }
  void OnPressed(const std::string& target);  // by himself: he need not be taught what ends with it
  Event<const std::string&> OnTargetPressed;  // its id

  // ---- the run ----
  void BeginRun();
  void EndRun();  // what can be learnt only in it ends, too
  bool InRun() const { return InRun_; }
  bool ResetSequenceOnRunEnd = false;
  bool HideEndRun = false;  // nobody may leave the run now
  void TryReset();  // the player leaves the finished run
  bool HasRunSinceLesson() const { return !TaughtSinceRun_; }  // so that he is taught one thing at a time

  Event<const std::string&> OnFTUETriggerComplete;  // id of a lesson that is not offered any more
  Event<const std::string&, int> OnFTUEStepComplete;  // lesson, place of the step in it

  void OnDestroy() override;

 private:
  Routine FTUETriggerFlow(Ref<FTUESequenceData> sequence);
  Routine PlayStep(const FTUEFlowStep* step);
  Routine ExecuteAll(const FTUEFlowStep::CodeSteps* steps);
  void CompleteStep();
  void OnSecondOfRun(const IGameEventData*) { ForceEvaluateFTUESequencePreconditions(); }
  void Complete();
  bool Forget(std::string_view id);
  void OnKnown(const FTUESequenceData& lesson);
  bool TrySetActiveTarget(const FTUEFlowStep& step);
  void Reset();

  std::vector<Ref<FTUESequenceData>> AvailableTriggerList_;  // in the collection's order
  Ref<FTUECollectionData> CurrentCollection_;
  OrderedMap<std::string, Ref<FTUEBaseActionTarget>> RegisteredTargetObjects_;
  Ref<FTUESequenceData> ActiveSequenceData_;
  int IndexInTrigger_ = 0;
  std::vector<ICustomCodeStep*> done_;  // in its course
  bool InRun_ = false;
  bool TaughtSinceRun_ = false;  // outside of runs
  bool CompleteOnRunEnd_ = false;  // all its steps are done, its run is not
  Ref<FTUEBaseActionTarget> ActiveTarget_;
  RoutineHandle OngoingFTUECoroutine_;
};

}  // namespace Vantor::FTUE
