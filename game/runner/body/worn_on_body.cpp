/*
 * Copies position and rotation from a named joint of the nearest runner to the owner each late
 * update, and leaves the owner where it is when runner, body, renderer or joint is absent.
 */
#include "game/runner/body/worn_on_body.h"

#include "engine/rendering/mesh_renderer.h"
#include "game/runner/runner_pawn.h"

namespace Vantor {

void WornOnBody::OnLateUpdate() {
  const auto* const runner = Owner().FindInParents<RunnerPawn>();
  const RunnerPawnBodyWrapper* const body = runner ? runner->BodyWrapper() : nullptr;
  const SceneObject* const joint = body && body->Renderer ? body->Renderer->Joint(Joint_) : nullptr;
  if (!joint) return;
  Owner().SetPosition(joint->Position());
  Owner().SetRotation(joint->Rotation());
}

}  // namespace Vantor
