#pragma once
#include "game/ads/video_network.h"

namespace Vantor::Ads {

// The game's own videos, for a game without an ad network. They are always available and are shown by the
// HouseVideoView.
class HouseVideos final : public VideoNetwork {
 public:
  static void Describe(TypeBuilder<HouseVideos>&) {}

  void Start(std::vector<std::string> adUnits) override;
  std::string Platform() const override { return "House"; }
  void Load(AdFormat format, const std::string& adUnit) override;
  bool IsReady(AdFormat format) const override { return isLoaded_[static_cast<int>(format)]; }
  void Show(AdFormat format, const std::string& adUnit, const std::string& placement) override;

 private:
  Routine AnswerStart();
  Routine FinishLoading(AdFormat format);
  Routine Play(AdInfo ad);

  bool isLoaded_[2] = {};  // indexed by AdFormat
};

}  // namespace Vantor::Ads
