#pragma once
#include <array>
#include <vector>

#include "engine/objects/scene_object.h"
#include "engine/rendering/mesh_renderer.h"
#include "game/damage/hazard_types.h"
#include "game/names.h"

namespace Vantor {

class RunnerPawnBodyWrapper;
class RunnerPawnExtension;

// Effects at a foot of the runner that show his resistance to hazards.
class FX_HazardResistance final : public Component {
 public:
  static void Describe(TypeBuilder<FX_HazardResistance>& type);
  void SetResistanceFX_Basic(bool isEnabled);
  void SetResistanceFX_Special(bool isEnabled);

 private:
  Ref<SceneObject> reistanceBasicFX_, reistanceSpecialFX_;  // each may be null
};

// Shows effects of powers on the runner above this object. Called from data, mostly by a PowerActivationListener.
class FX_Character final : public Component {
 public:
  static void Describe(TypeBuilder<FX_Character>& type);
  void OnStart() override;

  void HasPoisonResistanceChanged(bool resists) { Change(HazardTypes::Poison, "magenta", resists); }
  void HasFireResistanceChanged(bool resists) { Change(HazardTypes::Fire, "orange", resists); }
  void HasIceResistanceChanged(bool resists) { Change(HazardTypes::Ice, "cyan", resists); }
  void SetResistanceVFX(bool isEnabled);
  void ResetToBaseMaterial();

 private:
  void BodySet(RunnerPawnBodyWrapper& body);
  void Change(HazardTypes hazard, const char* logColour, bool resists);

  float LateSubscribeDelay_ = 0.5f;  // seconds; not used
  std::vector<Ref<FX_HazardResistance>> ResistanceFootFX_;
  std::array<int, 4> resistances_{};  // number of powers with resistance, by hazard
  Ref<FigureRenderer> renderer_;
  Ref<Material> baseMaterial_;
};

}  // namespace Vantor
