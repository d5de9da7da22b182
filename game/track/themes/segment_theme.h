#pragma once
#include <functional>
#include <memory>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/rendering/theme.h"
#include "framework/files/addressables_proxy.h"
#include "framework/objects/try_find.h"
#include "game/track/themes/style.h"
#include "game/track/themes/theme_lighting_config.h"

namespace Ostrel::Nembra::RunnerMode {

// Data of other features in a theme, such as the curvature of the world.
class ISegmentThemeExtension : public engine::Part {};

// The look of a stretch: one style for each set of tags that its pieces have. Missing styles come from the fallback
// theme.
//   To load it, call LoadFallbackTheme on it and on each theme that this returns, then LoadStyles.
class SegmentTheme : public AddressablesProxySO {
 public:
  static void Describe(TypeBuilder<SegmentTheme>& type);
  void CheckContent(const Reader& reader) const;

  // The style with exactly these tags, or null. Both throw InvalidOperation until all styles are loaded.
  Ref<Style> SelectStyleForTags(const TagBitfield& tags, bool logIfNotFound) const;
  Ref<Style> SelectDividerStyleForTags(const TagBitfield& tags, bool logIfNotFound) const;
  // For developers. `methodName` is the caller, additionalTags may contain null.
  void LogNoStyleFound(const TagBitfield& tags, std::string_view methodName, bool logAsError = false,
                       const std::vector<Ref<Tag>>& additionalTags = {}) const;

  bool RequiresFallbackThemeLoad() const;
  // Calls back once, with the loaded theme, or with null if there is none to load or loading failed.
  void LoadFallbackTheme(std::function<void(SegmentTheme*)> onComplete);
  void LoadStyles() { LoadStylesRecursive(false); }
  void ForceReloadStylesAndFallbackThemes() { LoadStylesRecursive(true); }
  bool StylesAndFallbacksLoaded() const;
  void UnloadStyles(bool unloadFallbackThemes);
  void Dispose() { UnloadStyles(true); }

  // A theme in which every piece has this style, or an empty one.
  static Owned<SegmentTheme> MakeSegmentThemeForUnitTest(Ref<Style> style = nullptr);
  void LoadFallbackThemesForUnitTest() {}  // such a theme has none
  // Whether the fallback belongs to another land: the names differ before their first "_".
  bool CheckMismatchingBiome() const;

  SegmentTheme* FallbackTheme() const { return fallback_.Get(); }  // null until it is loaded
  const std::vector<StyleEntry>& Styles() const { return Styles_; }
  // All looks that need pools, including those of the road's body and of the fallback themes.
  void GetAllPossibleStyledObjects(LookTemplates& set) const;

  // The motifs of the gutters and the scenery on both sides.
  Ref<Tag> SupportedGutterOOBMotif() const { return SupportedGutterOOBMotif_; }
  Ref<Tag> LeftGutterOobMotif() const { return SupportedGutterOOBMotif_; }
  Ref<Tag> RightSideGutterOOBMotif() const {
    return SplitLeftRightMotifs_ ? RightSideGutterOOBMotif_ : SupportedGutterOOBMotif_;
  }
  bool SplitLeftRightMotifs() const { return SplitLeftRightMotifs_; }
  bool ShowCeilings() const { return ShowCeilings_; }
  IThemeLightingConfig* ThemedLighting() const;  // may be null
  const Ref<engine::Theme>& Colours() const { return Colours_; }

  template <class T>
  const T* TryGetExtension() const {  // null if the theme has none
    return TryFind<const T>(Extensions_);
  }

 private:
  void LoadStylesRecursive(bool again);
  void Take(SegmentTheme* fallback);

  std::vector<StyleEntry> Styles_;  // if several styles have the same tags, the first one counts
  Ref<Tag> DividerTag_;  // together with a piece's tags it selects the style of the dividers beside the piece
  Ref<Tag> SupportedGutterOOBMotif_, RightSideGutterOOBMotif_;
  bool SplitLeftRightMotifs_ = false;  // false: both sides use SupportedGutterOOBMotif_
  bool ShowCeilings_ = false;  // whether gates hang over the road
  std::string FallbackTheme_;  // address of a theme; may be empty
  Ref<engine::Theme> Colours_;  // colours of the models
  Ref<ThemeLightingConfigAsset> ThemedLightingConfig_;
  std::vector<std::unique_ptr<ISegmentThemeExtension>> Extensions_;

  std::unordered_map<TagBitfield, Ref<Style>> stylesByTags_;
  Ref<SegmentTheme> fallback_;
  Ref<Style> UnitTestAlwaysReturnStyle_;  // the style of all pieces; null outside of tests
  Owned<Style> emptyTestStyle_;
  bool hasNoFallback_ = false;  // true after loading failed, which is not tried again
};

}  // namespace Ostrel::Nembra::RunnerMode
