#pragma once
#include <vector>

#include "engine/data/asset_link.h"
#include "engine/ui/sprite.h"
#include "game/names.h"
#include "game/sky/lighting_properties_table.h"
#include "game/track/themes/segment_theme.h"

namespace Vantor::Hub {

// Shows the land in which the next run begins, at the current time of day: the land chosen on the map, or else that in
// which the last run ended.
class LandOfNextRun final : public Component {
 public:
  static void Describe(TypeBuilder<LandOfNextRun>& type);
  void OnCreate() override;
  static Ref<SegmentTheme> Find();  // null before the first run has ended
  static void PaintSky();  // draws the sky in advance, because that takes seconds

 private:
  struct Land {
    AssetLink<SegmentTheme> Theme;
    Ref<Sprite> Picture;  // for the image beside this component; may be missing
    Ref<SceneObject> Air;  // effects such as petals or embers, which are enabled in this land only; may be null
    static void Describe(TypeBuilder<Land>& type);
  };
  Colour LightOfTheHour() const;

  std::vector<Land> Lands_;  // the first is for players without a run
  Ref<Sky::LightingPropertiesTable> Day_;  // tints the picture by the time of day; null: no tint
};

}  // namespace Vantor::Hub
