/*
 * Ends effects after their time and starts others by distance. VFX_AutoDestroy tests its particles
 * every half second, while VFX_Toggle creates its effects near the camera and then blocks itself
 * until a timer has run out.
 */
#include "game/run/effects/vfx_toggle.h"

#include "engine/rendering/particle_system.h"
#include "engine/routines/waiter.h"
#include "game/runner/camera/main_camera.h"

namespace Vantor {

void VFX_AutoDestroy::Describe(TypeBuilder<VFX_AutoDestroy>& type) {
  type.Field("OnlyDeactivate", &VFX_AutoDestroy::OnlyDeactivate_);
}
void VFX_AutoDestroy::OnEnable() { StartRoutine(CheckIfAlive()); }

Routine VFX_AutoDestroy::CheckIfAlive() {
  const Ref<ParticleSystem> particles = Owner().Find<ParticleSystem>();
  do {
    // Waits before the first test, so an object without particles also stays for half a second.
    co_await Seconds(0.5);
  } while (particles && particles->IsAlive());
  OnlyDeactivate_ ? Owner().SetActive(false) : Destroy(&Owner());
}

void VFX_Toggle::Describe(TypeBuilder<VFX_Toggle>& type) {
  type.Field("toggleDistance", &VFX_Toggle::toggleDistance_)
      .Field("duration", &VFX_Toggle::duration_)
      .Field("prefabs", &VFX_Toggle::prefabs_);
}

void VFX_Toggle::OnUpdate() {
  if (toggled_ || !MainCamera::InstanceExists()) return;
  if (Distance(Owner().Position(), MainCamera::Instance()->Owner().Position()) > toggleDistance_) return;
  toggled_ = true;
  for (const Ref<SceneObject>& prefab : prefabs_) {
    if (prefab) Destroy(&Instantiate(*prefab, &Owner()), duration_);
  }
  StartRoutine(ResetToggleStatus());
}

Routine VFX_Toggle::ResetToggleStatus() {
  // With the default duration of 2, the effects go after 2 seconds and the block ends after 3. A
  // camera that is still near then starts them again.
  co_await Seconds(duration_ + 1);
  toggled_ = false;
}

}  // namespace Vantor
