#pragma once
#include <vector>

#include "engine/math/bounds.h"

namespace engine {

// Boxes in space, each for something, found by what reaches into them. It stays balanced however they come: on a track
// always at one end.
class BoxTree {
 public:
  using Entry = int;
  static constexpr Entry None = -1;

  Entry Add(const Bounds& box, void* what);
  void Move(Entry entry, const Bounds& box);
  void Remove(Entry entry);

  // What stands in a box, or in the way of a box that moves. Valid until the next search.
  const std::vector<void*>& In(const Bounds& box);
  const std::vector<void*>& Along(const Bounds& box, Vec3 direction, float distance);

 private:
  struct Node {
    Vec3 Min{0}, Max{0};
    int Parent = None, Children[2] = {None, None};
    int Height = 0;  // above the leaves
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
