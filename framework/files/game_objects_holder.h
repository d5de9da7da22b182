/*
 * A data asset that carries a list of references to scene objects, which data fills through the
 * field name "GameObjects".
 */
#pragma once
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/objects/scene_object.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

class GameObjectsHolder final : public DataAsset {
 public:
  static void Describe(TypeBuilder<GameObjectsHolder>& type) {
    type.Field("GameObjects", &GameObjectsHolder::GameObjects);
  }
  std::vector<Ref<SceneObject>> GameObjects;  // templates
};

}  // namespace Ostrel::Nembra::Utilities
