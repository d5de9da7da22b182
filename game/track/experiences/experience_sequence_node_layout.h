#pragma once
#include "game/track/experiences/experience_sequence_node.h"

namespace Ostrel::Nembra::RunnerMode {

// The tree of nodes that a sequence plays.
class ExperienceSequenceNodeLayout {
 public:
  using Node = BaseExperienceSequenceNode;

  explicit ExperienceSequenceNodeLayout(std::shared_ptr<Node> startingNode) : StartingNode_(std::move(startingNode)) {}
  // Copies a node with its progress, and afresh all below it; null for a fresh copy of the whole layout.
  static ExperienceSequenceNodeLayout CopyLayout(const ExperienceSequenceNodeLayout& toCopy, const Node* fromNode);

  Node& StartingNode() const { return *StartingNode_; }
  std::vector<Node*> LayoutNodes() const;  // each node before its children
  std::vector<Node*> LayoutLeaves() const;
  int NodeCount() const { return static_cast<int>(LayoutNodes().size()); }

  static void AddNewChildNode(Node& parentNode, std::shared_ptr<Node> childNode) {
    parentNode.AddChildNode(std::move(childNode));
  }
  void Append(ExperienceSequenceNodeLayout otherLayout, Node& leafNode);  // throws InvalidArgument for other nodes
  void CullUpToNode(Node& newStartingNode);  // keeps only the node and all below it
  static void RemoveNode(Node& node);  // with all below it

 private:
  std::shared_ptr<Node> StartingNode_;
};

// The progress of a sequence, or of its copy for one way out of a fork.
class ExperienceSequenceBranchCursor {
 public:
  using Node = BaseExperienceSequenceNode;

  explicit ExperienceSequenceBranchCursor(ExperienceSequenceNodeLayout layout, int cursorBranchIndex = 0)
      : CursorBranchIndex_(cursorBranchIndex),
        CursorBranchLayout_(std::move(layout)),
        CurrentNode_(&CursorBranchLayout_.StartingNode()) {}
  ExperienceSequenceBranchCursor(const ExperienceSequenceNodeLayout& branchLayoutToCopy, const Node& currentNode,
                                 int cursorBranchIndex)
      : ExperienceSequenceBranchCursor(ExperienceSequenceNodeLayout::CopyLayout(branchLayoutToCopy, &currentNode),
                                       cursorBranchIndex) {}

  int CursorBranchIndex() const { return CursorBranchIndex_; }
  ExperienceSequenceNodeLayout& CursorBranchLayout() { return CursorBranchLayout_; }
  const ExperienceSequenceNodeLayout& CursorBranchLayout() const { return CursorBranchLayout_; }
  Node& CurrentNode() const { return *CurrentNode_; }
  Node& LeafNode() const { return *CursorBranchLayout_.LayoutLeaves().front(); }  // the end of the sequence
  void Advance(int childIndex) { CurrentNode_ = CurrentNode_->Children()[childIndex].get(); }

 private:
  int CursorBranchIndex_;  // the way out of the fork, from the left
  ExperienceSequenceNodeLayout CursorBranchLayout_;
  Node* CurrentNode_;
};

}  // namespace Ostrel::Nembra::RunnerMode
