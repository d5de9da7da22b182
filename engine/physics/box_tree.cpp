#include "engine/physics/box_tree.h"

#include <BulletCollision/BroadphaseCollision/btDbvt.h>

namespace engine {

struct BoxTree::Library {
  btDbvt Tree;
  btAlignedObjectArray<const btDbvtNode*> Stack;
};

static btVector3 ToLibrary(Vec3 v) { return {v.x, v.y, v.z}; }

// A little larger: far from the start of the track a float is as coarse as a millimetre.
static btDbvtVolume Volume(const Bounds& box) {
  btDbvtVolume volume = btDbvtVolume::FromCE(ToLibrary(box.Centre), ToLibrary(box.Extents));
  volume.Expand({0.01f, 0.01f, 0.01f});
  return volume;
}

static btDbvtNode* Node(BoxTree::Entry* entry) { return reinterpret_cast<btDbvtNode*>(entry); }

BoxTree::BoxTree() : library_(std::make_unique<Library>()) {}
BoxTree::~BoxTree() = default;
BoxTree& BoxTree::operator=(BoxTree&&) noexcept = default;

BoxTree::Entry* BoxTree::Add(const Bounds& box, void* what) {
  return reinterpret_cast<Entry*>(library_->Tree.insert(Volume(box), what));
}

void BoxTree::Move(Entry* entry, const Bounds& box) {
  btDbvtVolume volume = Volume(box);
  library_->Tree.update(Node(entry), volume);
}

void BoxTree::Remove(Entry* entry) { library_->Tree.remove(Node(entry)); }

namespace {
struct Collect final : btDbvt::ICollide {
  explicit Collect(std::vector<void*>& found) : Found(found) { Found.clear(); }
  void Process(const btDbvtNode* leaf) override { Found.push_back(leaf->data); }
  std::vector<void*>& Found;
};
}  // namespace

const std::vector<void*>& BoxTree::In(const Bounds& box) {
  Collect collect(found_);
  library_->Tree.collideTVNoStackAlloc(library_->Tree.m_root, Volume(box), library_->Stack, collect);
  return found_;
}

const std::vector<void*>& BoxTree::Along(const Bounds& box, Vec3 direction, float distance) {
  Collect collect(found_);
  btVector3 inverse;
  unsigned backwards[3];
  for (int i = 0; i < 3; ++i) {
    inverse[i] = direction[i] == 0 ? BT_LARGE_FLOAT : 1 / direction[i];
    backwards[i] = inverse[i] < 0;
  }
  const btVector3 reach = ToLibrary(box.Extents);
  library_->Tree.rayTestInternal(library_->Tree.m_root, ToLibrary(box.Centre), {}, inverse, backwards, distance, -reach, reach,
                                 library_->Stack, collect);
  return found_;
}

}  // namespace engine
