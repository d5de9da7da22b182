#pragma once
#include <limits>

#include "game/track/experiences/linear_experience_sequence.h"

namespace Ostrel::Nembra::RunnerMode {

// An experience to draw, with a random length or a random number of uses.
struct ExperienceRange {
  Ref<BaseExperience> Experience;
  float MinLength = 32, MaxLength = 32;  // metres; the random length may exceed MaxLength by up to 1 m
  int MinNumberOfExecution = 0, MaxNumberOfExecution = 0;  // uses, both included; 0: the length counts

  static void Describe(TypeBuilder<ExperienceRange>& type);
  std::unique_ptr<BaseExperienceSequenceNode> CreateNodeFromEntry(
      IRandomNumberGenerator& random, float distanceLeft = std::numeric_limits<float>::max()) const;
};

// Draws the experiences of a sequence, always one ahead of the one that plays.
class DrawnExperienceSequenceGenerator : public BaseExperienceSequenceGenerator {
 public:
  static void Describe(TypeBuilder<DrawnExperienceSequenceGenerator>& type);
  void CheckContent(const Reader& reader) const;

  std::shared_ptr<IExperienceSequence> Generate(IRandomNumberGenerator& random, const TrackContext& context,
                                                EndOfSequenceBehaviour endBehaviour, float lengthToGenerate) override;
  void UpdateSequence(IRandomNumberGenerator& random, const TrackContext& context) override;
  std::vector<Ref<BaseExperience>> GetAllExperiences() const override;
  void GetAllReferencedExperiences(std::vector<Ref<BaseExperience>>& experiences) const override;
  const std::vector<ExperienceEntry>& PredeterminedExperiences() const { return PredeterminedExperiences_; }

 protected:
  using Node = std::unique_ptr<BaseExperienceSequenceNode>;  // null if nothing can be drawn
  virtual std::vector<Ref<BaseExperience>> ExperiencesToDraw() const = 0;
  virtual Node DrawFirst(IRandomNumberGenerator& random) const = 0;
  virtual Node DrawNext(IRandomNumberGenerator& random, const TrackContext& context, const Ref<BaseExperience>& last,
                        float distanceLeft) const = 0;

 private:
  std::vector<ExperienceEntry> PredeterminedExperiences_;  // experiences at the beginning of the sequence
  JunctionSettings Junctions_;  // settings for junctions while the sequence plays
  std::shared_ptr<RuntimeLinearExperienceSequence> generated_;
  float lengthToGenerate_ = 0;  // metres from the start of the road; only counts if the run ends there
  float trackLengthAtStart_ = 0;  // metres from the start of the road to the beginning of the sequence
};

// Draws every experience from the same list.
class RandomLinearExperienceSequenceGenerator final : public DrawnExperienceSequenceGenerator {
 public:
  struct Entry : WeightedListElement, ExperienceRange {
    static void Describe(TypeBuilder<Entry>& type) { type.Base<WeightedListElement>().Base<ExperienceRange>(); }
  };

  static void Describe(TypeBuilder<RandomLinearExperienceSequenceGenerator>& type);
  void CheckContent(const Reader& reader) const;
  const WeightedList<Entry>& Entries() const { return WeightedEntries_; }

 protected:
  std::vector<Ref<BaseExperience>> ExperiencesToDraw() const override;
  Node DrawFirst(IRandomNumberGenerator& random) const override;
  Node DrawNext(IRandomNumberGenerator& random, const TrackContext& context, const Ref<BaseExperience>& last,
                float distanceLeft) const override;

 private:
  WeightedList<Entry> WeightedEntries_;
};

// Draws from the transitions of the last experience.
class CompoundExperienceSequenceGenerator final : public DrawnExperienceSequenceGenerator {
 public:
  struct SubEntry : WeightedListElement {
    Ref<BaseExperience> Experience;  // must have an Entry of its own
    bool DistanceBound = false;  // whether DistanceToTrigger counts
    float DistanceToTrigger = 0;  // metres from the end of the starting area, before which it can't be drawn
    bool DifficultyBound = false;  // whether DifficultiesToTrigger counts
    std::vector<Ref<Tag>> DifficultiesToTrigger;  // difficulties at which it can be drawn

    static void Describe(TypeBuilder<SubEntry>& type);
    bool CanBeUsed(const TrackContext& context) const;
  };
  struct Entry : ExperienceRange {
    std::vector<SubEntry> Transitions;  // if none can be used, the same experience comes again

    static void Describe(TypeBuilder<Entry>& type);
  };

  static void Describe(TypeBuilder<CompoundExperienceSequenceGenerator>& type);
  void CheckContent(const Reader& reader) const;
  bool ExistsInMainList(const Ref<BaseExperience>& experience) const { return EntryOf(experience); }

 protected:
  std::vector<Ref<BaseExperience>> ExperiencesToDraw() const override;
  Node DrawFirst(IRandomNumberGenerator& random) const override;
  Node DrawNext(IRandomNumberGenerator& random, const TrackContext& context, const Ref<BaseExperience>& last,
                float distanceLeft) const override;

 private:
  const Entry* EntryOf(const Ref<BaseExperience>& experience) const;

  std::vector<Entry> Entries_;
};

}  // namespace Ostrel::Nembra::RunnerMode
