/*
 * Fills the page that protects or kills the runner and changes how distance counts. The switches
 * for protection go through KeepSafe, which pairs each addition with one removal by means of flags
 * in the shared menu state. Those flags are compared with the runner whenever the page is filled,
 * because they are stored apart from it. The page is offered only while IsInRun holds, so its
 * functions use the pawn without a check.
 */
#include "framework/objects/service_locator.h"
#include "game/damage/damage.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/obstacles/ethereal/ethereal_manager.h"
#include "tools/pages/debug_pages.h"
#include "tools/pages/debug_state_applier.h"

namespace Vantor::Tools {

bool IsInRun() {
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  return run && run->IsRunning() && run->ActivePawn();
}

// The runner counts how often it was made invincible, so the menu removes only what it added itself.
static void KeepSafe(InvincibilityType type, bool& isOn, bool on) {
  // Without this, switching on twice would add two protections, and switching off once would leave
  // the runner invincible.
  if (isOn == on) return;
  isOn = on;
  RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  on ? runner.AddInvincibility(type) : runner.RemoveInvincibility(type);
}

static void KeepAlive(bool on) {
  KeepSafe(InvincibilityType::NoDeath, DebugStateApplier::State().InvincibilityNoDeathIsOn, on);
  // Sleeping bridges carry an immortal runner, who would fall for ever.
  auto* const bridges = ServiceLocator::Find<IEtherealManager>();
  // Without a manager for the bridges, only the invincibility itself changes.
  if (!bridges) return;
  on ? bridges->EnableEtherealSurfaceOverride() : bridges->DisableEtherealSurfaceOverride();
}

static void ShowPawn(DebugRows& rows) {
  RunnerPawnExtension& runner = *IRunnerGameLifetime::ActiveInstancePawn();
  DebugMenuStateData& state = DebugStateApplier::State();
  // Drops a flag that the runner no longer bears out: with the flag on and no such protection,
  // true & false gives false, and KeepSafe can add it again. A flag that is off stays off even if
  // something else protects the runner, so the menu does not remove what it did not add.
  state.InvincibilityNoDamageIsOn &= runner.HasInvincibilityOfType(InvincibilityType::NoDamage);
  state.InvincibilityNoDeathIsOn &= runner.HasInvincibilityOfType(InvincibilityType::NoDeath);

  rows.Fact("Safe from", [&] {  // powers and the console can protect the runner, too
    const bool fromDeath = runner.HasInvincibilityOfType(InvincibilityType::NoDeath);
    const bool fromDamage = runner.HasInvincibilityOfType(InvincibilityType::NoDamage);
    return fromDeath && fromDamage ? "death, damage" : fromDeath ? "death" : fromDamage ? "damage" : "nothing";
  });
  rows.Switch(
      "No death", [&] { return state.InvincibilityNoDeathIsOn; }, &KeepAlive);
  rows.Switch(
      "No damage", [&] { return state.InvincibilityNoDamageIsOn; },
      [&](bool on) { KeepSafe(InvincibilityType::NoDamage, state.InvincibilityNoDamageIsOn, on); });
  rows.Button("Kill the runner", [&] { runner.TakeDamage(Damage(1, {DamageTags::LethalTag})); });

  rows.Switch("No perks are offered", state.PerkChoiceMomentsDisabled);
  rows.Switch("No large variants: new ground in short slabs", state.NoLargeVariantsIsOn);

  rows.Section("Distance");
  for (const int times : {1, 5, 10}) {
    float& now = runner.Motor().DistanceRanUpdateMultiplier;
    // The three switches act as one choice, since each is on only while the multiplier equals its
    // number. With 5 set, turning on 10 makes the refresh turn off 5.
    rows.Switch(
        "Each metre counts " + std::to_string(times), [&now, times] { return now == times; },
        [&now, times](bool on) {
          // Turning a switch off changes nothing, so the refresh shows it as on again; another
          // number has to be picked instead.
          if (on) now = times;
        });
  }
}

const DebugPage DebugPawnPage{"Runner", &ShowPawn, &IsInRun};

}  // namespace Vantor::Tools
