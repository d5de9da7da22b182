/*
 * Keeps boxes in a binary tree whose leaves carry the owners' pointers and whose inner nodes
 * enclose their two children. Adding links a leaf in beside a cheap neighbour and removing unlinks
 * it; both then walk towards the root, rotating lopsided nodes and refitting boxes. A search drops
 * a whole branch as soon as its box is out of reach. Nodes refer to each other by index because
 * the vector may move them when it grows.
 */
#include "engine/physics/box_tree.h"

#include <algorithm>
#include <utility>

namespace engine {

// Metres by which boxes are enlarged: far from the start of the track a float is precise only to two millimetres.
static constexpr Vec3 Margin{0.01f};

// Half the surface of a box. The chance that a search has to look inside grows with it.
static float Cost(Vec3 min, Vec3 max) {
  const Vec3 size = max - min;
  return size.x * size.y + size.y * size.z + size.z * size.x;
}

// Unused nodes form a list through their Parent, with its head in free_. A reused node is reset to
// defaults, so it starts as a leaf of height 0. References into nodes_ do not survive this call.
int BoxTree::Take() {
  if (free_ == None) {
    nodes_.emplace_back();
    return static_cast<int>(nodes_.size()) - 1;
  }
  const int node = std::exchange(free_, nodes_[free_].Parent);
  nodes_[node] = {};
  return node;
}

BoxTree::Entry BoxTree::Add(const Bounds& box, void* what) {
  const int leaf = Take();
  nodes_[leaf].Min = box.Min() - Margin;
  nodes_[leaf].Max = box.Max() + Margin;
  nodes_[leaf].What = what;
  Insert(leaf);
  return leaf;
}

// The leaf keeps its index, so the caller's entry stays valid. Detach frees the pair node above
// it, and Insert can take that one again.
void BoxTree::Move(Entry leaf, const Bounds& box) {
  Detach(leaf);
  nodes_[leaf].Min = box.Min() - Margin;
  nodes_[leaf].Max = box.Max() + Margin;
  Insert(leaf);
}

// The leaf must still be in the tree: Detach reads Parent as a tree link, and only afterwards does
// it become a link of the free list.
void BoxTree::Remove(Entry leaf) {
  Detach(leaf);
  nodes_[leaf].Parent = std::exchange(free_, leaf);
}

// Puts the leaf beside the node whose box grows least by it.
void BoxTree::Insert(int leaf) {
  if (root_ == None) {
    root_ = leaf;
    return;
  }
  const Vec3 min = nodes_[leaf].Min, max = nodes_[leaf].Max;
  const auto with = [&](int node) { return Cost(glm::min(min, nodes_[node].Min), glm::max(max, nodes_[node].Max)); };
  int beside = root_;
  while (nodes_[beside].Height > 0) {
    const Node& node = nodes_[beside];
    // Pairing here costs the whole joint box; going down costs at least the growth of this node.
    // With a cost of 10 that would become 12, here is 12 and grown is 2.
    const float here = with(beside), grown = here - Cost(node.Min, node.Max);
    float costs[2];
    for (int i = 0; i < 2; ++i) {
      const Node& child = nodes_[node.Children[i]];
      // An inner child already has a box, so only its growth counts: from 4 to 5 gives 2 + 5 - 4 =
      // 3. A leaf child would need a new pair: a joint box of 6 gives 2 + 6 = 8. The search goes
      // on in the first.
      costs[i] = grown + with(node.Children[i]) - (child.Height > 0 ? Cost(child.Min, child.Max) : 0);
    }
    if (here < costs[0] && here < costs[1]) break;
    beside = node.Children[costs[1] < costs[0]];
  }
  const int above = nodes_[beside].Parent, pair = Take();
  nodes_[pair].Parent = above;
  nodes_[pair].Children[0] = beside;
  nodes_[pair].Children[1] = leaf;
  nodes_[beside].Parent = nodes_[leaf].Parent = pair;
  if (above == None) {
    root_ = pair;
  } else {
    nodes_[above].Children[nodes_[above].Children[1] == beside] = pair;
  }
  // The new pair still has height 0, so Enclose reports a change and the walk reaches at least the
  // node above.
  Refit(pair);
}

void BoxTree::Detach(int leaf) {
  const int pair = std::exchange(nodes_[leaf].Parent, None);
  if (pair == None) {
    root_ = None;
    return;
  }
  // The comparison serves as an index: if the leaf is child 0, this picks child 1, and the other
  // way round. The sibling then takes the place of the pair.
  const int other = nodes_[pair].Children[nodes_[pair].Children[0] == leaf], above = nodes_[pair].Parent;
  nodes_[other].Parent = above;
  if (above == None) {
    root_ = other;
  } else {
    nodes_[above].Children[nodes_[above].Children[1] == pair] = other;
    Refit(above);
  }
  nodes_[pair].Parent = std::exchange(free_, pair);
}

// Takes box and height from the children. Returns false when they are unchanged.
bool BoxTree::Enclose(Node& node) {
  const Node &a = nodes_[node.Children[0]], &b = nodes_[node.Children[1]];
  const Vec3 min = glm::min(a.Min, b.Min), max = glm::max(a.Max, b.Max);
  const int height = 1 + std::max(a.Height, b.Height);
  if (node.Height == height && node.Min == min && node.Max == max) return false;
  node.Min = min;
  node.Max = max;
  node.Height = height;
  return true;
}

void BoxTree::Refit(int from) {
  for (int i = from; i != None; i = nodes_[i].Parent) {
    Balance(i);
    if (!Enclose(nodes_[i])) return;  // the nodes above stay the same, too
  }
}

// Rotation: when one side is higher by two, its higher child and the whole lower side change places.
void BoxTree::Balance(int i) {
  Node& node = nodes_[i];
  const int lower = nodes_[node.Children[1]].Height < nodes_[node.Children[0]].Height;
  Node &high = nodes_[node.Children[!lower]], &low = nodes_[node.Children[lower]];
  // With heights 2 and 0, and children of 1 and 0 in the high side, the swap leaves two sides of
  // height 1, so this node ends at 2 instead of 3.
  if (high.Height < low.Height + 2) return;
  const int higher = nodes_[high.Children[0]].Height < nodes_[high.Children[1]].Height;
  std::swap(node.Children[lower], high.Children[higher]);
  nodes_[node.Children[lower]].Parent = i;
  low.Parent = node.Children[!lower];
  // Must come before the caller encloses node i, which reads the box and height of this child.
  Enclose(high);
}

// The test must accept a node whenever it would accept a box inside it, or leaves get lost.
// Results share one vector, so a search started while reading them overwrites them.
template <class F>
const std::vector<void*>& BoxTree::Find(F reaches) {
  found_.clear();
  int open[64], count = 0;  // the tree is balanced and never gets deeper
  if (root_ != None) open[count++] = root_;
  while (count > 0) {
    const Node& node = nodes_[open[--count]];
    if (!reaches(node)) continue;
    if (node.Height == 0) {
      found_.push_back(node.What);
    } else {
      open[count++] = node.Children[0];
      open[count++] = node.Children[1];
    }
  }
  return found_;
}

const std::vector<void*>& BoxTree::In(const Bounds& box) {
  const Vec3 min = box.Min(), max = box.Max();
  return Find([=](const Node& node) {
    return node.Min.x <= max.x && min.x <= node.Max.x && node.Min.y <= max.y && min.y <= node.Max.y &&
           node.Min.z <= max.z && min.z <= node.Max.z;
  });
}

const std::vector<void*>& BoxTree::Along(const Bounds& box, Vec3 direction, float distance) {
  return Find([=](const Node& node) {
    float enter = 0, leave = distance;
    for (int i = 0; i < 3; ++i) {
      // Growing the node's box by the extents of the moving one lets that one count as a point.
      // From centre 0 with extent 1, a node from 5 to 6 is entered at 4 and left at 7; a distance
      // of 3 does not reach it.
      const float near = node.Min[i] - box.Extents[i] - box.Centre[i],
                  far = node.Max[i] + box.Extents[i] - box.Centre[i];
      // Without movement on this axis there is nothing to divide by: the point is between the two
      // planes all the way or not at all.
      if (direction[i] == 0) {
        if (near > 0 || far < 0) return false;
      } else {
        const float a = near / direction[i], b = far / direction[i];
        enter = std::max(enter, std::min(a, b));
        leave = std::min(leave, std::max(a, b));
      }
    }
    return enter <= leave;
  });
}

}  // namespace engine
