/*
 * Two components ask LightingPropertiesManager for a transition to their own table, one when a
 * runner enters a trigger, the other whenever its object is enabled. Both go through ChangeLight,
 * which does nothing if the manager or the table is null.
 */
#include "game/sky/lighting_triggers.h"

#include "engine/physics/collider.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/sky/lighting_properties_manager.h"

namespace Vantor::Sky {

static void ChangeLight(Ref<LightingPropertiesTable> to, float seconds) {
  auto* const sky = LightingPropertiesManager::Instance();
  if (sky && to) sky->MakeLightingTransition(to, seconds);
}

void LightingModifyOnTrigger::Describe(TypeBuilder<LightingModifyOnTrigger>& type) {
  type.Field("Properties", &LightingModifyOnTrigger::Properties_)
      .Field("TransitionTime", &LightingModifyOnTrigger::TransitionTime_)
      .Operation("ReturnToPreviousProperties", &LightingModifyOnTrigger::ReturnToPreviousProperties);
}

void LightingModifyOnTrigger::OnTriggerEnter(Collider& other) {
  const auto* const sky = LightingPropertiesManager::Instance();
  if (!sky || !other.Owner().Find<RunnerPawnExtension>()) return;
  // Read before ChangeLight, so that it is the table from before this transition that
  // ReturnToPreviousProperties can blend back to.
  propertiesBeforeTransition_ = sky->CurrentProperties();
  ChangeLight(Properties_, TransitionTime_);
}
void LightingModifyOnTrigger::ReturnToPreviousProperties(float transitionTime) {
  // Until a runner has entered, the remembered table is null, and ChangeLight leaves the light
  // alone.
  ChangeLight(propertiesBeforeTransition_, transitionTime);
}

void LightingModifyOnInstantiate::Describe(TypeBuilder<LightingModifyOnInstantiate>& type) {
  type.Field("Properties", &LightingModifyOnInstantiate::Properties_)
      .Field("TransitionTime", &LightingModifyOnInstantiate::TransitionTime_);
}
void LightingModifyOnInstantiate::OnEnable() { ChangeLight(Properties_, TransitionTime_); }

}  // namespace Vantor::Sky
