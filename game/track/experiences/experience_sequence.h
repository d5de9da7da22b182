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
class ExperienceSequenceNodeLayout;

// Events that may interrupt a sequence, as flags.
enum class SequenceInterruption { None = 0, NonChoiceJunction = 1, Transition = 2 };
EnumNames<SequenceInterruption> NamesOf(SequenceInterruption);
void AreFlags(SequenceInterruption);

enum class EndOfSequenceBehaviour { UseLastExperience, Loop, EndRun };
EnumNames<EndOfSequenceBehaviour> NamesOf(EndOfSequenceBehaviour);

// Supplies the experience for each place of the road. Call SelectExperience and HasReachedEnd once for a place: a node
// notes the distance at which it was first asked, and its length counts from there.
class IExperienceInstigator {
 public:
  virtual ~IExperienceInstigator() = default;
  virtual std::shared_ptr<IExperience> SelectExperience(const TrackContext& context) = 0;
  // New nodes for all its experiences. The length is ignored; generators throw NotImplemented.
  virtual ExperienceSequenceNodeLayout GetExperienceSequenceNodeLayout(float length) const = 0;
  virtual bool CheckCanBeInterruptedBy(SequenceInterruption interruption) const = 0;
  virtual bool HasReachedEnd(const TrackContext& context) = 0;
};

// An instigator from a data file. It serves one road at a time.
class BaseExperienceInstigator : public DataAsset, public virtual IExperienceInstigator {
 public:
  // Appends only experiences that the list lacks.
  virtual void GetAllReferencedExperiences(std::vector<Ref<BaseExperience>>& experiences) const = 0;
};

// Plays experiences one after the other. Set EndBehaviour, call Initialize, then SelectExperience for each place.
class IExperienceSequence : public virtual IExperienceInstigator {
 public:
  virtual const std::string& Name() const = 0;
  virtual const JunctionSettings& Junctions() const = 0;  // settings for junctions while the sequence plays
  virtual SequenceInterruption CanBeInterruptedBy() const = 0;
  // Appends tags for the signs of a place. No sequence has any.
  virtual void SelectTransitionSignPostTags(float /*distanceFromStart*/, std::vector<Ref<Tag>>& /*tags*/,
                                            int /*branchIndex*/) const {}
  virtual void Initialize() = 0;  // starts from the beginning
  // Continues after a pause of `offset` metres, which don't count for its lengths.
  virtual void Resume(float offset) = 0;
  virtual bool NeedToUpdateSequence() const = 0;  // whether its generator must append an experience
  virtual const BaseExperienceSequenceNode* ReadOnlyCurrentNode() const = 0;  // null before Initialize

  // Ways out of a fork play the sequence on independently until the runner takes one of them.
  virtual void SetUpTemporaryBranches(std::span<const int> branchIndexes) = 0;
  virtual void RunnerSteppedOnBranch(int index) = 0;

  EndOfSequenceBehaviour EndBehaviour = EndOfSequenceBehaviour::UseLastExperience;
};

class BaseExperienceSequence : public BaseExperienceInstigator, public virtual IExperienceSequence {
 public:
  const std::string& Name() const override { return DataAsset::Name(); }
};

class IExperienceSequenceGeneratorConfiguration {
 public:
  virtual ~IExperienceSequenceGeneratorConfiguration() = default;
  // The experiences that it draws, then those that always come first. One can be in the list several times.
  virtual std::vector<Ref<BaseExperience>> GetAllExperiences() const = 0;
};

// Generates sequences and appends to them while they play.
class BaseExperienceSequenceGenerator : public BaseExperienceInstigator,
                                        public IExperienceSequenceGeneratorConfiguration {
 public:
  // The latest sequence; null before Generate.
  const std::shared_ptr<IExperienceSequence>& Sequence() const { return sequence_; }
  virtual std::shared_ptr<IExperienceSequence> Generate(IRandomNumberGenerator& random, const TrackContext& context,
                                                        EndOfSequenceBehaviour endBehaviour,
                                                        float lengthToGenerate) = 0;
  // Appends one experience.
  virtual void UpdateSequence(IRandomNumberGenerator& random, const TrackContext& context) = 0;

  std::shared_ptr<IExperience> SelectExperience(const TrackContext& context) override {
    return sequence_->SelectExperience(context);
  }
  ExperienceSequenceNodeLayout GetExperienceSequenceNodeLayout(float length) const override;
  bool CheckCanBeInterruptedBy(SequenceInterruption interruption) const override {
    return !sequence_ || sequence_->CheckCanBeInterruptedBy(interruption);
  }
  bool HasReachedEnd(const TrackContext& context) override { return sequence_->HasReachedEnd(context); }

 protected:
  std::shared_ptr<IExperienceSequence> sequence_;
};

struct ExperienceSequenceGeneratorFactory {
  // Returns the configuration itself. Throws OutOfRange if it is no generator.
  static BaseExperienceSequenceGenerator& CreateExperienceSequenceGenerator(
      IExperienceSequenceGeneratorConfiguration* configuration);
};

}  // namespace Ostrel::Nembra::RunnerMode
