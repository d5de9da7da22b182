/*
 * Combines layers, given by name or number, into one 32-bit mask. An asset holds a list of entries
 * that each add layers to the result or take them away, and an entry may use another asset's
 * combined mask in place of its own names. Names are resolved again on each call.
 */
#include "framework/core/physics/layer_mask_asset.h"

#include <charconv>
#include <optional>

namespace Ostrel::Nembra::GameCore {

static std::optional<LayerMask> MaskOf(std::string_view name) {
  if (name == "All") return AllLayers;
  int layer = LayerNamed(name);
  // Reached only if no layer has this name. Text that is not a number leaves `layer` negative, and
  // the next line rejects it.
  if (layer < 0) std::from_chars(name.data(), name.data() + name.size(), layer);
  if (layer < 0 || layer > 31) return {};
  return 1u << layer;
}

// A layer without a name is written as its number, which MaskOf can read back.
static std::string NameOfLayer(int layer) {
  const std::string_view name = LayerName(layer);
  return name.empty() ? std::to_string(layer) : std::string(name);
}

LayerMaskAsset::LayerMaskLayer::LayerMaskLayer(LayerMask mask, bool isSubtractive) : Subtractive_(isSubtractive) {
  for (int layer = 0; layer < 32; ++layer) {
    if (mask >> layer & 1) Mask_.push_back(NameOfLayer(layer));
  }
}

void LayerMaskAsset::LayerMaskLayer::Describe(TypeBuilder<LayerMaskLayer>& type) {
  type.Field("Mask", &LayerMaskLayer::Mask_)
      .Field("Subtractive", &LayerMaskLayer::Subtractive_)
      .Field("MaskOverride", &LayerMaskLayer::MaskOverride_);
}

void LayerMaskAsset::Describe(TypeBuilder<LayerMaskAsset>& type) { type.Field("Layers", &LayerMaskAsset::Layers_); }

void LayerMaskAsset::CheckContent(const Reader& reader) const {
  for (const LayerMaskLayer& layer : Layers_) {
    for (const std::string& name : layer.Mask_) {
      if (!MaskOf(name)) reader.Complain("no such layer: " + name);
    }
  }
}

Owned<LayerMaskAsset> LayerMaskAsset::CreateInstance(std::vector<LayerMaskLayer> layers) {
  auto asset = Make<LayerMaskAsset>();
  asset->Layers_ = std::move(layers);
  return asset;
}

LayerMask LayerMaskAsset::LayerMaskLayer::ResultingMask() const {
  if (MaskOverride_) return MaskOverride_->GetCombinedMask();
  LayerMask mask = 0;
  // Unknown names add nothing here; CheckContent reports them.
  for (const std::string& name : Mask_) mask |= MaskOf(name).value_or(0);
  return mask;
}

LayerMask LayerMaskAsset::LayerMaskLayer::OverlayOntoOther(LayerMask underlayedMask) const {
  return Subtractive_ ? underlayedMask & ~ResultingMask() : underlayedMask | ResultingMask();
}

LayerMask LayerMaskAsset::GetCombinedMask() const {
  LayerMask mask = 0;
  // Overrides can lead back to this asset. The inner call then returns an empty mask, which ends
  // the recursion.
  if (combining_) return mask;
  combining_ = true;
  // Order matters: "All" followed by a subtractive layer 3 leaves out layer 3, but the other way
  // round it is included.
  for (const LayerMaskLayer& layer : Layers_) mask = layer.OverlayOntoOther(mask);
  combining_ = false;
  return mask;
}

std::string LayerMaskAsset::GetAllLayerNamesInMask(LayerMask mask) {
  std::string names;
  for (int layer = 0; layer < 32; ++layer) {
    if (mask >> layer & 1) names += (names.empty() ? "" : ", ") + NameOfLayer(layer);
  }
  return names;
}

}  // namespace Ostrel::Nembra::GameCore
