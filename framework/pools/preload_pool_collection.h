#pragma once
#include <string>
#include <unordered_map>

#include "engine/data/loading.h"
#include "engine/routines/task.h"
#include "framework/pools/game_object_pool_collection.h"

namespace Ostrel::Nembra::GameCore {

// Pools of templates that are named by address, alias or GUID. Each template is loaded once; Preload does so before it
// is needed. `debugContextString` names the caller in messages.
class PreloadPoolCollection final : public GameObjectPoolCollection, public Object {
 public:
  PreloadPoolCollection() : GameObjectPoolCollection(false) {}
  const std::string& Name() const override;

  void Preload(std::string assetReference, std::string debugContextString) {
    PreloadAsync(assetReference, debugContextString);
  }
  // Ends when the template is loaded.
  Task<> PreloadAsync(std::string assetReference, std::string debugContextString);

  // Null while the template is not loaded. With `optional` this call begins to load it; otherwise it is logged as an
  // error.
  using GameObjectPoolCollection::GetInstanceOf;
  SceneObject* GetInstanceOf(const std::string& assetReference, Vec3 position, Quat rotation, bool optional,
                             const std::string& debugContextString);

  static void DebugLog(std::string_view message);  // does nothing unless the build defines VERBOSE_POOL_LOGGING

 private:
  std::unordered_map<std::string, Ref<SceneObject>> loadedPrefabs_;
};

}  // namespace Ostrel::Nembra::GameCore
