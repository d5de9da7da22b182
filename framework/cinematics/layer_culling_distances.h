#pragma once
#include <array>
#include <span>

#include "engine/cameras/camera_director.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// How far each render layer is drawn.
class LayerCullingDistances final : public DataAsset {
 public:
  static void Describe(TypeBuilder<LayerCullingDistances>& type);
  static constexpr std::size_t MaximumLayerCount = 32;

  void AssignCullingDistances(Camera& camera) const;
  // Also copies the distances into the array.
  void AssignCullingDistancesNoAlloc(std::span<float> providedArray, Camera& camera) const;

 private:
  // In metres. A value of zero uses the camera far clipping plane.
  std::array<float, MaximumLayerCount> LayerRenderDistances_{};
};

// Sits beside a virtual camera, and sets its CullingDistances on the real camera when the virtual one takes over.
class CullLayerDistances final : public CameraExtension {
 public:
  static void Describe(TypeBuilder<CullLayerDistances>& type);
  void OnTransitionFrom(VirtualCamera* from) override;

 private:
  void SetCullingDistances(CameraDirector& director);

  Ref<LayerCullingDistances> CullingDistances_;  // null: all layers are drawn up to the far plane
  std::array<float, LayerCullingDistances::MaximumLayerCount> distanceValues_{};
};

}  // namespace Ostrel::Nembra::GameCore
