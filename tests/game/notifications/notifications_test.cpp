/*
 * Checks which reminders the game leaves with the device when the player goes away, and that they
 * are gone when he returns. Raising the pause makes the game write its plans to a JSON file in the
 * data folder, and the tests read that file back instead of asking the game. Lifting the pause
 * empties the plans again, so GoesAway() and ComesBack() are called in turns. Live data is changed
 * by replacing the flags asset before the game starts, because the started game works with the
 * flags it has read.
 */
#include "engine/system/notifications.h"

#include <gmock/gmock.h>

#include <nlohmann/json.hpp>
#include <thread>

#include "engine/storage/files.h"
#include "engine/storage/preferences.h"
#include "engine/storage/replaced_assets.h"
#include "engine/text/date_time.h"
#include "services/backend/inventory_system.h"
#include "services/backend/unlockables_system.h"
#include "startup/started_game.h"

namespace Vantor {
namespace {

using testing::AllOf;
using testing::Contains;
using testing::Not;

// A player who has seen the title and leaves the game for a while.
struct PlayerGoesAway : StartedGame {
  void SetUp() override { ASSERT_TRUE(TitleComes()); }
  // Runs the game until the task is done and returns its result. A task that takes too long is
  // noted as a failure, but the result is asked for all the same.
  template <class T>
  T Await(Task<T> task) {
    EXPECT_TRUE(Comes([&] { return task.Done(); }));
    return task.Result();
  }

  nlohmann::json Scheduled() const {
    // A missing file means that nothing was planned and yields an empty array. A file without
    // "Triggers" makes at() throw, so a changed format is not mistaken for an empty plan.
    const auto file = ReadFile(Game.DataFolder() / "scheduled_notifications.json");
    return file ? nlohmann::json::parse(*file).at("Triggers") : nlohmann::json::array();
  }
  std::vector<std::string> GoesAway() const {
    world->RaisePause(true);
    std::vector<std::string> kinds;
    for (const auto& trigger : Scheduled()) kinds.push_back(trigger.at("NotificationId"));
    return kinds;
  }
  static void ComesBack() { world->RaisePause(false); }
};

TEST_F(PlayerGoesAway, AndHearsOfAnEggOnlyWhenItIsReady) {
  EXPECT_THAT(GoesAway(), Not(Contains("Notification_EggTimer")));
  ComesBack();
  EXPECT_TRUE(Scheduled().empty());

  auto& nest = Service<UnlockablesSystem>();
  Await(Service<InventorySystem>().Grant({{"egg_emerald", 1}}));
  ASSERT_TRUE(Comes([&] { return !nest.Slots()[0].Id.empty(); }));
  EXPECT_THAT(GoesAway(), Not(Contains("Notification_EggTimer"))) << "nobody warms it";
  ComesBack();

  // The egg lies in the nest since the grant, but its time starts only here. The reminder must
  // then fall within 5 seconds of the slot's own completion time.
  Await(nest.Start(nest.Slots()[0].InstanceId));
  EXPECT_THAT(GoesAway(), Contains("Notification_EggTimer"));
  for (const auto& trigger : Scheduled()) {
    if (trigger.at("NotificationId") != "Notification_EggTimer") continue;
    const auto time = DateTime::Parse(trigger.at("FireTime").get<std::string>());
    EXPECT_NEAR(time->UnixSeconds(), static_cast<double>(nest.Slots()[0].CompleteTime), 5);
    EXPECT_EQ(trigger.at("Message"), "Something is knocking from inside the egg.");
  }
}

TEST_F(PlayerGoesAway, AndIsStillRemindedWhenLiveDataSaysNothingMore) {
  Game.Restart();
  AskedBefore();
  auto flags = nlohmann::json::parse(*ReadAsset("services/flags.json"));
  // The entry stays in the flags with the value null, so the game finds the key but no settings
  // under it and has to fall back on what it knows itself.
  flags.at("RavAdod-Notifications") = nullptr;
  ReplaceAsset("services/flags.json", flags.dump());
  SetUp();
  EXPECT_THAT(GoesAway(), Contains("Notification_LapsedUser7Days"));
}

// The reminder comes after a day, but not more often than live data allows.
struct PlayerIsMissed : PlayerGoesAway {
  // 259200 seconds are three days, longer than the one day after which the reminder is due.
  void SetUp() override { StartWithPause("259200"); }
  void StartWithPause(const char* seconds) {
    std::string flags = *ReadAsset("services/flags.json");
    // The search goes from the reminder's name to the next "CooldownSeconds" and from there to the
    // number, so the same number in other entries stays untouched. The 5 is the length of "86400".
    // If one of the texts is missing, replace() throws instead of leaving the flags unchanged.
    const std::size_t place = flags.find("CooldownSeconds", flags.find(Missed));
    ReplaceAsset("services/flags.json", flags.replace(flags.find("86400", place), 5, seconds));
    PlayerGoesAway::SetUp();
  }
  static constexpr const char* Missed = "Notification_LapsedUser24Hours";
};

TEST_F(PlayerIsMissed, OnlyAsOftenAsLiveDataAllows) {
  notifications->Show = [](const Notification&) { return true; };
  EXPECT_THAT(GoesAway(), Contains(Missed));
  ComesBack();
  EXPECT_THAT(GoesAway(), Contains(Missed)) << "he was back before it came";

  // A day passes before the device is switched off.
  nlohmann::json triggers = Scheduled();
  const auto missed =
      std::ranges::find_if(triggers, [](const auto& trigger) { return trigger.at("NotificationId") == Missed; });
  ASSERT_NE(missed, triggers.end());
  const std::string id = missed->at("Id");
  (*missed)["FireTime"] = DateTime::UtcNow().ToString();
  // The plan is written back with the present as its time. After the restart the game finds a
  // reminder that has already come due, as if the day had passed.
  WriteFile(Game.DataFolder() / "scheduled_notifications.json", nlohmann::json{{"Triggers", triggers}}.dump());
  notifications->Schedule({.Id = id, .When = DateTime::UtcNow()});
  // The notification is shown in its own time, so the test asks about once a millisecond, up to
  // 5000 times, and goes on as soon as it has happened.
  for (int i = 0; i < 5000 && !notifications->WasShown(id); ++i)
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
  EXPECT_TRUE(notifications->WasShown(id));
  Game.Restart();
  AskedBefore();
  // The call names the class so that the flags are prepared again for the restarted game. The
  // reminder has just been shown and the three days are not over, so it is left out, while the one
  // for seven days stays.
  PlayerIsMissed::SetUp();
  EXPECT_THAT(GoesAway(), AllOf(Not(Contains(Missed)), Contains("Notification_LapsedUser7Days")));
}

struct PlayerIsMissedEachDay : PlayerIsMissed {
  // 86402 is two seconds more than the day after which the reminder comes. Taken to the second,
  // the pause would forbid it each time.
  void SetUp() override { StartWithPause("86402"); }
};

TEST_F(PlayerIsMissedEachDay, ThoughADayIsNeverExactToTheSecond) {
  // The mark sets bit 62, which lies above the tick count of present dates, so joining the two
  // leaves the ticks as they are.
  constexpr std::int64_t utc = std::int64_t{1} << 62;
  preferences->SetText(std::string("notif_last_") + Missed, std::to_string(DateTime::UtcNow().Ticks() | utc));
  EXPECT_THAT(GoesAway(), Contains(Missed));
}

}  // namespace
}  // namespace Vantor
