#pragma once
#include <span>
#include <string>
#include <string_view>

#include "engine/math/bounds.h"
#include "engine/objects/scene_object.h"
#include "framework/names.h"
#include "framework/objects/scene_objects.h"

namespace Ostrel::Nembra::Utilities {

struct GameObjectHelper {
  // Searches a direct child or a path below the object, then does the same in each child.
  static SceneObject* GetChildByName(std::string_view name, const SceneObject& object);

  // A copy of the template at this address, named "_" and the address. Null when there is no such template.
  static SceneObject* CreateObjectFromPrefab(const std::string& prefabName);
  template <class T>
  static T* CreateObjectFromPrefab(const std::string& prefabName) {
    SceneObject* object = CreateObjectFromPrefab(prefabName);
    return object ? object->Find<T>() : nullptr;
  }

  static void SetActive(SceneObject& object, bool on) { object.SetActive(on); }
  static bool GetActive(const Ref<SceneObject>& object) { return object && object->ActiveInScene(); }
  // Moves the child to the parent's place, with its scale and layer.
  static void AddChild(SceneObject& parent, SceneObject& child);
  static SceneObject& AddChildGO(SceneObject* parent, const SceneObject& original);
  static void SetLayer(SceneObject& object, int layer) { TransformExtensions::SetLayer(object, layer); }
  static void SetActiveRecursively(SceneObject& object, bool state) {
    state ? ActivateRecursively(object) : DeactivateRecursively(object);
  }
  static void ActivateRecursively(SceneObject& object);  // parents before children
  static void DeactivateRecursively(SceneObject& object);  // children before parents
  static void CleanUpAnimation(SceneObject&) {}
};

struct BoundsHelper {
  static Bounds FindBoundsThatContainPositionsOf(std::span<SceneObject* const> gameObjects);
};

}  // namespace Ostrel::Nembra::Utilities
