#pragma once
#include <vector>

#include "engine/data/asset_link.h"
#include "framework/effects/fx.h"

namespace Ostrel::Nembra::RunnerMode {

struct PowerFXAssetEntry {
  int PowerID = -1;
  AssetLink<FX> FXAsset;  // has a stage "Active" and optionally one "Extinguishing"

  static void Describe(TypeBuilder<PowerFXAssetEntry>& type);
};

// The visual effects of active powers.
class PowersVFXCatalogAsset final : public DataAsset {
 public:
  static void Describe(TypeBuilder<PowersVFXCatalogAsset>& type);
  void CheckContent(const Reader& reader) const;

  void PreloadAllPowersFXAsync();  // powers have no visual effect before this has loaded
  const FX* GetCachedFX(int powerID) const;  // null if the power has no visual effect or it is not loaded yet
  const AssetLink<FX>* TryGetFXRef(int powerID) const;  // loads the visual effect; null if the power has none

 private:
  std::vector<PowerFXAssetEntry> PowerFXAssets_;
  std::vector<Handle<FX>> loads_;  // at the same index as in PowerFXAssets_
};

}  // namespace Ostrel::Nembra::RunnerMode
