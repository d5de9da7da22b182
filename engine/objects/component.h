#pragma once
#include <type_traits>

#include "engine/data/describe.h"
#include "engine/objects/object.h"
#include "engine/routines/routine.h"

namespace engine {

class Collider;
class SceneObject;

// The moments at which a component may be called. The first ones have a call list each.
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
  const std::string& Name() const override;  // its object's
  const TypeInfo& Type() const { return *type_; }

  bool Enabled() const { return enabled_; }
  void SetEnabled(bool on);
  bool ActiveAndEnabled() const { return live_; }

  // Runs the first stretch inside the call. Ends when the component is destroyed or its object is deactivated, not when
  // the component is merely disabled. On an inactive object nothing starts.
  RoutineHandle StartRoutine(Routine routine);
  void StartRoutine(RoutineHandle& handle,
                    Routine routine);  // stops the former one; the handle is set before the first stretch
  void StopAllRoutines();

  virtual void OnCreate() {
  }  // once, inside the create or copy call when the object is active, else at its first activation
  virtual void OnEnable() {}  // inside the call that switches
  virtual void OnDisable() {}
  virtual void OnDestroy() {}  // at the end of the frame, while all fields are usable
  virtual void OnStart() {}  // once, before any frame callback
  virtual void OnPhysicsStep() {}
  virtual void OnUpdate() {}
  virtual void OnLateUpdate() {}
  virtual void OnTriggerEnter(Collider& /*other*/) {}
  virtual void OnTriggerStay(Collider& /*other*/) {}
  virtual void OnTriggerExit(Collider& /*other*/) {}  // also when the other is disabled, deactivated or destroyed
  virtual void OnApplicationPause(bool /*paused*/) {}
  virtual void OnApplicationFocus(bool /*focused*/) {}
  virtual void OnApplicationQuit() {}

  // A pool hands its object out once more, still switched off: everything is to be as in a fresh copy of `original`,
  // its like on the object that the pool copies. OnEnable follows, OnCreate does not, and OnStart for those who ask.
  virtual void OnRenew(const Component& /*original*/) {}

 protected:
  // For OnRenew.
  void TakeFieldsOf(const Component& original);  // of its own class; references to parts of its tree come along
  void StartAgain() { started_ = false; }

 private:
  friend class SceneObject;
  friend class World;
  friend class Copier;
  static constexpr std::uint32_t Nowhere = ~0u;

  SceneObject* owner_ = nullptr;
  const TypeInfo* type_ = nullptr;
  std::uint32_t place_[static_cast<int>(Callback::Listed)] = {Nowhere, Nowhere, Nowhere, Nowhere};  // in the call lists
  bool enabled_ = true, created_ = false, live_ = false, started_ = false;
  Link runs_;
};

// The pointer distance between a component class and a target class never changes: look it up once.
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

// The callbacks that T overrides anywhere above Component. An override that may not be named here counts as one.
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
