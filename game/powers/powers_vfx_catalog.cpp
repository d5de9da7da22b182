/*
 * Maps power ids to visual effects and holds the handles of their loads. PreloadAllPowersFXAsync
 * starts the loads in list order, and GetCachedFX then uses an entry's index to pick its handle,
 * so the list must not change after the preload.
 */
#include "game/powers/powers_vfx_catalog.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "game/powers/powers_table.h"

namespace Ostrel::Nembra::RunnerMode {

void PowerFXAssetEntry::Describe(TypeBuilder<PowerFXAssetEntry>& type) {
  type.Field("PowerID", &PowerFXAssetEntry::PowerID).Field("FXAsset", &PowerFXAssetEntry::FXAsset);
}

void PowersVFXCatalogAsset::Describe(TypeBuilder<PowersVFXCatalogAsset>& type) {
  type.Field("PowerFXAssets", &PowersVFXCatalogAsset::PowerFXAssets_);
}
void PowersVFXCatalogAsset::CheckContent(const Reader& reader) const {
  for (const PowerFXAssetEntry& entry : PowerFXAssets_) {
    // The count includes the entry itself, so 1 is the normal result.
    if (std::ranges::count(PowerFXAssets_, entry.PowerID, &PowerFXAssetEntry::PowerID) > 1) {
      reader.Complain("power " + std::to_string(entry.PowerID) + " is listed twice");
    }
  }
}

void PowersVFXCatalogAsset::PreloadAllPowersFXAsync() {
  // A second run would append handles past the indices that GetCachedFX uses.
  if (!loads_.empty()) return;
  const PowersTable* const table = PowersTable::Current();
  for (const PowerFXAssetEntry& entry : PowerFXAssets_) {
    // Pushed even if the table has no such row; skipping one would shift the handles after it.
    loads_.push_back(entry.FXAsset.Load());
    if (table && !table->GetEntryByID(entry.PowerID)) {
      LogError(Format("Powers table entry for ID:{0} could not be found.", entry.PowerID));
    }
  }
}

const AssetLink<FX>* PowersVFXCatalogAsset::TryGetFXRef(int powerID) const {
  const auto found = std::ranges::find(PowerFXAssets_, powerID, &PowerFXAssetEntry::PowerID);
  return found == PowerFXAssets_.end() ? nullptr : &found->FXAsset;
}

const FX* PowersVFXCatalogAsset::GetCachedFX(int powerID) const {
  const auto found = std::ranges::find(PowerFXAssets_, powerID, &PowerFXAssetEntry::PowerID);
  const std::size_t place = found - PowerFXAssets_.begin();
  // An unknown id gives the list's size as its place: with 3 entries, 3 < 3 fails and the result
  // is null. Before the preload loads_ is empty, so every id ends the same way.
  return place < loads_.size() ? loads_[place].Result() : nullptr;
}

}  // namespace Ostrel::Nembra::RunnerMode
