/*
 * Checks that notifications appear when due, unless cancelled or refused, and that a slow display
 * blocks neither the game nor its restart. Show is replaced by a function whose result says
 * whether the note was displayed, and the tests wait in real time.
 */
#include "engine/system/notifications.h"

#include <gtest/gtest.h>

#include <chrono>
#include <thread>

#include "engine/loop/test_game.h"

namespace engine {
namespace {

using std::chrono::milliseconds;

struct Desktop : testing::Test {
  static DateTime In(double seconds) { return DateTime::UtcNow() + TimeSpan::FromSeconds(seconds); }
  static bool Comes(const std::string& id) {
    // Looks about once a millisecond, for 3 seconds or a little more, so a note that comes early
    // ends the wait early.
    for (int i = 0; i < 3000 && !notifications->WasShown(id); ++i) std::this_thread::sleep_for(milliseconds(1));
    return notifications->WasShown(id);
  }
  TestGame game;
};

TEST_F(Desktop, ShowsDueNotesButNoCancelledOnes) {
  notifications->Show = [](const Notification& notification) { return notification.Text != "refused"; };
  notifications->Schedule({.Id = "cancelled", .When = In(0.1)});
  notifications->CancelAll();
  notifications->Schedule({.Id = "later", .When = In(60)});
  notifications->Schedule({.Id = "refused", .Text = "refused", .When = In(0)});
  // Due after the cancelled note, so once this one has come, the other would have been shown too.
  notifications->Schedule({.Id = "soon", .When = In(0.2)});
  EXPECT_TRUE(Comes("soon"));
  for (const char* other : {"cancelled", "later", "refused"}) EXPECT_FALSE(notifications->WasShown(other)) << other;
  game.Restart();
  EXPECT_TRUE(notifications->WasShown("soon")) << "the next start wants to know";
}

TEST_F(Desktop, HoldsNobodyUpWhenItIsSlow) {
  const auto start = std::chrono::steady_clock::now();
  notifications->Show = [](const Notification&) {
    std::this_thread::sleep_for(std::chrono::seconds(2));
    return true;
  };
  notifications->Schedule({.Id = "slow", .When = In(0)});
  // Gives Show time to begin its sleep of 2 seconds; waiting for it to finish would break the
  // limit of 1 second below.
  std::this_thread::sleep_for(milliseconds(50));
  notifications->CancelAll();
  game.Restart();
  EXPECT_LT(std::chrono::steady_clock::now() - start, std::chrono::seconds(1));
}

}  // namespace
}  // namespace engine
