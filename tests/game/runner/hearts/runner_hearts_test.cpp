/*
 * Changes the runner's health and reads what the heart display shows some time later. The first
 * test turns the hearts into a string of ones and zeros, the second reads the number that stands
 * in for many hearts. Each reading steps the world first, so the readings of a test build on one
 * another and their order matters.
 */
#include <gtest/gtest.h>

#include "framework/events/game_event_system.h"
#include "game/game_events.h"
#include "game/runner/hearts/runner_health_display.h"
#include "game/runner/states/states.h"
#include "runner/runner_world.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

TEST(HeartsOverTheRunner, ShowHowTheyChangeAndGoAgain) {
  RunnerWorld world;
  world.Step(Seconds{0.1});
  auto& display = *world.runner().Owner().FindInChildren<RunnerHealthDisplay>();
  // Which hearts are red after these seconds, from left to right.
  const auto shown = [&](float seconds) {
    world.Step(Seconds{seconds});
    std::string red;
    display.Owner().EachChild([&](const SceneObject& heart) {
      // Hidden hearts add no character, so the length of the string is the number of hearts on
      // show.
      if (!heart.ActiveItself()) return;
      const SceneObject* const fill = heart.Child(1);
      // A heart in the middle of its animation counts as red above half its width.
      red += fill->ActiveItself() && fill->LocalScale().x > 0.5f ? '1' : '0';
    });
    return red;
  };
  EXPECT_EQ(shown(0), "");
  const struct {
    int Change;
    const char* Before;  // while the hearts appear
    const char* After;
  } cases[] = {{-1, "111", "110"}, {-1, "11", "10"}, {1, "10", "11"}, {-2, "1", "0"}};
  // Health runs 3, 2, 1, 2, 0 through the cases. The larger of the old and new counts decides how
  // many hearts appear, except for the last: a fall from 2 to 0 shows one heart that empties.
  for (const auto& [change, before, after] : cases) {
    world.runner().PawnHealth().AddHealth(change);
    EXPECT_EQ(shown(0.1f), before) << change;
    EXPECT_EQ(shown(0.8f), after) << change;
  }
  EXPECT_EQ(shown(1.5f), "0");
  EXPECT_EQ(shown(1.5f), "");

  world.runner().PawnHealth().AddHealth(2);
  EXPECT_EQ(shown(4), "");
  world.runner().PawnHealth().AddHealth(-1);
  // The event follows the loss at once, and the change must still be shown from its beginning.
  GameEventSystem::Report(Vantor::GameEvents::PerkChoiceComplete);  // a perk has cost the heart
  EXPECT_EQ(shown(0.1f), "11");
  EXPECT_EQ(shown(0.8f), "10");
  world.runner().PawnHealth().AddHealth(-1);
  EXPECT_EQ(shown(4), "");

  world.runner().PawnHealth().AddHealth(2);
  EXPECT_EQ(shown(0.1f), "10");
  // Without this the hearts would stay a while longer; a step of zero seconds shows that they go
  // at once.
  world.runner().ChangeState(world.runner().States().Idle);  // the run has ended
  EXPECT_EQ(shown(0), "");
}

TEST(HeartsOverTheRunner, CountThemselvesWhenTheyAreMany) {
  RunnerWorld world;
  world.Step(Seconds{0.1});
  const auto& display = *world.runner().Owner().FindInChildren<RunnerHealthDisplay>();
  const auto shown = [&](float seconds) {
    world.Step(Seconds{seconds});
    return display.Owner().FindInChildren<Label>()->Text();
  };
  world.runner().PawnHealth().AddMaxHealth(2);
  world.runner().PawnHealth().AddHealth(2);
  EXPECT_EQ(shown(0.1f), "3");
  EXPECT_EQ(shown(0.6f), "5");
  world.runner().PawnHealth().AddHealth(-1);
  EXPECT_EQ(shown(0.1f), "4");
  // Four hearts are still one heart with a number; at three they stand side by side again, without
  // waiting for a frame.
  EXPECT_EQ(display.HeartsVisible(), 1);
  world.runner().PawnHealth().AddHealth(-1);
  EXPECT_EQ(display.HeartsVisible(), 3);
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
