/*
 * Looks up the default asset of a class in the list stored at ResourcePath, and reports classes
 * that occur more than once when the content is checked.
 */
#include "game/fallback_settings_assets.h"

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/log/log.h"

namespace Vantor {
namespace {

auto IsA(const std::type_info& type) {
  // Empty entries are skipped before their type is read. A derived class does not match, so the
  // static_cast in ForType fits the object found.
  return [&type](const Ref<DataAsset>& asset) { return asset && *asset->Type().Class == type; };
}

}  // namespace

void FallbackSettingsAssets::CheckContent(const Reader& reader) const {
  for (const Ref<DataAsset>& asset : PerTypeFallbackAssets_) {
    // The count includes the asset itself, so 1 means that it has no rival. Two assets of one
    // class give two complaints.
    if (!asset || std::ranges::count_if(PerTypeFallbackAssets_, IsA(*asset->Type().Class)) == 1) continue;
    reader.Inside("PerTypeFallbackAssets").Complain("only the first " + asset->Type().Name + " counts");
  }
}

DataAsset* FallbackSettingsAssets::Find(const std::type_info& type, std::string_view name) {
  if (const auto* const all = assets->Find<FallbackSettingsAssets>(ResourcePath)) {
    const auto found = std::ranges::find_if(all->PerTypeFallbackAssets_, IsA(type));
    if (found != all->PerTypeFallbackAssets_.end()) return found->Get();
  }
  LogError("[FallbackSettingsAssets] ATTENTION: missing expected fallback asset for type '" + std::string(name) + "'");
  return nullptr;
}

}  // namespace Vantor
