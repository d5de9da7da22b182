#pragma once
#include "framework/actors/pawn.h"
#include "framework/boot/async_op_with_result.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Makes a pawn from its template and gives it to whoever steers it.
class SpawnPawnCoroutine : public IRunnableWithResult<Ref<Pawn>> {
 public:
  static void Describe(TypeBuilder<SpawnPawnCoroutine>& type);

  Ref<Pawn> SpawnablePawnAsset() const { return PawnPrefab_; }
  void SetSpawnablePawnAsset(Ref<Pawn> pawn) { PawnPrefab_ = pawn; }
  Ref<SceneObject> SpawnLocation() const { return SpawnLocation_; }
  void SetSpawnLocation(Ref<SceneObject> location) { SpawnLocation_ = location; }
  Ref<Pawn> Result() const override { return result_; }
  Routine Run() override;

 protected:
  virtual void BindControllerToPawn(Pawn& /*pawn*/) {}

 private:
  Pawn& SpawnPawn() const;

  Ref<Pawn> PawnPrefab_;  // the template; the pawn keeps its rotation
  Ref<SceneObject> SpawnLocation_;  // where the pawn appears; empty: at the origin
  bool SpawnActive_ = true;  // off: none of the pawn's callbacks runs until somebody activates it
  Ref<Pawn> result_;
};

}  // namespace Ostrel::Nembra::GameCore
