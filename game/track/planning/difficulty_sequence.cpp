/*
 * Maps a distance along the road to a difficulty tag through a list of steps in ascending order of
 * their starting distances. SelectDifficulty and GetRelativeDifficulty both go through
 * GetDifficultyIndex, whose search relies on that order. Add restores the order after each
 * insertion, while CheckContent complains about described entries that break it or are missing.
 */
#include "game/track/planning/difficulty_sequence.h"

#include <algorithm>

#include "engine/errors/errors.h"

namespace Ostrel::Nembra::RunnerMode {

void LinearDifficultySequence::Entry::Describe(TypeBuilder<Entry>& type) {
  type.Field("StartingDistance", &Entry::StartingDistance).Field("DifficultyTag", &Entry::DifficultyTag);
}

void LinearDifficultySequence::Describe(TypeBuilder<LinearDifficultySequence>& type) {
  type.Field("Entries", &LinearDifficultySequence::Entries_);
}

void LinearDifficultySequence::CheckContent(const Reader& reader) const {
  const Reader entries = reader.Inside("Entries");
  if (Entries_.empty()) entries.Complain("there are none");
  if (!std::ranges::is_sorted(Entries_, {}, &Entry::StartingDistance)) entries.Complain("the nearest comes first");
}

Ref<Tag> LinearDifficultySequence::SelectDifficulty(float distanceFromStart) const {
  if (Entries_.empty()) {
    throw InvalidOperation(
        "Entries contained no entries, meaning there were no experiences to be selected from. Please add entries to "
        "Entries");
  }
  return Entries_[GetDifficultyIndex(distanceFromStart)].DifficultyTag;
}

float LinearDifficultySequence::GetRelativeDifficulty(float distanceFromStart) const {
  // One entry would make the divisor below zero. With five entries, index 2 gives 2 / 4 = 0.5 and
  // the last one gives 1.
  if (Entries_.size() < 2) return 0;
  return static_cast<float>(GetDifficultyIndex(distanceFromStart)) / static_cast<float>(Entries_.size() - 1);
}

std::vector<Ref<Tag>> LinearDifficultySequence::AllDifficulties() const {
  std::vector<Ref<Tag>> all;
  for (const Entry& entry : Entries_) all.push_back(entry.DifficultyTag);
  return all;
}

void LinearDifficultySequence::Add(float distanceFromStart, Ref<Tag> difficultyTag) {
  Entries_.push_back({distanceFromStart, difficultyTag});
  // Being stable, the sort puts a new entry behind older ones with the same distance, so
  // GetDifficultyIndex picks the newer one.
  std::ranges::stable_sort(Entries_, {}, &Entry::StartingDistance);
}

int LinearDifficultySequence::GetDifficultyIndex(float distanceFromStart) const {
  const auto beyond =
      std::ranges::find_if(Entries_, [&](const Entry& e) { return e.StartingDistance > distanceFromStart; });
  // With entries starting at 0, 100 and 250, a distance of 100 finds the one at 250, index 2, and
  // gives 1. From 250 on nothing is found, and 3 - 1 gives the last. An empty list also gives 0,
  // so it must be ruled out before indexing.
  return std::max(static_cast<int>(beyond - Entries_.begin()) - 1, 0);
}

}  // namespace Ostrel::Nembra::RunnerMode
