/*
 * Checks what the event journal leaves on the disk and what it posts to a server. Journal starts a
 * TestGame and instantiates the object "session/analytics"; the tests then log events, restart the
 * game and read the files in its data folder. SharedJournal adds a web server that collects the
 * names of the screens it is sent, after refusing as many requests as a test asks for.
 */
#include "game/analytics/event_journal.h"

#include <gtest/gtest.h>

#include <filesystem>
#include <nlohmann/json.hpp>
#include <sstream>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/scenes/scenes.h"
#include "engine/storage/files.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/analytics/start_events.h"
#include "web/web_server.h"

namespace Vantor::Analytics {
namespace {

using Screens = std::vector<std::string>;

struct Journal : testing::Test {
  Journal() { Begin(); }
  // Separate from the constructor because it must run again after a restart; one test logs an
  // event between the two.
  static void Begin() { Instantiate(*assets->Find<SceneObject>("session/analytics")); }
  void Restart() {
    game.Restart();
    Begin();
  }
  static void Show(std::string screen) {
    ScreenViewEvent event;
    event.ScreenName = std::move(screen);
    event.LogEvent();
  }
  static Screens ScreensIn(const std::string& lines) {
    Screens screens;
    std::istringstream text(lines);
    for (std::string line; std::getline(text, line);) {
      const auto json = nlohmann::json::parse(line);
      // Other events, such as the user property in the first test, are passed over. A line that is
      // not JSON makes parse() throw, which fails the test.
      if (json.value("event", "") == "custom_screen_view") screens.push_back(json["parameters"]["screen_name"]);
    }
    return screens;
  }
  // A file that cannot be read counts as empty, so Comes() is also content when there is no
  // unsent.jsonl.
  std::string File(const char* name) { return ReadFile(game.DataFolder() / "analytics" / name).value_or(""); }

  TestGame game;
};

TEST_F(Journal, KeepsEachEventAsALineAndTheFiveMegabytesBefore) {
  // 4,999,999 spaces and the line break make 5,000,000 bytes, the size expected of events.1.jsonl
  // below: the old file is moved aside whole, and the new events begin another one.
  WriteFile(game.DataFolder() / "analytics" / "events.jsonl", std::string(4'999'999, ' ') + "\n");
  Show("HUB");
  Show("SHOP \"\xff\"");  // invalid UTF-8 costs only this text, not the line
  AnalyticsServiceManager::SetUserProperty("coin_balance", "120");
  game.Restart();
  EXPECT_EQ(File("events.1.jsonl").size(), 5'000'000);
  EXPECT_EQ(ScreensIn(File("events.jsonl")).size(), 2);
  EXPECT_NE(File("events.jsonl").find(R"("property":"coin_balance","parameters":{"player_id":"","value":"120"}})"),
            std::string::npos);
}

TEST_F(Journal, AlsoHasTheEventsFromBeforeTheStart) {
  game.Restart();
  Show("EARLY");
  Begin();
  game.Restart();
  EXPECT_EQ(ScreensIn(File("events.jsonl")), Screens{"EARLY"});
}

TEST_F(Journal, CostsOnlyEventsWhereNothingCanBeWritten) {
  // A file takes the folder's name, so no journal can be created under it until the test removes
  // it. HUB is lost, SHOP is kept.
  WriteFile(game.DataFolder() / "analytics", "is no folder");
  Show("HUB");
  Restart();
  std::filesystem::remove(game.DataFolder() / "analytics");
  Show("SHOP");
  game.Restart();
  EXPECT_EQ(ScreensIn(File("events.jsonl")), Screens{"SHOP"});
}

TEST_F(Journal, GoesOnInANewLineAfterOneThatAFullDiskHasCutOff) {
  WriteFile(game.DataFolder() / "analytics" / "events.jsonl", R"({"event":"cus)");
  Show("HUB");
  game.Restart();
  const std::string lines = File("events.jsonl");
  // Skips the fragment, which parse() would reject. Were HUB written directly behind it, the first
  // line break would be the last character, and no screen would be left to find.
  EXPECT_EQ(ScreensIn(lines.substr(lines.find('\n') + 1)), Screens{"HUB"});
}

struct SharedJournal : Journal {
  SharedJournal() {
    server.Post("/events", [this](const httplib::Request& request, httplib::Response& answer) {
      if (refuses) {
        answer.status = 503;
        --refuses;
      } else {
        const Screens screens = ScreensIn(request.body);
        got.insert(got.end(), screens.begin(), screens.end());
      }
    });
    Start();
  }
  // Belongs to the journal object, so it has to be set again whenever Begin() has made a new one.
  void Start() { scenes->FindAny<EventJournal>()->EventsGoTo = server.Address("/events"); }
  void Restart() {
    Journal::Restart();
    Start();
  }
  // One thread writes the events, another one sends them. Waits for the answer, too: without it they are sent again.
  bool Comes(std::size_t count) {
    // Gives up after 300 tries, which sleep for three seconds in all. Events that come twice fail
    // as well, since the result asks for exactly this count.
    for (int tries = 0; tries < 300 && (got.size() < count || !File("unsent.jsonl").empty()); ++tries) {
      game.Run(5);
      std::this_thread::sleep_for(std::chrono::milliseconds(10));
    }
    return got.size() == count;
  }

  std::atomic<int> refuses = 0;
  Screens got;
  // Declared last and so destroyed first, while the members that its handler uses still exist.
  WebServer server;
};

TEST_F(SharedJournal, StaysHereUntilThePlayerAllowsMore) {
  Show("BEFORE");
  SetSharesEvents(true);
  Show("WHILE");
  // WHILE must have arrived before the permission is withdrawn, because that drops events that
  // still wait.
  ASSERT_TRUE(Comes(1));
  SetSharesEvents(false);
  Show("AFTER");
  Restart();
  SetSharesEvents(true);
  Show("AGAIN");
  ASSERT_TRUE(Comes(2));
  EXPECT_EQ(got, (Screens{"WHILE", "AGAIN"}));
}

TEST_F(SharedJournal, SendsUnansweredEventsAgainAlsoInALaterGame) {
  SetSharesEvents(true);
  // The next two requests get a 503, whatever they contain, so FIRST can only arrive by being sent
  // again.
  refuses = 2;
  Show("FIRST");
  Restart();
  Show("SECOND");
  ASSERT_TRUE(Comes(2));
  EXPECT_EQ(got, (Screens{"FIRST", "SECOND"}));
  game.Run(120);
  EXPECT_EQ(got.size(), 2);
}

TEST_F(SharedJournal, DropsWaitingEventsOnceThePlayerForbidsThem) {
  SetSharesEvents(true);
  refuses = 1'000'000;
  Show("HUB");
  Restart();
  EXPECT_EQ(ScreensIn(File("unsent.jsonl")), Screens{"HUB"});
  SetSharesEvents(false);
  Show("SHOP");
  game.Run(40);
  Restart();
  EXPECT_EQ(File("unsent.jsonl"), "");
}

}  // namespace
}  // namespace Vantor::Analytics
