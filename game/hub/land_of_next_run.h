#pragma once
#include <vector>

#include "engine/data/asset_link.h"
#include "engine/ui/sprite.h"
#include "game/names.h"
#include "game/sky/lighting_properties_table.h"
#include "game/track/themes/segment_theme.h"

namespace Vantor::Hub {

// Looks like the land in which the next run begins, at this hour of the day: the map's, or where the last run ended.
class LandOfNextRun final : public Component {
 public:
  static void Describe(TypeBuilder<LandOfNextRun>& type);
  void OnCreate() override;
  static void PaintSky();  // ahead: that takes seconds

 private:
  struct Land {
    AssetLink<SegmentTheme> Theme;
    Ref<Sprite> Picture;  // for the image beside this component; may be missing
    Ref<SceneObject> Air;  // on in this land only: petals, embers; may be missing
    static void Describe(TypeBuilder<Land>& type);
  };
  Colour LightOfTheHour() const;

  std::vector<Land> Lands_;  // the first one is for who has never run
  Ref<Sky::LightingPropertiesTable> Day_;  // colours the picture; none: it is always noon there
};

}  // namespace Vantor::Hub
