/*
 * Turns hand-made lists of stretches into blueprint contracts. One use draws a single weighted
 * sequence for the difficulty and appends one exact contract for each of its stretches, in order.
 * The questions about possible contracts and lengths make no draw but walk the collections of all
 * difficulties. They pass over a null sequence, whereas a use that draws one throws.
 */
#include "game/track/experiences/sequenced_segment_experience.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "game/track/blueprints/track_blueprint_template.h"
#include "game/track/blueprints/track_segment_blueprint_contract.h"

namespace Ostrel::Nembra::RunnerMode {

void SegmentSequence::Describe(TypeBuilder<SegmentSequence>& type) {
  type.Field("Sequence", &SegmentSequence::Sequence_);
}
void SegmentSequence::CheckContent(const Reader& reader) const {
  if (Sequence_.empty()) reader.Inside("Sequence").Complain("it has no stretches");
}

Owned<SegmentSequence> SegmentSequence::CreateSegmentSequence(std::vector<Ref<TrackBlueprintTemplate>> sequence) {
  Owned<SegmentSequence> made = Make<SegmentSequence>();
  made->SetSequence(std::move(sequence));
  return made;
}

// Sums the lengths of the stretches; null ones add nothing, so 20, null and 30 metres give 50, and
// an empty sequence gives 0.
float SegmentSequence::GetLength() const {
  float length = 0;
  for (const auto& stretch : Sequence_) {
    if (stretch) length += stretch->Experience().Length();
  }
  return length;
}

void SegmentSequenceWeightedListElement::Describe(TypeBuilder<SegmentSequenceWeightedListElement>& type) {
  type.Base<WeightedListElement>().Field("Sequence", &SegmentSequenceWeightedListElement::Sequence);
}

void SegmentSequenceDifficultyCollection::Describe(TypeBuilder<SegmentSequenceDifficultyCollection>& type) {
  type.Field("Difficulty", &SegmentSequenceDifficultyCollection::Difficulty)
      .Field("SegmentSequences", &SegmentSequenceDifficultyCollection::SegmentSequences, "Sequences");
}

void SequencedSegmentExperience::Describe(TypeBuilder<SequencedSegmentExperience>& type) {
  type.Base<BaseExperience>().Field("SegmentSequences", &SequencedSegmentExperience::SegmentSequences_);
}

void SequencedSegmentExperience::CheckContent(const Reader& reader) const {
  BaseExperience::CheckContent(reader);
  const Reader inside = reader.Inside("SegmentSequences");
  if (SegmentSequences_.empty()) inside.Complain("there are none");
  for (const auto& collection : SegmentSequences_) {
    const auto& sequences = collection.SegmentSequences;
    // The count is tested separately because any_of is false for an empty list. Each collection
    // causes one complaint at most, however many of its sequences are null.
    if (sequences.Count() == 0 || std::ranges::any_of(sequences, [](const auto& s) { return !s.Sequence; })) {
      inside.Complain("one has no Sequence");
    }
  }
}

// The order of calls matters on an empty experience: the first difficulty added becomes the first
// collection, which also serves difficulties without their own. Adding the same sequence again
// makes a second element and does not change the weight of the first.
void SequencedSegmentExperience::AddWeightedSegmentSequenceByDifficulty(Ref<SegmentSequence> sequence, float weight,
                                                                        const Ref<Tag>& difficulty) {
  auto collection = std::ranges::find(SegmentSequences_, difficulty, &SegmentSequenceDifficultyCollection::Difficulty);
  if (collection == SegmentSequences_.end()) {
    // Inserting can move the vector's storage, so the iterator is replaced by the one that insert
    // returns.
    collection = SegmentSequences_.insert(collection, {.Difficulty = difficulty});
  }
  collection->SegmentSequences.Add({{weight}, sequence});
}

void SequencedSegmentExperience::SelectBlueprintContractByDifficulty(
    const Ref<Tag>& difficulty, IRandomNumberGenerator& random,
    std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>>& selected) const {
  // Stays null if there is no collection. With several, the last draw counts, so the contracts
  // come from one sequence only.
  const SegmentSequenceWeightedListElement* drawn = nullptr;
  for (const auto* const collection : CollectionsFor(SegmentSequences_, difficulty)) {
    drawn = collection->SegmentSequences.Get(random);
  }
  // Checked before anything is appended, so `selected` is unchanged when this throws.
  if (!drawn || !drawn->Sequence || drawn->Sequence->Sequence().empty()) {
    throw InvalidOperation(Name() + " has no stretches for this difficulty");
  }
  for (const auto& stretch : drawn->Sequence->Sequence())
    selected.push_back(RuntimeTrackSegmentBlueprintContract::Exactly(stretch));
}

// Ignores the difficulty and lists the stretches of all collections. A stretch that occurs in two
// sequences appears twice, and weights play no part.
std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>> SequencedSegmentExperience::PossibleContracts(
    const Ref<Tag>&) const {
  std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>> possible;
  for (const auto& collection : SegmentSequences_) {
    for (const auto& element : collection.SegmentSequences) {
      if (!element.Sequence) continue;
      for (const auto& stretch : element.Sequence->Sequence())
        possible.push_back(RuntimeTrackSegmentBlueprintContract::Exactly(stretch));
    }
  }
  return possible;
}

// Leaves out sequences without a positive weight: lengths 40, 90 and 200 with weights 1, 2 and 0
// give {40, 90}.
std::pair<float, float> SequencedSegmentExperience::FindMinMaxLength() const {
  std::vector<float> lengths;
  for (const auto& collection : SegmentSequences_) {
    for (const auto& element : collection.SegmentSequences) {
      if (element.Sequence && element.Weight > 0) lengths.push_back(element.Sequence->GetLength());
    }
  }
  // minmax must not be called on an empty range.
  if (lengths.empty()) return {0, 0};
  const auto [shortest, longest] = std::ranges::minmax(lengths);
  return {shortest, longest};
}

std::shared_ptr<IExperience> SequencedSegmentExperience::CreateCopyWithTheme(
    std::string themeAddressable, Ref<RunnerMode::SegmentTheme> theme) const {
  std::shared_ptr<SequencedSegmentExperience> copy = engine::Copy(*this);
  copy->Settings_.SegmentThemeAddressable = std::move(themeAddressable);
  copy->Settings_.Theme = theme;
  // Source() gives the asset even when this is itself a copy, so a copy of a copy still refers to
  // the asset and not to the copy between them.
  copy->copyOf_ = Source();
  return copy;
}

}  // namespace Ostrel::Nembra::RunnerMode
