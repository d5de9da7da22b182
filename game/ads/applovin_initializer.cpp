/*
 * Decides whether the ad network starts and which places may show a video, then drives loading,
 * showing and reporting. Initialize asks for the backend's places and the ad units, checks the
 * age, adds the listeners and only then starts the network, whose events do the rest. Each kind of
 * video has a Loading record with its ad unit, failed tries and pending retry, and a video that
 * was closed or could not be shown makes room for the next load. Interstitials also keep a state
 * for each place in the preferences, which decides when the next one may appear.
 */
#include "game/ads/applovin_initializer.h"

#include <algorithm>
#include <cmath>

#include "engine/data/json_text.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/rendering/renderer.h"
#include "engine/storage/preferences.h"
#include "engine/text/format.h"
#include "engine/text/guid.h"
#include "engine/text/text.h"
#include "framework/events/game_event_system.h"
#include "framework/json/fetch_flag.h"
#include "framework/json/map_value.h"
#include "framework/objects/part_of.h"
#include "game/account/purse/uncounted_events.h"
#include "game/account/records/daily_login_streak.h"
#include "game/account/records/past_runs.h"
#include "game/ads/ad_reports.h"
#include "game/ads/i_current_lesson.h"
#include "game/analytics/ad_events.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/analytics/ftue_named_step.h"
#include "game/game_events.h"
#include "game/platform/gpu_name_matcher.h"
#include "game/server_clock.h"
#include "services/live/satori_system.h"

