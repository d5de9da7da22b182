#pragma once
#include "engine/audio/sound_source.h"
#include "engine/data/asset_link.h"
#include "framework/events/game_event_data.h"
#include "game/names.h"
#include "game/track/themes/segment_theme.h"

namespace Vantor {

// Turns up the layers of the running music: by the runner's speed, by the land he runs through, and by the level of
// danger.
class RunningMusic final : public Component {
 public:
  static void Describe(TypeBuilder<RunningMusic>& type);
  void OnStart() override;

 private:
  struct Land {
    AssetLink<SegmentTheme> Theme;  // a link, so that the title loads no land
    int Layer = 0;
    static void Describe(TypeBuilder<Land>& type);
  };
  Routine FollowTheRoad();
  void ShowLand(Ref<SegmentTheme> theme);
  void ListenForLayers(int event, std::vector<int> layers);

  Ref<SoundSource> Music_;
  std::vector<Land> Lands_;
  std::vector<int> SpeedLayers_,
      ChaseLayers_;  // indices of layers: one more with each speed tier, and with each danger level
};

}  // namespace Vantor
