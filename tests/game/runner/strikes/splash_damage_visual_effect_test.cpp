/*
 * Samples the splash's width at 0.5, 1.5, 2.5 and 3.5 seconds: half grown, at its full 4, half
 * shrunk and back at 1 after the end.
 */
#include "game/runner/strikes/splash_damage_visual_effect.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"

namespace Vantor {
namespace {

TEST(SplashOfADrop, GrowsStaysAndShrinks) {
  TestGame game;
  auto& splash = game.Add<SplashDamageVisualEffect>("Splash");
  splash.PlaySplashAnimation(&splash, 4, 1, 1, 1);
  const auto size = [&](double seconds) {
    game.Run(seconds);
    return splash.Owner().LocalScale().x;
  };
  EXPECT_NEAR(size(0.5), 2, 0.2);
  EXPECT_NEAR(size(1), 4, 0.1);
  EXPECT_NEAR(size(1), 2, 0.3);
  EXPECT_EQ(size(1), 1);
}

}  // namespace
}  // namespace Vantor
