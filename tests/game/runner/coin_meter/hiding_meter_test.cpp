/*
 * Checks that an idle meter slides off to the left, comes back to where it stood, and obeys a
 * forced hide.
 */
#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "engine/ui/canvas.h"
#include "game/runner/coin_meter/runner_hud_meter_auto_hider.h"

namespace Vantor::UI {
namespace {

TEST(HidingMeter, SlidesAwayWhenNothingHappensAndBackToItsPlace) {
  TestGame game;
  SceneObject& object = game.Create("Meter");
  auto& meter = object.Add<RectTransform>();
  object.SetParent(&game.Add<Canvas>().Owner());
  meter.SetAnchoredPosition({32, -190});
  RunnerHUDMeterAutoHider hider;
  hider.Initialize(meter);
  game.Run(0.1);
  EXPECT_EQ(meter.AnchoredPosition(), Vec2(32, -190));
  hider.AddTimeSpentIdle(6);
  game.Run(1);
  EXPECT_TRUE(hider.IsHidden());
  // Only x changes: 32 - 100 = -68.
  EXPECT_EQ(meter.AnchoredPosition(), Vec2(-68, -190));
  hider.ShowMeter();
  game.Run(1);
  EXPECT_EQ(meter.AnchoredPosition(), Vec2(32, -190));

  hider.SetForceHideMeter(true);
  // The forced hide wins over a request to show.
  hider.ShowMeter();
  game.Run(1);
  EXPECT_EQ(meter.AnchoredPosition(), Vec2(-68, -190));
  hider.SetForceHideMeter(false);
  // The meter still stands at -68 here, so that must not be taken for its resting place; it jumps
  // back without a frame in between.
  hider.Initialize(meter);  // as when the meter is enabled again
  EXPECT_EQ(meter.AnchoredPosition(), Vec2(32, -190));
}

}  // namespace
}  // namespace Vantor::UI
