#include "framework/cinematics/start_cinematic_response.h"

namespace Ostrel::Nembra::GameCore {

void StartCinematicResponse::Describe(TypeBuilder<StartCinematicResponse>& type) {
  type.Field("Cinematic", &StartCinematicResponse::Cinematic_);
  // A wired event calls the first operation that fits its arguments. The one without arguments fits every event, so it
  // comes last.
  type.Operation("Execute", &StartCinematicResponse::ExecuteWith);
  type.Operation("Execute", &StartCinematicResponse::Execute);
}

void StartCinematicResponse::ExecuteWith(Collider* triggered) {
  auto* participant = triggered->Owner().Find<ICinematicParticipant>();
  StartCinematic(participant ? std::vector{participant} : std::vector<ICinematicParticipant*>());
}

}  // namespace Ostrel::Nembra::GameCore
