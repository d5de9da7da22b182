#pragma once
#include <memory>
#include <span>
#include <vector>

#include "engine/data/data_asset.h"
#include "game/track/experiences/experience.h"
#include "game/track/experiences/track_context.h"

namespace Ostrel::Nembra::RunnerMode {

class BaseExperience;
class BaseExperienceSequenceNode;

// What may break into a sequence.
enum class SequenceInterruption { None = 0, NonChoiceJunction = 1, Transition = 2 };
EnumNames<SequenceInterruption> NamesOf(SequenceInterruption);
constexpr SequenceInterruption operator|(SequenceInterruption a, SequenceInterruption b) {
  return static_cast<SequenceInterruption>(static_cast<int>(a) | static_cast<int>(b));
}

enum class EndOfSequenceBehaviour { UseLastExperience, Loop, EndRun };
EnumNames<EndOfSequenceBehaviour> NamesOf(EndOfSequenceBehaviour);

// Whatever hands out experiences. The questions are part of the play: a node notes where it was first found complete,
// so ask each once for a place.
class IExperienceInstigator {
 public:
  virtual ~IExperienceInstigator() = default;
  virtual std::shared_ptr<IExperience> SelectExperience(const TrackContext& context) = 0;
  virtual bool CheckCanBeInterruptedBy(SequenceInterruption interruption) const = 0;
  virtual bool HasReachedEnd(const TrackContext& context) = 0;
};

// An authored one. It plays one road at a time.
class BaseExperienceInstigator : public DataAsset, public virtual IExperienceInstigator {
 public:
  // Appends those that are not in the list yet.
  virtual void GetAllReferencedExperiences(std::vector<Ref<BaseExperience>>& experiences) const = 0;
};

// Experiences one after the other. Set EndBehaviour, then Initialize, then select one for each place.
class IExperienceSequence : public virtual IExperienceInstigator {
 public:
  virtual const std::string& Name() const = 0;
  virtual const JunctionSettings& Junctions() const = 0;  // while it lasts
  virtual void Initialize() = 0;  // from its beginning
  virtual void Resume(float offset) = 0;  // after a pause of so many metres, which don't count
  virtual bool NeedToUpdateSequence() const = 0;  // its generator has to append before it runs dry

  // After a fork, several ways play it on, each for itself, until the runner has taken one.
  virtual void SetUpTemporaryBranches(std::span<const int> branchIndexes) = 0;
  virtual void RunnerSteppedOnBranch(int index) = 0;

  EndOfSequenceBehaviour EndBehaviour = EndOfSequenceBehaviour::UseLastExperience;
};

class BaseExperienceSequence : public BaseExperienceInstigator, public virtual IExperienceSequence {
 public:
  const std::string& Name() const override { return DataAsset::Name(); }
};

// Makes sequences, and makes them longer while they play.
class BaseExperienceSequenceGenerator : public BaseExperienceInstigator {
 public:
  const std::shared_ptr<IExperienceSequence>& Sequence() const { return sequence_; }  // the latest; null before
  virtual std::shared_ptr<IExperienceSequence> Generate(IRandomNumberGenerator& random, const TrackContext& context,
                                                        EndOfSequenceBehaviour endBehaviour,
                                                        float lengthToGenerate) = 0;
  virtual void UpdateSequence(IRandomNumberGenerator& random, const TrackContext& context) = 0;  // appends one

  std::shared_ptr<IExperience> SelectExperience(const TrackContext& context) override {
    return sequence_->SelectExperience(context);
  }
  bool CheckCanBeInterruptedBy(SequenceInterruption interruption) const override {
    return sequence_->CheckCanBeInterruptedBy(interruption);
  }
  bool HasReachedEnd(const TrackContext& context) override { return sequence_->HasReachedEnd(context); }

 protected:
  std::shared_ptr<IExperienceSequence> sequence_;
};

}  // namespace Ostrel::Nembra::RunnerMode
