/*
 * Registers the cinematic cameras, assets, bindings and responses with the engine, each under a
 * string equal to its class name. The string is passed separately from the type, so renaming a
 * class alone leaves its registered name as it was.
 */
#include "engine/data/register.h"
#include "framework/cinematics/base_camera.h"
#include "framework/cinematics/cinematic.h"
#include "framework/cinematics/cinematic_binding.h"
#include "framework/cinematics/layer_culling_distances.h"
#include "framework/cinematics/start_cinematic_response.h"
#include "framework/cinematics/transform_sync_binding.h"

// The folder path is a template argument, so this specialization serves exactly that string.
template <>
void engine::RegisterFolder<"framework/cinematics">() {
  using namespace Ostrel::Nembra::GameCore;
  Register<BaseCamera>("BaseCamera");
  Register<LayerCullingDistances>("LayerCullingDistances");
  Register<CullLayerDistances>("CullLayerDistances");
  Register<CinematicBindingTargetAnimator>("CinematicBindingTargetAnimator");
  Register<CinematicBindingTargetTransform>("CinematicBindingTargetTransform");
  Register<TimelineTrackAnimatorBinding>("TimelineTrackAnimatorBinding");
  Register<TimelineCinematic>("TimelineCinematic");
  Register<StartCinematicResponse>("StartCinematicResponse");
  Register<TransformSyncBinding>("TransformSyncBinding");
}
