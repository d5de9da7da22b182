/*
 * Describes the fields of lessons, steps and collections, and gives a step its behaviour. The
 * StepType selects which action object Act starts, and one check of that choice serves both
 * CheckContent, which complains about the data, and Act, which refuses to play it. Preconditions
 * and skip conditions are set up and torn down as a pair around a lesson and queried in between.
 */
#include "game/tutorial/ftue_sequence_data.h"

#include "engine/errors/errors.h"

namespace Vantor::FTUE {

// A routine without any wait, for functions that must return one but are not coroutines
// themselves.
static Routine Nothing() { co_return; }
Routine QuickCodeStep::Execute() {
  // The work is done inside the call itself, before the caller awaits the result, so the returned
  // routine needs nothing from this object.
  Do();
  return Nothing();
}

EnumNames<FTUEFlowStepType> NamesOf(FTUEFlowStepType) {
  using enum FTUEFlowStepType;
  static constexpr std::pair<std::string_view, FTUEFlowStepType> names[] = {
      {"None", None}, {"UITarget", UITarget}, {"RunAction", RunAction}, {"GenericStep", GenericStep}};
  return names;
}

void FTUEFlowStep::Describe(TypeBuilder<FTUEFlowStep>& type) {
  type.Field("stepName", &FTUEFlowStep::stepName)
      .Field("Preconditions", &FTUEFlowStep::Preconditions)
      .Field("CanBeSkipped", &FTUEFlowStep::CanBeSkipped)
      .Field("SkipConditions", &FTUEFlowStep::SkipConditions)
      .Field("PostSkipStepList", &FTUEFlowStep::PostSkipStepList)
      .Field("PreStepList", &FTUEFlowStep::PreStepList)
      .Field("PostStepList", &FTUEFlowStep::PostStepList)
      .Field("StepType", &FTUEFlowStep::StepType)
      .Field("TargetObjectId", &FTUEFlowStep::TargetObjectId)
      .Field("UIInteractionRoutine", &FTUEFlowStep::UIInteractionRoutine)
      .Field("RunnerModeRoutine", &FTUEFlowStep::RunnerModeRoutine)
      .Field("GenericStep", &FTUEFlowStep::GenericStep);
}

void FTUESequenceData::Describe(TypeBuilder<FTUESequenceData>& type) {
  type.Field("SequenceId", &FTUESequenceData::SequenceId)
      .Field("FtueSequenceEnabled", &FTUESequenceData::FtueSequenceEnabled)
      .Field("EjectOnplayerDeath", &FTUESequenceData::EjectOnplayerDeath)
      .Field("OnlyCompleteOnRunEnd", &FTUESequenceData::OnlyCompleteOnRunEnd)
      .Field("Preconditions", &FTUESequenceData::Preconditions)
      .Field("FlowSteps", &FTUESequenceData::FlowSteps);
}

void FTUECollectionData::Describe(TypeBuilder<FTUECollectionData>& type) {
  type.Field("CollectionId", &FTUECollectionData::CollectionId)
      .Field("collectionVersion", &FTUECollectionData::collectionVersion)
      .Field("FTUESequenceList", &FTUECollectionData::FTUESequenceList);
}

// Looks only at the pointer that belongs to the StepType; other actions that are set do not
// matter. A value outside the enum counts as lacking its action.
static bool HasItsAction(const FTUEFlowStep& step) {
  switch (step.StepType) {
    case FTUEFlowStepType::None: return true;
    case FTUEFlowStepType::UITarget: return step.UIInteractionRoutine != nullptr;
    case FTUEFlowStepType::RunAction: return step.RunnerModeRoutine != nullptr;
    case FTUEFlowStepType::GenericStep: return step.GenericStep != nullptr;
  }
  return false;
}

void FTUESequenceData::CheckContent(const engine::Reader& reader) const {
  if (SequenceId.empty()) reader.Complain("The lesson has no SequenceId");
  // The loop goes on after a complaint, so one check names each faulty step.
  for (const FTUEFlowStep& step : FlowSteps) {
    if (!HasItsAction(step)) reader.Complain("The step \"" + step.stepName + "\" lacks the action of its StepType");
  }
}

bool FTUEFlowStep::CanActNow() const { return Preconditions.IsEmpty() || Preconditions.Resolve(); }
bool FTUEFlowStep::CanBeSkippedNow() const {
  // Empty skip conditions mean that the step is not skipped, even with CanBeSkipped set, whereas
  // empty preconditions let it act.
  return CanBeSkipped && !SkipConditions.IsEmpty() && SkipConditions.Resolve();
}

Routine FTUEFlowStep::Act(FTUEManager& manager) const {
  // Act is not a coroutine, so this throws during the call. FTUETriggerFlow catches it, drops the
  // lesson from the list and resets.
  if (!HasItsAction(*this)) throw InvalidOperation("The step \"" + stepName + "\" has no action");
  switch (StepType) {
    case FTUEFlowStepType::None: break;
    case FTUEFlowStepType::UITarget: return UIInteractionRoutine->Monitor(manager);
    case FTUEFlowStepType::RunAction: return RunnerModeRoutine->Monitor(manager);
    case FTUEFlowStepType::GenericStep: return GenericStep->Execute();
  }
  return Nothing();
}

void FTUEFlowStep::SetUpConditions() const {
  Preconditions.SetupExpression();
  // Both functions test the same flag, so CanBeSkipped must not change while a lesson plays, or
  // setup and teardown would no longer match.
  if (CanBeSkipped) SkipConditions.SetupExpression();
}
void FTUEFlowStep::TearDownConditions() const {
  Preconditions.TearDownExpression();
  if (CanBeSkipped) SkipConditions.TearDownExpression();
}

}  // namespace Vantor::FTUE
