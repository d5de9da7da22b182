#pragma once
#include <memory>
#include <optional>

#include "game/track/experiences/base_experience.h"
#include "game/track/experiences/track_context.h"

namespace Ostrel::Nembra::RunnerMode {

class CompoundExperience;

// An experience in a sequence and its progress. The nodes of a sequence form a tree, of which each node owns its
// children; a sequence follows the first child. Distances are metres from the start of the road.
class BaseExperienceSequenceNode {
 public:
  using Node = BaseExperienceSequenceNode;

  explicit BaseExperienceSequenceNode(Ref<BaseExperience> experience) : Experience_(experience) {}
  BaseExperienceSequenceNode& operator=(const BaseExperienceSequenceNode&) = delete;
  virtual ~BaseExperienceSequenceNode() { ClearChildrenNodes(); }
  // Returns a copy without parent and children, which has the same progress or is fresh.
  virtual std::unique_ptr<BaseExperienceSequenceNode> CopyNode(bool keepCompletionData) const = 0;

  const Ref<BaseExperience>& Experience() const { return Experience_; }
  void StartAt(float distance) { StartingDistance_ = distance; }
  // Moves its start and the end of its parent by a pause, whose metres don't count.
  void AddParentCompletionOffset(float offset);
  // The first call sets the start of the node.
  bool CanMoveToNextNode(float distance);
  bool Completed() const { return CompletedAtDistance_.has_value(); }
  float CompletedAtDistance() const { return CompletedAtDistance_.value_or(0); }
  virtual bool CanBeInterrupted() const { return true; }
  virtual float GetApproximateLength() const = 0;  // metres
  // Returns the experience for one place of the road.
  virtual std::shared_ptr<IExperience> UseNode(const TrackContext& context);

  // ---- the tree ----
  Node* Parent() const { return Parent_; }  // null for the first node
  const std::vector<std::shared_ptr<Node>>& Children() const { return Children_; }
  bool IsLeafNode() const { return Children_.empty(); }
  bool IsBranchNode() const { return Children_.size() > 1; }
  void AddChildNode(std::shared_ptr<Node> child);
  void SetParentNode(Node* parent) { Parent_ = parent; }
  std::shared_ptr<Node> RemoveParentNode();  // returns this node, which its parent has owned
  void ClearChildrenNodes();
  // Puts a node between this one and its child. Throws InvalidArgument if it is no child, OutOfRange for its index.
  void InsertNodeAfter(std::shared_ptr<Node> nodeToInsert, const Node& childNode);
  void InsertNodeAfter(std::shared_ptr<Node> nodeToInsert, int childNodeIndex);
  void InsertNodeBefore(std::shared_ptr<Node> nodeToInsert);

  std::vector<Ref<Tag>> SignPostTags;  // not used

 protected:
  BaseExperienceSequenceNode(const BaseExperienceSequenceNode& other)
      : SignPostTags(other.SignPostTags),
        Experience_(other.Experience_),
        StartingDistance_(other.StartingDistance_),
        CompletedAtDistance_(other.CompletedAtDistance_) {}
  virtual bool HasCompleted(float covered) const = 0;

  Ref<BaseExperience> Experience_;
  std::optional<float> StartingDistance_, CompletedAtDistance_;

 private:
  Node* Parent_ = nullptr;
  std::vector<std::shared_ptr<Node>> Children_;
};

// Lasts for a length of road, in metres.
class DistanceExperienceSequenceNode final : public BaseExperienceSequenceNode {
 public:
  DistanceExperienceSequenceNode(Ref<BaseExperience> experience, float length)
      : BaseExperienceSequenceNode(experience), Length_(length) {}
  std::unique_ptr<BaseExperienceSequenceNode> CopyNode(bool keepCompletionData) const override;
  float Length() const { return Length_; }
  float GetApproximateLength() const override { return Length_; }

 protected:
  bool HasCompleted(float covered) const override { return covered >= Length_; }

 private:
  float Length_;
};

// Lasts for a number of uses.
class ExecutionExperienceSequenceNode final : public BaseExperienceSequenceNode {
 public:
  ExecutionExperienceSequenceNode(Ref<BaseExperience> experience, int numberOfExecution)
      : BaseExperienceSequenceNode(experience), NumberOfExecution_(numberOfExecution) {}
  std::unique_ptr<BaseExperienceSequenceNode> CopyNode(bool keepCompletionData) const override;
  std::shared_ptr<IExperience> UseNode(const TrackContext& context) override;
  int NumberOfExecution() const { return NumberOfExecution_; }
  float GetApproximateLength() const override;

 protected:
  bool HasCompleted(float) const override { return TimeExecuted_ >= NumberOfExecution_; }

 private:
  int NumberOfExecution_, TimeExecuted_ = 0;
};

// Uses the beginning of a CompoundExperience first, its end after some metres, and its middle between them.
class CompoundExperienceSequenceNode final : public BaseExperienceSequenceNode {
 public:
  CompoundExperienceSequenceNode(Ref<CompoundExperience> experience, float length);
  std::unique_ptr<BaseExperienceSequenceNode> CopyNode(bool keepCompletionData) const override;
  bool CanBeInterrupted() const override { return UsedEndingExperience_; }
  float Length() const { return Length_; }
  float GetApproximateLength() const override { return Length_; }
  std::shared_ptr<IExperience> UseNode(const TrackContext& context) override;

 protected:
  bool HasCompleted(float) const override { return UsedEndingExperience_; }

 private:
  Ref<CompoundExperience> CompoundExperience_;
  float Length_;
  int used_ = 0;
  float FirstUseLength_ = 0;  // metres of the first use; the last use is expected to take as many
  bool UsedEndingExperience_ = false;
};

// A node that lasts for `length` metres, or for `numberOfExecution` uses if that is given.
std::unique_ptr<BaseExperienceSequenceNode> MakeSequenceNode(Ref<BaseExperience> experience, float length,
                                                             std::optional<int> numberOfExecution = {});

}  // namespace Ostrel::Nembra::RunnerMode
