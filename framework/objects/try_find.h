#pragma once
#include "engine/scenes/scenes.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// The first element that is a TSubType; null when there is none. The elements are pointers to a common base class.
template <class TSubType, class Elements>
TSubType* TryFind(const Elements& elements) {
  for (const auto& element : elements) {
    if (!element) continue;
    if (auto* found = dynamic_cast<TSubType*>(&*element)) return found;
  }
  return nullptr;
}

// Search only active objects of one scene.
template <class T>
T* FindComponentInScene(const Scene& scene) {
  for (const SceneObject* root : scene.Roots()) {
    if (T* found = root->FindInChildren<T>()) return found;
  }
  return nullptr;
}
template <class T>
std::vector<T*> FindComponentsInScene(const Scene& scene) {
  std::vector<T*> all;
  for (const SceneObject* root : scene.Roots()) root->FindAllInChildren(all);
  return all;
}

}  // namespace Ostrel::Nembra::GameCore
