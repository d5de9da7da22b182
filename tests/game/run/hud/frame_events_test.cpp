/*
 * Checks the colour at the screen's edge while the runner takes hazard damage and after a single
 * hit. Damage goes to the runner, and the test reads the result from the edge's image.
 */
#include "game/run/hud/ui_frame_events.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/ui/canvas.h"
#include "powers/run_with_powers.h"

namespace Vantor::UI {
namespace {

TEST(UI_FrameEvents, ShowsAHazardWhileTheRunnerIsInItAndEachHitForHalfASecond) {
  RunWithPowers run;
  SceneObject& edge = *InstantiateAsleep(*assets->Find<SceneObject>("ui/views/run_hud")).Child("Edge");
  edge.SetParent(&run.World.game.Add<Canvas>().Owner());
  run.World.Frames(2);
  const auto& frame = *edge.Find<engine::Image>();
  // A disabled image counts as fully transparent, so either way of hiding the frame passes as
  // none.
  const auto colour = [&] { return frame.Enabled() ? frame.Colour() : Colour{0, 0, 0, 0}; };
  const Colour none{0, 0, 0, 0}, poison = Colour::Hex(0x8BC34AFF), hit = Colour::Hex(0xD9482FFF);
  const auto wade = [&](int frames) {
    for (int i = 0; i < frames; ++i) {
      run.Runner().TakeDamage(Damage(0.01f, {DamageTags::PoisonTag, DamageTags::DamageOverTime}, "Test"));
      run.World.Frames(1);
    }
  };
  EXPECT_EQ(colour(), none);
  wade(2);
  EXPECT_EQ(colour(), poison);
  // Poison outlasts its last damage briefly: still there after 0.15 seconds, gone after 0.35. A
  // hit stays at 0.4 and is gone at 0.6.
  run.World.Step(Seconds{0.15});
  EXPECT_EQ(colour(), poison);
  run.World.Step(Seconds{0.2});
  EXPECT_EQ(colour(), none);
  run.Runner().TakeDamage(Damage(1, {DamageTags::ObstacleTag}, "Test"));
  run.World.Step(Seconds{0.4});
  EXPECT_EQ(colour(), hit);
  run.World.Step(Seconds{0.2});
  EXPECT_EQ(colour(), none);
}

}  // namespace
}  // namespace Vantor::UI
