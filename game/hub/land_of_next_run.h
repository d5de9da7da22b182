#pragma once
#include <vector>

#include "engine/data/asset_link.h"
#include "engine/ui/sprite.h"
#include "game/names.h"
#include "game/track/themes/segment_theme.h"

namespace Vantor::Hub {

// Looks like the land in which the last run ended: there the next one begins.
class LandOfNextRun final : public Component {
 public:
  static void Describe(TypeBuilder<LandOfNextRun>& type);
  void OnCreate() override;

 private:
  struct Land {
    AssetLink<SegmentTheme> Theme;
    Ref<Sprite> Picture;  // for the image beside this component; may be missing
    Ref<SceneObject> Air;  // on in this land only: petals, embers; may be missing
    static void Describe(TypeBuilder<Land>& type);
  };
  std::vector<Land> Lands_;  // the first one is for who has never run
};

}  // namespace Vantor::Hub
