#include "framework/objects/scene_helpers.h"

#include "engine/errors/errors.h"
#include "framework/files/resource_helper.h"

namespace Ostrel::Nembra::Utilities {

SceneObject* GameObjectHelper::GetChildByName(std::string_view name, const SceneObject& object) {
  SceneObject* found = object.Child(name);
  object.EachChild([&](SceneObject& child) {
    if (!found) found = GetChildByName(name, child);
  });
  return found;
}

SceneObject* GameObjectHelper::CreateObjectFromPrefab(const std::string& prefabName) {
  const auto* prefab = ResourceHelper::LoadResource<SceneObject>(prefabName);
  if (!prefab) return nullptr;
  SceneObject& object = Instantiate(*prefab);
  object.SetName("_" + prefabName);
  return &object;
}

void GameObjectHelper::AddChild(SceneObject& parent, SceneObject& child) {
  child.SetParent(&parent, Keep::LocalPose);
  child.SetLocalPose(Zero, NoRotation);
  child.SetLocalScale(One);
  child.SetLayer(parent.Layer());
}

SceneObject& GameObjectHelper::AddChildGO(SceneObject* parent, const SceneObject& original) {
  SceneObject& copy = Instantiate(original);
  if (parent) AddChild(*parent, copy);
  return copy;
}

void GameObjectHelper::ActivateRecursively(SceneObject& object) {
  object.SetActive(true);
  object.EachChild(ActivateRecursively);
}

void GameObjectHelper::DeactivateRecursively(SceneObject& object) {
  object.EachChild(DeactivateRecursively);
  object.SetActive(false);
}

Bounds BoundsHelper::FindBoundsThatContainPositionsOf(std::span<SceneObject* const> gameObjects) {
  if (gameObjects.size() < 2) throw InvalidArgument("Provided collection must contain at least two items");
  Bounds bounds{gameObjects[0]->Position()};
  for (const SceneObject* object : gameObjects) bounds.Encapsulate(object->Position());
  return bounds;
}

}  // namespace Ostrel::Nembra::Utilities
