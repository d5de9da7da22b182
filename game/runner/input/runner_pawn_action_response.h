#pragma once
#include "engine/objects/component.h"
#include "game/names.h"
#include "game/track/runner/runner_pawn_actions.h"

namespace engine {
class Collider;
}

namespace Ostrel::Nembra::RunnerMode {

// Makes the runner do something when a trigger tells it to.
class RunnerPawnActionResponse final : public Component {
 public:
  // As in StandardRunnerAction, and one more.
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

  static StandardRunnerAction ActionResponseToAction(ActionResponse response);  // draws a side where it is left open
  static void InjectAction(StandardRunnerAction action);  // for one frame, besides what the player does

 private:
  ActionResponse Action_ = ActionResponse::ChangeLaneLeft;  // the action to trigger
};

}  // namespace Ostrel::Nembra::RunnerMode
