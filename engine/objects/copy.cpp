// Copies of objects with everything below them.
#include "engine/objects/scene_object.h"

namespace engine {

// Builds the objects and components from the top down and matches each original with its copy.
// Described fields are not filled yet: Fields must follow, once the whole tree exists.
SceneObject& Copier::Tree(const SceneObject& from, SceneObject* parent) {
  auto* to = new SceneObject(from.name_);
  const auto note = [this](const Object& original, Object* copy) {
    originals_.push_back(&original);
    Match(original, copy);
  };
  note(from, to);
  to->original_ = const_cast<SceneObject*>(&from);
  to->tag_ = from.tag_;
  to->layer_ = from.layer_;
  to->activeItself_ = from.activeItself_;
  to->position_ = from.position_;
  to->rotation_ = from.rotation_;
  to->scale_ = from.scale_;
  if (parent) to->Attach(*parent);
  to->components_.reserve(from.components_.size());
  for (const Component* c : from.components_) {
    // A destroyed component can still be in the list until it is deleted; it gets no counterpart.
    if (c->Destroyed()) continue;
    Component& copy = to->Attach(*c->type_);
    copy.enabled_ = c->enabled_;
    components_.emplace_back(&copy, c);
    note(*c, &copy);
  }
  from.EachChild([&](const SceneObject& child) { Tree(child, to); });
  return *to;
}

// Runs after all objects and components exist: a reference may point to a later one.
void Copier::Fields() {
  for (const auto& [to, from] : components_) {
    CopyFields(*from->type_, from->type_->Self(*to), from->type_->Self(const_cast<Component&>(*from)), *this);
  }
  // Matches last only for one copy operation. Left in place, they would lead a later copy of
  // another tree to this one.
  for (const Object* original : originals_) Match(*original, nullptr);
}

std::string SceneObject::Origin() const {
  // Follows the chain of copies to its start, so a copy of a copy reports the place of the first
  // original.
  if (original_) return original_->Origin();
  const SceneObject* root = this;
  while (root->parent_) root = root->parent_;
  const std::string address = AddressOf(*root);
  return address.empty() ? Path() : address + ", " + Path();
}

// The result has its fields and name but no parent yet, which lets callers set the pose or
// activity before SetParent runs callbacks.
static SceneObject& CopyOf(const SceneObject& original) {
  Copier copier;
  SceneObject& copy = copier.Tree(original, nullptr);
  copier.Fields();
  copy.SetName(original.Name() + "(Clone)");
  return copy;
}

SceneObject& Instantiate(const SceneObject& original, SceneObject* parent) {
  SceneObject& copy = CopyOf(original);
  copy.SetParent(parent, Keep::LocalPose);  // callbacks run here, over the whole tree
  return copy;
}

SceneObject& InstantiateAsleep(const SceneObject& original) {
  SceneObject& copy = CopyOf(original);
  // Must come before SetParent, so that the tree is already inactive when it enters the scene.
  copy.SetActive(false);
  copy.SetParent(nullptr, Keep::LocalPose);
  return copy;
}

SceneObject& Instantiate(const SceneObject& original, Vec3 position, Quat rotation, SceneObject* parent) {
  SceneObject& copy = CopyOf(original);
  if (parent) {
    // The arguments are in world space. Under a parent turned by 90 degrees, a wanted rotation of
    // 90 degrees about the same axis becomes a local rotation of none.
    copy.SetLocalPosition(parent->LocalPoint(position));
    copy.SetLocalRotation(glm::inverse(parent->Rotation()) * rotation);
  } else {
    copy.SetLocalPose(position, rotation);
  }
  copy.SetParent(parent, Keep::LocalPose);
  return copy;
}

}  // namespace engine
