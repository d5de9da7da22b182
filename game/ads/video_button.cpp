/*
 * Switches the owner of the button on or off, computed anew from isWanted_ and OffersVideo at
 * creation, at each change of readiness and in SetWanted. Without a video service the button stays
 * hidden.
 */
#include "game/ads/video_button.h"

#include "engine/objects/scene_object.h"
#include "game/ads/applovin_initializer.h"
#include "game/ads/watch_video.h"

namespace Vantor::Ads {

void VideoButton::Describe(TypeBuilder<VideoButton>& type) { type.Field("Place", &VideoButton::Place_); }

void VideoButton::OnCreate() {
  if (auto* const videos = Ads::Find()) videos->ReadinessChanged.Add(this, &VideoButton::Show);
  Show();
}

void VideoButton::SetWanted(bool on) {
  isWanted_ = on;
  Show();
}

void VideoButton::Show() { Owner().SetActive(isWanted_ && OffersVideo(Place_)); }

}  // namespace Vantor::Ads
