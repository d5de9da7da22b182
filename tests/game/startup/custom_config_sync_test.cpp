/*
 * Publishes changed live data while the game runs and checks when it takes effect: in the hub,
 * once the player has been told, and not during a run. NewLiveData replaces the assets from which
 * the local backend reads, while the variant from the web publishes the files for the game to
 * fetch. Tests then wait for the notice with Tells and for the new values, which IsTaken reads
 * from the configuration, the powers and the placements together.
 */
#include <chrono>
#include <nlohmann/json.hpp>
#include <thread>

#include "engine/storage/files.h"
#include "engine/storage/replaced_assets.h"
#include "game/ads/applovin_initializer.h"
#include "game/powers/powers_table.h"
#include "game/run/flow/end_of_run_config.h"
#include "run/flow/whole_run.h"
#include "said.h"
#include "services/live/satori_system.h"
#include "services/local/local_service.h"
#include "startup/publisher.h"

namespace Vantor {
namespace {

using Json = nlohmann::ordered_json;

// During the game live data is published that shortens the offer to get up, lengthens the magnet and ends the video for
// more coins.
struct NewLiveData : WholeRun {
  // Each file is read, changed and replaced on its own. The backend reloads only after the last
  // one, so that it sees the three changes together.
  static void Publish() {
    const auto change = [](const char* file, auto change) {
      Json data = Json::parse(*ReadAsset(file));
      change(data);
      ReplaceAsset(file, data.dump());
    };
    change("services/flags.json", [](Json& flags) {
      flags["RavAdod-PublishTimeStamp"] = "2";
      flags["RavAdod-EndOfRunConfig"]["SaveMeTimerDuration"] = 3;
    });
    change("services/powers.json", [](Json& powers) {
      for (Json& power : powers["powers"])
        if (power["Name"] == "Power_Pickup_Magnet") power["Duration"] = "77";
    });
    change("services/placements.json", [](Json& places) { places["RV_EORCoinMultiplier"]["enabled"] = "false"; });
    LocalService::Running()->ReloadCatalogue();
  }
  // Holds only when all three changes have arrived, so half a takeover does not count. The table
  // must have the magnet's entry, since it is read as soon as the timer matches.
  static bool IsTaken() {
    const PowersTableEntry* const magnet = PowersTable::Current()->GetEntryByName("Power_Pickup_Magnet");
    return EndOfRunConfig::Current().SaveMeTimerDuration() == 3 && magnet->DurationValue == 77 &&
           !Ads::Find()->ShouldShowRewardedVideo("RV_EORCoinMultiplier");
  }
  static bool Tells() { return View<UI::PlaceholderPopup>() != nullptr; }
};

TEST_F(NewLiveData, IsTakenOverInTheHubWhichIsBuiltAnew) {
  ASSERT_TRUE(HubComes());
  // The reference turns empty when the runner is destroyed, which shows that the old hub is gone.
  const Ref<RunnerPawnExtension> waiting = &Runner();
  Publish();
  EXPECT_TRUE(Comes(&Tells, 35));
  EXPECT_TRUE(Comes(&IsTaken, 5));
  EXPECT_TRUE(Comes([&] { return !waiting; }, 5));
  ASSERT_TRUE(HubComes());
  EXPECT_FALSE(Tells());
  EXPECT_FALSE(Comes(&Tells, 35));  // the player is told only once
  EXPECT_TRUE(RunComes());
}

struct PublishedBefore : Publisher {
  PublishedBefore() { PublishOffer(2, 3); }
  void PublishOffer(int number, int seconds) const {
    // Starts from the game's own file each time, so a publication does not build on the one
    // before.
    Json flags = Json::parse(*ReadFile(AssetsFolder() / "services/flags.json"));
    flags["RavAdod-PublishTimeStamp"] = std::to_string(number);
    flags["RavAdod-EndOfRunConfig"]["SaveMeTimerDuration"] = seconds;
    Write("services/flags.json", flags.dump());
    Publish(number);
  }
};
// Bases are built in the order of this list, so the first offer is published before the game is
// there to look for it.
struct NewLiveDataFromTheWeb : PublishedBefore, NewLiveData {
  void SetUp() override {
    WaitFor([] { return ServiceLocator::Find<NakamaSystem>() != nullptr; });
    NewLiveData::SetUp();
  }
  void WaitFor(bool (*what)()) {  // gives the web real time
    // Up to 100 seconds of game time and at least 10 of real time. Running out of them is not
    // reported here, so the caller has to check what it waited for.
    for (int i = 0; i < 10'000 && !what(); ++i) {
      Game.Step(0.01);
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
  }
};

TEST_F(NewLiveDataFromTheWeb, IsThereFromTheStartOnAndLaterTakenOverInTheHub) {
  ASSERT_TRUE(HubComes());
  EXPECT_EQ(EndOfRunConfig::Current().SaveMeTimerDuration(), 3);
  PublishOffer(3, 4);
  Game.Step(3600);  // until the next check
  WaitFor(&Tells);
  EXPECT_TRUE(Comes([] { return EndOfRunConfig::Current().SaveMeTimerDuration() == 4; }, 5));
}

TEST_F(NewLiveData, ChangesNothingDuringARunButReachesThePlayerBeforeTheNext) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Publish();
  // As long as the notice may take in the hub, so its absence is no mere delay.
  EXPECT_FALSE(Comes([] { return Tells() || IsTaken(); }, 35));
  ASSERT_TRUE(HubComesAnew(1, "mossvale"));
  EXPECT_TRUE(Comes(&Tells, 3));
}

TEST_F(NewLiveData, IsTriedAgainWhenTheBackendRefusesInBetween) {
  ASSERT_TRUE(HubComes());
  Publish();
  ASSERT_TRUE(Comes(&Tells, 35));
  // Set after the notice has come, so that the refusal hits the takeover. The notice has to close
  // even so, and a later attempt brings the values.
  LocalService::Running()->RefuseRequests = 1;
  EXPECT_TRUE(Comes([] { return !Tells(); }, 5));
  EXPECT_FALSE(IsTaken());
  EXPECT_TRUE(Comes(&IsTaken, 65));
}

TEST_F(NewLiveData, AboutTheEndOfARunHoldsUntilOthersFollow) {
  ASSERT_TRUE(HubComes());
  const auto log = LogWatch::Start();
  // An object with 3 is taken. The number 5 and the array are no objects, so 3 stays and each
  // leaves a line in the log. Null goes back to 8 without one.
  for (const auto& [live, seconds] :
       std::vector<std::pair<Json, int>>{{{{"SaveMeTimerDuration", 3}}, 3}, {5, 3}, {Json::array(), 3}, {nullptr, 8}}) {
    Json flags = Json::parse(*ReadAsset("services/flags.json"));
    flags["RavAdod-EndOfRunConfig"] = live;
    ReplaceAsset("services/flags.json", flags.dump());
    LocalService::Running()->ReloadCatalogue();
    const Task<> fetched = SatoriSystem::Current()->Refresh();
    ASSERT_TRUE(Comes([&] { return fetched.Done(); }, 5));
    const Task<> read = EndOfRunConfig::Current().InitAsync();
    ASSERT_TRUE(Comes([&] { return read.Done(); }, 5));
    EXPECT_EQ(EndOfRunConfig::Current().SaveMeTimerDuration(), seconds) << live;
  }
  EXPECT_EQ(log->Lines.size(), 2u);  // one line for each fault
}

}  // namespace
}  // namespace Vantor
