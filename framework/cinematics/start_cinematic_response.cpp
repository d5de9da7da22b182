#include "framework/cinematics/start_cinematic_response.h"

namespace Ostrel::Nembra::GameCore {

void StartCinematicResponse::Describe(TypeBuilder<StartCinematicResponse>& type) {
  type.Field("Cinematic", &StartCinematicResponse::Cinematic_);
  // A wired event takes the first that fits it, and the one without arguments fits them all.
  type.Operation("Execute", &StartCinematicResponse::ExecuteWith);
  type.Operation("Execute", &StartCinematicResponse::Execute);
}

void StartCinematicResponse::ExecuteWith(Collider* triggered) {
  auto* participant = triggered->Owner().Find<ICinematicParticipant>();
  StartCinematic(participant ? std::vector{participant} : std::vector<ICinematicParticipant*>());
}

}  // namespace Ostrel::Nembra::GameCore
