#pragma once
#include "engine/objects/component.h"
#include "game/names.h"
#include "game/track/runner/runner_pawn_actions.h"

namespace engine {
class Collider;
}

namespace Ostrel::Nembra::RunnerMode {

// Lets a trigger in a scene start an action of the runner.
class RunnerPawnActionResponse final : public Component {
 public:
  // Those of StandardRunnerAction by the same names, and ForceLaneChangeRandom.
  enum class ActionResponse {
    ChangeLaneLeft,
    ChangeLaneRight,
    Jump,
    Slide,
    DoubleJump,
    FastFall,
    ForceChangeLaneLeft,
    ForceChangeLaneRight,
    ForceLaneChangeRandom
  };
  friend EnumNames<ActionResponse> NamesOf(ActionResponse);

  static void Describe(TypeBuilder<RunnerPawnActionResponse>& type);
  void Execute() { InjectAction(ActionResponseToAction(Action_)); }
  void ExecuteWith(Collider* /*triggered*/) { Execute(); }

  // Draws the side of a random lane change.
  static StandardRunnerAction ActionResponseToAction(ActionResponse response);
  static void InjectAction(StandardRunnerAction action);  // for one frame, on top of the player's input

 private:
  ActionResponse Action_ = ActionResponse::ChangeLaneLeft;
};

}  // namespace Ostrel::Nembra::RunnerMode
