/*
 * Tracks how far each experience of a sequence has got and keeps the tree that links them. For a
 * place of the road, a sequence first asks CanMoveToNextNode, which notes the start and end of the
 * node, and then calls UseNode on the current one. Metres, a count of uses or the use of the
 * ending contract complete a node, depending on its kind. Parents own their children, while the
 * way back up is a raw pointer that must be kept in step.
 */
#include "game/track/experiences/experience_sequence_node.h"

#include <algorithm>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "game/track/experiences/compound_experience.h"
#include "game/track/experiences/sequenced_segment_experience.h"

namespace Ostrel::Nembra::RunnerMode {

std::shared_ptr<IExperience> BaseExperienceSequenceNode::UseNode(const TrackContext&) {
  return ShareAsset<IExperience>(Experience_.Get());
}

// A later start lowers the covered metres: with a start at 100 and a pause of 50, distance 180
// counts as 30 metres, not 80.
void BaseExperienceSequenceNode::AddParentCompletionOffset(float offset) {
  if (StartingDistance_) *StartingDistance_ += offset;
  if (Parent_ && Parent_->CompletedAtDistance_) *Parent_->CompletedAtDistance_ += offset;
}

bool BaseExperienceSequenceNode::CanMoveToNextNode(float distance) {
  if (!StartingDistance_) StartAt(distance);
  if (!HasCompleted(distance - *StartingDistance_)) return false;
  if (!CompletedAtDistance_) CompletedAtDistance_ = distance;
  return true;
}

// ---- the tree ----

void BaseExperienceSequenceNode::AddChildNode(std::shared_ptr<Node> child) {
  child->SetParentNode(this);
  Children_.push_back(std::move(child));
}

std::shared_ptr<BaseExperienceSequenceNode> BaseExperienceSequenceNode::RemoveParentNode() {
  auto& siblings = Parent_->Children_;
  const auto own = std::ranges::find(siblings, this, &std::shared_ptr<Node>::get);
  // Moved out before the erase, which could otherwise destroy this node while its own method runs.
  // Parent_ must not be null here.
  std::shared_ptr<Node> self = std::move(*own);
  siblings.erase(own);
  Parent_ = nullptr;
  return self;
}

void BaseExperienceSequenceNode::ClearChildrenNodes() {
  // A child that is shared elsewhere can outlive this node, so its raw pointer is reset first.
  for (const auto& child : Children_) child->Parent_ = nullptr;
  Children_.clear();
}

void BaseExperienceSequenceNode::InsertNodeAfter(std::shared_ptr<Node> nodeToInsert, const Node& childNode) {
  const auto child = std::ranges::find(Children_, &childNode, &std::shared_ptr<Node>::get);
  if (child == Children_.end()) throw InvalidArgument("The given childNode is not a child of the parent node");
  InsertNodeAfter(std::move(nodeToInsert), static_cast<int>(child - Children_.begin()));
}

void BaseExperienceSequenceNode::InsertNodeAfter(std::shared_ptr<Node> nodeToInsert, int childNodeIndex) {
  if (childNodeIndex < 0 || childNodeIndex >= std::ssize(Children_))
    throw OutOfRange("No such child", "childNodeIndex");
  std::shared_ptr<Node>& place = Children_[childNodeIndex];
  // The old child must leave the slot before the new node fills it. Using the same slot keeps the
  // order of the siblings.
  nodeToInsert->AddChildNode(std::move(place));
  nodeToInsert->SetParentNode(this);
  place = std::move(nodeToInsert);
}

void BaseExperienceSequenceNode::InsertNodeBefore(std::shared_ptr<Node> nodeToInsert) {
  if (Parent_) return Parent_->InsertNodeAfter(std::move(nodeToInsert), *this);
  Parent_ = nodeToInsert.get();
}

// ---- kinds of nodes ----

std::unique_ptr<BaseExperienceSequenceNode> DistanceExperienceSequenceNode::CopyNode(bool keepCompletionData) const {
  if (!keepCompletionData) return std::make_unique<DistanceExperienceSequenceNode>(Experience_, Length_);
  return std::make_unique<DistanceExperienceSequenceNode>(*this);
}

std::unique_ptr<BaseExperienceSequenceNode> ExecutionExperienceSequenceNode::CopyNode(bool keepCompletionData) const {
  if (!keepCompletionData) return std::make_unique<ExecutionExperienceSequenceNode>(Experience_, NumberOfExecution_);
  return std::make_unique<ExecutionExperienceSequenceNode>(*this);
}
std::shared_ptr<IExperience> ExecutionExperienceSequenceNode::UseNode(const TrackContext& context) {
  // Counted when handed out, but checked before the next use: with NumberOfExecution_ 2, the third
  // check reports the end.
  ++TimeExecuted_;
  return BaseExperienceSequenceNode::UseNode(context);
}
float ExecutionExperienceSequenceNode::GetApproximateLength() const {
  return (Experience_->MinimumLength() + Experience_->MaximumLength()) * 0.5f * static_cast<float>(NumberOfExecution_);
}

CompoundExperienceSequenceNode::CompoundExperienceSequenceNode(Ref<CompoundExperience> experience, float length)
    : BaseExperienceSequenceNode(experience), CompoundExperience_(experience), Length_(length) {}
std::unique_ptr<BaseExperienceSequenceNode> CompoundExperienceSequenceNode::CopyNode(bool keepCompletionData) const {
  if (!keepCompletionData) return std::make_unique<CompoundExperienceSequenceNode>(CompoundExperience_, Length_);
  auto copy = std::make_unique<CompoundExperienceSequenceNode>(*this);
  // With used_ at 3 the copy goes on from 1; with 0 it still begins with the starting contract.
  if (!UsedEndingExperience_) copy->used_ = std::min(used_, 1);  // the copy uses the middle at least once, too
  return copy;
}
// The second use is the middle whatever Length_ is; later ones bring the end once another stretch
// as long as the first would fill Length_. With Length_ 100 and a use every 20 metres, the middle
// comes at 20, 40 and 60, and at 80 the sum 20 + 80 brings the end.
std::shared_ptr<IExperience> CompoundExperienceSequenceNode::UseNode(const TrackContext& context) {
  const float covered = context.DistanceFromStart - StartingDistance_.value_or(context.DistanceFromStart);
  const int use = used_++;
  if (use == 0) {
    Log("[TransitionPlanner] Used compound experience starting contract");
    return CompoundExperience_->GetExperienceWithStartingContract();
  }
  if (use == 1) {
    FirstUseLength_ = covered;
  } else if (UsedEndingExperience_ || FirstUseLength_ + covered >= Length_) {
    UsedEndingExperience_ = true;
    Log("[TransitionPlanner] Used compound experience ending contract");
    return CompoundExperience_->GetExperienceWithEndingContract();
  }
  Log("[TransitionPlanner] Used compound experience middle contract");
  return BaseExperienceSequenceNode::UseNode(context);
}

std::unique_ptr<BaseExperienceSequenceNode> MakeSequenceNode(Ref<BaseExperience> experience, float length,
                                                             std::optional<int> numberOfExecution) {
  // One use of such an experience builds all its stretches.
  if (!numberOfExecution && dynamic_cast<SequencedSegmentExperience*>(experience.Get())) numberOfExecution = 1;
  // A given count wins over the kind of experience, so a CompoundExperience with a count is used
  // without its starting and ending contracts.
  if (numberOfExecution) return std::make_unique<ExecutionExperienceSequenceNode>(experience, *numberOfExecution);
  if (auto* const compound = dynamic_cast<CompoundExperience*>(experience.Get())) {
    return std::make_unique<CompoundExperienceSequenceNode>(compound, length);
  }
  return std::make_unique<DistanceExperienceSequenceNode>(experience, length);
}

}  // namespace Ostrel::Nembra::RunnerMode
