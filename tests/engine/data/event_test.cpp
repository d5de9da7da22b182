/*
 * Checks that an event copes with a listener that removes others while it is itself being removed,
 * and that it lets go of listeners bound to destroyed scene objects.
 */
#include "engine/data/event.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"

namespace engine {
namespace {

TEST(Event, AListenerMayTakeOthersAlongWhenItGoes) {
  Event<> event;
  int calls = 0;
  const auto other = event.Add([&] { ++calls; });
  Event<>::Token late = 0;
  // The captured pointer owns nothing, but its deleter runs when the event destroys this lambda,
  // so Remove is entered again from inside Remove(first).
  const auto first = event.Add([farewell = std::shared_ptr<void>(nullptr, [&](void*) {
                                  event.Remove(other);
                                  event.Remove(late);
                                })] {});
  late = event.Add([&] { ++calls; });
  event.Remove(first);
  event();
  EXPECT_EQ(calls, 0);
  EXPECT_TRUE(event.Empty());
}

TEST(Event, ForgetsTheListenersOfEarlierScenes) {
  TestGame game;
  Event<> event;
  const auto held = std::make_shared<int>();
  for (int scene = 0; scene < 1000; ++scene) {
    SceneObject& listener = game.Create("Listener");
    event.Add(&listener, [held] {});
    DestroyNow(&listener);
  }
  EXPECT_LT(held.use_count(), 10);
}

}  // namespace
}  // namespace engine
