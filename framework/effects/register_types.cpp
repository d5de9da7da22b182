/*
 * Registers types of this folder with the engine, under names spelled like the types, in the
 * specialization of RegisterFolder that belongs to the folder's path. colorblindPostProcess is the
 * exception: it is handed to KeepWhileRunning by type alone.
 */
#include "engine/data/register.h"
#include "framework/effects/blit_renderer_feature.h"
#include "framework/effects/camera_fx.h"
#include "framework/effects/colorblind_post_process.h"
#include "framework/effects/fx.h"
#include "framework/effects/fx_extensions.h"
#include "framework/effects/fx_pool_collection.h"
#include "framework/effects/fx_sub_state.h"
#include "framework/effects/linked_vfx_owner.h"
#include "framework/effects/time_scale_manager.h"

// The path is a template argument, so it must match the caller's spelling exactly.
template <>
void engine::RegisterFolder<"framework/effects">() {
  using namespace Ostrel::Nembra::GameCore;
  using namespace Ostrel::Nembra::Utilities;
  Register<CameraZoom>("CameraZoom");
  Register<InstantImpulseSource>("InstantImpulseSource");
  Register<LoopingImpulseSource>("LoopingImpulseSource");
  Register<FX>("FX");
  Register<FXSubState>("FXSubState");
  // LinkedVFXOwner looks the pools up by this interface, not by the class registered next.
  Register<IFXPoolCollection>("IFXPoolCollection");
  Register<FXPoolCollection>("FXPoolCollection");
  Register<ReleaseFXToPool>("ReleaseFXToPool");
  Register<LinkedVFXOwner>("LinkedVFXOwner");
  Register<AnimatorFXExtension>("AnimatorFXExtension");
  Register<PlayFXAnimation>("PlayFXAnimation");
  Register<CameraVignette>("CameraVignette");
  Register<EndFXSubStateAfterDuration>("EndFXSubStateAfterDuration");
  Register<ExecuteEditorEvent>("ExecuteEditorEvent");
  Register<FXRotateOverTime>("FXRotateOverTime");
  Register<OverrideAnimations>("OverrideAnimations");
  Register<WeightedFXSelector>("WeightedFXSelector");
  Register<BlitRendererFeature>("BlitRendererFeature");
  // HeldPause asks the service locator for this interface, not for TimeScaleManager.
  Register<ITimeScaleManager>("ITimeScaleManager");
  Register<TimeScaleManager>("TimeScaleManager");
  KeepWhileRunning<colorblindPostProcess>();
}
