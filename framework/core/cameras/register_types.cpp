/*
 * Registers the camera, zoom, impulse source and layer culling classes under text names. These are
 * plain strings, which a rename of the class in C++ leaves unchanged.
 */
#include "engine/data/register.h"
#include "framework/core/cameras/camera_fx.h"
#include "framework/core/cameras/layer_culling_distances.h"

template <>
void engine::RegisterFolder<"framework/core/cameras">() {
  using namespace Ostrel::Nembra::GameCore;
  Register<BaseCamera>("BaseCamera");
  Register<CameraZoom>("CameraZoom");
  Register<InstantImpulseSource>("InstantImpulseSource");
  Register<LoopingImpulseSource>("LoopingImpulseSource");
  Register<LayerCullingDistances>("LayerCullingDistances");
  Register<CullLayerDistances>("CullLayerDistances");
}
