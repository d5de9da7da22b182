#pragma once
#include <memory>

#include "engine/data/event.h"
#include "framework/effects/fx.h"
#include "framework/pools/game_object_pool_collection.h"
#include "game/powers/powers_table_entry_handle.h"
#include "game/runner_pawn_collidable.h"

namespace Ostrel::Nembra::RunnerMode {

class Power;

// The model and the effect of a gift.
struct PowerPickupLook {
  Ref<SceneObject> Model;  // template of the model
  Ref<FX> PickupFX;  // played where the gift is taken; null: no effect

  static void Describe(TypeBuilder<PowerPickupLook>& type);
};

// A gift on the road: gives its power to the runner who touches it.
class PowerPickup final : public Component, public IRunnerPawnCollidable {
 public:
  static void Describe(TypeBuilder<PowerPickup>& type);

  int PowersEntryID() const { return handle_.PowerID; }
  void SetPowersTableEntryHandle(PowersTableEntryHandle handle) { handle_ = handle; }
  std::shared_ptr<Power> GetPower() const;  // a new one; throws NotFound if the id is unknown

  void SetLook(const PowerPickupLook& look, std::shared_ptr<GameObjectPoolCollection> pools);
  void Clear();  // returns the look to its pool, whether the gift was taken or not

  void HandlePawnColliderEntered(IRunnerPawn& pawn, const MotorCollisionInfo& info) override;
  void OnDestroy() override { Clear(); }

 private:
  void PlayPickupVFX();

  Ref<SceneObject> Body_;  // holds the look, the collider and all else that disappears when the gift is taken
  Event<> OnCollidedWithPawn_;

  PowersTableEntryHandle handle_;
  Ref<FX> pickupVFX_;
  Ref<SceneObject> look_;
  std::shared_ptr<GameObjectPoolCollection> pools_;  // the pools that look_ came from
};

}  // namespace Ostrel::Nembra::RunnerMode
