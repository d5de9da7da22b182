#pragma once
#include <utility>

#include "game/track/experiences/experience_sequence.h"
#include "game/track/experiences/experience_sequence_node.h"

namespace Ostrel::Nembra::RunnerMode {

// Where a sequence stands: what plays now, and what comes.
class ExperienceSequenceBranchCursor {
 public:
  using Nodes = std::vector<std::unique_ptr<BaseExperienceSequenceNode>>;

  explicit ExperienceSequenceBranchCursor(Nodes nodes = {}) : nodes_(std::move(nodes)) {}
  Nodes CopyNodes() const;  // to go on from the same place

  bool IsEmpty() const { return nodes_.empty(); }
  bool IsAtLastNode() const { return nodes_.size() == 1; }
  BaseExperienceSequenceNode& CurrentNode() const { return *nodes_.front(); }
  const BaseExperienceSequenceNode& LastNode() const { return *nodes_.back(); }
  void Append(const BaseExperienceSequenceNode& node) { nodes_.push_back(node.CopyNode()); }
  void Advance(float distance);  // to the next node, which starts there

 private:
  Nodes nodes_;  // the current one first
};

// Plays experiences in their order. While a fork lies ahead whose ways share it, each of them has a cursor.
class BaseLinearExperienceSequence : public virtual IExperienceSequence {
 public:
  static void Describe(TypeBuilder<BaseLinearExperienceSequence>& type);

  const JunctionSettings& Junctions() const override { return Junctions_; }
  void Initialize() override;
  void Resume(float offset) override { cursor_.CurrentNode().SkipPause(offset); }
  bool NeedToUpdateSequence() const override;
  void SetUpTemporaryBranches(std::span<const int> branchIndexes) override;
  void RunnerSteppedOnBranch(int index) override;  // and goes on as that way was planned

  std::shared_ptr<IExperience> SelectExperience(const TrackContext& context) override;
  bool CheckCanBeInterruptedBy(SequenceInterruption interruption) const override;
  bool HasReachedEnd(const TrackContext& context) override;

 protected:
  virtual ExperienceSequenceBranchCursor::Nodes MakeNodes() const = 0;  // from the beginning

  SequenceInterruption CanBeInterruptedBy_ = SequenceInterruption::NonChoiceJunction | SequenceInterruption::Transition;
  JunctionSettings Junctions_;
  ExperienceSequenceBranchCursor cursor_;
  std::vector<std::pair<int, ExperienceSequenceBranchCursor>> branchCursors_;  // by way out of the fork

 private:
  ExperienceSequenceBranchCursor& CursorFor(const TrackContext& context);
};

// One experience of a sequence in data, and how long it lasts.
struct ExperienceEntry {
  Ref<BaseExperience> Experience;
  float Length = 32;  // metres, unless the next line says how often
  int NumberOfExecution = 0;  // uses; 0: it lasts for its length

  static void Describe(TypeBuilder<ExperienceEntry>& type);
};
ExperienceSequenceBranchCursor::Nodes MakeSequenceNodes(const std::vector<ExperienceEntry>& entries);
void CheckExperienceEntries(const std::vector<ExperienceEntry>& entries, const Reader& reader);

// Appends it when it is not there yet.
void AddExperience(std::vector<Ref<BaseExperience>>& experiences, const Ref<BaseExperience>& experience);

// An authored sequence.
class LinearExperienceSequence final : public BaseExperienceSequence, public BaseLinearExperienceSequence {
 public:
  static void Describe(TypeBuilder<LinearExperienceSequence>& type);
  void CheckContent(const Reader& reader) const;
  void GetAllReferencedExperiences(std::vector<Ref<BaseExperience>>& experiences) const override;

 protected:
  ExperienceSequenceBranchCursor::Nodes MakeNodes() const override { return MakeSequenceNodes(Entries_); }

 private:
  std::vector<ExperienceEntry> Entries_;
};

// One that a generator makes, and makes longer.
class RuntimeLinearExperienceSequence final : public BaseLinearExperienceSequence {
 public:
  RuntimeLinearExperienceSequence(std::string name, JunctionSettings junctions,
                                  ExperienceSequenceBranchCursor::Nodes beginning)
      : name_(std::move(name)), beginning_(std::move(beginning)) {
    Junctions_ = std::move(junctions);
  }
  const std::string& Name() const override { return name_; }
  Ref<BaseExperience> LastExperience() const;
  void AddNodeToSequence(const BaseExperienceSequenceNode& node);  // on all ways

 protected:
  ExperienceSequenceBranchCursor::Nodes MakeNodes() const override { return beginning_.CopyNodes(); }

 private:
  std::string name_;
  ExperienceSequenceBranchCursor beginning_;
};

}  // namespace Ostrel::Nembra::RunnerMode
