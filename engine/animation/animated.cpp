/*
 * Runs the animation phase of a frame over a shared list of enabled components, and calls
 * operations of an object by name. Enabling appends a component and notes its index, disabling
 * nulls that slot, and Update closes the gaps before it advances the components in two passes and
 * only then raises events.
 */
#include "engine/animation/animated.h"

#include "engine/log/log.h"
#include "engine/loop/cost_of.h"
#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"

namespace engine {

void Animated::Describe(TypeBuilder<Animated>& type) { type.Field("Unscaled", &Animated::Unscaled); }

void Animated::OnEnable() {
  if (place_ >= 0) return;
  place_ = static_cast<int>(animations->all_.size());
  animations->all_.push_back(this);
}
void Animated::OnDisable() {
  if (place_ < 0) return;
  animations->all_[place_] = nullptr;
  place_ = -1;
}

void Animations::Update() {
  const CostOf cost("animation");
  std::erase(all_, nullptr);
  // Erasing has shifted the rest, and OnDisable finds its slot by place_.
  for (std::size_t i = 0; i < all_.size(); ++i) all_[i]->place_ = static_cast<int>(i);
  for (const bool last : {false, true}) {
    // By index, with size() read anew: a component enabled meanwhile may grow the vector, which
    // would invalidate iterators.
    for (std::size_t i = 0; i < all_.size(); ++i) {
      Animated* one = all_[i];
      if (!one || one->ComesLast() != last || !one->ActiveAndEnabled()) continue;
      one->Advance(one->Unscaled ? Time::UnscaledDelta() : Time::Delta());
    }
  }
  for (std::size_t i = 0; i < all_.size(); ++i) {
    Animated* one = all_[i];
    if (one && one->ActiveAndEnabled()) one->RaiseEvents();
  }
}

void CallOperations(SceneObject& object, const std::string& name) {
  // A copy of the list, as an operation may add or remove components; `self` ends the loop once
  // the object is gone.
  const std::vector<Component*> components = object.Components();
  const Ref<SceneObject> self = &object;
  for (std::size_t i = 0; i < components.size() && self; ++i) {
    if (components[i]->Destroyed()) continue;
    for (const Operation& operation : components[i]->Type().Operations) {
      if (operation.Name != name || *operation.Arguments != typeid(void())) continue;
      try {
        operation.Call(operation.Method.get(), *components[i], nullptr);
      } catch (...) {
        LogException(std::current_exception(), object.Name() + " (" + name + ")", &object);
      }
      break;
    }
  }
}

}  // namespace engine
