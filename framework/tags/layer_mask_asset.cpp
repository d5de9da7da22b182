/*
 * Turns layer names into bit masks and back, and folds the entries of an asset into one mask.
 * Names are resolved while the data is read, so combining works on bits alone. An entry can take
 * its mask from another asset, which makes the combination recursive.
 */
#include "framework/tags/layer_mask_asset.h"

#include <charconv>
#include <optional>

namespace engine {

using Ostrel::Nembra::GameCore::LayerMaskAsset;

static std::optional<LayerMask> MaskOf(std::string_view name) {
  if (name == "All") return AllLayers;
  int layer = LayerNamed(name);
  // If the text is no number either, from_chars leaves the negative value in place and the check
  // below rejects it. "12" gives layer 12 and so the mask 4096.
  if (layer < 0) std::from_chars(name.data(), name.data() + name.size(), layer);
  if (layer < 0 || layer > 31) return {};
  return 1u << layer;
}

static std::string NameOfLayer(int layer) {
  const std::string_view name = LayerName(layer);
  return name.empty() ? std::to_string(layer) : std::string(name);
}

// Looks the names up once, when the file is read, since the runner needs masks in every frame.
template <>
struct Value<LayerMaskAsset::NamedLayers> : PlainValue<LayerMaskAsset::NamedLayers> {
  static void Read(LayerMaskAsset::NamedLayers& to, const DataNode& data, const Reader& reader) {
    to.Mask = 0;
    for (std::size_t i = 0; i < data.Size(); ++i) {
      const std::string name = data.At(i).Text();
      if (!MaskOf(name)) reader.Complain("no such layer: " + name);
      to.Mask |= MaskOf(name).value_or(0);
    }
  }
  static void Write(LayerMaskAsset::NamedLayers from, DataWriter& data) {
    data.SetList();
    for (int layer = 0; layer < 32; ++layer) {
      // A layer without a name is written as its number, which MaskOf can read again.
      if (from.Mask >> layer & 1) data.Append().SetText(NameOfLayer(layer));
    }
  }
};

}  // namespace engine

namespace Ostrel::Nembra::GameCore {

void LayerMaskAsset::LayerMaskLayer::Describe(TypeBuilder<LayerMaskLayer>& type) {
  type.Field("Mask", &LayerMaskLayer::Mask_)
      .Field("Subtractive", &LayerMaskLayer::Subtractive_)
      .Field("MaskOverride", &LayerMaskLayer::MaskOverride_);
}

void LayerMaskAsset::Describe(TypeBuilder<LayerMaskAsset>& type) { type.Field("Layers", &LayerMaskAsset::Layers_); }

Owned<LayerMaskAsset> LayerMaskAsset::CreateInstance(std::vector<LayerMaskLayer> layers) {
  auto asset = Make<LayerMaskAsset>();
  asset->Layers_ = std::move(layers);
  return asset;
}

LayerMask LayerMaskAsset::LayerMaskLayer::ResultingMask() const {
  // An override replaces only the mask; Subtractive still decides whether it is added or removed.
  return MaskOverride_ ? MaskOverride_->GetCombinedMask() : Mask_.Mask;
}

LayerMask LayerMaskAsset::LayerMaskLayer::OverlayOntoOther(LayerMask underlayedMask) const {
  return Subtractive_ ? underlayedMask & ~ResultingMask() : underlayedMask | ResultingMask();
}

LayerMask LayerMaskAsset::GetCombinedMask() const {
  LayerMask mask = 0;
  // An asset reached again through its own overrides counts as an empty mask there, which ends the
  // recursion.
  if (combining_) return mask;
  combining_ = true;
  // Order matters: removing a layer has no effect on entries that add it later.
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
