/*
 * Looks up the cheat actions in "input/runner_cheats" and offers each as a named reference. The
 * base class is constructed first, so Powers and General can fill their references from it. Their
 * Receivers then pair actions with interface methods. A user can also subscribe to an action
 * directly, as RunnerCheats does through Performed.
 */
#pragma once
#include "game/runner/input/action_callbacks.h"
#include "game/runner/input/input_actions_instance.h"

namespace Ostrel::Nembra::RunnerMode {

class IPowersActions {
 public:
  virtual ~IPowersActions() = default;
};

class IGeneralActions {
 public:
  virtual ~IGeneralActions() = default;
  virtual void OnStumble(const ActionReading& reading) = 0;
  virtual void OnKillPlayer(const ActionReading& reading) = 0;
  virtual void OnIncreaseTimeScale(const ActionReading& reading) = 0;
  virtual void OnDecreaseTimeScale(const ActionReading& reading) = 0;
  virtual void OnActivatePet(const ActionReading& reading) = 0;
};

// The developers' keys during a run, see RunnerCheats.
class RunnerCheatInputActions final : public InputActionsCollection {
 public:
  static constexpr std::string_view TypeName = "RunnerCheatInputActions";
  RunnerCheatInputActions() : InputActionsCollection("input/runner_cheats") {}

  struct PowersActions {
    InputActionMap& Map;  // has no actions yet
    ActionCallbacks<IPowersActions> Receivers{};
  };
  PowersActions Powers{Actions().Map("Powers")};

  struct GeneralActions {
    InputAction &Stumble, &KillPlayer;
    InputAction &IncreaseTimeScale, &DecreaseTimeScale;
    InputAction& ActivatePet;
    // Reads the references declared above it, so it has to stay behind them. The initializer of
    // General passes only the five actions and leaves this default in place.
    ActionCallbacks<IGeneralActions> Receivers{{Stumble, &IGeneralActions::OnStumble},
                                               {KillPlayer, &IGeneralActions::OnKillPlayer},
                                               {IncreaseTimeScale, &IGeneralActions::OnIncreaseTimeScale},
                                               {DecreaseTimeScale, &IGeneralActions::OnDecreaseTimeScale},
                                               {ActivatePet, &IGeneralActions::OnActivatePet}};
  };
  // Matched to the members by position. Swapped entries would still compile, since all have the
  // same type, and would silently swap the keys.
  GeneralActions General{Find("General", "Stumble"), Find("General", "Kill Player"),
                         Find("General", "Increase TimeScale"), Find("General", "Decrease TimeScale"),
                         Find("General", "Activate Pet")};
};

}  // namespace Ostrel::Nembra::RunnerMode
