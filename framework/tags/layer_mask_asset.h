#pragma once
#include <string>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/objects/layers.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// A set of physics layers, authored once and shared: its entries add to it or take away from it, one after the other.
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
    bool Subtractive_ = false;  // takes its layers away
    Ref<LayerMaskAsset> MaskOverride_;  // its layers count in place of Mask
  };

  static void Describe(TypeBuilder<LayerMaskAsset>& type);
  static Owned<LayerMaskAsset> CreateInstance(std::vector<LayerMaskLayer> layers);

  LayerMask GetCombinedMask() const;
  std::string ResultingMask() const { return GetAllLayerNamesInMask(GetCombinedMask()); }
  static std::string GetAllLayerNamesInMask(LayerMask mask);  // "Pawn, Obstacle"

 private:
  std::vector<LayerMaskLayer> Layers_;
  mutable bool combining_ = false;  // an override that leads back here adds nothing
};

}  // namespace Ostrel::Nembra::GameCore
