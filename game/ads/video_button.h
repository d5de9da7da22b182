#pragma once
#include "engine/objects/component.h"
#include "game/names.h"

namespace Vantor::Ads {

// A button that is visible only while a video is available for its place.
//   {"type": "VideoButton", "Place": "RV_LootSpeedUp"}
class VideoButton final : public Component {
 public:
  static void Describe(TypeBuilder<VideoButton>& type);
  void SetWanted(bool on);  // false hides the button for other reasons of its screen

  void OnCreate() override;

 private:
  void Show();

  std::string Place_;  // name of the place in the backend
  bool isWanted_ = true;
};

}  // namespace Vantor::Ads
