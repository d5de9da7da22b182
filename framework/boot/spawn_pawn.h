#pragma once
#include "framework/actors/pawn.h"
#include "framework/boot/async_op_with_result.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Creates a pawn from its template and connects it with its controller.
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

  Ref<Pawn> PawnPrefab_;  // the template, whose rotation the pawn keeps
  Ref<SceneObject> SpawnLocation_;  // where the pawn appears; null: at the origin
  // False: the pawn is created inactive, and none of its callbacks runs before it is activated.
  bool SpawnActive_ = true;
  Ref<Pawn> result_;
};

}  // namespace Ostrel::Nembra::GameCore
