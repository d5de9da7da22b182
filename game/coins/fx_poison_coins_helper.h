#pragma once
#include <string>
#include <vector>

#include "engine/physics/colliders.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/tweens/tween.h"
#include "game/coins/coin_pickup.h"
#include "game/names.h"

namespace Vantor {

// Turns a puddle into a row of coins and back. Sits on the puddle's object, whose look must not be merged with the
// road.
class FX_PoisonCoinsHelper final : public Component {
 public:
  static void Describe(TypeBuilder<FX_PoisonCoinsHelper>& type);

  // Creates the coins. If the puddle has coins from an earlier call, those are enabled instead and the amount is
  // ignored.
  void SpawnCoins(IRunnerPawn& runner, const CoinPickup& coinTemplate, int amount);
  void ReplaceHazardForCoins(bool active);  // true: coins, false: the hazard
  void SetCoinsWarningActive(bool active);  // makes the coins blink
  void DoSanityCheck();  // shows the puddle or the coins again, should something else have switched them

  const Ref<MeshRenderer>& VFXPuddleRenderer() const { return VFXPuddleRenderer_; }
  const Ref<SceneObject>& VFXPoisonCoinGroup() const { return VFXPoisonCoinGroup_; }
  float CoinsDistance() const { return CoinsDistance_; }

  Event<FX_PoisonCoinsHelper&> Disabled;  // tells the effect that controls the puddle to forget it

  void OnStart() override;
  void OnEnable() override { ReplaceHazardForCoins(false); }
  void OnDisable() override { Disabled(*this); }

 private:
  void SetVFXPuddleActive(bool active);
  void SetCollidersEnabled(bool on);

  Ref<SceneObject> VFXPuddle_;  // visible part of the puddle; may be null
  // If set, this renderer dissolves and the particles of VFXPuddle_ fade out; may be null.
  Ref<MeshRenderer> VFXPuddleRenderer_;
  Ref<SceneObject> VFXPoisonCoinGroup_;  // parent of the coins, which lie along its forward axis
  float CoinsDistance_ = 4;  // length of the row in metres
  std::string FloatToAnimate_ = "_Dissolve";  // parameter of the renderer's material; 1 is fully dissolved
  float DissolveDuration_ = 0.5f;  // seconds
  std::vector<Ref<Collider>> Colliders_;  // colliders of the hazard; if empty, all below this object
  bool Debug_ = false;  // has no effect

  std::vector<Ref<CoinPickup>> coins_;
  bool isHazardActive_ = true;
  Tween dissolving_;
};

}  // namespace Vantor
