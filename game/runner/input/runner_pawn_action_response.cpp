/*
 * Turns the response chosen in a scene into an action of the current runner. Execute converts
 * Action_ with ActionResponseToAction and hands the result to InjectAction, which finds the runner
 * through the services and pushes a controller onto it.
 */
#include "game/runner/input/runner_pawn_action_response.h"

#include "framework/objects/service_locator.h"
#include "framework/random/random_utilities.h"
#include "game/track/runner/runner_pawn_action_controller.h"

namespace Ostrel::Nembra::RunnerMode {

// Apart from ForceLaneChangeRandom, each name must also exist in StandardRunnerAction, because the
// conversion below goes by name.
EnumNames<RunnerPawnActionResponse::ActionResponse> NamesOf(RunnerPawnActionResponse::ActionResponse) {
  using enum RunnerPawnActionResponse::ActionResponse;
  static constexpr std::pair<std::string_view, RunnerPawnActionResponse::ActionResponse> names[] = {
      {"ChangeLaneLeft", ChangeLaneLeft},
      {"ChangeLaneRight", ChangeLaneRight},
      {"Jump", Jump},
      {"Slide", Slide},
      {"DoubleJump", DoubleJump},
      {"FastFall", FastFall},
      {"ForceChangeLaneLeft", ForceChangeLaneLeft},
      {"ForceChangeLaneRight", ForceChangeLaneRight},
      {"ForceLaneChangeRandom", ForceLaneChangeRandom}};
  return names;
}

void RunnerPawnActionResponse::Describe(TypeBuilder<RunnerPawnActionResponse>& type) {
  type.Field("Action", &RunnerPawnActionResponse::Action_);
  // Registered last: a wired event takes the first operation that fits, and the one without arguments fits every event.
  type.Operation("Execute", &RunnerPawnActionResponse::ExecuteWith);
  type.Operation("Execute", &RunnerPawnActionResponse::Execute);
}

StandardRunnerAction RunnerPawnActionResponse::ActionResponseToAction(ActionResponse response) {
  // Jump, for example, becomes "Jump" and then StandardRunnerAction::Jump, whatever numbers the
  // two enums use. The result is dereferenced unchecked, so a response without a namesake must be
  // handled apart, like the random one.
  if (response != ActionResponse::ForceLaneChangeRandom) return *EnumFrom<StandardRunnerAction>(NameOfEnum(response));
  return RandomUtilities::sharedRandomNumberGenerator->ValueFrom0To(2) == 1 ? StandardRunnerAction::ForceChangeLaneRight
                                                                            : StandardRunnerAction::ForceChangeLaneLeft;
}

// Throws InvalidCast if the current runner takes no controllers.
void RunnerPawnActionResponse::InjectAction(StandardRunnerAction action) {
  RunnerPawnActionController::PushTo(Services().Resolve<IRunnerPawn>(), action);
}

}  // namespace Ostrel::Nembra::RunnerMode
