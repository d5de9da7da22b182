/*
 * Plays the game's own view in the role of a video network. Start, Load and Show each start a
 * routine that waits for the next frame before it raises an event, so no listener runs inside the
 * call that caused it. Load sets the flag that IsReady reads and Show clears it, so a format must
 * be loaded again after each video.
 */
#include "game/ads/house_videos.h"

#include "framework/objects/service_locator.h"
#include "game/ads/house_video_view.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::Ads {

void HouseVideos::Start(std::vector<std::string>) { StartRoutine(AnswerStart()); }
Routine HouseVideos::AnswerStart() {
  co_await NextFrame();
  Started();
}

void HouseVideos::Load(AdFormat format, const std::string&) { StartRoutine(FinishLoading(format)); }
Routine HouseVideos::FinishLoading(AdFormat format) {
  co_await NextFrame();
  isLoaded_[static_cast<int>(format)] = true;
  Loaded(format);
}

void HouseVideos::Show(AdFormat format, const std::string& adUnit, const std::string& placement) {
  isLoaded_[static_cast<int>(format)] = false;
  StartRoutine(Play({.Format = format, .AdUnit = adUnit, .Placement = placement, .Network = Platform()}));
}

Routine HouseVideos::Play(AdInfo ad) {
  co_await NextFrame();
  const auto loading = Services().Resolve<UI::UIManager>().Load<HouseVideoView>(UI::ViewId::Video);
  co_await Until([&loading] { return loading.Done(); });
  if (!loading.Result()) co_return DisplayFailed(ad);
  Displayed(ad);
  const Task<bool> watched = loading.Result()->Watched();
  // Also ends when the view is disabled without End, since OnDisable then sets the result to
  // false.
  co_await Until([&watched] { return watched.Done(); });
  if (watched.Result() && ad.Format == AdFormat::Rewarded) Earned(ad);
  Hidden(ad);
}

}  // namespace Vantor::Ads
