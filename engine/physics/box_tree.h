#pragma once
#include <memory>
#include <vector>

#include "engine/math/bounds.h"

namespace engine {

// Boxes in space, each for something, found by what reaches into them.
class BoxTree {
 public:
  struct Entry;
  BoxTree();
  ~BoxTree();
  BoxTree& operator=(BoxTree&& other) noexcept;

  Entry* Add(const Bounds& box, void* what);
  void Move(Entry* entry, const Bounds& box);
  void Remove(Entry* entry);

  // What stands in a box, or in the way of a box that moves. Valid until the next search.
  const std::vector<void*>& In(const Bounds& box);
  const std::vector<void*>& Along(const Bounds& box, Vec3 direction, float distance);

 private:
  struct Library;
  std::unique_ptr<Library> library_;
  std::vector<void*> found_;
};

}  // namespace engine
