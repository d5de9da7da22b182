#include "game/runner/input/runner_cheats.h"

#include <algorithm>
#include <utility>

#include "framework/effects/time_scale_manager.h"
#include "framework/objects/service_locator.h"
#include "game/runner/input/runner_cheat_input_actions.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

void RunnerCheats::Describe(TypeBuilder<RunnerCheats>& type) {
  type.Field("StumbleDamageHandle", &RunnerCheats::StumbleDamageHandle_);
}

static void ChangeSpeed(float factor) {
  auto& time = Services().TimeScaleManager();
  time.SetDebugTimeScale(std::clamp(time.GetDebugTimeScale() * factor, 0.125f, 8.f));
}

// Behind the result of a run the runner is disabled, and nothing hurts him.
static void Hurt(RunnerPawnExtension& runner, Damage damage) {
  if (runner.Enabled() && !runner.PawnHealth().IsDead()) runner.TakeDamage(std::move(damage));
}

void RunnerCheats::Initialize(RunnerPawnExtension& runner) {
  auto actions = MakeOwned<RunnerCheatInputActions>();
  const auto& keys = actions->General;
  keys.Stumble.Performed.Add(this, [this, &runner](const ActionReading&) {
    Hurt(runner, StumbleDamageHandle_.InstantiateFor("StumbleDamageHandle"));
  });
  keys.KillPlayer.Performed.Add(this, [&runner](const ActionReading&) {
    Hurt(runner, Damage(1, {DamageTags::LethalTag}, "Cheat"));
  });
  keys.IncreaseTimeScale.Performed.Add(this, [](const ActionReading&) { ChangeSpeed(2); });
  keys.DecreaseTimeScale.Performed.Add(this, [](const ActionReading&) { ChangeSpeed(0.5f); });

  const auto instance = std::make_shared<InputActionsInstance>(std::move(actions));
  instance->RequestEnableActions();  // from now on these keys are enabled and disabled together with the player's own
  ActiveInputActionsInstances::Register(instance);
}

// Restores the usual speed, because the hub has no keys to change it.
void RunnerCheats::OnDestroy() {
  if (auto* const time = ServiceLocator::Find<ITimeScaleManager>()) time->SetDebugTimeScale(1);
}

}  // namespace Vantor
