#pragma once
#include <vector>

#include "engine/data/asset_link.h"
#include "framework/effects/fx.h"

namespace Ostrel::Nembra::RunnerMode {

struct PowerFXAssetEntry {
  int PowerID = -1;
  AssetLink<FX> FXAsset;  // with a stage "Active", and perhaps one "Extinguishing"

  static void Describe(TypeBuilder<PowerFXAssetEntry>& type);
};

// What one sees of each power while it is active.
class PowersVFXCatalogAsset final : public DataAsset {
 public:
  static void Describe(TypeBuilder<PowersVFXCatalogAsset>& type);
  void CheckContent(const Reader& reader) const;

  void PreloadAllPowersFXAsync();  // until then a power shows nothing
  const FX* GetCachedFX(int powerID) const;  // null: nothing to see, or not loaded yet

 private:
  std::vector<PowerFXAssetEntry> PowerFXAssets_;
  std::vector<Handle<FX>> loads_;  // of the same places
};

}  // namespace Ostrel::Nembra::RunnerMode
