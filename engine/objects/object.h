#pragma once
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <type_traits>

#include "engine/objects/link.h"

namespace engine {

// An entry in the table of living objects. A Ref asks it whether its target still exists, without touching the target's
// memory.
struct Life {
  struct Place {
    std::uint32_t Alive, InMemory;  // the object's Id; Destroy clears Alive, and the destructor InMemory
  };
  std::uint32_t At = 0, Id = 0;

  bool Alive() const { return Places[At].Alive == Id; }
  bool InMemory() const { return Places[At].InMemory == Id; }
  void End() const;
  void Free() const;
  static Life Begin();

  inline static constinit Place NoObject{~0u, ~0u};
  inline static constinit Place* Places = &NoObject;
};

// The base of scene objects, components, data assets and services.
class Object {
 public:
  Object() : life_(Life::Begin()) {}
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object();

  virtual const std::string& Name() const = 0;
  // Unique in this process, never used again.
  std::int32_t InstanceId() const { return static_cast<std::int32_t>(life_.Id); }
  bool Destroyed() const { return !life_.Alive(); }

 private:
  template <class>
  friend class Ref;
  friend class Copier;
  friend class World;
  friend Link& CoroutinesOf(const Object& object);
  friend void Retire(Object& object);

  Life life_;
  mutable Link coroutines_;  // the coroutines that use this object's fields and end with it
  Object* copy_ = nullptr;  // its copy, set only while a tree is being copied
};

inline Link& CoroutinesOf(const Object& object) { return object.coroutines_; }

// Ends an object that is in no scene while its fields still exist: references to it become null, its coroutines end.
void Retire(Object& object);

struct RetireAndDelete {
  void operator()(Object* object) const {
    Retire(*object);
    delete object;
  }
};
// Owns a service or a run-time asset. A plain unique_ptr would leave its coroutines running on freed memory.
template <class T>
using Owned = std::unique_ptr<T, RetireAndDelete>;
template <class T, class... A>
Owned<T> MakeOwned(A&&... arguments) {
  return Owned<T>(new T(std::forward<A>(arguments)...));
}

[[noreturn]] void ThrowDeadRef(const void* ref);  // the message names the field that `ref` is

// A weak reference, for anything that is kept from one call to the next. False, and equal to nullptr, when never set or
// when its target is destroyed; * and -> then throw InvalidOperation. Two of them are equal if they were set to the
// same object: one whose target is destroyed differs from an empty one, and from a null pointer in a variable.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* target) : target_(target) {
    if (!target) return;
    if constexpr (std::derived_from<T, Object>) {
      life_ = target->life_;
    } else {  // an interface beside Object
      life_ = dynamic_cast<const Object&>(*target).life_;
    }
  }
  template <class U>
  requires(!std::same_as<U, T> && std::convertible_to<U*, T*>) Ref(const Ref<U>& other)
      : target_(other.Get()), life_(other.life_) {}

  explicit operator bool() const { return life_.Alive(); }
  T* Get() const { return life_.Alive() ? target_ : nullptr; }
  T* EvenDestroyed() const { return life_.InMemory() ? target_ : nullptr; }  // for OnDisable and OnDestroy
  T* operator->() const {
    if (!life_.Alive()) ThrowDeadRef(this);
    return target_;
  }
  T& operator*() const { return *operator->(); }
  std::int32_t InstanceId() const { return static_cast<std::int32_t>(life_.Id); }

  friend bool operator==(const Ref& a, const Ref& b) { return a.life_.Id == b.life_.Id; }
  friend bool operator==(const Ref& a, std::nullptr_t) { return !a; }

 private:
  template <class>
  friend class Ref;
  T* target_ = nullptr;
  Life life_;
};

}  // namespace engine

template <class T>
struct std::hash<engine::Ref<T>> {
  std::size_t operator()(const engine::Ref<T>& ref) const { return static_cast<std::uint32_t>(ref.InstanceId()); }
};
