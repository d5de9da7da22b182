#pragma once
#include <algorithm>
#include <optional>
#include <type_traits>
#include <utility>

#include "game/track/experiences/experience_sequence.h"
#include "game/track/experiences/experience_sequence_node_layout.h"

namespace Ostrel::Nembra::RunnerMode {

// One experience of a sequence in a data file.
struct ExperienceEntry {
  Ref<BaseExperience> Experience;
  float Length = 32;  // metres; only counts without NumberOfExecution
  std::optional<int> NumberOfExecution;  // number of uses; 0 passes it over at the beginning of a sequence

  static void Describe(TypeBuilder<ExperienceEntry>& type);
  std::unique_ptr<BaseExperienceSequenceNode> CreateNodeFromEntry() const {
    return MakeSequenceNode(Experience, Length, NumberOfExecution);
  }
};
void CheckExperienceEntries(const std::vector<ExperienceEntry>& entries, const Reader& reader);

// Plays experiences in a fixed order. While the planned road forks, each way out has its own cursor.
class BaseLinearExperienceSequence : public virtual IExperienceSequence {
 public:
  static void Describe(TypeBuilder<BaseLinearExperienceSequence>& type);

  const JunctionSettings& Junctions() const override { return Junctions_; }
  SequenceInterruption CanBeInterruptedBy() const override { return CanBeInterruptedBy_; }
  void Initialize() override;
  void Resume(float offset) override { cursor_->CurrentNode().AddParentCompletionOffset(offset); }
  bool NeedToUpdateSequence() const override;
  const BaseExperienceSequenceNode* ReadOnlyCurrentNode() const override {
    return cursor_ ? &cursor_->CurrentNode() : nullptr;
  }
  void SetUpTemporaryBranches(std::span<const int> branchIndexes) override;
  void RunnerSteppedOnBranch(int) override { branchCursors_.clear(); }  // continues from the node before the fork

  std::shared_ptr<IExperience> SelectExperience(const TrackContext& context) override;
  ExperienceSequenceNodeLayout GetExperienceSequenceNodeLayout(float length) const override;
  bool CheckCanBeInterruptedBy(SequenceInterruption interruption) const override;
  bool HasReachedEnd(const TrackContext& context) override;

  const std::vector<ExperienceEntry>& Entries() const { return Entries_; }
  // For sequences that code puts together. The entries count from the next Initialize on.
  void AddLengthBasedEntry(float length, Ref<BaseExperience> experience) {
    Entries_.push_back({experience, length, {}});
  }
  void AddExecutionBasedEntry(int numberOfExecution, Ref<BaseExperience> experience) {
    Entries_.push_back({.Experience = experience, .NumberOfExecution = numberOfExecution});
  }
  // Plays the same as the node does from its beginning. Throws OutOfRange for nodes of other classes than the game's.
  void AddEntryFromNode(const BaseExperienceSequenceNode& node);
  // Appends a copy of the node to the sequence that plays, on all ways out of a fork.
  void AddNodeToSequence(const BaseExperienceSequenceNode& node);

 protected:
  std::vector<ExperienceEntry> Entries_;
  SequenceInterruption CanBeInterruptedBy_ = SequenceInterruption::NonChoiceJunction | SequenceInterruption::Transition;
  JunctionSettings Junctions_;
  std::optional<ExperienceSequenceBranchCursor> cursor_;  // empty before Initialize
  std::vector<ExperienceSequenceBranchCursor> branchCursors_;
  // Those that play: one for each way out of a fork, or the sequence's own.
  std::span<const ExperienceSequenceBranchCursor> PlayingCursors() const;

 private:
  ExperienceSequenceBranchCursor& CursorFor(const TrackContext& context);
};

// Appends the asset unless the list has it or it is null.
template <class Asset>
void AddOnce(std::vector<Ref<Asset>>& assets, const std::type_identity_t<Ref<Asset>>& asset) {
  if (asset && std::ranges::find(assets, asset) == assets.end()) assets.push_back(asset);
}

// A sequence from a data file.
class LinearExperienceSequence final : public BaseExperienceSequence, public BaseLinearExperienceSequence {
 public:
  static void Describe(TypeBuilder<LinearExperienceSequence>& type);
  void CheckContent(const Reader& reader) const;
  void GetAllReferencedExperiences(std::vector<Ref<BaseExperience>>& experiences) const override;

  // Metres, as the author of the file estimates them.
  float MinimumEstimatedLength() const { return MinimumEstimatedLength_; }
  float MaximumEstimatedLength() const { return MaximumEstimatedLength_; }

 private:
  float MinimumEstimatedLength_ = 0, MaximumEstimatedLength_ = 0;
};

// A sequence to which a generator appends while it plays.
class RuntimeLinearExperienceSequence final : public BaseLinearExperienceSequence {
 public:
  RuntimeLinearExperienceSequence(std::string name, JunctionSettings junctions, std::vector<ExperienceEntry> entries)
      : name_(std::move(name)) {
    Junctions_ = std::move(junctions);
    Entries_ = std::move(entries);
  }
  const std::string& Name() const override { return name_; }
  void SetName(std::string name) { name_ = std::move(name); }
  void SetJunctions(JunctionSettings junctions) { Junctions_ = std::move(junctions); }
  // Appends only experiences that the list lacks, and none that have a number of uses.
  void GetAllReferencedExperiences(std::vector<Ref<BaseExperience>>& experiences) const;
  Ref<BaseExperience> LastExperience() const;

 private:
  std::string name_;
};

}  // namespace Ostrel::Nembra::RunnerMode
