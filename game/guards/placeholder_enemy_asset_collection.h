#pragma once
#include <algorithm>
#include <string_view>
#include <vector>

#include "engine/data/data_asset.h"
#include "game/guards/enemy_body.h"

namespace Vantor::Enemies {

// Bodies of guards that can stand in for missing ones.
class PlaceholderEnemyAssetCollection final : public DataAsset {
 public:
  static void Describe(TypeBuilder<PlaceholderEnemyAssetCollection>& type) {
    type.Field("EnemyPrefabs", &PlaceholderEnemyAssetCollection::EnemyPrefabs);
  }
  // The first one; null if there are none.
  Ref<EnemyBody> GetFallbackEnemyPrefab() const { return EnemyPrefabs.empty() ? nullptr : EnemyPrefabs.front(); }
  // The one whose template has this name, or null.
  Ref<EnemyBody> GetFallbackEnemyPrefab(std::string_view name) const {
    const auto found =
        std::ranges::find_if(EnemyPrefabs, [=](const auto& body) { return body->Owner().Name() == name; });
    return found == EnemyPrefabs.end() ? nullptr : *found;
  }

  std::vector<Ref<EnemyBody>> EnemyPrefabs;
};

}  // namespace Vantor::Enemies
