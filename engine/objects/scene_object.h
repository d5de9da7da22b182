#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/register.h"
#include "engine/math/vector.h"
#include "engine/objects/component.h"
#include "engine/objects/layers.h"

namespace engine {

class Scene;

enum class Keep { WorldPose, LocalPose };
enum class Which { Active, All };

// An object in a scene or in a template: a name, a place, components and children.
class SceneObject final : public Object {
 public:
  explicit SceneObject(std::string name) : name_(std::move(name)) {}
  ~SceneObject() override;

  const std::string& Name() const override { return name_; }
  void SetName(std::string name) { name_ = std::move(name); }
  std::string Path() const;  // names from the root, with slashes
  std::string Origin() const;  // file and path that it was copied from, for messages: "scenes/runner, runner/Run"
  const std::string& Tag() const { return tag_; }
  void SetTag(std::string tag) { tag_ = std::move(tag); }
  int Layer() const { return layer_; }
  void SetLayer(int layer);  // 0 to 31; throws OutOfRange otherwise
  engine::Scene* Scene() const;  // null for objects of a template

  // An object is active in the scene when it and all its parents are active themselves. SetActive runs OnEnable or
  // OnDisable of the whole subtree before it returns.
  bool ActiveItself() const { return activeItself_; }
  bool ActiveInScene() const { return active_; }
  void SetActive(bool on);

  // ---- components ----
  template <class T>
  T& Add() {
    return static_cast<T&>(Add(TypeOf<T>()));
  }
  template <class T, class F>
  T& Add(F fill) {  // `fill` runs before OnCreate
    T& component = static_cast<T&>(Attach(TypeOf<T>()));
    fill(component);
    Begin(component);
    return component;
  }
  Component& Add(const TypeInfo& type);
  const std::vector<Component*>& Components() const { return components_; }  // includes those destroyed in this frame

  // T is a component class or an interface. Null when there is none.
  template <class T>
  T* Find() const {
    for (Component* c : components_) {
      if (c->Destroyed()) continue;
      if (T* found = As<T>(*c)) return found;
    }
    return nullptr;
  }
  template <class T>
  T* FindInChildren(Which which = Which::Active) const {  // this object first, then depth first
    if (which == Which::Active && !active_) return nullptr;
    if (T* found = Find<T>()) return found;
    for (SceneObject* child = first_; child; child = child->next_) {
      if (T* found = child->FindInChildren<T>(which)) return found;
    }
    return nullptr;
  }
  template <class T>
  T* FindInParents() const {  // this object first
    for (const SceneObject* o = this; o; o = o->parent_) {
      if (T* found = o->Find<T>()) return found;
    }
    return nullptr;
  }
  template <class T>
  void FindAllInChildren(std::vector<T*>& all, Which which = Which::Active) const {
    if (which == Which::Active && !active_) return;
    for (Component* c : components_) {
      if (c->Destroyed()) continue;
      if (T* found = As<T>(*c)) all.push_back(found);
    }
    for (SceneObject* child = first_; child; child = child->next_) child->FindAllInChildren(all, which);
  }
  template <class T>
  std::vector<T*> FindAllInChildren(Which which = Which::Active) const {
    std::vector<T*> all;
    FindAllInChildren(all, which);
    return all;
  }

  // ---- the tree ----
  SceneObject* Parent() const;  // null at the top of a scene
  // Null moves the object to the top of its scene, or of the active scene when it is in none. Throws InvalidOperation
  // for a parent below the object itself. Below a destroyed parent the object is destroyed, too.
  void SetParent(SceneObject* parent, Keep keep = Keep::WorldPose);
  int ChildCount() const;  // without those destroyed in this frame, like Child(index)
  SceneObject* Child(int index) const;  // null when out of range
  SceneObject* Child(std::string_view path) const;  // names with slashes: "Body/Hips"; null when there is none
  int SiblingIndex() const;
  void SetSiblingIndex(int index);  // clamped to the number of children
  void MoveToFirst() { SetSiblingIndex(0); }
  void MoveToLast() { SetSiblingIndex(INT32_MAX); }
  void DestroyChildren();  // from the last to the first
  template <class F>
  void EachChild(F call) const {  // skips destroyed ones; `call` may destroy or move the child it gets
    for (SceneObject *c = first_, *next; c; c = next) {
      next = c->next_;
      if (!c->Destroyed()) call(*c);
    }
  }

