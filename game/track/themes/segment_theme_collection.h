/*
 * Keeps a list of theme addresses with their display names and translates between the two in both
 * directions. The list is filled from data through its described field or replaced whole by the
 * setter. Lookups walk it in order, so the first match wins where names or addresses repeat.
 */
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/data_asset.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// The themes that developers can choose, with names to display.
class SegmentThemeCollection final : public DataAsset {
 public:
  struct AssetReferenceWithEditorName {
    std::string AssetReference;  // address of a SegmentTheme
    std::string DisplayName;

    static void Describe(TypeBuilder<AssetReferenceWithEditorName>& type) {
      type.Field("AssetReference", &AssetReferenceWithEditorName::AssetReference)
          .Field("DisplayName", &AssetReferenceWithEditorName::DisplayName);
    }
  };
  static void Describe(TypeBuilder<SegmentThemeCollection>& type) {
    type.Field("SegmentThemes", &SegmentThemeCollection::SegmentThemes_);
  }

  void SetSegmentThemeAssetReferences(std::vector<AssetReferenceWithEditorName> themes) {
    SegmentThemes_ = std::move(themes);
  }
  std::vector<std::string> GetSegmentThemeNames() const {
    std::vector<std::string> names;
    for (const auto& [reference, name] : SegmentThemes_) {
      // An entry without an address is left out, because looking up its name would give the same
      // empty text as an unknown name.
      if (!reference.empty()) names.push_back(name);
    }
    return names;
  }
  // Returns the theme's address, or an empty text for unknown names.
  std::string GetSegmentThemeByName(std::string_view wanted) const {
    for (const auto& [reference, name] : SegmentThemes_) {
      if (name == wanted) return reference;
    }
    return {};
  }
  std::string GetSegmentThemeNameByReference(std::string_view wanted) const {
    for (const auto& [reference, name] : SegmentThemes_) {
      if (reference == wanted) return name;
    }
    // Empty text also comes back for a known address whose display name is empty.
    return {};
  }

 private:
  std::vector<AssetReferenceWithEditorName> SegmentThemes_;
};

}  // namespace Ostrel::Nembra::RunnerMode
