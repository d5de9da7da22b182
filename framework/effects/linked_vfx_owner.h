#pragma once
#include "framework/effects/fx.h"

namespace Ostrel::Nembra::GameCore {

// Lets an effect follow this object, such as the trail of a shot. When the object vanishes, the effect stops where it
// is, and its live particles finish.
class LinkedVFXOwner final : public Component {
 public:
  static void Describe(TypeBuilder<LinkedVFXOwner>& type) { type.Field("FXToSpawn", &LinkedVFXOwner::FXToSpawn_); }
  void OnEnable() override;
  void OnLateUpdate() override;
  void OnDisable() override;

 private:
  void Unlink() { LinkedVFX_ = nullptr; }  // its pool may lend out an effect that has ended

  Ref<FX> FXToSpawn_, LinkedVFX_;
};

}  // namespace Ostrel::Nembra::GameCore
