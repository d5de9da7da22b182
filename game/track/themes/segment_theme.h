#pragma once
#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/rendering/theme.h"
#include "framework/files/addressables_proxy.h"
#include "game/track/themes/style.h"
#include "game/track/themes/theme_lighting_config.h"

namespace Ostrel::Nembra::RunnerMode {

// What other features write into a theme: its light, its sky, how the world bends.
class ISegmentThemeExtension : public engine::Part {};

// The look of a stretch of road: a style for every set of tags that pieces have. What it lacks, its fallback has.
//   load:  LoadFallbackTheme, the same for each theme that it gives, then LoadStyles
class SegmentTheme : public AddressablesProxySO {
 public:
  static void Describe(TypeBuilder<SegmentTheme>& type);
  void CheckContent(const Reader& reader) const;

  // Exactly these tags: there is no closest match. Null when there is none. Both throw before everything is loaded.
  Ref<Style> SelectStyleForTags(const TagBitfield& tags, bool logIfNotFound) const;
  Ref<Style> SelectDividerStyleForTags(const TagBitfield& tags, bool logIfNotFound) const;

  bool RequiresFallbackThemeLoad() const;
  // Calls back once: with the theme that came, or with null when there was nothing to load or it failed.
  void LoadFallbackTheme(std::function<void(SegmentTheme*)> onComplete);
  void LoadStyles() { LoadStylesRecursive(false); }
  void ForceReloadStylesAndFallbackThemes() { LoadStylesRecursive(true); }
  bool StylesAndFallbacksLoaded() const;
  void UnloadStyles(bool unloadFallbackThemes);
  void Dispose() { UnloadStyles(true); }

  SegmentTheme* FallbackTheme() const { return fallback_.Get(); }  // null until it is loaded
  const std::vector<StyleEntry>& Styles() const { return Styles_; }
  // All looks that need pools: also what shows of the road's body, and those of its fallbacks.
  void GetAllPossibleStyledObjects(LookTemplates& set) const;

  // Which gutters and scenery it takes, on the left and on the right.
  Ref<Tag> SupportedGutterOOBMotif() const { return SupportedGutterOOBMotif_; }
  Ref<Tag> RightSideGutterOOBMotif() const {
    return SplitLeftRightMotifs_ ? RightSideGutterOOBMotif_ : SupportedGutterOOBMotif_;
  }
  bool SplitLeftRightMotifs() const { return SplitLeftRightMotifs_; }
  bool ShowCeilings() const { return ShowCeilings_; }
  IThemeLightingConfig* ThemedLighting() const;  // or null
  const Ref<engine::Theme>& Colours() const { return Colours_; }

  template <class T>
  const T* TryGetExtension() const {  // null when it has none
    for (const auto& extension : Extensions_) {
      if (const T* found = dynamic_cast<const T*>(extension.get())) return found;
    }
    return nullptr;
  }

 private:
  void LoadStylesRecursive(bool again);
  void Take(SegmentTheme* fallback);

  std::vector<StyleEntry> Styles_;  // of two with the same tags the first one counts
  Ref<Tag> DividerTag_;  // with a piece's own tags: what lies between it and its neighbour
  Ref<Tag> SupportedGutterOOBMotif_, RightSideGutterOOBMotif_;
  bool SplitLeftRightMotifs_ = false;  // the right side has a motif of its own
  bool ShowCeilings_ = false;  // gates over the road
  std::string FallbackTheme_;  // address
  Ref<engine::Theme> Colours_;  // that its models wear
  Ref<ThemeLightingConfigAsset> ThemedLightingConfig_;
  std::vector<std::unique_ptr<ISegmentThemeExtension>> Extensions_;

  std::unordered_map<TagBitfield, Ref<Style>> stylesByTags_;
  Ref<SegmentTheme> fallback_;
  bool hasNoFallback_ = false;  // it could not be loaded: the road goes on without
};

}  // namespace Ostrel::Nembra::RunnerMode
