#pragma once
#include <memory>
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/routines/routine.h"
#include "game/names.h"
#include "game/track/planning/condition_expression.h"

namespace Vantor::FTUE {

class FTUEManager;

// A step of a lesson that runs code. The object is shared by all plays of the lesson and may be destroyed before the
// routine ends, so Execute passes values to its routine, never `this`.
class ICustomCodeStep : public engine::Part {
 public:
  virtual Routine Execute() = 0;
  virtual void PutBack() {}  // reverts the step's changes when the lesson is stopped before its end
};

// A code step without waiting.
class QuickCodeStep : public ICustomCodeStep {
 public:
  Routine Execute() final;

 protected:
  virtual void Do() = 0;
};

// Waits for an action of the player. It can be stopped at any moment, and then reverts its changes.
class IFTUERoutine : public engine::Part {
 public:
  virtual Routine Monitor(FTUEManager& manager) = 0;
};

enum class FTUEFlowStepType { None, UITarget, RunAction, GenericStep };
EnumNames<FTUEFlowStepType> NamesOf(FTUEFlowStepType);

struct FTUEFlowStep {
  static void Describe(TypeBuilder<FTUEFlowStep>& type);

  bool CanActNow() const;  // whether its preconditions hold, or there are none
  bool CanBeSkippedNow() const;
  Routine Act(FTUEManager& manager) const;
  void SetUpConditions() const;  // conditions that listen for events start listening
  void TearDownConditions() const;

  std::string stepName;  // name in reports to analytics
  CSharpBooleanExpression Preconditions, SkipConditions;
  bool CanBeSkipped = false;
  using CodeSteps = std::vector<std::unique_ptr<ICustomCodeStep>>;
  CodeSteps PostSkipStepList, PreStepList, PostStepList;
  FTUEFlowStepType StepType = FTUEFlowStepType::None;
  std::string TargetObjectId;  // id of the target; empty: that of the previous step
  std::unique_ptr<IFTUERoutine> UIInteractionRoutine, RunnerModeRoutine;  // used by the step types of the same names
  std::unique_ptr<ICustomCodeStep> GenericStep;
};

// A lesson. Learnt lessons are stored by id in the player's account.
class FTUESequenceData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<FTUESequenceData>& type);
  void CheckContent(const engine::Reader& reader) const;

  std::string SequenceId;
  bool FtueSequenceEnabled = true;
  bool EjectOnplayerDeath = false;  // the end of the run stops the lesson; it starts again another time
  bool OnlyCompleteOnRunEnd = false;  // counts as learnt only when the run ends; until then no other lesson starts
  // Must hold for the lesson to start; conditions that listen for events never hold here.
  CSharpBooleanExpression Preconditions;
  std::vector<FTUEFlowStep> FlowSteps;
};

class FTUECollectionData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<FTUECollectionData>& type);

  std::string CollectionId;
  int collectionVersion = 1;
  std::vector<Ref<FTUESequenceData>> FTUESequenceList;  // if the preconditions of several hold, the first starts
};

}  // namespace Vantor::FTUE
