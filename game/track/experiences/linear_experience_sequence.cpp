/*
 * Plays a list of experiences by walking a cursor along a chain of nodes. Initialize builds the
 * chain and must come before SelectExperience, which finds the cursor for the context, moves it on
 * if its node is complete and uses the node it then points to. At a fork, SetUpTemporaryBranches
 * gives each way out its own copy of the remaining chain, and from then on those cursors play
 * instead of the main one. Nodes added later go to the end of each playing chain.
 */
#include "game/track/experiences/linear_experience_sequence.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::RunnerMode {

// ---- playing ----

void BaseLinearExperienceSequence::Describe(TypeBuilder<BaseLinearExperienceSequence>& type) {
  type.Field("Entries", &BaseLinearExperienceSequence::Entries_)
      .Field("CanBeInterruptedBy", &BaseLinearExperienceSequence::CanBeInterruptedBy_)
      .Field("Junctions", &BaseLinearExperienceSequence::Junctions_);
}

void BaseLinearExperienceSequence::Initialize() {
  branchCursors_.clear();
  cursor_.emplace(GetExperienceSequenceNodeLayout(0));
}

// Links each node as the only child of the one before, in the order of the entries. Entries
// without an experience are skipped, and if none is left it throws.
ExperienceSequenceNodeLayout BaseLinearExperienceSequence::GetExperienceSequenceNodeLayout(float) const {
  std::shared_ptr<BaseExperienceSequenceNode> first;
  BaseExperienceSequenceNode* last = nullptr;
  for (const ExperienceEntry& entry : Entries_) {
    if (!entry.Experience) continue;
    std::shared_ptr<BaseExperienceSequenceNode> node = entry.CreateNodeFromEntry();
    BaseExperienceSequenceNode* const added = node.get();
    last ? last->AddChildNode(std::move(node)) : void(first = std::move(node));
    last = added;
  }
  if (!first) throw InvalidOperation("Tried to initialize empty sequence");
  return ExperienceSequenceNodeLayout(std::move(first));
}

// Moves on by one node at most per call, and only at a place where an experience is selected: a
// node of 50 metres asked at 0, 30 and 60 gives way at 60. A complete last node stays in use
// unless the sequence loops.
std::shared_ptr<IExperience> BaseLinearExperienceSequence::SelectExperience(const TrackContext& context) {
  if (!cursor_) throw InvalidOperation("Tried to select experience from non initialized sequence");
  ExperienceSequenceBranchCursor& cursor = CursorFor(context);
  if (cursor.CurrentNode().CanMoveToNextNode(context.DistanceFromStart)) {
    if (cursor.CurrentNode().IsLeafNode() && EndBehaviour == EndOfSequenceBehaviour::Loop) {
      // Drops the nodes already played, so that a looping sequence doesn't grow. The current node
      // stays alive as the new start, and as a leaf it can take the fresh chain.
      cursor.CursorBranchLayout().CullUpToNode(cursor.CurrentNode());
      cursor.CursorBranchLayout().Append(GetExperienceSequenceNodeLayout(0), cursor.CurrentNode());
    }
    if (!cursor.CurrentNode().IsLeafNode()) {
      cursor.Advance(0);
      // Without this, the start would be set only by the next CanMoveToNextNode, and the metres of
      // the first use would be lost.
      cursor.CurrentNode().StartAt(context.DistanceFromStart);
    }
  }
  return cursor.CurrentNode().UseNode(context);
}

bool BaseLinearExperienceSequence::CheckCanBeInterruptedBy(SequenceInterruption interruption) const {
  // True only if CanBeInterruptedBy_ already holds all the flags asked for: 011 with 010 stays
  // 011, but with 100 it becomes 111.
  return (CanBeInterruptedBy_ | interruption) == CanBeInterruptedBy_ &&
         (!cursor_ || cursor_->CurrentNode().CanBeInterrupted());
}

bool BaseLinearExperienceSequence::HasReachedEnd(const TrackContext& context) {
  BaseExperienceSequenceNode& node = CursorFor(context).CurrentNode();
  // CanMoveToNextNode also records the start and the end, so it comes last and runs only for a
  // leaf that can be interrupted.
  return node.IsLeafNode() && node.CanBeInterrupted() && node.CanMoveToNextNode(context.DistanceFromStart);
}

std::span<const ExperienceSequenceBranchCursor> BaseLinearExperienceSequence::PlayingCursors() const {
  // The cursor must exist here, so Initialize has to come first. The span points into this object
  // and is invalid once the cursors are replaced.
  if (branchCursors_.empty()) return {&*cursor_, 1};
  return branchCursors_;
}

