#pragma once
#include <type_traits>

#include "engine/data/describe.h"
#include "engine/objects/object.h"
#include "engine/routines/routine.h"

namespace engine {

class Collider;
class SceneObject;

// The callbacks that World may call on a component. Each of those before Listed has a call list in World.
enum class Callback : std::uint8_t {
  Start,
  PhysicsStep,
  Update,
  LateUpdate,
  Listed,
  Create = Listed,
  Enable,
  Disable,
  Destroy,
  TriggerEnter,
  TriggerStay,
  TriggerExit,
  ApplicationPause,
  ApplicationFocus,
  ApplicationQuit
};

// Behaviour of a scene object. A class pays only for the callbacks that it overrides.
class Component : public Object {
 public:
  SceneObject& Owner() const { return *owner_; }
  const std::string& Name() const override;  // the name of the scene object
  const TypeInfo& Type() const { return *type_; }

  bool Enabled() const { return enabled_; }
  void SetEnabled(bool on);
  bool ActiveAndEnabled() const { return live_; }

  // The routine runs up to its first wait inside this call. It ends when the component is destroyed or its object is
  // deactivated, not when the component is merely disabled. On an inactive object it does not start, which is logged as
  // an error.
  RoutineHandle StartRoutine(Routine routine);
  // Stops the routine of `handle` first. The handle is set before the new routine begins, which may therefore use it.
  void StartRoutine(RoutineHandle& handle, Routine routine);
  void StopAllRoutines();

  // Runs once: inside Add or Instantiate when the object is active, else when it is first activated.
  virtual void OnCreate() {}
  virtual void OnEnable() {}  // inside the call that enables the component or activates its object
  virtual void OnDisable() {}
  virtual void OnDestroy() {}  // at the end of the frame, while all fields are still valid
  virtual void OnStart() {}  // once, before any frame callback
  virtual void OnPhysicsStep() {}
  virtual void OnUpdate() {}
  virtual void OnLateUpdate() {}
  virtual void OnTriggerEnter(Collider& /*other*/) {}
  virtual void OnTriggerStay(Collider& /*other*/) {}
  // Also called when the other collider is disabled, deactivated or destroyed.
  virtual void OnTriggerExit(Collider& /*other*/) {}
  virtual void OnApplicationPause(bool /*paused*/) {}
  virtual void OnApplicationFocus(bool /*focused*/) {}
  virtual void OnApplicationQuit() {}

  // A pool reuses the object, which is still inactive: reset all state to that of a fresh copy. `original` is this
  // component's counterpart in the pool's template. OnEnable follows; OnCreate does not, and OnStart only after
  // StartAgain().
  virtual void OnRenew(const Component& /*original*/) {}

 protected:
  // TakeFieldsOf and StartAgain are for OnRenew. TakeFieldsOf copies the described fields of a component of the same
  // class; references to parts of its tree become references to this tree.
  void TakeFieldsOf(const Component& original);
  void StartAgain() { started_ = false; }

 private:
  friend class SceneObject;
  friend class World;
  friend class Copier;
  static constexpr std::uint32_t Nowhere = ~0u;

  SceneObject* owner_ = nullptr;
  const TypeInfo* type_ = nullptr;
  // Index in each call list.
  std::uint32_t place_[static_cast<int>(Callback::Listed)] = {Nowhere, Nowhere, Nowhere, Nowhere};
  bool enabled_ = true, created_ = false, live_ = false, started_ = false;
  Link runs_;
};

// A dynamic_cast that is looked up once for each pair of classes: the offset from a component class to T never changes.
std::size_t NextCastTarget();
template <class T>
T* As(const Component& component) {
  static const std::size_t target = NextCastTarget();
  auto& casts = component.Type().Casts;
  if (target >= casts.size()) casts.resize(target + 1, TypeInfo::NotAsked);
  std::ptrdiff_t& distance = casts[target];
  char* start = reinterpret_cast<char*>(const_cast<Component*>(&component));
  if (distance == TypeInfo::NotAsked) {
    T* found = dynamic_cast<T*>(const_cast<Component*>(&component));
    distance = found ? reinterpret_cast<char*>(found) - start : TypeInfo::IsNot;
  }
  return distance == TypeInfo::IsNot ? nullptr : reinterpret_cast<T*>(start + distance);
}

// Bit mask of the callbacks that T or a base below Component overrides. A private override, which cannot be named here,
// counts as one.
template <class T>
consteval std::uint32_t CallbacksOf() {
  std::uint32_t mask = 0;
#define NOTE(name, ...)                                                                               \
  if (!requires { requires std::same_as<decltype(&T::On##name), void (Component::*)(__VA_ARGS__)>; }) \
  mask |= 1u << static_cast<int>(Callback::name)
  NOTE(Create);
  NOTE(Enable);
  NOTE(Disable);
  NOTE(Destroy);
  NOTE(Start);
  NOTE(PhysicsStep);
  NOTE(Update);
  NOTE(LateUpdate);
  NOTE(TriggerEnter, Collider&);
  NOTE(TriggerStay, Collider&);
  NOTE(TriggerExit, Collider&);
  NOTE(ApplicationPause, bool);
  NOTE(ApplicationFocus, bool);
  NOTE(ApplicationQuit);
#undef NOTE
  return mask;
}

}  // namespace engine
