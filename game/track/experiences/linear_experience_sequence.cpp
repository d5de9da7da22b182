#include "game/track/experiences/linear_experience_sequence.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::RunnerMode {

// ---- cursor ----

ExperienceSequenceBranchCursor::Nodes ExperienceSequenceBranchCursor::CopyNodes() const {
  Nodes copies;
  for (const auto& node : nodes_) copies.push_back(node->CopyNode());
  return copies;
}

void ExperienceSequenceBranchCursor::Advance(float distance) {
  nodes_.erase(nodes_.begin());
  CurrentNode().StartAt(distance);
}

// ---- playing ----

void BaseLinearExperienceSequence::Describe(TypeBuilder<BaseLinearExperienceSequence>& type) {
  type.Field("CanBeInterruptedBy", &BaseLinearExperienceSequence::CanBeInterruptedBy_)
      .Field("Junctions", &BaseLinearExperienceSequence::Junctions_);
}

void BaseLinearExperienceSequence::Initialize() {
  branchCursors_.clear();
  cursor_ = ExperienceSequenceBranchCursor(MakeNodes());
  if (cursor_.IsEmpty()) throw InvalidOperation("Tried to initialize empty sequence");
}

std::shared_ptr<IExperience> BaseLinearExperienceSequence::SelectExperience(const TrackContext& context) {
  if (cursor_.IsEmpty()) throw InvalidOperation("Tried to select experience from non initialized sequence");
  ExperienceSequenceBranchCursor& cursor = CursorFor(context);
  if (cursor.CurrentNode().CanMoveToNextNode(context.DistanceFromStart)) {
    if (cursor.IsAtLastNode() && EndBehaviour == EndOfSequenceBehaviour::Loop) {
      for (const auto& node : MakeNodes()) cursor.Append(*node);
    }
    if (!cursor.IsAtLastNode()) cursor.Advance(context.DistanceFromStart);
  }
  return cursor.CurrentNode().UseNode(context);
}

bool BaseLinearExperienceSequence::CheckCanBeInterruptedBy(SequenceInterruption interruption) const {
  return (CanBeInterruptedBy_ | interruption) == CanBeInterruptedBy_ && cursor_.CurrentNode().CanBeInterrupted();
}

bool BaseLinearExperienceSequence::HasReachedEnd(const TrackContext& context) {
  const ExperienceSequenceBranchCursor& cursor = CursorFor(context);
  return cursor.IsAtLastNode() && cursor.CurrentNode().CanBeInterrupted() &&
         cursor.CurrentNode().CanMoveToNextNode(context.DistanceFromStart);
}

bool BaseLinearExperienceSequence::NeedToUpdateSequence() const {
  if (branchCursors_.empty()) return cursor_.IsAtLastNode();
  return std::ranges::any_of(branchCursors_, [](const auto& branch) { return branch.second.IsAtLastNode(); });
}

void BaseLinearExperienceSequence::SetUpTemporaryBranches(std::span<const int> branchIndexes) {
  for (const int index : branchIndexes) branchCursors_.emplace_back(index, cursor_.CopyNodes());
}

ExperienceSequenceBranchCursor& BaseLinearExperienceSequence::CursorFor(const TrackContext& context) {
  if (branchCursors_.empty()) return cursor_;
  for (auto& [index, cursor] : branchCursors_) {
    if (index == context.BranchIndex) return cursor;
  }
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

ExperienceSequenceBranchCursor::Nodes MakeSequenceNodes(const std::vector<ExperienceEntry>& entries) {
  ExperienceSequenceBranchCursor::Nodes nodes;
  for (const auto& [experience, length, count] : entries) {
    if (experience) nodes.push_back(MakeSequenceNode(experience, length, count));
  }
  return nodes;
}

void CheckExperienceEntries(const std::vector<ExperienceEntry>& entries, const Reader& reader) {
  for (std::size_t i = 0; i < entries.size(); ++i) {
    const Reader inside = reader.Inside(std::to_string(i));
    if (!entries[i].Experience) inside.Inside("Experience").Complain("there is none");
    if (!(entries[i].Length > 0)) inside.Inside("Length").Complain("it must be above 0");
  }
}

void AddExperience(std::vector<Ref<BaseExperience>>& experiences, const Ref<BaseExperience>& experience) {
  if (experience && std::ranges::find(experiences, experience) == experiences.end()) experiences.push_back(experience);
}

void LinearExperienceSequence::Describe(TypeBuilder<LinearExperienceSequence>& type) {
  type.Base<BaseLinearExperienceSequence>()
      .Field("Entries", &LinearExperienceSequence::Entries_)
      .Field("MinimumEstimatedLength", &LinearExperienceSequence::MinimumEstimatedLength_)
      .Field("MaximumEstimatedLength", &LinearExperienceSequence::MaximumEstimatedLength_);
}

void LinearExperienceSequence::AddEntryFromNode(const BaseExperienceSequenceNode& node) {
  if (const auto* const uses = dynamic_cast<const ExecutionExperienceSequenceNode*>(&node)) {
    return AddExecutionBasedEntry(uses->NumberOfExecution(), node.Experience());
  }
  AddLengthBasedEntry(node.GetApproximateLength(), node.Experience());
}

void LinearExperienceSequence::CheckContent(const Reader& reader) const {
  if (Entries_.empty()) reader.Inside("Entries").Complain("there are none");
  CheckExperienceEntries(Entries_, reader.Inside("Entries"));
}

void LinearExperienceSequence::GetAllReferencedExperiences(std::vector<Ref<BaseExperience>>& experiences) const {
  for (const ExperienceEntry& entry : Entries_) AddExperience(experiences, entry.Experience);
}

Ref<BaseExperience> RuntimeLinearExperienceSequence::LastExperience() const {
  return (branchCursors_.empty() ? cursor_ : branchCursors_.front().second).LastNode().Experience();
}

void RuntimeLinearExperienceSequence::AddNodeToSequence(const BaseExperienceSequenceNode& node) {
  if (branchCursors_.empty()) return cursor_.Append(node);
  for (auto& branch : branchCursors_) branch.second.Append(node);
}

}  // namespace Ostrel::Nembra::RunnerMode
