#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/ui/canvas.h"
#include "engine/ui/image.h"
#include "game/run/hud/runner_hud_powers_tray.h"
#include "powers/run_with_powers.h"

namespace Vantor::UI {
namespace {

TEST(PowersTrayIcon, TellsHowFarASpentShieldHasGrownBack) {
  RunWithPowers run;
  run.Get("obstacleshield", "ShieldStrength=1,AutomaticRechargeRate=100,AutomaticRechargeCooldown=2");
  SceneObject& shown =
      Instantiate(*assets->Find<SceneObject>("ui/widgets/power_in_tray"), &run.World.game.Add<Canvas>().Owner());
  auto& icon = *shown.Find<PowersTrayIcon>();
  icon.Initialize(run.Powers().GetActivePowerByID(9999)->shared_from_this());
  const auto left = [&] { return shown.Child("Bar/FillGlowImage")->Find<Image>()->FillAmount(); };
  EXPECT_EQ(left(), 1);

  Damage hit(1, {DamageTags::ObstacleTag}, "Test");
  run.Runner().Shields.Handle(hit);
  run.World.Step(Seconds{1});
  EXPECT_TRUE(icon.Rests());
  EXPECT_NEAR(left(), 0.5f, 0.05f);
  run.World.Step(Seconds{1.2});
  EXPECT_FALSE(icon.Rests());
  EXPECT_EQ(left(), 1);
}

}  // namespace
}  // namespace Vantor::UI
