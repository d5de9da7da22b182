#pragma once
#include "engine/animation/animator.h"
#include "engine/rendering/mesh_renderer.h"
#include "framework/effects/fx.h"
#include "samples/older/gear/gear_equipment_data.h"

namespace Vantor::GearSystem {

// The whip in the runner's hand, with one object for hanging and one for lashing. Data connects it to runner events.
class WhipToolController final : public Component {
 public:
  static void Describe(TypeBuilder<WhipToolController>& type);

  void ActivateWhip(bool activate);
  void RetrieveWhip();  // hangs it up again
  void ActivateWhipAttack();
  void ActivateFX(Vec3 position);  // plays the effect of a hit

 private:
  void Show(bool lashes, bool hangs);
  Routine Lash();

  Ref<SceneObject> WhipStatic_, WhipAnimated_;
  Ref<Animator> Animator_;
  float AnimationDuration_ = 0.5f;  // seconds
  Ref<FX> FXWhipHit_;
  RoutineHandle lash_;
};

// Colours the whip while the runner wears a tool. Only the colour for metal is in use.
class WhipColorBehavior final : public Component {
 public:
  static void Describe(TypeBuilder<WhipColorBehavior>& type);
  void OnStart() override;

 private:
  Ref<GearEquipmentData> EquipmentData_;
  Ref<MeshRenderer> WhipMaterial_;
  Colour WideWhipColor_, MetalWhipColor_, SuperWhipColor_;
};

// Shows what the runner wears, on a body that has it all: parts of leg accessories and of whips.
class GearAttachments final : public Component {
 public:
  static void Describe(TypeBuilder<GearAttachments>& type);
  void OnStart() override;

 private:
  Ref<GearEquipmentData> GearEquipmentData_;
  std::vector<Ref<SceneObject>> LegAttachments_, WhipAttachments_;
};

}  // namespace Vantor::GearSystem
