#pragma once
#include <functional>
#include <memory>

#include "engine/data/asset_link.h"
#include "game/enemies/spawn_point.h"
#include "game/guards/enemy_config.h"

namespace Vantor::Enemies {

// Loads a kind of guard and passes it on together with its spawn point and its rotation. If loading fails or the
// stretch of road was removed in the meantime, the callback is not called.
//   EnemyLoaderObject(kind, point, rotation, [this](const EnemyConfig& loaded, const auto& place, Quat rotation) { …
//   });
struct EnemyLoaderObject {
  using LoadAction =
      std::function<void(const EnemyConfig& kind, const std::shared_ptr<SpawnPoint>& spawnPoint, Quat rotation)>;

  EnemyLoaderObject(const AssetLink<EnemyConfig>& kind, std::shared_ptr<SpawnPoint> spawnPoint, Quat rotation,
                    LoadAction onLoadComplete) {
    kind.Load().WhenDone([rotation, spawnPoint = std::move(spawnPoint),
                          onLoadComplete = std::move(onLoadComplete)](const Handle<EnemyConfig>& load) {
      if (load.Result() && spawnPoint->Segment) onLoadComplete(*load.Result(), spawnPoint, rotation);
    });
  }
};

}  // namespace Vantor::Enemies
