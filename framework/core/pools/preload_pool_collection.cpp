/*
 * Loads prefabs ahead of use and hands out instances of them by asset reference. PreloadAsync
 * stores the loaded prefab in loadedPrefabs_, and GetInstanceOf looks there and never waits for a
 * load.
 */
#include "framework/core/pools/preload_pool_collection.h"

#include "engine/data/assets.h"
#include "engine/log/log.h"

namespace Ostrel::Nembra::GameCore {

const std::string& PreloadPoolCollection::Name() const {
  static const std::string name = "PreloadPoolCollection";
  return name;
}

// Takes the strings by value, since the coroutine still needs them after it has been suspended.
Task<> PreloadPoolCollection::PreloadAsync(std::string assetReference, std::string debugContextString) {
  const Handle<SceneObject> load = Load<SceneObject>(assetReference);
  while (!load.Done()) co_await NextFrame();
  SceneObject* prefab = load.Result();
  if (!prefab) {
    LogError(Format(
        "[PreloadPoolCollection] PreloadOperation: prefab from load operation for '{0}' (context: '{1}') was null, "
        "this should not happen",
        assets->GuidOf(assetReference), debugContextString));
  }
  // A null prefab is stored too, so GetInstanceOf can tell a failed load from one that was not
  // finished or requested.
  loadedPrefabs_.emplace(assetReference, prefab);  // the first result wins
}

SceneObject* PreloadPoolCollection::GetInstanceOf(const std::string& assetReference, Vec3 position, Quat rotation,
                                                  bool optional, const std::string& debugContextString) {
  const auto loaded = loadedPrefabs_.find(assetReference);
  if (loaded != loadedPrefabs_.end()) {
    if (loaded->second) return &GetInstanceOf(*loaded->second, position, rotation);
    LogError(Format("[PreloadPoolCollection] assetReference '{0}' was null, this should not happen (context: '{1}') ",
                    assets->GuidOf(assetReference), debugContextString));
  } else if (optional) {
    // This call still returns null; a later one succeeds once the prefab is stored.
    Preload(assetReference, debugContextString);
  } else {
    LogError(Format("[PreloadPoolCollection] assetReference '' '{0}'  (context: '{1}') not found",
                    assets->GuidOf(assetReference), debugContextString));
  }
  return nullptr;
}

}  // namespace Ostrel::Nembra::GameCore
