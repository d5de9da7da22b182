#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::Ads {

// A button that is only there while there is a video for its place.
//   {"type": "VideoButton", "Place": "RV_LootSpeedUp"}
class VideoButton final : public Component {
 public:
  static void Describe(TypeBuilder<VideoButton>& type);
  void SetWanted(bool on);  // its screen may have other reasons to hide it

  void OnCreate() override;

 private:
  void Show();

  std::string Place_;  // as the backend calls it
  bool isWanted_ = true;
};

}  // namespace Vantor::Ads
