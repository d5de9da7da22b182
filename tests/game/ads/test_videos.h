/*
 * Puts a video network under the test's control into a running game. Provide places it on one
 * object with an ApplovinInitializer, makes that the registered service, runs frames until it has
 * started and then hands it the placements. From there the initializer calls Load and Show, and
 * the network answers through its signals: loading at once, the end of a video only when the test
 * calls End.
 */
#pragma once
#include "engine/data/register.h"
#include "engine/loop/test_game.h"
#include "engine/storage/preferences.h"
#include "game/ads/applovin_initializer.h"

namespace Vantor {

// Videos that end when the test says so, in place of the game's own.
//   TestVideos& videos = TestVideos::Provide(Game, {{"RV_LootSpeedUp", {{"limit", "3"}}}});
//   Press("WatchAdButton");
//   videos.End();
class TestVideos final : public Ads::VideoNetwork {
 public:
  static void Describe(TypeBuilder<TestVideos>&) {}

  // Places without a "category" offer a reward.
  static TestVideos& Provide(TestGame& game, Entries<Entries<std::string>> places = {}, int age = 30) {
    Register<TestVideos>("TestVideos");
    // Stored before Initialize, since the age decides whether videos are loaded at all.
    preferences->SetInt("ReportedAge", age);
    SceneObject& object = game.Create("Videos");
    scenes->KeepAcrossScenes(object);
    auto& network = object.Add<TestVideos>();
    auto& videos = object.Add<Ads::ApplovinInitializer>();
    if (!ServiceLocator::Exists()) ServiceLocator::Initialize();
    // Lets Provide be called again in the same game, with the newest initializer taking over.
    if (Ads::Find()) Services().Unregister<Ads::ApplovinInitializer>();
    Services().Register(&videos);
    const Task<> start = videos.Initialize();
    for (int frame = 0; frame < 600 && !start.Done(); ++frame) game.Step(1 / 60.0);
    // Fills only the gaps: a place with just "enabled" set to "FALSE" keeps that and becomes a
    // rewarded one.
    for (auto& [id, properties] : places) {
      if (!Lookup(properties, "category")) Put(properties, "category", std::string("rewarded"));
      if (!Lookup(properties, "enabled")) Put(properties, "enabled", std::string("true"));
    }
    videos.SetPlacements(places);
    return network;
  }

  void Start(std::vector<std::string>) override { Started(); }
  std::optional<bool> Consent() const override { return HasConsent; }
  std::string Platform() const override { return "Test"; }
  // Readiness is set before the signal goes out, so a handler that asks IsReady gets the new
  // answer. Failed tries count in Loads too.
  void Load(Ads::AdFormat format, const std::string&) override {
    ++Loads;
    isReady_[static_cast<int>(format)] = !Fails;
    (Fails ? LoadFailed : Loaded)(format);
  }
  bool IsReady(Ads::AdFormat format) const override { return isReady_[static_cast<int>(format)]; }
  // Showing uses up the loaded video, so the format is not ready again until another Load
  // succeeds.
  void Show(Ads::AdFormat format, const std::string& adUnit, const std::string& placement) override {
    isReady_[static_cast<int>(format)] = false;
    Shown = {.Format = format, .AdUnit = adUnit, .Placement = placement, .Network = "Test"};
  }
  // The reward is signalled before the closing; End(false) is a video closed early, without a
  // reward.
  void End(bool isSeen = true) {
    if (isSeen) Earned(Shown);
    Hidden(Shown);
  }

  bool Fails = false;
  // Empty means that there is no answer about consent, which differs from a refusal.
  std::optional<bool> HasConsent;
  int Loads = 0;
  Ads::AdInfo Shown;  // the latest video

 private:
  bool isReady_[2] = {};  // one for each format
};

}  // namespace Vantor
