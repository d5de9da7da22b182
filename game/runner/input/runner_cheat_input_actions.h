#pragma once
#include "game/runner/input/input_actions_instance.h"

namespace Ostrel::Nembra::RunnerMode {

// The developers' keys during a run, see RunnerCheats.
class RunnerCheatInputActions final : public InputActionsCollection {
 public:
  static constexpr std::string_view TypeName = "RunnerCheatInputActions";
  RunnerCheatInputActions() : InputActionsCollection("input/runner_cheats") {}

  InputActionMap& Powers = Actions().Map("Powers");  // has no actions yet
  struct GeneralActions {
    InputAction &Stumble, &KillPlayer;
    InputAction &IncreaseTimeScale, &DecreaseTimeScale;
    InputAction& ActivatePet;
  };
  const GeneralActions General{Find("General", "Stumble"), Find("General", "Kill Player"),
                               Find("General", "Increase TimeScale"), Find("General", "Decrease TimeScale"),
                               Find("General", "Activate Pet")};
};

}  // namespace Ostrel::Nembra::RunnerMode
