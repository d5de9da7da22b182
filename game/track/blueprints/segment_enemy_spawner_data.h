#pragma once
#include "game/names.h"
#include "game/track/blueprints/track_blueprint_template.h"

namespace Vantor::Enemies {

// Where guards may stand on a stretch.
class SegmentEnemySpawnerData final : public IExtension {
 public:
  struct Place {
    Vec3 Position{0};  // metres, in the stretch
    bool IsGuarded = false;  // somebody always stands here
  };
  void OnSegmentInstantiated(TrackBlueprintInstance& instance) override;

  std::vector<Place> Points;
};

}  // namespace Vantor::Enemies
