#pragma once
#include "engine/data/asset_link.h"
#include "game/names.h"
#include "game/track/blueprints/track_blueprint_template.h"

namespace Vantor::Enemies {

class EnemyConfig;

// Where guards may stand on a stretch.
class SegmentEnemySpawnerData final : public IExtension {
 public:
  struct Place {
    Vec3 Position{0};  // metres, in the stretch
    AssetLink<EnemyConfig> Guard;  // the guard that always stands here; empty: the run chooses one, or none
  };
  void OnSegmentInstantiated(TrackBlueprintInstance& instance) override;

  std::vector<Place> Points;
};

}  // namespace Vantor::Enemies
