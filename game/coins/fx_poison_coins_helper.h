#pragma once
#include <string>
#include <vector>

#include "engine/physics/colliders.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/tweens/tween.h"
#include "game/coins/coin_pickup.h"
#include "game/names.h"

namespace Vantor {

// Lets a puddle turn into a row of coins, and back. Sits on the puddle's object; its look must not be merged with the
// road.
class FX_PoisonCoinsHelper final : public Component {
 public:
  static void Describe(TypeBuilder<FX_PoisonCoinsHelper>& type);

  // Makes its coins, or wakes those that it has made before, whatever the amount is then.
  void SpawnCoins(IRunnerPawn& runner, const CoinPickup& coinTemplate, int amount);
  void ReplaceHazardForCoins(bool active);  // false: the hazard again
  void SetCoinsWarningActive(bool active);  // the coins blink

  Event<FX_PoisonCoinsHelper&> Disabled;  // whoever drives it forgets it

  void OnStart() override;
  void OnEnable() override { ReplaceHazardForCoins(false); }
  void OnDisable() override { Disabled(*this); }

 private:
  void SetVFXPuddleActive(bool active);

  Ref<SceneObject> VFXPuddle_;  // what is seen of it; may be null
  Ref<MeshRenderer> VFXPuddleRenderer_;  // that dissolves instead, and particles of the former end; may be null
  Ref<SceneObject> VFXPoisonCoinGroup_;  // holds the coins, which lie along its forward axis
  float CoinsDistance_ = 4;  // metres over which they are spread
  std::string FloatToAnimate_ = "_Dissolve";  // of the renderer's material: 1 is gone
  float DissolveDuration_ = 0.5f;  // seconds
  std::vector<Ref<Collider>> Colliders_;  // the hazard's; empty: all below

  std::vector<Ref<CoinPickup>> coins_;
  bool isHazardActive_ = true;
  Tween dissolving_;
};

}  // namespace Vantor
