#pragma once
#include <vector>

#include "engine/math/bounds.h"

namespace engine {

// A balanced tree of boxes, each with a pointer to its owner, for finding the boxes in an area. It stays balanced even
// if all boxes are added at one end, as on a track.
class BoxTree {
 public:
  using Entry = int;
  static constexpr Entry None = -1;

  Entry Add(const Bounds& box, void* what);
  void Move(Entry entry, const Bounds& box);
  void Remove(Entry entry);

  // The pointers of all boxes that reach into `box`, or into its way when it moves. Valid until the next search.
  const std::vector<void*>& In(const Bounds& box);
  const std::vector<void*>& Along(const Bounds& box, Vec3 direction, float distance);

 private:
  struct Node {
    Vec3 Min{0}, Max{0};
    int Parent = None, Children[2] = {None, None};
    int Height = 0;  // levels of nodes below this one; 0 for a leaf
    void* What = nullptr;
  };
  int Take();
  void Insert(int leaf);
  void Detach(int leaf);
  bool Enclose(Node& node);
  void Refit(int from);
  void Balance(int node);
  template <class F>
  const std::vector<void*>& Find(F reaches);

  std::vector<Node> nodes_;
  int root_ = None, free_ = None;
  std::vector<void*> found_;
};

}  // namespace engine