bool BaseLinearExperienceSequence::NeedToUpdateSequence() const {
  // The last node counts as the end as soon as it is current, not when it is complete, which
  // leaves time to add another.
  const auto isAtEnd = [](const ExperienceSequenceBranchCursor& cursor) { return cursor.CurrentNode().IsLeafNode(); };
  return std::ranges::any_of(PlayingCursors(), isAtEnd);
}

void BaseLinearExperienceSequence::SetUpTemporaryBranches(std::span<const int> branchIndexes) {
  for (const int index : branchIndexes) {
    branchCursors_.emplace_back(cursor_->CursorBranchLayout(), cursor_->CurrentNode(), index);
  }
}

ExperienceSequenceBranchCursor& BaseLinearExperienceSequence::CursorFor(const TrackContext& context) {
  if (branchCursors_.empty()) return *cursor_;
  // Searches from the back because new branches are appended: if an index occurs twice, the later
  // fork wins.
  const auto latest = std::ranges::find(branchCursors_.rbegin(), branchCursors_.rend(), context.BranchIndex,
                                        &ExperienceSequenceBranchCursor::CursorBranchIndex);
  if (latest != branchCursors_.rend()) return *latest;
  throw InvalidArgument(
      Format("The orchestrator tried to select an experience from {0} at branch index {1}, but the experience sequence "
             "didn't have this branch index",
             Name(), context.BranchIndex));
}

// ---- data ----

void ExperienceEntry::Describe(TypeBuilder<ExperienceEntry>& type) {
  type.Field("Experience", &ExperienceEntry::Experience)
      .Field("Length", &ExperienceEntry::Length)
      .Field("NumberOfExecution", &ExperienceEntry::NumberOfExecution);
}

void CheckExperienceEntries(const std::vector<ExperienceEntry>& entries, const Reader& reader) {
  for (std::size_t i = 0; i < entries.size(); ++i) {
    const Reader inside = reader.Inside(std::to_string(i));
    if (!entries[i].Experience) inside.Inside("Experience").Complain("there is none");
    // Written as a negation so that NaN is reported, too.
    if (!(entries[i].Length > 0)) inside.Inside("Length").Complain("it must be above 0");
  }
}

void LinearExperienceSequence::Describe(TypeBuilder<LinearExperienceSequence>& type) {
  type.Base<BaseLinearExperienceSequence>()
      .Field("MinimumEstimatedLength", &LinearExperienceSequence::MinimumEstimatedLength_)
      .Field("MaximumEstimatedLength", &LinearExperienceSequence::MaximumEstimatedLength_);
}

void BaseLinearExperienceSequence::AddEntryFromNode(const BaseExperienceSequenceNode& node) {
  if (const auto* const uses = dynamic_cast<const ExecutionExperienceSequenceNode*>(&node)) {
    return AddExecutionBasedEntry(uses->NumberOfExecution(), node.Experience());
  }
  const bool hasLength = dynamic_cast<const DistanceExperienceSequenceNode*>(&node) ||
                         dynamic_cast<const CompoundExperienceSequenceNode*>(&node);
  if (!hasLength) throw OutOfRange("No entry makes such a node", "node");
  // For both of these kinds the approximate length is the exact Length_, so the entry loses
  // nothing.
  AddLengthBasedEntry(node.GetApproximateLength(), node.Experience());
}

void LinearExperienceSequence::CheckContent(const Reader& reader) const {
  if (Entries_.empty()) reader.Inside("Entries").Complain("there are none");
  CheckExperienceEntries(Entries_, reader.Inside("Entries"));
}

void LinearExperienceSequence::GetAllReferencedExperiences(std::vector<Ref<BaseExperience>>& experiences) const {
  for (const ExperienceEntry& entry : Entries_) AddOnce(experiences, entry.Experience);
}

void BaseLinearExperienceSequence::AddNodeToSequence(const BaseExperienceSequenceNode& node) {
  for (const ExperienceSequenceBranchCursor& cursor : PlayingCursors()) {
    // Each cursor has a tree of its own and a node has only one parent, so each gets a separate
    // copy.
    cursor.LeafNode().AddChildNode(node.CopyNode(true));
  }
}

void RuntimeLinearExperienceSequence::GetAllReferencedExperiences(std::vector<Ref<BaseExperience>>& experiences) const {
  for (const ExperienceEntry& entry : Entries_) {
    if (!entry.NumberOfExecution) AddOnce(experiences, entry.Experience);
  }
}

Ref<BaseExperience> RuntimeLinearExperienceSequence::LastExperience() const {
  // AddNodeToSequence gives the playing cursors the same last experience, so the first can answer
  // for the others.
  return PlayingCursors().front().LeafNode().Experience();
}

}  // namespace Ostrel::Nembra::RunnerMode
