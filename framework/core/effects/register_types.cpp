/*
 * Registers the effect classes, their pool collections and their extensions under text names.
 * IFXPoolCollection and FXPoolCollection are registered separately, so each has a name of its own.
 * The strings do not follow when a class is renamed in C++.
 */
#include "engine/data/register.h"
#include "framework/core/effects/fx_extensions.h"
#include "framework/core/effects/fx_pool_collection.h"

template <>
void engine::RegisterFolder<"framework/core/effects">() {
  using namespace Ostrel::Nembra::GameCore;
  Register<FX>("FX");
  Register<FXSubState>("FXSubState");
  Register<IFXPoolCollection>("IFXPoolCollection");
  Register<FXPoolCollection>("FXPoolCollection");
  Register<ReleaseFXToPool>("ReleaseFXToPool");
  Register<AnimatorFXExtension>("AnimatorFXExtension");
  Register<PlayFXAnimation>("PlayFXAnimation");
  Register<CameraVignette>("CameraVignette");
  Register<EndFXSubStateAfterDuration>("EndFXSubStateAfterDuration");
  Register<ExecuteEditorEvent>("ExecuteEditorEvent");
  Register<FXRotateOverTime>("FXRotateOverTime");
  Register<OverrideAnimations>("OverrideAnimations");
  Register<WeightedFXSelector>("WeightedFXSelector");
}
