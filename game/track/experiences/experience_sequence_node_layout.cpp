/*
 * Copies, lists and reshapes the tree of nodes behind a sequence. Changes that must stay within
 * one layout first look the node up in LayoutNodes or LayoutLeaves and throw if it isn't there.
 * Removing nodes can destroy them, so raw pointers to them must not be kept.
 */
#include "game/track/experiences/experience_sequence_node_layout.h"

#include <algorithm>

#include "engine/errors/errors.h"

namespace Ostrel::Nembra::RunnerMode {

using Node = BaseExperienceSequenceNode;

static std::shared_ptr<Node> CopyWithChildren(const Node& node, bool keepCompletionData) {
  std::shared_ptr<Node> copy = node.CopyNode(keepCompletionData);
  for (const auto& child : node.Children()) copy->AddChildNode(CopyWithChildren(*child, false));
  return copy;
}

ExperienceSequenceNodeLayout ExperienceSequenceNodeLayout::CopyLayout(const ExperienceSequenceNodeLayout& toCopy,
                                                                      const Node* fromNode) {
  return ExperienceSequenceNodeLayout(
      CopyWithChildren(fromNode ? *fromNode : toCopy.StartingNode(), fromNode != nullptr));
}

std::vector<Node*> ExperienceSequenceNodeLayout::LayoutNodes() const {
  std::vector<Node*> nodes{StartingNode_.get()};
  // Goes by index because push_back may move the elements; the growing list is also the queue,
  // which gives the tree level by level.
  for (std::size_t i = 0; i < nodes.size(); ++i) {
    for (const auto& child : nodes[i]->Children()) nodes.push_back(child.get());
  }
  return nodes;
}

std::vector<Node*> ExperienceSequenceNodeLayout::LayoutLeaves() const {
  std::vector<Node*> leaves = LayoutNodes();
  std::erase_if(leaves, [](const Node* node) { return !node->IsLeafNode(); });
  return leaves;
}

void ExperienceSequenceNodeLayout::Append(ExperienceSequenceNodeLayout otherLayout, Node& leafNode) {
  const std::vector<Node*> leaves = LayoutLeaves();
  if (std::ranges::find(leaves, &leafNode) == leaves.end()) {
    throw InvalidArgument("The given leaf node is not a leaf node of this layout");
  }
  leafNode.AddChildNode(std::move(otherLayout.StartingNode_));
}

void ExperienceSequenceNodeLayout::CullUpToNode(Node& newStartingNode) {
  const std::vector<Node*> nodes = LayoutNodes();
  if (std::ranges::find(nodes, &newStartingNode) == nodes.end()) {
    throw InvalidArgument("The given node, isn't part of this layout");
  }
  // The node is taken out of its parent before the assignment releases the old tree, so it
  // survives with its children. Without a parent it is already the start.
  if (newStartingNode.Parent()) StartingNode_ = newStartingNode.RemoveParentNode();
}

void ExperienceSequenceNodeLayout::RemoveNode(Node& node) {
  // A starting node has no parent to leave, so it stays and loses only its children.
  node.ClearChildrenNodes();
  if (node.Parent()) node.RemoveParentNode();
}

}  // namespace Ostrel::Nembra::RunnerMode
