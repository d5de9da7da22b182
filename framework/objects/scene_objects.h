#pragma once
#include <string_view>
#include <vector>

#include "engine/math/bounds.h"
#include "engine/objects/scene_object.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

struct TransformExtensions {
  // Moves the child to the parent's position and rotation. Its scale in the world stays the same.
  static void AttachTo(SceneObject& child, SceneObject& parent) {
    child.SetParent(&parent);
    child.SetLocalPose(Zero, NoRotation);
  }
  // Puts the child at the top of its scene, without moving it.
  static void Detach(SceneObject& child) { child.SetParent(nullptr); }
  static void SetParentWithEditorUndo(SceneObject& object, SceneObject* newParent) { object.SetParent(newParent); }
  static void DestroyChildren(SceneObject& object) { object.DestroyChildren(); }
  static void SetLayer(SceneObject& object, int layer) {  // sets the layer of all objects below it, too
    object.SetLayer(layer);
    object.EachChild([=](SceneObject& child) { SetLayer(child, layer); });
  }
  static void SetLayer(SceneObject& object, std::string_view layer) { SetLayer(object, LayerNamed(layer)); }
  static std::string GetPath(const SceneObject& object) { return object.Path(); }
};

struct GameObjectExtensions {
  // Activates the whole object.
  static void SetActive(Component& component, bool active) { component.Owner().SetActive(active); }
  static void AttachTo(SceneObject& child, SceneObject& parent) { TransformExtensions::AttachTo(child, parent); }
  static void Detach(SceneObject& child) { TransformExtensions::Detach(child); }
  static std::vector<SceneObject*> CreateListOfChildren(const SceneObject& object) {
    std::vector<SceneObject*> children;
    object.EachChild([&](SceneObject& child) { children.push_back(&child); });
    return children;
  }
  // The box around everything visible on it and below; a point at its position if there is nothing.
  static Bounds CalculateBounds(const SceneObject& target);
  template <class T>
  static void DisableComponent(SceneObject& object) {  // disables only the first one on the object or below
    if (T* component = object.FindInChildren<T>()) component->SetEnabled(false);
  }
};

}  // namespace Ostrel::Nembra::Utilities
