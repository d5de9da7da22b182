#pragma once
#include "engine/data/asset_link.h"
#include "game/names.h"
#include "game/track/blueprints/track_blueprint_template.h"

namespace Vantor::Enemies {

// Where guards may stand on a stretch.
class SegmentEnemySpawnerData final : public IExtension {
 public:
  struct Place {
    static void Describe(TypeBuilder<Place>& type);
    Vec3 Position{0};  // metres, in the stretch
    // An EnemyConfig, which this folder does not know: the guard that stands here in every run. Empty: the run chooses
    // one, or none.
    AssetLink<DataAsset> Guard;
  };
  static void Describe(TypeBuilder<SegmentEnemySpawnerData>& type);
  void OnSegmentInstantiated(TrackBlueprintInstance& instance) override;

  std::vector<Place> Points;
};

}  // namespace Vantor::Enemies
