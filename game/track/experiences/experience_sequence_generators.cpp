/*
 * Builds sequences of experiences at random and extends them while they play. Generate starts a
 * sequence from the predetermined experiences, or from one drawn experience if there are none, and
 * must run before UpdateSequence, which appends one more for each call. The shared base class
 * leaves the choice to DrawFirst and DrawNext: one generator draws from a single weighted list,
 * the other follows the transitions of the last experience. Both turn the chosen entry into a node
 * through CreateNodeFromEntry, which settles its length or its number of executions.
 */
#include "game/track/experiences/experience_sequence_generators.h"

#include <algorithm>

#include "framework/random/random_utilities.h"

namespace Ostrel::Nembra::RunnerMode {

// ---- experiences to draw ----

void ExperienceRange::Describe(TypeBuilder<ExperienceRange>& type) {
  type.Field("Experience", &ExperienceRange::Experience)
      .Field("MinLength", &ExperienceRange::MinLength)
      .Field("MaxLength", &ExperienceRange::MaxLength)
      .Field("MinNumberOfExecution", &ExperienceRange::MinNumberOfExecution)
      .Field("MaxNumberOfExecution", &ExperienceRange::MaxNumberOfExecution);
}

// Tries three ways in order: an experience of fixed length needs no number, a positive
// MaxNumberOfExecution sets a count, and otherwise a length in metres is drawn. Length 0 goes with
// the first two.
std::unique_ptr<BaseExperienceSequenceNode> ExperienceRange::CreateNodeFromEntry(IRandomNumberGenerator& random,
                                                                                 float distanceLeft) const {
  if (Experience && Experience->HasFixedLength()) return MakeSequenceNode(Experience, 0);
  if (MaxNumberOfExecution > 0) {
    // The upper bound is at least 1 here, as clamp requires. With a minimum of 0 and a maximum of
    // 3, fewest becomes 1 and the draw gets 1 and 4.
    const int fewest = std::clamp(MinNumberOfExecution, 1, MaxNumberOfExecution);
    return MakeSequenceNode(Experience, 0, random.ValueInRange(fewest, MaxNumberOfExecution + 1));
  }
  const float longest = std::max(MinLength, MaxLength);
  // The rest of the way wins over the range, even below MinLength: with a range of 100 to 200
  // metres, 150 left gives 150 and 60 left gives 60. The largest float as distanceLeft leaves the
  // draw free.
  const float length = distanceLeft < longest ? distanceLeft : random.ValueInRange(MinLength, longest + 1);
  return MakeSequenceNode(Experience, length);
}

static void CheckRange(const ExperienceRange& range, const Reader& reader) {
  if (!range.Experience) reader.Inside("Experience").Complain("there is none");
  if (range.MaxLength < range.MinLength) reader.Inside("MaxLength").Complain("it is below MinLength");
  // Equal numbers pass, so 0 and 0 is the way to leave the count out and use the lengths.
  if (range.MaxNumberOfExecution < range.MinNumberOfExecution) {
    reader.Inside("MaxNumberOfExecution").Complain("it is below MinNumberOfExecution");
  }
}

// ---- both generators ----

void DrawnExperienceSequenceGenerator::Describe(TypeBuilder<DrawnExperienceSequenceGenerator>& type) {
  type.Field("PredeterminedExperiences", &DrawnExperienceSequenceGenerator::PredeterminedExperiences_)
      .Field("Junctions", &DrawnExperienceSequenceGenerator::Junctions_);
}

void DrawnExperienceSequenceGenerator::CheckContent(const Reader& reader) const {
  CheckExperienceEntries(PredeterminedExperiences_, reader.Inside("PredeterminedExperiences"));
}

std::shared_ptr<IExperienceSequence> DrawnExperienceSequenceGenerator::Generate(IRandomNumberGenerator& random,
                                                                                const TrackContext& context,
                                                                                EndOfSequenceBehaviour endBehaviour,
                                                                                float lengthToGenerate) {
  lengthToGenerate_ = lengthToGenerate;
  trackLengthAtStart_ = context.DistanceFromStart;
  // A new object each time, so a sequence handed out earlier isn't changed by this call.
  generated_ = std::make_shared<RuntimeLinearExperienceSequence>(Name(), Junctions_, PredeterminedExperiences_);
  if (PredeterminedExperiences_.empty()) {
    // The first node has to be in place before Initialize starts the sequence. If nothing can be
    // drawn, the sequence stays without entries.
    if (const Node first = DrawFirst(random)) generated_->AddEntryFromNode(*first);
  }
  generated_->EndBehaviour = endBehaviour;
  generated_->Initialize();
  // Both pointers share one object: the base class plays it through sequence_, while
  // UpdateSequence appends to it through generated_.
  return sequence_ = generated_;
}

void DrawnExperienceSequenceGenerator::UpdateSequence(IRandomNumberGenerator& random, const TrackContext& context) {
  // Stays the largest float unless the run ends with the sequence, so that no length is cut short.
  float distanceLeft = std::numeric_limits<float>::max();
  if (generated_->EndBehaviour == EndOfSequenceBehaviour::EndRun) {
    distanceLeft = lengthToGenerate_ - context.DistanceFromStart;
    if (distanceLeft <= trackLengthAtStart_) return;  // the last experience leads to the end
  }
  // The last experience goes along because a generator with transitions chooses by it. A null node
  // appends nothing.
  if (const Node next = DrawNext(random, context, generated_->LastExperience(), distanceLeft)) {
    generated_->AddNodeToSequence(*next);
  }
}

std::vector<Ref<BaseExperience>> DrawnExperienceSequenceGenerator::GetAllExperiences() const {
  std::vector<Ref<BaseExperience>> experiences = ExperiencesToDraw();
  for (const ExperienceEntry& entry : PredeterminedExperiences_) experiences.push_back(entry.Experience);
  // Entries without an experience are dropped, but repeats stay: A, null, B to draw and A
  // predetermined give A, B, A. GetAllReferencedExperiences then adds A and B once.
  std::erase(experiences, nullptr);
  return experiences;
}

void DrawnExperienceSequenceGenerator::GetAllReferencedExperiences(
    std::vector<Ref<BaseExperience>>& experiences) const {
  for (const Ref<BaseExperience>& experience : GetAllExperiences()) AddOnce(experiences, experience);
}

// ---- drawing from one list ----

using RandomGenerator = RandomLinearExperienceSequenceGenerator;

void RandomGenerator::Describe(TypeBuilder<RandomGenerator>& type) {
  type.Base<DrawnExperienceSequenceGenerator>().Field("WeightedEntries", &RandomGenerator::WeightedEntries_);
}

void RandomGenerator::CheckContent(const Reader& reader) const {
  DrawnExperienceSequenceGenerator::CheckContent(reader);
  const Reader entries = reader.Inside("WeightedEntries");
  if (WeightedEntries_.Count() == 0) entries.Complain("there are none");
  for (int i = 0; i < WeightedEntries_.Count(); ++i) CheckRange(WeightedEntries_[i], entries.Inside(std::to_string(i)));
}

std::vector<Ref<BaseExperience>> RandomGenerator::ExperiencesToDraw() const {
  std::vector<Ref<BaseExperience>> experiences;
  for (const Entry& entry : WeightedEntries_) experiences.push_back(entry.Experience);
  return experiences;
}

RandomGenerator::Node RandomGenerator::DrawFirst(IRandomNumberGenerator& random) const {
  // The empty context and the null experience do no harm, since DrawNext here ignores both.
  return DrawNext(random, {}, nullptr, std::numeric_limits<float>::max());
}

RandomGenerator::Node RandomGenerator::DrawNext(IRandomNumberGenerator& random, const TrackContext&,
                                                const Ref<BaseExperience>&, float distanceLeft) const {
  // Each draw is independent of the one before, so the same experience can follow itself. Null if
  // the list yields nothing.
  const Entry* drawn = WeightedEntries_.Get(random);
  return drawn ? drawn->CreateNodeFromEntry(random, distanceLeft) : nullptr;
}

// ---- drawing from the transitions of the last experience ----

using CompoundGenerator = CompoundExperienceSequenceGenerator;

void CompoundGenerator::SubEntry::Describe(TypeBuilder<SubEntry>& type) {
  type.Base<WeightedListElement>()
      .Field("Experience", &SubEntry::Experience)
      .Field("DistanceBound", &SubEntry::DistanceBound)
      .Field("DistanceToTrigger", &SubEntry::DistanceToTrigger)
      .Field("DifficultyBound", &SubEntry::DifficultyBound)
      .Field("DifficultiesToTrigger", &SubEntry::DifficultiesToTrigger);
}

bool CompoundGenerator::SubEntry::CanBeUsed(const TrackContext& context) const {
  const auto isNow = [&](const Ref<Tag>& difficulty) { return Tag::TagEquals(difficulty, context.Difficulty); };
  // A condition whose flag is off always holds. With DistanceToTrigger 500, a transition is closed
  // at 499 and open at 500; with DifficultyBound and an empty list of difficulties it never opens.
  return (!DistanceBound || context.DistanceFromStartingAreaEnd >= DistanceToTrigger) &&
         (!DifficultyBound || std::ranges::any_of(DifficultiesToTrigger, isNow));
}

void CompoundGenerator::Entry::Describe(TypeBuilder<Entry>& type) {
  type.Base<ExperienceRange>().Field("Transitions", &Entry::Transitions);
}

void CompoundGenerator::Describe(TypeBuilder<CompoundGenerator>& type) {
  type.Base<DrawnExperienceSequenceGenerator>().Field("Entries", &CompoundGenerator::Entries_);
}

void CompoundGenerator::CheckContent(const Reader& reader) const {
  DrawnExperienceSequenceGenerator::CheckContent(reader);
  const Reader entries = reader.Inside("Entries");
  if (Entries_.empty()) entries.Complain("there are none");
  for (std::size_t i = 0; i < Entries_.size(); ++i) {
    const Reader inside = entries.Inside(std::to_string(i));
    CheckRange(Entries_[i], inside);
    for (const SubEntry& next : Entries_[i].Transitions) {
      // DrawNext passes over such transitions, so without this complaint they would go unnoticed.
      if (!EntryOf(next.Experience))
        inside.Inside("Transitions").Complain("one leads to an experience without an entry");
    }
  }
}

std::vector<Ref<BaseExperience>> CompoundGenerator::ExperiencesToDraw() const {
  std::vector<Ref<BaseExperience>> experiences;
  for (const Entry& entry : Entries_) experiences.push_back(entry.Experience);
  return experiences;
}

CompoundGenerator::Node CompoundGenerator::DrawFirst(IRandomNumberGenerator& random) const {
  // There is nothing to pick from an empty list, so that case gives null first.
  return Entries_.empty() ? nullptr : RandomUtilities::GetRandomItem(Entries_, random).CreateNodeFromEntry(random);
}

CompoundGenerator::Node CompoundGenerator::DrawNext(IRandomNumberGenerator& random, const TrackContext& context,
                                                    const Ref<BaseExperience>& last, float) const {
  const Entry* entry = EntryOf(last);
  if (!entry) return DrawFirst(random);  // a predetermined experience without an entry came before
  WeightedList<SubEntry> usable;
  for (const SubEntry& next : entry->Transitions) {
    // Keeping only targets with an entry guarantees that the lookup after the draw finds one.
    if (next.CanBeUsed(context) && EntryOf(next.Experience)) usable.Add(next);
  }
  // If no transition is usable or none is drawn, entry still points to the last experience, which
  // then repeats. Say A leads only to B, from 500 metres on: at 300 metres A follows A.
  if (const SubEntry* next = usable.Get(random)) entry = EntryOf(next->Experience);
  return entry->CreateNodeFromEntry(random);
}

const CompoundGenerator::Entry* CompoundGenerator::EntryOf(const Ref<BaseExperience>& experience) const {
  // Takes the first match, so a second entry for the same experience is never reached through a
  // transition. The pointer leads into Entries_ and holds only while that list is unchanged.
  const auto found = std::ranges::find(Entries_, experience, &Entry::Experience);
  return found == Entries_.end() ? nullptr : &*found;
}

}  // namespace Ostrel::Nembra::RunnerMode
