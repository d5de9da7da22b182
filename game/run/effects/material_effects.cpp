/*
 * Small components that change how materials look: two write global shader values at each update,
 * one sets a seed once, and one swaps the materials of a body when called.
 */
#include "game/run/effects/material_effects.h"

#include "engine/math/random.h"
#include "engine/rendering/mesh_renderer.h"
#include "engine/rendering/renderer.h"
#include "framework/objects/part_of.h"
#include "game/powers/values/vn_vars.h"

namespace Vantor {

void FX_SetShaderPlayerPosition::OnUpdate() {
  renderer->Globals.SetVector("PlayerPosition_", Vec4(Owner().Position(), 0));
}

void AutoMovementShaderManager::OnUpdate() {
  // While the variable does not exist, the keyword keeps its last value.
  if (!VNVars::AutoMovementAscendImmunity) return;
  const bool isSafe = VNVars::AutoMovementAscendImmunity->Value() > 0 || VNVars::ImmunityCrags->Value() > 0;
  renderer->Globals.SetKeyword("_ForceAscendIsActive", isSafe);
}

void FX_SteamController::OnStart() {
  if (auto* const steam = Owner().Find<MeshRenderer>()) {
    // A fresh seed at each start gives plumes that are otherwise alike different values.
    steam->OwnMaterial().Values.SetFloat("_Seed", static_cast<float>(Random(Random::FreshSeed()).Between(-1000, 1000)));
  }
  // Removes this component alone, as its work is done; the steam stays.
  Destroy(this);
}

void AltBodyMaterialHolder::Describe(TypeBuilder<AltBodyMaterialHolder>& type) {
  type.Field("AltMat", &AltBodyMaterialHolder::AltMat)
      .Operation("PerformSwap", &AltBodyMaterialHolder::PerformSwap)
      .Operation("SwapBack", &AltBodyMaterialHolder::SwapBack);
}
void AltBodyMaterialHolder::PerformSwap() { PartOf<Body>(Owner()).OverrideBaseMaterials(AltMat); }
void AltBodyMaterialHolder::SwapBack() { PartOf<Body>(Owner()).RestoreBaseMaterials(AltMat); }

}  // namespace Vantor
