/*
 * Creates a pawn, places it and binds its controller, all inside the call to Run; result_ changes
 * only after the binding has succeeded.
 */
#include "framework/boot/spawn_pawn.h"

#include "engine/errors/errors.h"
#include "engine/objects/world.h"

namespace Ostrel::Nembra::GameCore {

void SpawnPawnCoroutine::Describe(TypeBuilder<SpawnPawnCoroutine>& type) {
  type.Field("PawnPrefab", &SpawnPawnCoroutine::PawnPrefab_)
      .Field("SpawnLocation", &SpawnPawnCoroutine::SpawnLocation_)
      .Field("SpawnActive", &SpawnPawnCoroutine::SpawnActive_);
}

Routine SpawnPawnCoroutine::Run() {
  Pawn& pawn = SpawnPawn();
  try {
    BindControllerToPawn(pawn);
  } catch (...) {
    Destroy(&pawn.Owner());  // a pawn without its controller must not start
    throw;
  }
  result_ = &pawn;
  return NothingLeft();
}

Pawn& SpawnPawnCoroutine::SpawnPawn() const {
  if (!PawnPrefab_) throw InvalidOperation("SpawnPawnCoroutine has no pawn to spawn.");
  SceneObject* holder = nullptr;
  if (!SpawnActive_) {
    // The pawn is created under an inactive parent, so it is not active even for a moment.
    holder = &world->Create("Spawn Pawn Inactive");
    holder->SetActive(false);
  }
  Pawn& pawn = Instantiate(*PawnPrefab_, holder);
  if (holder) {
    // Switched off itself before it leaves the holder, because without the inactive parent it
    // would otherwise become active.
    pawn.Owner().SetActive(false);
    pawn.Owner().SetParent(nullptr);
    Destroy(holder);
  }
  pawn.Owner().SetPosition(SpawnLocation_ ? SpawnLocation_->Position() : Zero);
  return pawn;
}

}  // namespace Ostrel::Nembra::GameCore
