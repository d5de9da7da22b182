#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/objects/layers.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// A shared set of physics layers. Its entries add layers to the set or remove them, one after the other.
class LayerMaskAsset final : public DataAsset {
 public:
  struct NamedLayers {
    LayerMask Mask = 0;
  };
  class LayerMaskLayer {
   public:
    LayerMaskLayer() = default;
    LayerMaskLayer(LayerMask mask, bool isSubtractive) : Mask_{mask}, Subtractive_(isSubtractive) {}
    explicit LayerMaskLayer(Ref<LayerMaskAsset> overrideAsset) : MaskOverride_(overrideAsset) {}
    static void Describe(TypeBuilder<LayerMaskLayer>& type);

    LayerMask ResultingMask() const;
    std::string AllLayerNames() const { return GetAllLayerNamesInMask(ResultingMask()); }
    LayerMask OverlayOntoOther(LayerMask underlayedMask) const;

   private:
    NamedLayers Mask_;  // names or numbers of layers, or "All"
    bool Subtractive_ = false;  // true: removes its layers
    Ref<LayerMaskAsset> MaskOverride_;  // replaces Mask if set
  };

  static void Describe(TypeBuilder<LayerMaskAsset>& type);
  static Owned<LayerMaskAsset> CreateInstance(std::vector<LayerMaskLayer> layers);

  LayerMask GetCombinedMask() const;
  std::string ResultingMask() const { return GetAllLayerNamesInMask(GetCombinedMask()); }
  static std::string GetAllLayerNamesInMask(LayerMask mask);  // "Pawn, Obstacle"

 private:
  std::vector<LayerMaskLayer> Layers_;
  mutable bool combining_ = false;  // guards against overrides that refer back to this asset
};

}  // namespace Ostrel::Nembra::GameCore
