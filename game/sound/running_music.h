#pragma once
#include "engine/audio/sound_source.h"
#include "engine/data/asset_link.h"
#include "framework/events/game_event_data.h"
#include "game/names.h"
#include "game/track/themes/segment_theme.h"

namespace Vantor {

// The layers of the running music: they start with it, silent, and come up with speed, with the land underfoot and with
// the chaser.
class RunningMusic final : public Component {
 public:
  static void Describe(TypeBuilder<RunningMusic>& type);
  void OnStart() override;

 private:
  struct Land {
    AssetLink<SegmentTheme> Theme;  // the menu needs no land
    int Layer = 0;
    static void Describe(TypeBuilder<Land>& type);
  };
  Routine FollowTheRoad();
  void ShowLand(Ref<SegmentTheme> theme);
  void ListenForLayers(int event, std::vector<int> layers);

  Ref<SoundSource> Music_;
  std::vector<Land> Lands_;
  std::vector<int> SpeedLayers_, ChaseLayers_;  // the first comes with the first bracket, or star of danger
};

}  // namespace Vantor
