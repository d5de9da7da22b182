#pragma once
#include <string>
#include <unordered_map>

#include "engine/data/loading.h"
#include "engine/routines/task.h"
#include "framework/pools/game_object_pool_collection.h"

namespace Ostrel::Nembra::GameCore {

// Pools of templates that are named by address, alias or GUID. Each template is loaded once, best before it is needed.
// The context only tells in messages who asked.
class PreloadPoolCollection final : public GameObjectPoolCollection, public Object {
 public:
  PreloadPoolCollection() : GameObjectPoolCollection(false) {}
  const std::string& Name() const override;

  void Preload(std::string assetReference, std::string debugContextString) {
    PreloadAsync(assetReference, debugContextString);
  }
  Task<> PreloadAsync(std::string assetReference,
                      std::string debugContextString);  // ends when the template is remembered

  // Null while the template is not there. An optional one is then loaded for the next time, a required one is an error.
  using GameObjectPoolCollection::GetInstanceOf;
  SceneObject* GetInstanceOf(const std::string& assetReference, Vec3 position, Quat rotation, bool optional,
                             const std::string& debugContextString);

 private:
  std::unordered_map<std::string, Ref<SceneObject>> loadedPrefabs_;
};

}  // namespace Ostrel::Nembra::GameCore
