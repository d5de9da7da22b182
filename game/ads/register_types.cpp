/*
 * Binds the types of this folder to fixed names, such as the "VideoButton" given as type in a
 * button's data. Changing a string here breaks the data that uses it.
 */
#include "engine/data/register.h"
#include "game/ads/applovin_initializer.h"
#include "game/ads/house_video_view.h"
#include "game/ads/house_videos.h"
#include "game/ads/initialize_applovin_boot_step.h"
#include "game/ads/video_button.h"

template <>
void engine::RegisterFolder<"game/ads">() {
  using namespace Vantor::Ads;
  Register<ApplovinInitializer>("ApplovinInitializer");
  Register<HouseVideos>("HouseVideos");
  Register<HouseVideoView>("HouseVideoView");
  Register<InitializeApplovinBootStep>("InitializeApplovinBootStep");
  Register<VideoButton>("VideoButton");
}
