#pragma once
#include "engine/objects/scene_object.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// The object's own component, or else a new one. An object from a pool still has those of its last use.
template <class T>
T& OwnOrNew(SceneObject& object) {
  T* const own = object.Find<T>();
  return own ? *own : object.Add<T>();
}

}  // namespace Ostrel::Nembra::Utilities
