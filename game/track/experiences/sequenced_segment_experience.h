#pragma once
#include "game/track/experiences/base_experience.h"

namespace Ostrel::Nembra::RunnerMode {

class TrackBlueprintTemplate;

// Stretches in a fixed order.
class SegmentSequence final : public DataAsset {
 public:
  static void Describe(TypeBuilder<SegmentSequence>& type);
  void CheckContent(const Reader& reader) const;
  const std::vector<Ref<TrackBlueprintTemplate>>& Sequence() const { return Sequence_; }
  static Owned<SegmentSequence> CreateSegmentSequence(std::vector<Ref<TrackBlueprintTemplate>> sequence);
  void SetSequence(std::vector<Ref<TrackBlueprintTemplate>> stretches) { Sequence_ = std::move(stretches); }
  float GetLength() const;  // metres

 private:
  std::vector<Ref<TrackBlueprintTemplate>> Sequence_;
};

struct SegmentSequenceWeightedListElement : WeightedListElement {
  Ref<SegmentSequence> Sequence;

  static void Describe(TypeBuilder<SegmentSequenceWeightedListElement>& type);
};

// The sequences to draw from at one difficulty.
struct SegmentSequenceDifficultyCollection {
  Ref<Tag> Difficulty;
  WeightedList<SegmentSequenceWeightedListElement> SegmentSequences;

  static void Describe(TypeBuilder<SegmentSequenceDifficultyCollection>& type);
};

// An experience designed stretch by stretch: one use builds all stretches of a sequence.
class SequencedSegmentExperience final : public BaseExperience {
 public:
  static void Describe(TypeBuilder<SequencedSegmentExperience>& type);
  void CheckContent(const Reader& reader) const;

  const std::vector<SegmentSequenceDifficultyCollection>& SegmentSequences() const { return SegmentSequences_; }
  // Adds the sequence to the first collection of the difficulty, or to a new one if none has it.
  void AddWeightedSegmentSequenceByDifficulty(Ref<SegmentSequence> sequence, float weight, const Ref<Tag>& difficulty);
  Ref<const BaseExperience> Source() const override { return copyOf_ ? copyOf_ : this; }
  bool HasFixedLength() const override { return true; }
  float MinimumLength() const override { return FindMinMaxLength().first; }
  float MaximumLength() const override { return FindMinMaxLength().second; }
  std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>> PossibleContracts(
      const Ref<Tag>& difficulty) const override;
  void SelectBlueprintContractByDifficulty(
      const Ref<Tag>& difficulty, IRandomNumberGenerator& random,
      std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>>& selected) const override;
  std::shared_ptr<IExperience> CreateCopyWithTheme(std::string themeAddressable,
                                                   Ref<RunnerMode::SegmentTheme> theme) const override;

 private:
  std::pair<float, float> FindMinMaxLength() const;  // lengths of its shortest and longest sequence

  // The first collection serves all difficulties without one of their own.
  std::vector<SegmentSequenceDifficultyCollection> SegmentSequences_;
  Ref<const BaseExperience> copyOf_;
};

}  // namespace Ostrel::Nembra::RunnerMode