  // ---- its place, in metres ----
  Vec3 LocalPosition() const { return position_; }
  Quat LocalRotation() const { return rotation_; }
  Vec3 LocalScale() const { return scale_; }
  void SetLocalPosition(Vec3 position);
  void SetLocalRotation(Quat rotation);
  void SetLocalScale(Vec3 scale);
  void SetLocalPose(Vec3 position, Quat rotation);

  const Mat4& ToWorld() const;
  Vec3 Position() const { return Vec3(ToWorld()[3]); }
  Quat Rotation() const { return parent_ ? parent_->Rotation() * rotation_ : rotation_; }
  Vec3 Scale() const;  // the product of all scales from the root down, signs included
  void SetPosition(Vec3 position);
  void SetRotation(Quat rotation);
  void SetPose(Vec3 position, Quat rotation);

  Vec3 Right() const { return Rotation() * engine::Right; }
  Vec3 Up() const { return Rotation() * engine::Up; }
  Vec3 Forward() const { return Rotation() * engine::Forward; }
  Vec3 WorldPoint(Vec3 local) const { return TransformPoint(ToWorld(), local); }
  Vec3 LocalPoint(Vec3 world) const;
  void Turn(Vec3 degrees) { SetLocalRotation(rotation_ * Euler(degrees)); }  // about its own axes
  void LookAt(Vec3 point, Vec3 up = engine::Up) { SetRotation(LookRotation(point - Position(), up)); }

  // From then on every change of its place, scale or layer puts the object on the list for World::TakeMoved.
  void WatchMoves();

  static void Describe(TypeBuilder<SceneObject>& type);

  // Sets the parent without any callback. Only for trees that are built outside every scene.
  void BuildUnder(SceneObject& parent) { Attach(parent); }

 private:
  friend class World;
  friend class engine::Scene;
  friend class Copier;
  Component& Attach(const TypeInfo& type);
  void Begin(Component& component);
  void Detach();
  void Attach(SceneObject& parent);
  void Moved();
  void Queue();
  void Refresh();
  void Spread(bool on, std::vector<Component*>& switched);

  std::string name_, tag_;
  SceneObject *parent_ = nullptr, *first_ = nullptr, *last_ = nullptr, *before_ = nullptr, *next_ = nullptr;
  std::vector<Component*> components_;
  Ref<SceneObject> original_;  // the object of a template that it was copied from
  engine::Scene* scene_ = nullptr;  // set only on the hidden root object of each scene
  int layer_ = 0;
  bool activeItself_ = true, active_ = false, watched_ = false, queued_ = false;
  mutable bool stale_ = true;  // dirty flag of toWorld_; when it is set, it is set in everything below, too
  Vec3 position_{0}, scale_{1};
  Quat rotation_{1, 0, 0, 0};
  mutable Mat4 toWorld_{1};
};

// Copies a template or a live object. References between its parts point into the copy. Without a parent the copy
// belongs to the active scene and keeps the template's own pose.
SceneObject& Instantiate(const SceneObject& original, SceneObject* parent = nullptr);
SceneObject& Instantiate(const SceneObject& original, Vec3 position, Quat rotation, SceneObject* parent = nullptr);
// The copy is inactive, at the top of the active scene: the caller can place it before SetActive(true) runs its
// callbacks.
SceneObject& InstantiateAsleep(const SceneObject& original);
// Copies the object that carries `original`, and returns the copy's component.
template <class T>
requires(!std::same_as<T, SceneObject>) T& Instantiate(const T& original, SceneObject* parent = nullptr) {
  return *Instantiate(original.Owner(), parent).template Find<T>();
}

// Marks the object and everything below it as destroyed at once. OnDisable and OnDestroy run at the end of the frame,
// then the memory is freed. Null does nothing. Throws InvalidOperation for an asset that comes from a file.
void Destroy(Object* object);
void Destroy(Object* object, double seconds);  // after so many seconds of game time
void DestroyNow(Object* object);  // frees the memory inside the call: for tools only
template <class T>
void Destroy(const Ref<T>& ref) {
  if (ref) Destroy(dynamic_cast<Object*>(ref.Get()));
}

}  // namespace engine
