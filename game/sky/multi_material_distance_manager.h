#pragma once
#include <vector>

#include "engine/rendering/mesh_renderer.h"
#include "game/names.h"

namespace Vantor::Sky {

// Replaces materials of far objects on the road by cheaper ones. Once the camera has come near, an object keeps its own
// materials.
class MultiMaterialDistanceManager final : public Component {
 public:
  struct MaterialSwapEntry {
    Ref<Material> targetMaterial, replacementMaterial;
    float switchDistance = 60;  // metres from the camera
    static void Describe(TypeBuilder<MaterialSwapEntry>& type);
  };
  static void Describe(TypeBuilder<MultiMaterialDistanceManager>& type);

  void RegisterRenderer(SceneObject& created);  // also registers the renderers of all children

  void OnStart() override;
  void OnLateUpdate() override;

 private:
  struct SwapObject {
    Ref<MeshRenderer> Renderer;
    std::vector<Ref<Material>> OriginalMaterials;
    float SwapDistance;
  };
  bool TryInitialize();
  // Also finds the entry for a copy of its material, by name.
  const MaterialSwapEntry* GetMatchingEntry(const Material& material) const;
  std::vector<Ref<Material>> FarMaterials(std::vector<Ref<Material>> materials) const;
  void ForgetCopyOfPool(MeshRenderer& renderer);
  void ApplyTransparentMaterials(Vec3 eye);
  void RevertTransparentMaterials(Vec3 eye);

  std::vector<MaterialSwapEntry> swapTable_;
  float minSwapDistance_ = 0;
  bool initialized_ = false;
  std::vector<SwapObject> waitingForSwap_, swapped_;
};

}  // namespace Vantor::Sky
