/*
 * Checks when videos are offered, when they pay, how failed loads are repeated and how often
 * interstitials may come between runs. Each test calls Start for a TestVideos network with its own
 * places and age, then asks through the registered ad service and plays the network's part by
 * hand. Pauses between loads pass in game frames, whereas the time between interstitials is moved
 * with the server clock.
 */
#include <gtest/gtest.h>

#include <algorithm>

#include "engine/loop/time.h"
#include "framework/effects/time_scale_manager.h"
#include "game/ads/i_current_lesson.h"
#include "game/ads/video_button.h"
#include "game/ads/watch_video.h"
#include "game/analytics/ad_events.h"
#include "game/server_clock.h"
#include "test_videos.h"

namespace Vantor::Ads {
namespace {

using Places = Entries<Entries<std::string>>;

struct Videos : testing::Test {
  // May be called repeatedly in one test: the time scale manager is registered only if none is
  // there, while the videos are provided anew.
  TestVideos& Start(const Places& places = {}, int age = 30) {
    if (!ServiceLocator::Exists()) ServiceLocator::Initialize();
    if (!ServiceLocator::Find<ITimeScaleManager>()) {
      Services().Register<ITimeScaleManager>(&Game.Add<TimeScaleManager>("Time"));
    }
    return TestVideos::Provide(Game, places, age);
  }
  // Moves the clock without running frames, and calls add up: 58 and then 3 seconds make 61.
  void PassTime(int seconds) {
    using Progression::ServerClock;
    ServerClock::SetServerTimeOffset(ServerClock::ServerTimeOffset() + seconds);
  }
  // Ends the video at once, so that the next call is judged by the limits of its place and not by
  // a video still on screen.
  static bool Show(std::string_view place) {
    const bool isShown = Ads::Find()->ShowInterstitial(place);
    if (isShown) dynamic_cast<TestVideos&>(*Ads::Find()->Owner().Find<VideoNetwork>()).End();
    return isShown;
  }

