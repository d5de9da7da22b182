/*
 * Loads templates by their reference string and lends pooled copies of those that are ready.
 * PreloadAsync waits frame by frame and stores the result in loadedPrefabs_. GetInstanceOf only
 * looks there and never waits, so after an optional request that returned null the caller has to
 * ask again later.
 */
#include "framework/pools/preload_pool_collection.h"

#include "engine/data/assets.h"
#include "engine/log/log.h"

namespace Ostrel::Nembra::GameCore {

const std::string& PreloadPoolCollection::Name() const {
  static const std::string name = "PreloadPoolCollection";
  return name;
}

static std::string GuidIn(const std::string& assetReference) {
  const std::string guid = assets->GuidOf(assetReference);
  return guid.empty() ? assetReference : guid;  // an unknown name stays as it is
}

// The strings are taken by value because the coroutine uses them after it was suspended, when the
// caller's strings may be gone.
Task<> PreloadPoolCollection::PreloadAsync(std::string assetReference, std::string debugContextString) {
  const Handle<SceneObject> load = Load<SceneObject>(assetReference);
  while (!load.Done()) co_await NextFrame();
  SceneObject* prefab = load.Result();
  if (!prefab) {
    LogError(Format(
        "[PreloadPoolCollection] PreloadOperation: prefab from load operation for '{0}' (context: '{1}') was null, "
        "this should not happen",
        GuidIn(assetReference), debugContextString));
  }
  // A null result is stored too, so later requests log an error instead of loading again. The key
  // is the string as given: an alias and a GUID of one template make two entries.
  loadedPrefabs_.emplace(assetReference, prefab);  // does nothing if it was loaded already
}

SceneObject* PreloadPoolCollection::GetInstanceOf(const std::string& assetReference, Vec3 position, Quat rotation,
                                                  bool optional, const std::string& debugContextString) {
  const auto loaded = loadedPrefabs_.find(assetReference);
  if (loaded != loadedPrefabs_.end()) {
    if (loaded->second) return &GetInstanceOf(*loaded->second, position, rotation);
    LogError(Format("[PreloadPoolCollection] assetReference '{0}' was null, this should not happen (context: '{1}') ",
                    GuidIn(assetReference), debugContextString));
  } else if (optional) {
    // Each call made before the load has ended starts another PreloadAsync; the first result
    // stored is the one that stays.
    Preload(assetReference, debugContextString);
  } else {
    LogError(Format("[PreloadPoolCollection] assetReference '' '{0}'  (context: '{1}') not found",
                    GuidIn(assetReference), debugContextString));
  }
  return nullptr;
}

void PreloadPoolCollection::DebugLog([[maybe_unused]] std::string_view message) {
#ifdef VERBOSE_POOL_LOGGING
  Log(message);
#endif
}

}  // namespace Ostrel::Nembra::GameCore
