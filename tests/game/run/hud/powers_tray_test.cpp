/*
 * Gives a runner powers in a RunWithPowers world and checks what the tray and its icons show of
 * them. Show makes a lone icon bound to one active power, while TrayIn makes a whole tray that has
 * to pick up powers by itself as they come. The tests then hit the runner or let time pass, and
 * read colours, positions, labels and alpha from the objects on screen.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "game/game_events.h"
#include "game/run/hud/runner_hud_powers_tray.h"
#include "game/run/hud/ui_timer_widget.h"
#include "powers/run_with_powers.h"

namespace Vantor::UI {
namespace {

// The power must be active already, as the result of the lookup is dereferenced at once. The
// default id is the one under which the tests find a power that they got by its type and
// arguments.
PowersTrayIcon& Show(RunWithPowers& run, int id = 9999) {
  SceneObject& shown =
      Instantiate(*assets->Find<SceneObject>("ui/widgets/power_in_tray"), &run.World.game.Add<Canvas>().Owner());
  auto& icon = *shown.Find<PowersTrayIcon>();
  icon.Initialize(run.Powers().GetActivePowerByID(id)->shared_from_this());
  return icon;
}

TEST(PowersTrayIcon, IsDimWhileItsPowerWaits) {
  RunWithPowers run;
  // The power activated below refers to this one by name, so it goes into the table first. One
  // point of damage ends full health, and with it the time in which the sub power works.
  PowersTable::Current()->AddRuntimePower(
      Powers::PowerStatsImporter::Deserialize({.ID = "9998", .Name = "Whole", .ActivationType = "permanent"}));
  run.Get("ActivateSubPower", "Status=FullHealth,Power=Whole");
  const PowersTrayIcon& icon = Show(run);
  const auto& picture = *icon.Owner().Child("Window/FillGlowImage")->Find<Image>();
  run.World.Frames(2);
  const float bright = picture.Colour().R;
  run.Runner().TakeDamage(Damage(1, {DamageTags::ObstacleTag}, "Test"));
  run.World.Frames(2);
  EXPECT_LT(picture.Colour().R, bright);
}

TEST(PowersTrayIcon, TellsHowFarASpentShieldHasGrownBack) {
  RunWithPowers run;
  run.Get("obstacleshield", "ShieldStrength=1,AutomaticRechargeRate=100,AutomaticRechargeCooldown=2");
  const PowersTrayIcon& icon = Show(run);
  const SceneObject& shown = icon.Owner();
  // The fill picture slides down as the power empties: y = 0 is full and y = -108 is empty, so -54
  // gives 0.5.
  const auto left = [&] {
    return 1 + shown.Child("Window/FillGlowImage")->Find<RectTransform>()->AnchoredPosition().y / 108;
  };
  EXPECT_EQ(left(), 1);

  Damage hit(1, {DamageTags::ObstacleTag}, "Test");
  run.Runner().Shields.Handle(hit);
  // The shield has one point of strength, which the hit spends, and a cooldown of 2 s. After 1 s
  // the picture is half way up and the icon rests; after 2.2 s the shield is whole again.
  run.World.Step(Seconds{1});
  EXPECT_TRUE(icon.Rests());
  EXPECT_NEAR(left(), 0.5f, 0.05f);
  run.World.Step(Seconds{1.2});
  EXPECT_FALSE(icon.Rests());
  EXPECT_EQ(left(), 1);
}

TEST(PowersTrayIcon, CountsTheHitsThatFirmGripStillTakes) {
  constexpr int FirmGrip = 226;
  RunWithPowers run;
  PowersTable& table = *PowersTable::Current();
  Powers::PowerStatsImporter::Populate(
      Powers::FetchPowersUtility::Parse(ReadFile(AssetsFolder() / "services/powers.json").value()), table);
  run.Get(*table.GetEntryByName("Power_Perk_Ransom"));
  // The perk alone does not suffice here: the meter is filled before Show, which needs power 226
  // to be active.
  run.Meter->AddFillAmount(50);
  const SceneObject& badge = *Show(run, FirmGrip).Owner().Child("ChargeCountBadge");
  EXPECT_TRUE(badge.ActiveItself());
  // The label is read before the hit, so the fifth hit lands while it says 1 and uses up the
  // power.
  for (const char* const left : {"5", "4", "3", "2", "1"}) {
    run.World.Frames(2);
    EXPECT_EQ(badge.Child("Text")->Find<Label>()->Text(), left);
    Damage hit(1, {DamageTags::ObstacleTag}, "Test");
    run.Runner().Shields.Handle(hit);
  }
  run.World.Frames(3);
  EXPECT_FALSE(run.Powers().GetActivePowerByID(FirmGrip));
}

// Called before any power is got, so the icons that appear come from the tray following the run,
// not from a look at powers it already had.
const SceneObject& TrayIn(RunWithPowers& run) {
  assets->AddText("tray",
                  R"({"guid": "3c6e8a1e-6d0b-4c55-9a5e-2f1d3b7a9c42", "type": "Template", "root": {"components": [
      {"type": "RectTransform"}, {"type": "CanvasGroup"}, {"type": "RunnerHUDPowersTray", "Container": "#",
        "IconPrefab": "ui/widgets/power_in_tray",
        "AbilityTimers": "runner/ability_timers", "AbilityTimerTemplate": "ui/widgets/ability_timer"}]}})");
  return Instantiate(*assets->Find<SceneObject>("tray"), &run.World.game.Add<Canvas>().Owner());
}

TEST(RunnerHUDPowersTray, FadesOutOnceOnlyPowersWithoutAnEndAreLeft) {
  RunWithPowers run;
  PowersTable& table = *PowersTable::Current();
  Powers::PowerStatsImporter::Populate(
      Powers::FetchPowersUtility::Parse(ReadFile(AssetsFolder() / "services/powers.json").value()), table);
  const SceneObject& tray = TrayIn(run);
  run.Get(*table.GetEntryByName("Power_Perk_TinWhistle"));
  run.Get(*table.GetEntryByName("Power_Pickup_Score"));  // for 12 s
  // The steps add up to 1, 14 and 16 s. At 14 s the 12 s pickup has lost its icon but the tray is
  // still opaque. At 16 s it has faded out, although the icon of the endless perk is still in it.
  const struct {
    float Seconds, Alpha;
    std::size_t Icons;
  } cases[] = {{1, 1, 2}, {13, 1, 1}, {2, 0, 1}};
  for (const auto& c : cases) {
    run.World.Step(Seconds{c.Seconds});
    EXPECT_EQ(tray.Find<CanvasGroup>()->Alpha(), c.Alpha) << c.Seconds;
    EXPECT_EQ(tray.FindAllInChildren<PowersTrayIcon>().size(), c.Icons) << c.Seconds;
  }
}

TEST(RunnerHUDPowersTray, ShowsWhileAnAbilityWorksAndHowLongItStillDoes) {
  RunWithPowers run;
  const SceneObject& tray = TrayIn(run);
  // The ability works for 7 s and then pauses for 4 s. The checks fall at 0.5 and 3.5 s while it
  // works, at 8.5 s in the pause, and at 12.5 s in the second round, which began at 11 s.
  run.Get("EnableHazardsToCoins", "CoinMultiplier=3,Interval=4,Duration=7");
  run.World.Step(Seconds{0.5});
  const SceneObject& icon = tray.FindInChildren<UI_TimerWidget>(Which::All)->Owner();
  const auto left = [&] { return icon.Child("Bar/Fill")->Find<Image>()->FillAmount(); };
  ASSERT_TRUE(icon.ActiveItself());
  const float atFirst = left();
  run.World.Step(Seconds{3});
  // Three of seven seconds take about 0.43 off the bar.
  EXPECT_LT(left(), atFirst - 0.3f);
  run.World.Step(Seconds{5});
  EXPECT_FALSE(icon.ActiveItself()) << "puddles hurt again";
  run.World.Step(Seconds{4});
  EXPECT_TRUE(icon.ActiveItself());
  // Being active is not enough: an icon that came back at scale zero would be invisible.
  EXPECT_GT(icon.LocalScale().x, 0);
}

}  // namespace
}  // namespace Vantor::UI