  TestGame Game;
};

// The reward may arrive before or after the closing, and both orders must pay. A video closed
// without a reward, or one that could not be displayed, must finish the wait with false and let
// time run again.
TEST_F(Videos, PayWhenTheyWereSeenToTheEndHoweverTheNetworkTellsOfIt) {
  TestVideos& network = Start();
  enum class Way { EarnedFirst, ClosedFirst, ClosedEarly, NotShown };
  for (const auto& [way, pays] : {std::pair(Way::EarnedFirst, true),
                                  {Way::ClosedFirst, true},
                                  {Way::ClosedEarly, false},
                                  {Way::NotShown, false}}) {
    ASSERT_TRUE(OffersVideo("RV_Test"));
    const Task<bool> watching = WatchVideo("RV_Test");
    Game.Run(1);
    EXPECT_EQ(Time::Scale(), 0);
    EXPECT_FALSE(OffersVideo("RV_Test"));
    EXPECT_FALSE(WatchVideo("RV_Test").Result()) << "one at a time";
    const AdInfo shown = network.Shown;
    if (way == Way::NotShown) network.DisplayFailed(shown);
    if (way == Way::EarnedFirst) network.Earned(shown);
    if (way != Way::NotShown) network.Hidden(shown);
    // The late reward comes three frames after the closing, so a closed video must not be settled
    // as unpaid right away.
    Game.Frames(3);
    if (way == Way::ClosedFirst) network.Earned(shown);
    Game.Run(1);
    ASSERT_TRUE(watching.Done());
    EXPECT_EQ(watching.Result(), pays) << static_cast<int>(way);
    EXPECT_EQ(Time::Scale(), 1);
  }
}

// "enabled" is read regardless of case, and a place that is not listed still gets an offer.
// Refused consent overrides both, without a new start.
TEST_F(Videos, AreOfferedWhereTheBackendAndThePlayerAllowThem) {
  TestVideos& network = Start({{"RV_Off", {{"enabled", "FALSE"}}}, {"RV_On", {{"enabled", "True"}}}});
  EXPECT_TRUE(OffersVideo("RV_On"));
  EXPECT_TRUE(OffersVideo("nobody knows it"));
  EXPECT_FALSE(OffersVideo("RV_Off"));
  network.HasConsent = false;
  EXPECT_FALSE(OffersVideo("RV_On"));
}

// At 15 nothing is even loaded; at 16 there are two loads, one for each format.
TEST_F(Videos, AreNotForChildren) {
  for (const auto& [age, loads] : {std::pair(15, 0), {16, 2}}) EXPECT_EQ(Start({}, age).Loads, loads) << age;
}

TEST_F(Videos, AreTriedAgainWithGrowingPauses) {
  TestVideos& network = Start();
  network.Fails = true;
  ASSERT_TRUE(Ads::Find()->ShowRewardedAd("RV_Test"));
  // The only loaded video is used up here, so the next load fails and the pauses begin.
  network.End(false);
  // Each pause doubles the one before until it stays at 64 seconds.
  for (const int pause : {2, 4, 8, 16, 32, 64, 64}) {
    const int tries = network.Loads;
    // Frames of 0.05 seconds make the measured pause slightly inexact, hence the tolerance of 0.1.
    // The limit of 100 seconds ends the loop if no further try comes.
    const double start = Time::Now();
    while (network.Loads == tries && Time::Now() < start + 100) Game.Step(0.05);
    EXPECT_NEAR(Time::Now() - start, pause, 0.1);
  }
  network.Fails = false;
  // As long as the longest pause, so at least one try falls into it and succeeds.
  Game.Run(64);
  EXPECT_TRUE(OffersVideo("RV_Test"));
}

TEST_F(Videos, ComeInBetweenAsOftenAsTheirPlaceSays) {
  const Places places = {
      {"Often",
       {{"category", "interstitial"}, {"adRunsInterval", "1"}, {"adsPerSession", "9"}, {"timeSinceLast", "60"}}},
      {"Twice", {{"category", "interstitial"}, {"adRunsInterval", "1"}, {"adsPerSession", "2"}}},
      {"Never", {{"category", "interstitial"}}},
  };
  Start(places);
  EXPECT_FALSE(Show("Never"));
  EXPECT_TRUE(Show("Often"));
  // 58 seconds are short of the 60 that "Often" demands, and 3 more make 61.
  PassTime(58);
  EXPECT_FALSE(Show("Often"));
  PassTime(3);
  EXPECT_TRUE(Show("Often"));
  // "Twice" can follow directly, because the wait of "Often" does not apply to it and it sets none
  // of its own.
  EXPECT_TRUE(Show("Twice"));
  EXPECT_TRUE(Show("Twice"));
  Game.Restart();
  Start(places);
  // Both showings were before the restart, so the count per session outlives it until the states
  // are cleared.
  EXPECT_FALSE(Show("Twice"));
  Ads::Find()->ClearInterstitialStates();
  EXPECT_TRUE(Show("Twice"));
}

// More than three runs must have passed since the last video: after one at run 2, runs 3 to 5 are
// refused and run 6 is allowed. A last run of 0 holds nothing back, so run 2 is enough there.
TEST_F(Videos, ComeInBetweenAfterEnoughRuns) {
  const InterstitialConfig config{.Enabled = true, .AdsPerSession = 9, .AdRunsInterval = 3};
  const auto allows = [&](int lastShown, int runs) {
    return InterstitialState{.LastAdRunCount = lastShown}.ReasonToWait(config, 1000, runs).empty();
  };
  EXPECT_TRUE(allows(0, 2));
  for (const auto& [runs, allowed] : {std::pair(3, false), {4, false}, {5, false}, {6, true}}) {
    EXPECT_EQ(allows(2, runs), allowed) << runs;
  }
  // A last video at run 50 lies ahead of run 4, which must not block videos until run 54.
  EXPECT_TRUE(allows(50, 4)) << "his runs are counted anew";
}

TEST_F(Videos, DoNotDisturbALessonThatForbidsThem) {
  struct Teacher final : ICurrentLesson {
    std::string CurrentLesson() const override { return Lesson; }
    std::string Lesson = "firstRunFTUE";
  } teacher;
  Start({{"Exit",
          {{"category", "interstitial"},
           {"adRunsInterval", "1"},
           {"adsPerSession", "9"},
           {"ftueSequenceBlacklist", "other , firstRunFTUE"}}}});
  Services().Register<ICurrentLesson>(&teacher);
  EXPECT_FALSE(Show("Exit"));
  teacher.Lesson = "pets";
  EXPECT_TRUE(Show("Exit"));
  // The teacher lives on this function's stack, so the service must not keep pointing to it
  // afterwards.
  Services().Unregister<ICurrentLesson>();
}

// Small amounts are where default formatting turns to an exponent, as in 1.5e-07. The float must
// also not be widened before printing, or 0.0001 would show as 0.0000999999974.
TEST_F(Videos, ReportEarningsWithoutAnExponent) {
  Analytics::CustomAdImpression ad;
  for (const auto& [value, text] : {std::pair(0.0001, "0.0001"), {1.5e-7, "0.00000015"}}) {
    ad.ValueInUsd = static_cast<float>(value);
    for (const auto& sent : {Analytics::AdImpression(ad, value).GetEventParams(), ad.GetEventParams()})
      EXPECT_GT(std::ranges::count(sent, text, &std::pair<std::string, std::string>::second), 0) << value;
  }
}

// No frame runs between the steps, so the button has to follow the video's start and end
// immediately. SetWanted(false) hides it even though a video is ready.
TEST_F(Videos, HideTheirButtonWhileThereIsNone) {
  TestVideos& network = Start();
  SceneObject& button = Game.Create("Button");
  auto& video = button.Add<VideoButton>();
  EXPECT_TRUE(button.ActiveItself());
  Ads::Find()->ShowRewardedAd("RV_Test");
  EXPECT_FALSE(button.ActiveItself());
  network.End();
  EXPECT_TRUE(button.ActiveItself());
  video.SetWanted(false);
  EXPECT_FALSE(button.ActiveItself());
}

}  // namespace
}  // namespace Vantor::Ads
