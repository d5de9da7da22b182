#pragma once
#include <utility>

#include "game/track/experiences/experience_sequence.h"
#include "game/track/experiences/experience_sequence_node.h"

namespace Ostrel::Nembra::RunnerMode {

// The progress of a sequence: the current node and those that follow.
class ExperienceSequenceBranchCursor {
 public:
  using Nodes = std::vector<std::unique_ptr<BaseExperienceSequenceNode>>;

  explicit ExperienceSequenceBranchCursor(Nodes nodes = {}) : nodes_(std::move(nodes)) {}
  Nodes CopyNodes() const;  // returns copies with the same progress

  bool IsEmpty() const { return nodes_.empty(); }
  bool IsAtLastNode() const { return nodes_.size() == 1; }
  BaseExperienceSequenceNode& CurrentNode() const { return *nodes_.front(); }
  const BaseExperienceSequenceNode& LastNode() const { return *nodes_.back(); }
  void Append(const BaseExperienceSequenceNode& node) { nodes_.push_back(node.CopyNode()); }
  void Advance(float distance);  // moves on to the next node, which starts at `distance`

 private:
  Nodes nodes_;  // the current node is the first
};

// Plays experiences in a fixed order. While the planned road forks, each way out has its own cursor.
class BaseLinearExperienceSequence : public virtual IExperienceSequence {
 public:
  static void Describe(TypeBuilder<BaseLinearExperienceSequence>& type);

  const JunctionSettings& Junctions() const override { return Junctions_; }
  void Initialize() override;
  void Resume(float offset) override { cursor_.CurrentNode().SkipPause(offset); }
  bool NeedToUpdateSequence() const override;
  const BaseExperienceSequenceNode* ReadOnlyCurrentNode() const override {
    return cursor_.IsEmpty() ? nullptr : &cursor_.CurrentNode();
  }
  void SetUpTemporaryBranches(std::span<const int> branchIndexes) override;
  void RunnerSteppedOnBranch(int) override { branchCursors_.clear(); }  // continues from the node before the fork

  std::shared_ptr<IExperience> SelectExperience(const TrackContext& context) override;
  bool CheckCanBeInterruptedBy(SequenceInterruption interruption) const override;
  bool HasReachedEnd(const TrackContext& context) override;

 protected:
  virtual ExperienceSequenceBranchCursor::Nodes MakeNodes() const = 0;  // new nodes for the whole sequence

  SequenceInterruption CanBeInterruptedBy_ = SequenceInterruption::NonChoiceJunction | SequenceInterruption::Transition;
  JunctionSettings Junctions_;
  ExperienceSequenceBranchCursor cursor_;
  // The first value is the index of the way out of the fork.
  std::vector<std::pair<int, ExperienceSequenceBranchCursor>> branchCursors_;

 private:
  ExperienceSequenceBranchCursor& CursorFor(const TrackContext& context);
};

// One experience of a sequence in a data file.
struct ExperienceEntry {
  Ref<BaseExperience> Experience;
  float Length = 32;  // metres; only counts if NumberOfExecution is 0
  int NumberOfExecution = 0;  // number of uses; 0: Length counts

  static void Describe(TypeBuilder<ExperienceEntry>& type);
};
ExperienceSequenceBranchCursor::Nodes MakeSequenceNodes(const std::vector<ExperienceEntry>& entries);
void CheckExperienceEntries(const std::vector<ExperienceEntry>& entries, const Reader& reader);

// Appends the experience unless the list has it or it is null.
void AddExperience(std::vector<Ref<BaseExperience>>& experiences, const Ref<BaseExperience>& experience);

// A sequence from a data file.
class LinearExperienceSequence final : public BaseExperienceSequence, public BaseLinearExperienceSequence {
 public:
  static void Describe(TypeBuilder<LinearExperienceSequence>& type);
  void CheckContent(const Reader& reader) const;
  void GetAllReferencedExperiences(std::vector<Ref<BaseExperience>>& experiences) const override;

  const std::vector<ExperienceEntry>& Entries() const { return Entries_; }
  // For sequences that code puts together. The entries count from the next Initialize on.
  void AddLengthBasedEntry(float length, Ref<BaseExperience> experience) {
    Entries_.push_back({experience, length, 0});
  }
  void AddExecutionBasedEntry(int numberOfExecution, Ref<BaseExperience> experience) {
    Entries_.push_back({.Experience = experience, .NumberOfExecution = numberOfExecution});
  }
  void AddEntryFromNode(const BaseExperienceSequenceNode& node);  // plays the same as the node does from its beginning
  // Metres, as the author of the file estimates them.
  float MinimumEstimatedLength() const { return MinimumEstimatedLength_; }
  float MaximumEstimatedLength() const { return MaximumEstimatedLength_; }

 protected:
  ExperienceSequenceBranchCursor::Nodes MakeNodes() const override { return MakeSequenceNodes(Entries_); }

 private:
  std::vector<ExperienceEntry> Entries_;
  float MinimumEstimatedLength_ = 0, MaximumEstimatedLength_ = 0;
};

// A sequence to which a generator appends while it plays.
class RuntimeLinearExperienceSequence final : public BaseLinearExperienceSequence {
 public:
  RuntimeLinearExperienceSequence(std::string name, JunctionSettings junctions,
                                  ExperienceSequenceBranchCursor::Nodes beginning)
      : name_(std::move(name)), beginning_(std::move(beginning)) {
    Junctions_ = std::move(junctions);
  }
  const std::string& Name() const override { return name_; }
  Ref<BaseExperience> LastExperience() const;
  void AddNodeToSequence(const BaseExperienceSequenceNode& node);  // appends the node on all ways out of a fork

 protected:
  ExperienceSequenceBranchCursor::Nodes MakeNodes() const override { return beginning_.CopyNodes(); }

 private:
  std::string name_;
  ExperienceSequenceBranchCursor beginning_;
};

}  // namespace Ostrel::Nembra::RunnerMode
