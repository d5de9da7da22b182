/*
 * Builds a debug page on the state of the ads: switches, a reset, what is ready, and for each
 * place with a category whether a video would be offered. It is shown only when signed in and
 * while Ads::Find() gives an object, which ShowAds dereferences without asking again.
 */
#include "framework/objects/service_locator.h"
#include "game/ads/applovin_initializer.h"
#include "game/ads/i_current_lesson.h"
#include "game/ads/watch_video.h"
#include "services/backend/economy_system.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {

static void ShowAds(DebugRows& rows) {
  Ads::ApplovinInitializer& ads = *Ads::Find();
  rows.Switch("Videos in between", Ads::ApplovinInitializer::InterstitialAdsEnabled);
  rows.Switch("Log all that the network tells", Ads::ApplovinInitializer::LogsAllOfNetwork);
  rows.Button("Forget when they were shown", [&ads] { ads.ClearInterstitialStates(); });
  rows.Fact("A video is ready", [&ads] { return ads.IsRewardedAdReady() ? "yes" : "no"; });
  rows.Fact("One in between is ready", [&ads] { return ads.IsInterstitialAdReady() ? "yes" : "no"; });
  const auto* const lesson = ServiceLocator::Find<Ads::ICurrentLesson>();
  // The lesson is looked up once for the page and may be null, which gives an empty text.
  rows.Fact("Current FTUE", [lesson] { return lesson ? lesson->CurrentLesson() : ""; });
  rows.Section("Places: whether a video is offered there now");
  for (const auto& [place, settings] : Services().Resolve<EconomySystem>().Placements()) {
    if (!Lookup(settings, "category")) continue;  // settings of the network itself have no category
    // The place is copied because the function outlives the loop. Its kind and the answer are
    // worked out at each call.
    rows.Fact(place, [&ads, place] {
      const bool isRewarded = ads.TryGetRewardedConfig(place) != nullptr;  // interstitials have no such settings
      return (isRewarded ? ads.ShouldShowRewardedVideo(place) : ads.ShouldShowInterstitial(place)) ? "yes" : "no";
    });
  }
}

const DebugPage DebugAdsPage{"Ads", &ShowAds, [] { return IsSignedIn() && Ads::Find(); }};

}  // namespace Vantor::Tools
