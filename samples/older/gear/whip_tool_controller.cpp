/*
 * Switches between the objects of the whip and matches the look of the runner to the gear in its
 * slots. ActivateWhipAttack starts the routine Lash, which shows the lashing object, waits and
 * then hands over to RetrieveWhip; ActivateWhip stops that routine before it decides what shows.
 * The other two classes read the slots in OnStart only, so gear changed later does not reach them.
 */
#include "samples/older/gear/whip_tool_controller.h"

#include "engine/log/log.h"
#include "engine/objects/scene_object.h"
#include "engine/text/format.h"

namespace Vantor::GearSystem {

void WhipToolController::Describe(TypeBuilder<WhipToolController>& type) {
  type.Field("WhipStatic", &WhipToolController::WhipStatic_)
      .Field("WhipAnimated", &WhipToolController::WhipAnimated_)
      .Field("Animator", &WhipToolController::Animator_)
      .Field("AnimationDuration", &WhipToolController::AnimationDuration_)
      .Field("FXWhipHit", &WhipToolController::FXWhipHit_)
      .Operation("ActivateWhip", &WhipToolController::ActivateWhip)
      .Operation("RetrieveWhip", &WhipToolController::RetrieveWhip)
      .Operation("ActivateWhipAttack", &WhipToolController::ActivateWhipAttack)
      .Operation("ActivateFX", &WhipToolController::ActivateFX);
}

static void LogStep(const char* step, const WhipToolController& whip) {
  Log(Format("<color=#FFC93C>{0}</color>", step), &whip);
}

// The callers here pass true for at most one of the two, so they never show both objects.
void WhipToolController::Show(bool lashes, bool hangs) {
  WhipAnimated_->SetActive(lashes);
  WhipStatic_->SetActive(hangs);
}

void WhipToolController::ActivateWhip(bool activate) {
  // A lash still under way would end in RetrieveWhip and bring back a whip that was just put away.
  lash_.Stop();
  LogStep(activate ? "The whip comes" : "The whip goes", *this);
  activate ? RetrieveWhip() : Show(false, false);
}

void WhipToolController::RetrieveWhip() {
  LogStep("The whip hangs", *this);
  Show(false, true);
}

void WhipToolController::ActivateWhipAttack() { StartRoutine(lash_, Lash()); }
Routine WhipToolController::Lash() {
  LogStep("The whip lashes", *this);
  Show(true, false);
  if (Animator_) Animator_->SetTrigger("Attack");
  // The wait follows this field and not the animation itself, so the field has to suit the length
  // of the clip.
  co_await Seconds(AnimationDuration_);
  RetrieveWhip();
}

void WhipToolController::ActivateFX(Vec3 position) {
  LogStep("The whip hits", *this);
  if (FXWhipHit_) FX::SpawnAndPlayAt(*FXWhipHit_, position);
}

void WhipColorBehavior::Describe(TypeBuilder<WhipColorBehavior>& type) {
  type.Field("EquipmentData", &WhipColorBehavior::EquipmentData_)
      .Field("WhipMaterial", &WhipColorBehavior::WhipMaterial_)
      .Field("WideWhipColor", &WhipColorBehavior::WideWhipColor_)
      .Field("MetalWhipColor", &WhipColorBehavior::MetalWhipColor_)
      .Field("SuperWhipColor", &WhipColorBehavior::SuperWhipColor_);
}

void WhipColorBehavior::OnStart() {
  // Without a material, or with no tool in its slot, the tint stays as it is.
  if (!WhipMaterial_ || !EquipmentData_->Slot(GearTypes::Tool)) return;
  LogError("TEMPORARY IMPLEMENTATION");
  WhipMaterial_->Tint = MetalWhipColor_;
}

void GearAttachments::Describe(TypeBuilder<GearAttachments>& type) {
  type.Field("GearEquipmentData", &GearAttachments::GearEquipmentData_)
      .Field("LegAttachments", &GearAttachments::LegAttachments_)
      .Field("WhipAttachments", &GearAttachments::WhipAttachments_);
}

void GearAttachments::OnStart() {
  const auto wears = [this](GearTypes type) { return GearEquipmentData_->Slot(type) != nullptr; };
  if (wears(GearTypes::LegAccesory)) {
    for (const Ref<SceneObject>& part : LegAttachments_) part->SetActive(true);
  }
  // Sets each part either way: a tool in its slot switches it on, an empty slot off.
  for (const Ref<SceneObject>& part : WhipAttachments_) part->SetActive(wears(GearTypes::Tool));
}

}  // namespace Vantor::GearSystem
