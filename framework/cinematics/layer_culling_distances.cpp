/*
 * Puts render distances per layer onto a camera, timed to the moment a virtual camera goes live.
 * The transition callback only subscribes to the rig's update event. The handler then waits
 * through updates until the camera is live, writes the distances once and unsubscribes. They come
 * from the asset, or are all zero when there is none.
 */
#include "framework/cinematics/layer_culling_distances.h"

#include <algorithm>

#include "engine/cameras/camera_rig.h"
#include "engine/errors/errors.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/camera.h"

namespace Ostrel::Nembra::GameCore {

void LayerCullingDistances::Describe(TypeBuilder<LayerCullingDistances>& type) {
  type.Field("LayerRenderDistances", &LayerCullingDistances::LayerRenderDistances_);
}
void LayerCullingDistances::AssignCullingDistances(Camera& camera) const {
  camera.LayerDistances = LayerRenderDistances_;
}
void LayerCullingDistances::AssignCullingDistancesNoAlloc(std::span<float> providedArray, Camera& camera) const {
  // Any other size throws before the array or the camera is touched.
  if (providedArray.size() != MaximumLayerCount) throw InvalidOperation("Array must be exactly 32 in length");
  std::copy(LayerRenderDistances_.begin(), LayerRenderDistances_.end(), providedArray.begin());
  AssignCullingDistances(camera);
}

void CullLayerDistances::Describe(TypeBuilder<CullLayerDistances>& type) {
  type.Field("CullingDistances", &CullLayerDistances::CullingDistances_);
}

void CullLayerDistances::OnTransitionFrom(VirtualCamera*) {
  // Removing first keeps a single subscription when another transition comes before the handler
  // has done its work.
  cameraRig->Updated.Remove(this, &CullLayerDistances::SetCullingDistances);
  cameraRig->Updated.Add(this, &CullLayerDistances::SetCullingDistances);
}

// Runs once each time the virtual camera takes over.
void CullLayerDistances::SetCullingDistances(CameraDirector& director) {
  const auto* const camera = Owner().Find<VirtualCamera>();
  Camera* const output = director.OutputCamera();
  // Returning here keeps the subscription, so the next update tries again.
  if (!camera || !output || !director.IsLive(*camera)) return;
  if (CullingDistances_) {
    CullingDistances_->AssignCullingDistancesNoAlloc(distanceValues_, *output);
  } else {
    distanceValues_.fill(0);
    output->LayerDistances = distanceValues_;
  }
  cameraRig->Updated.Remove(this, &CullLayerDistances::SetCullingDistances);
}

}  // namespace Ostrel::Nembra::GameCore
