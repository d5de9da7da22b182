#pragma once
#include <memory>

#include "engine/data/event.h"
#include "framework/effects/fx.h"
#include "framework/pools/game_object_pool_collection.h"
#include "game/powers/powers_table_entry_handle.h"
#include "game/runner_pawn_collidable.h"

namespace Ostrel::Nembra::RunnerMode {

class Power;

// What a gift looks like.
struct PowerPickupLook {
  Ref<SceneObject> Model;  // a template
  Ref<FX> PickupFX;  // where it is taken; null: nothing to see

  static void Describe(TypeBuilder<PowerPickupLook>& type);
};

// A gift on the road. Touched, it hands itself to the runner.
class PowerPickup final : public Component, public IRunnerPawnCollidable {
 public:
  static void Describe(TypeBuilder<PowerPickup>& type);

  int PowersEntryID() const { return handle_.PowerID; }
  void SetPowersTableEntryHandle(PowersTableEntryHandle handle) { handle_ = handle; }
  std::shared_ptr<Power> GetPower() const;  // a new one; NotFound when there is no such power

  void SetLook(const PowerPickupLook& look, std::shared_ptr<GameObjectPoolCollection> pools);
  void Clear();  // taken or not: its look goes back to the pool

  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;
  void OnDestroy() override { Clear(); }

 private:
  void PlayPickupVFX();

  Ref<SceneObject> Body_;  // holds the look and all that goes when it is taken, the collider, too
  Event<> OnCollidedWithPawn_;

  PowersTableEntryHandle handle_;
  Ref<FX> pickupVFX_;
  Ref<SceneObject> look_;
  std::shared_ptr<GameObjectPoolCollection> pools_;  // that the look came from
};

}  // namespace Ostrel::Nembra::RunnerMode