namespace Vantor::Ads {

// Key in the preferences. Under another key, the states stored on a device would no longer be
// found.
static constexpr std::string_view StatesKey = "InterstitialStates";

void ApplovinInitializer::Describe(TypeBuilder<ApplovinInitializer>& type) {
  type.Field("InterstitialAdId", &ApplovinInitializer::InterstitialAdId_)
      .Field("RewardedAdId", &ApplovinInitializer::RewardedAdId_);
}

// The ids from the described fields are only the start values; SetPlacements may replace them with
// those of the backend.
void ApplovinInitializer::OnCreate() {
  network_ = &PartOf<VideoNetwork>(Owner());
  interstitials_.AdUnit = InterstitialAdId_;
  rewarded_.AdUnit = RewardedAdId_;
}

// ---- the start ----

// Stops waiting after a few seconds, because the game must also start without videos.
static auto UntilOrLate(auto isDone) {
  constexpr double LongestWait = 5;  // seconds
  // The latest time is fixed when the wait begins, while isDone is asked again and again.
  // Initialize waits this way twice, so these two waits take about 10 seconds at most.
  return Until([isDone, latest = Time::Real() + LongestWait] { return isDone() || Time::Real() > latest; });
}

Task<> ApplovinInitializer::Initialize() {
  // These flags are static and outlive the component, so values from an earlier one must not
  // remain.
  SelectiveInit = CanTrack = LateLoading = false;
  // Runs beside the start. If the places come in time, the first load already uses the backend's
  // ad units; if not, a later load does.
  const Task<> placements = LoadPlacements();
  co_await UntilOrLate([&placements] { return placements.Done(); });
  const std::vector<std::string> adUnits = co_await ChooseAdUnits();
  const int age = preferences->GetInt("ReportedAge");
  SendStatistic("Under_Age", age < MinimumAge);
  // A player of 15 is too young, one of 16 is not. ShouldShowRewardedVideo reads this flag later.
  isTooYoung_ = age < MinimumAge;
  network_->SetDoNotSell(DoNotSell);
  if (isTooYoung_) {
    Log(Format("No videos: the player is {0}, and has to be {1}", age, MinimumAge));
    network_->RefuseConsent();
    co_return LogStart(*network_, false);
  }
  // Must come before Start, or an early event such as Started could be missed and the wait below
  // would run out.
  ListenToNetwork();
  // An empty list stands for a start without a selection of ad units.
  network_->Start(SelectiveInit ? adUnits : std::vector<std::string>());
  co_await UntilOrLate([this] { return started_; });
  // The listeners stay, so a network that starts later still loads its videos through
  // OnNetworkStarted. Only the two reports below are left out.
  if (!started_) co_return LogWarning("The ad network has not started in time");
  if (const std::optional<bool> consent = network_->Consent()) LogConsent(*consent);
  LogStart(*network_, true);
}

static void LogDetail(const std::string& text) {
  // The flag is read for each message, so it can be switched while the game runs.
  if (ApplovinInitializer::LogsAllOfNetwork) Log("[Videos] " + text);
}

// The tables pair a text with a pointer to an event member, one table for each signature, so that
// one loop can add the listeners of all events in it.
static void LogAllOf(VideoNetwork& network) {
  static constexpr std::pair<const char*, Event<AdFormat> VideoNetwork::*> loads[] = {
      {"loaded", &VideoNetwork::Loaded}, {"could not be loaded", &VideoNetwork::LoadFailed}};
  static constexpr std::pair<const char*, Event<const AdInfo&> VideoNetwork::*> shows[] = {
      {"is shown", &VideoNetwork::Displayed},
      {"could not be shown", &VideoNetwork::DisplayFailed},
      {"was closed", &VideoNetwork::Hidden},
      {"was seen to the end", &VideoNetwork::Earned},
      {"was paid", &VideoNetwork::Paid}};
  const auto log = [](AdFormat format, const char* what, const std::string& more) {
    LogDetail(Format("{0} {1}{2}", format == AdFormat::Rewarded ? "Rewarded" : "Interstitial", what, more));
  };
  for (const auto& [what, event] : loads) {
    (network.*event).Add(&network, [=](AdFormat format) { log(format, what, ""); });
  }
  for (const auto& [what, event] : shows) {
    (network.*event).Add(&network, [=](const AdInfo& ad) {
      // Gives a line such as "Rewarded is shown: RV_SaveMe, unit, network, 0.01 $".
      log(ad.Format, what, Format(": {0}, {1}, {2}, {3} $", ad.Placement, ad.AdUnit, ad.Network, ad.Revenue));
    });
  }
}

void ApplovinInitializer::ListenToNetwork() {
  LogAllOf(*network_);
  network_->Started.Add(this, &ApplovinInitializer::OnNetworkStarted);
  network_->Loaded.Add(this, &ApplovinInitializer::OnLoaded);
  network_->LoadFailed.Add(this, &ApplovinInitializer::OnLoadFailed);
  // Rewarded videos are left out here, because OnEarned logs their impression.
  network_->Displayed.Add(this, [this](const AdInfo& ad) {
    if (ad.Format == AdFormat::Interstitial) LogImpression(*network_, ad, "interstitialShow");
  });
  network_->DisplayFailed.Add(this, &ApplovinInitializer::OnDisplayFailed);
  network_->Hidden.Add(this, &ApplovinInitializer::OnHidden);
  network_->Earned.Add(this, &ApplovinInitializer::OnEarned);
  network_->Paid.Add(this, [this](const AdInfo& ad) {
    LogRevenue(*network_, ad, ad.Format == AdFormat::Interstitial ? "intestitialPaid" : "rewardedVideo");
  });
}

void ApplovinInitializer::OnNetworkStarted() {
  started_ = true;
  FTUE::FTUENamedStep::SendEvent(FTUE::FtueStepNames::GdprConsent, FTUE::FtueStepSequenceIds::Loadscreen);
  FTUE::FTUENamedStep::SendEvent(FTUE::FtueStepNames::AdConsent, FTUE::FtueStepSequenceIds::Loadscreen);
  // A missing answer counts as consent, since IsRefused holds only for an explicit no.
  CanTrack = !IsRefused();
  Log(CanTrack ? "[Videos] The network has started, and may track the player"
               : "[Videos] The network has started, and may not track the player");
  if (!CanTrack) return;
  // With SelectiveInit nothing is loaded yet: the flag stays true until LateLoadAds is called from
  // outside.
  LateLoading = SelectiveInit;
  // Comes before the first load, so the limits from earlier sessions hold before an interstitial
  // can be ready.
  LoadStates();
  if (!LateLoading) LateLoadAds();
}

void ApplovinInitializer::LateLoadAds() {
  // May be called from outside before the network has started or after a refusal; then it does
  // nothing, and LateLoading keeps its value.
  if (!CanTrack) return;
  Load(AdFormat::Interstitial);
  Load(AdFormat::Rewarded);
  LateLoading = false;
}

void SetDoNotSell(bool on) {
  ApplovinInitializer::DoNotSell = on;
  // Without the component the static value is enough, because Initialize passes it on before the
  // start.
  if (const auto* const videos = Find()) videos->Network().SetDoNotSell(on);
}

// Some graphics chips are started with only a few ad units.
Task<std::vector<std::string>> ApplovinInitializer::ChooseAdUnits() {
  using Names = std::vector<std::string>;
  const auto chips = co_await FetchFlag<Names>("RavAdod-AppLovinSelectiveInitGPUs");
  const std::string own = ToLower(renderer->Device().Name);
  Log("[SelectiveInit] " + renderer->Device().Name);
  for (const std::string& chip : chips.value_or(Names())) {
    const std::string listed = ToLower(chip);
    // Either name may be the longer one: a listed "Mali-G52" fits a device "Mali-G52 MC2", and the
    // reverse fits too. The score catches names that are only similar.
    if (Contains(listed, own) || Contains(own, listed) || GPUNameMatcher::GPUMatchScore(listed, own) > 0.8f) {
      SelectiveInit = true;
    }
  }
  const std::string selective = SelectiveInit ? "true" : "false";
  Analytics::AnalyticsServiceManager::SetUserProperty("applovin_selective_init", selective);
  try {
    if (auto* const live = SatoriSystem::Current()) {
      co_await live->UpdateProperties({}, {{"ApplovinSelectiveInit", selective}});
    }
  } catch (const std::exception&) {
    // The report is a side matter, so its failure does not stop the start.
    LogException(std::current_exception(), "Reporting ApplovinSelectiveInit to live operations");
  }
  if (!SelectiveInit) co_return {};
  // If this flag is missing, the network gets an empty list, but SelectiveInit stays true and the
  // first load is still delayed.
  const auto adUnits = co_await FetchFlag<Names>("RavAdod-AppLovinSelectiveInitAdUnits");
  Log("[SelectiveInit] " + Join(adUnits.value_or(Names()), ","));
  co_return adUnits.value_or(Names());
}

// ---- places ----

// The backend may be reachable only after the game has started, so the request is repeated with growing pauses.
Task<> ApplovinInitializer::LoadPlacements() {
  const Ref<EconomySystem> economy = ServiceLocator::Find<EconomySystem>();
  // The pauses are 2, 4, 8, 16, 32 and then 60 seconds. Without an economy system the loop does
  // not run, so the task is done at once and Initialize does not wait.
  for (float pause = 2; economy; pause = std::min(2 * pause, 60.f)) {
    try {
      co_await economy->ReloadPlacements();
      co_return SetPlacements(economy->Placements());
    } catch (const Cancelled&) {
      // Passed on so that cancelling ends the task instead of leading to another try.
      throw;
    } catch (const std::exception&) {
      LogException(std::current_exception(), "Loading the places for videos");
    }
    // Stands after the handlers because C++ allows no co_await inside one.
    co_await RealSeconds(pause);
  }
}

// Sorts the entries by category into the two tables; an entry of another category is ignored.
// Nothing is cleared first, so a place that is absent from a later answer keeps its configuration.
void ApplovinInitializer::SetPlacements(const Entries<Entries<std::string>>& placements) {
  for (const auto& [id, properties] : placements) {
    RewardedConfig place{.Properties = properties};
    // This entry is not a place: it carries the names of the ad units. An empty name leaves the
    // current one in force.
    if (id == "AdUnitConfig") {
      const auto take = [&place](std::string& adUnit, std::string_view key) {
        if (std::string own = place.GetStringProperty(key); !own.empty()) adUnit = std::move(own);
      };
      take(interstitials_.AdUnit, "interstitialAdUnitAndroid");
      take(rewarded_.AdUnit, "rewardedAdUnitAndroid");
      continue;
    }
    // Any text other than "true", in whatever case, turns the place off.
    place.Enabled = EqualsIgnoringCase(place.GetStringProperty("enabled"), "true");
    const std::string category = place.GetStringProperty("category");
    if (category == "interstitial") Put(interstitialConfigs_, id, InterstitialConfig::From(place));
    // Moves the place away, so it has to be its last use.
    if (category == "rewarded") Put(rewardedConfigs_, id, std::move(place));
  }
  // Raised even if no video was loaded, because the places that may offer one can have changed.
  ReadinessChanged();
}

// ---- loading ----

void ApplovinInitializer::Load(AdFormat format) {
  // A pending retry would otherwise ask for the same kind of video a second time.
  Of(format).NextTry.Stop();
  network_->Load(format, Of(format).AdUnit);
}

void ApplovinInitializer::OnLoaded(AdFormat format) {
  Of(format).FailedTries = 0;
  ReadinessChanged();
}

void ApplovinInitializer::OnLoadFailed(AdFormat format) {
  const int tries = ++Of(format).FailedTries;
  // The pause doubles with each failure: 2, 4, 8, 16, 32 and then at most 64 seconds. OnLoaded
  // sets the count back to 0.
  StartRoutine(Of(format).NextTry, LoadLater(format, std::exp2f(static_cast<float>(std::min(6, tries)))));
}

// In real time, because the result of a run, during which the game is paused, may offer a video.
Routine ApplovinInitializer::LoadLater(AdFormat format, float seconds) {
  co_await RealSeconds(seconds);
  // Does not call Load, which would stop NextTry, the very routine that is running here.
  network_->Load(format, Of(format).AdUnit);
}

// ---- rewarded videos ----

const RewardedConfig* ApplovinInitializer::TryGetRewardedConfig(std::string_view placement) const {
  return Lookup(rewardedConfigs_, placement);
}

bool ApplovinInitializer::ShouldShowRewardedVideo(std::string_view placement) const {
  const RewardedConfig* const place = TryGetRewardedConfig(placement);
  // A place that the backend does not list is allowed, unlike for interstitials. Whether a video
  // is loaded is a separate question for IsRewardedAdReady.
  return !isTooYoung_ && !IsRefused() && (!place || place->Enabled);
}

bool ApplovinInitializer::IsRewardedAdReady() const { return network_->IsReady(AdFormat::Rewarded); }

bool ApplovinInitializer::ShowRewardedAd(std::string_view placement) {
  if (!ShouldShowRewardedVideo(placement) || !IsRewardedAdReady()) return false;
  GameEventSystem::Report(MetaGameEvents::RVWatchAttempt, 1, 0);
  network_->Show(AdFormat::Rewarded, rewarded_.AdUnit, std::string(placement));
  if (Progression::DailyLoginStreak::IsFirstDay()) Analytics::RvWatchInFirstDay().LogEvent();
  // The loaded video is now in use, so buttons that offer one have to ask again.
  ReadinessChanged();
  return true;
}

// One random id links the reward to its RVWatched event: the listeners get it first, then the
// event is reported, and Count receives the same id.
void ApplovinInitializer::OnEarned(const AdInfo& ad) {
  const std::string request = Guid::Random().ToString();
  OnRewardedAdReceived(ad.Placement, request);
  GameEventSystem::Report(MetaGameEvents::RVWatched, 1, 0);
  UncountedEvents::Count(request);
  LogImpression(*network_, ad, "rewardedAdShow");
}

void ApplovinInitializer::OnHidden(const AdInfo& ad) {
  // Asks for the next video before the listeners run, so loading does not wait for what they do.
  Load(ad.Format);
  if (ad.Format == AdFormat::Rewarded) return OnAdHiddenEvent(ad.Placement);
  // An interstitial counts as watched when it closes, a rewarded video already when its reward is
  // earned.
  GameEventSystem::Report(MetaGameEvents::IAWatched, 1, 0);
  OnInterstitialDismissed(ad.Placement);
}

void ApplovinInitializer::OnDisplayFailed(const AdInfo& ad) {
  // The failed video is replaced at once, without the growing pause that follows failed loads. The
  // line below picks one of two events by format and raises it.
  Load(ad.Format);
  (ad.Format == AdFormat::Rewarded ? OnAdFailedToDisplayEvent : OnInterstitialDisplayFailed)(ad.Placement);
}

// ---- interstitials ----

void ApplovinInitializer::LoadStates() {
  const std::string stored = preferences->GetText(StatesKey);
  if (stored.empty()) return;
  try {
    interstitialStates_ = FromJson<OrderedMap<std::string, InterstitialState>>(stored);
    for (const auto& [placement, shown] : interstitialStates_)
      LogDetail(Format("State Loaded for {0} with LastAdTime {1} and LastAdRunCount {2}", placement, shown.LastAdTime,
                       shown.LastAdRunCount));
  } catch (const std::exception& error) {  // all counters start at 0 again
    LogError(std::string(StatesKey) + ": " + error.what());
  }
}

void ApplovinInitializer::ClearInterstitialStates() {
  interstitialStates_.Clear();
  // The stored text is emptied too, or the next start would bring the old states back.
  preferences->SetText(StatesKey, "");
}

bool ApplovinInitializer::ShouldShowInterstitial(std::string_view placement) const {
  const InterstitialConfig* const place = Lookup(interstitialConfigs_, placement);
  // An interstitial needs an enabled configuration, so none appears before the places have
  // arrived.
  if (!InterstitialAdsEnabled || IsRefused() || !place || !place->Enabled) return false;
  // Looks the place up without adding it; one that never showed a video is judged by a default
  // state.
  const InterstitialState* const known = interstitialStates_.Find(std::string(placement));
  const InterstitialState shown = known ? *known : InterstitialState();
  const std::int64_t now = Progression::ServerClock::CurrentTime();
  LogDetail(Format("Checking {0} secondsSinceLast {1}", placement, now - shown.LastAdTime));
  LogDetail(Format("Checking {0} totalRuns with currentRuns {1} LastAdRunCount {2}", placement, FinishedRuns(),
                   shown.LastAdRunCount));
  // An empty reason means that the video may be shown.
  std::string reason = shown.ReasonToWait(*place, now, FinishedRuns());
  const auto* const lessons = ServiceLocator::Find<ICurrentLesson>();
  // Asked only if nothing else speaks against the video, so the log names the first reason found.
  if (reason.empty() && lessons && std::ranges::count(place->FtueSequenceBlacklist, lessons->CurrentLesson()) > 0)
    reason = "active FTUE " + lessons->CurrentLesson();
  if (!reason.empty()) LogDetail(Format("Ignoring placement {0} because of {1}", placement, reason));
  return reason.empty();
}

bool ApplovinInitializer::IsInterstitialAdReady() const { return network_->IsReady(AdFormat::Interstitial); }

bool ApplovinInitializer::ShowInterstitial(std::string_view placement) {
  if (!ShouldShowInterstitial(placement) || !IsInterstitialAdReady()) return false;
  GameEventSystem::Report(MetaGameEvents::IAWatchAttempt, 1, 0);
  const std::string place(placement);
  // Adds a state if this is the first video at this place.
  InterstitialState& shown = interstitialStates_[place];
  ++shown.AdsShownInSession;
  shown.LastAdTime = Progression::ServerClock::CurrentTime();
  shown.LastAdRunCount = FinishedRuns();
  // Saved before the video is shown, so the limits also hold if the game ends during it. A video
  // that then fails to display has been counted as well.
  preferences->SetText(StatesKey, ToJson(interstitialStates_));
  network_->Show(AdFormat::Interstitial, interstitials_.AdUnit, place);
  return true;
}

}  // namespace Vantor::Ads
