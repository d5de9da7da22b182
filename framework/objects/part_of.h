#pragma once
#include "engine/data/kinds.h"
#include "engine/errors/errors.h"
#include "engine/objects/scene_object.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// A component that the object's template must have. If it is missing, NotFound names both and ends only the caller's
// work.
template <class T>
T& PartOf(const SceneObject& object) {
  if (T* const part = object.Find<T>()) return *part;
  throw NotFound(object.Origin() + " has no " + NameOfClass(typeid(T)));
}

// For parts that a template may leave out.
inline void ShowPart(const Ref<SceneObject>& part, bool on) {
  if (part) part->SetActive(on);
}

}  // namespace Ostrel::Nembra::Utilities
