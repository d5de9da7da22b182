/*
 * Reports events, ends the frame to deliver them and records the number that the listeners are
 * handed.
 */
#include "game/game_events.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "framework/events/game_event_system.h"

namespace Vantor {
namespace {

TEST(GameEvents, TellTheirTotalOrHowOftenTheyCame) {
  TestGame game;
  GameEvents::Register();
  auto& listener = game.Create("Listener");
  std::vector<float> heard;
  for (const int event : {GameEvents::CollectCoins, GameEvents::HeartsLost, GameEvents::Jump}) {
    GameEvents::Listen(
        event, [&](float value) { heard.push_back(value); }, &listener);
  }
  const auto deliver = [] { GameEventSystem::Inst().EndFrame(); };
  // The coins hand on their total of 15, not the change of 5. HeartsLost has data but no total and
  // gives 0, while Jump comes without data and is counted: 1, then 2.
  GameEventSystem::Report(GameEvents::CollectCoins, 5, 15);
  deliver();
  GameEventSystem::Report(GameEvents::HeartsLost, {1});  // an event without a total
  deliver();
  for (int jumps = 0; jumps < 2; ++jumps) {
    GameEventSystem::Report(GameEvents::Jump);
    deliver();
  }
  EXPECT_EQ(heard, std::vector<float>({15, 0, 1, 2}));
  // Event and owner together identify the listener to remove.
  GameEventSystem::StopListening(GameEvents::Jump, &listener);
  GameEventSystem::Report(GameEvents::Jump);
  deliver();
  EXPECT_EQ(heard.size(), 4);
}

}  // namespace
}  // namespace Vantor
