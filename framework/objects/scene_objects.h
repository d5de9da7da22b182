#pragma once
#include <string_view>
#include <vector>

#include "engine/math/bounds.h"
#include "engine/objects/scene_object.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

struct TransformExtensions {
  // To the parent's own place and rotation. The scale in the world stays.
  static void AttachTo(SceneObject& child, SceneObject& parent) {
    child.SetParent(&parent);
    child.SetLocalPose(Zero, NoRotation);
  }
  static void Detach(SceneObject& child) { child.SetParent(nullptr); }  // to the top of its scene, where it is
  static void SetParentWithEditorUndo(SceneObject& object, SceneObject* newParent) { object.SetParent(newParent); }
  static void DestroyChildren(SceneObject& object) { object.DestroyChildren(); }
  static void SetLayer(SceneObject& object, int layer) {  // with all below it
    object.SetLayer(layer);
    object.EachChild([=](SceneObject& child) { SetLayer(child, layer); });
  }
  static void SetLayer(SceneObject& object, std::string_view layer) { SetLayer(object, LayerNamed(layer)); }
  static std::string GetPath(const SceneObject& object) { return object.Path(); }
};

struct GameObjectExtensions {
  static void SetActive(Component& component, bool active) { component.Owner().SetActive(active); }  // its whole object
  static void AttachTo(SceneObject& child, SceneObject& parent) { TransformExtensions::AttachTo(child, parent); }
  static void Detach(SceneObject& child) { TransformExtensions::Detach(child); }
  static std::vector<SceneObject*> CreateListOfChildren(const SceneObject& object) {
    std::vector<SceneObject*> children;
    object.EachChild([&](SceneObject& child) { children.push_back(&child); });
    return children;
  }
  // Around all that it and what is below it show; its own place when that is nothing.
  static Bounds CalculateBounds(const SceneObject& target);
  template <class T>
  static void DisableComponent(SceneObject& object) {  // the first one on it or below
    if (T* component = object.FindInChildren<T>()) component->SetEnabled(false);
  }
};

}  // namespace Ostrel::Nembra::Utilities
