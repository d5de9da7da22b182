#pragma once
#include <functional>
#include <memory>

#include "engine/data/asset_link.h"
#include "game/enemies/spawn_point.h"
#include "game/guards/enemy_config.h"

namespace Vantor::Enemies {

// Loads a kind of guard and passes it on together with its spawn point. If loading fails or the stretch of road was
// removed in the meantime, the callback is not called.
//   EnemyLoaderObject(kind, point, [this](const EnemyConfig& loaded, const std::shared_ptr<SpawnPoint>& place) { … });
struct EnemyLoaderObject {
  using LoadAction = std::function<void(const EnemyConfig& kind, const std::shared_ptr<SpawnPoint>& spawnPoint)>;

  EnemyLoaderObject(const AssetLink<EnemyConfig>& kind, std::shared_ptr<SpawnPoint> spawnPoint,
                    LoadAction onLoadComplete) {
    kind.Load().WhenDone([spawnPoint = std::move(spawnPoint),
                          onLoadComplete = std::move(onLoadComplete)](const Handle<EnemyConfig>& load) {
      if (load.Result() && spawnPoint->Segment) onLoadComplete(*load.Result(), spawnPoint);
    });
  }
};

}  // namespace Vantor::Enemies
