/*
 * Shows effects at the feet while the character resists at least one hazard, and can give the body
 * its base material back. Change counts resistances per hazard, and SetResistanceVFX switches the
 * feet by whether one of the counts is above 0. The renderer and material come from the event to
 * which OnStart subscribes.
 */
#include "game/run/effects/fx_character.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "game/runner/body/runner_pawn_body_wrapper.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor {

void FX_HazardResistance::Describe(TypeBuilder<FX_HazardResistance>& type) {
  type.Field("reistanceBasicFX", &FX_HazardResistance::reistanceBasicFX_)
      .Field("reistanceSpecialFX", &FX_HazardResistance::reistanceSpecialFX_);
}
void FX_HazardResistance::SetResistanceFX_Basic(bool isEnabled) {
  if (reistanceBasicFX_) reistanceBasicFX_->SetActive(isEnabled);
}
void FX_HazardResistance::SetResistanceFX_Special(bool isEnabled) {
  if (reistanceSpecialFX_) reistanceSpecialFX_->SetActive(isEnabled);
}

void FX_Character::Describe(TypeBuilder<FX_Character>& type) {
  type.Field("LateSubscribeDelay", &FX_Character::LateSubscribeDelay_)
      .Field("ResistanceFootFX", &FX_Character::ResistanceFootFX_)
      .Operation("HasPoisonResistanceChanged", &FX_Character::HasPoisonResistanceChanged)
      .Operation("HasFireResistanceChanged", &FX_Character::HasFireResistanceChanged)
      .Operation("HasIceResistanceChanged", &FX_Character::HasIceResistanceChanged)
      .Operation("ResetToBaseMaterial", &FX_Character::ResetToBaseMaterial);
}

void FX_Character::OnStart() {
  Ref(Owner().FindInParents<RunnerPawnExtension>())->OnBodySet.Add(this, &FX_Character::BodySet);
}

void FX_Character::BodySet(RunnerPawnBodyWrapper& body) {
  renderer_ = body.Renderer;
  baseMaterial_ = body.BaseMaterial;
}
void FX_Character::ResetToBaseMaterial() {
  // There is no renderer until BodySet has been called, and then nothing to reset.
  if (renderer_) renderer_->SetMaterials({baseMaterial_});
}

void FX_Character::Change(HazardTypes hazard, const char* logColour, bool resists) {
  Log(Format("<color={0}> Has {1} Resistance Changed </color>{2}", logColour, hazard, resists));
  int& held = resistances_[static_cast<std::size_t>(hazard)];
  // A count lets resistances to one hazard overlap: two gains and one loss leave 1, so the effects
  // stay. The lower limit of 0 keeps a loss without a gain from swallowing the next gain.
  held = std::max(held + (resists ? 1 : -1), 0);
  // Looks at the counts of the other hazards too, so losing one resistance does not hide the
  // effects while another is held.
  SetResistanceVFX(std::ranges::any_of(resistances_, [](int powers) { return powers > 0; }));
}

void FX_Character::SetResistanceVFX(bool isEnabled) {
  for (const Ref<FX_HazardResistance>& foot : ResistanceFootFX_) {
    foot->SetResistanceFX_Basic(isEnabled);
    foot->SetResistanceFX_Special(isEnabled);
  }
}

}  // namespace Vantor
