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
  // The actions of StandardRunnerAction by the same names, and a lane change to a random side.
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

  // Chooses the side of a random lane change.
  static StandardRunnerAction ActionResponseToAction(ActionResponse response);
  // Requests the action for one frame, in addition to the player's input.
  static void InjectAction(StandardRunnerAction action);

 private:
  ActionResponse Action_ = ActionResponse::ChangeLaneLeft;
};

}  // namespace Ostrel::Nembra::RunnerMode
