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

// Something that a lesson does besides its steps' actions. All who play the lesson share it, and it may be gone before
// the routine has ended: that takes values.
class ICustomCodeStep : public engine::Part {
 public:
  virtual Routine Execute() = 0;
  virtual void PutBack() {}  // what it has changed, once its lesson is over, however that came about
};

// One that is done at once.
class QuickCodeStep : public ICustomCodeStep {
 public:
  Routine Execute() final;

 protected:
  virtual void Do() = 0;
};

// Waits for what the player has to do. It may be stopped at any moment, and then leaves everything as it was.
class IFTUERoutine : public engine::Part {
 public:
  virtual Routine Monitor(FTUEManager& manager) = 0;
};

enum class FTUEFlowStepType { None, UITarget, RunAction, GenericStep };
EnumNames<FTUEFlowStepType> NamesOf(FTUEFlowStepType);

struct FTUEFlowStep {
  static void Describe(TypeBuilder<FTUEFlowStep>& type);

  bool CanActNow() const;  // its preconditions hold, or there are none
  bool CanBeSkippedNow() const;
  Routine Act(FTUEManager& manager) const;
  void SetUpConditions() const;  // those that listen begin to
  void TearDownConditions() const;

  std::string stepName;  // as it is reported
  CSharpBooleanExpression Preconditions, SkipConditions;
  bool CanBeSkipped = false;
  using CodeSteps = std::vector<std::unique_ptr<ICustomCodeStep>>;
  CodeSteps PostSkipStepList, PreStepList, PostStepList;
  FTUEFlowStepType StepType = FTUEFlowStepType::None;
  std::string TargetObjectId;  // what it points at; empty: the same as the step before
  std::unique_ptr<IFTUERoutine> UIInteractionRoutine, RunnerModeRoutine;  // of the types of that name
  std::unique_ptr<ICustomCodeStep> GenericStep;
};

// A lesson. That it is learnt is kept under its id, with the player's account.
class FTUESequenceData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<FTUESequenceData>& type);
  void CheckContent(const engine::Reader& reader) const;

  std::string SequenceId;
  bool FtueSequenceEnabled = true;
  bool EjectOnplayerDeath = false;  // with the end of its run it ends, too, and comes again another time
  bool OnlyCompleteOnRunEnd = false;  // learnt only once its run has ended; until then no other begins
  CSharpBooleanExpression Preconditions;  // of beginning it; those that listen never hold here
  std::string KnownBy;  // game event: whoever causes it need not be taught this; empty for none
  bool CannotWait = false;  // the road asks for it now: another lesson that is under way comes again later
  std::vector<FTUEFlowStep> FlowSteps;
};

class FTUECollectionData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<FTUECollectionData>& type);

  std::string CollectionId;
  int collectionVersion = 1;
  std::vector<Ref<FTUESequenceData>> FTUESequenceList;  // of several whose time has come, the first begins
};

}  // namespace Vantor::FTUE
