/*
 * Finds the style for a set of tags, first in the theme itself and then along its chain of
 * fallback themes. Loading has two steps: LoadFallbackTheme links one theme to the next, then
 * LoadStyles fills a table from tags to styles in each theme of the chain. Searches throw until
 * both are done. UnloadStyles clears the table and the link, after which both steps are needed
 * again.
 */
#include "game/track/themes/segment_theme.h"

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "framework/debug/debug_logger.h"

namespace Ostrel::Nembra::RunnerMode {

// The table of styles and the link to the loaded fallback are not listed, because they are built
// at run time.
void SegmentTheme::Describe(TypeBuilder<SegmentTheme>& type) {
  type.Field("Styles", &SegmentTheme::Styles_)
      .Field("DividerTag", &SegmentTheme::DividerTag_)
      .Field("SupportedGutterOOBMotif", &SegmentTheme::SupportedGutterOOBMotif_)
      .Field("RightSideGutterOOBMotif", &SegmentTheme::RightSideGutterOOBMotif_)
      .Field("SplitLeftRightMotifs", &SegmentTheme::SplitLeftRightMotifs_)
      .Field("ShowCeilings", &SegmentTheme::ShowCeilings_)
      .Field("FallbackTheme", &SegmentTheme::FallbackTheme_)
      .Field("Colours", &SegmentTheme::Colours_)
      .Field("ThemedLightingConfig", &SegmentTheme::ThemedLightingConfig_)
      .Field("Extensions", &SegmentTheme::Extensions_);
}

void SegmentTheme::CheckContent(const Reader& reader) const {
  if (!DividerTag_) reader.Inside("DividerTag").Complain("needed to find what lies between lanes");
  if (!FallbackTheme_.empty() && !assets->Exists(FallbackTheme_)) {
    reader.Inside("FallbackTheme").Complain("no such theme: " + FallbackTheme_);
  }
}

// Null if there is no asset, and also if the asset has no config.
IThemeLightingConfig* SegmentTheme::ThemedLighting() const {
  return ThemedLightingConfig_ ? ThemedLightingConfig_->Config.get() : nullptr;
}

// ---- loading ----

bool SegmentTheme::RequiresFallbackThemeLoad() const {
  // Turns false after a failed load too, so a missing fallback isn't requested again until
  // UnloadStyles resets the flag.
  return !FallbackTheme_.empty() && !fallback_ && !hasNoFallback_;
}

void SegmentTheme::LoadFallbackTheme(std::function<void(SegmentTheme*)> onComplete) {
  if (!RequiresFallbackThemeLoad()) return onComplete(nullptr);
  auto handle = AddressablesProxy::TryGetInstance().LoadAssetAsync(FallbackTheme_);
  // The theme may be gone when loading ends, so the callback checks its reference first. Take
  // needs the result, so the handle is given back only afterwards. An asset of another type
  // becomes null in the cast and counts as a failed load.
  handle.WhenDone([self = Ref<SegmentTheme>(this), onComplete](AddressablesProxy::AssetHandle done) {
    if (self) self->Take(dynamic_cast<SegmentTheme*>(done.Result()));
    AddressablesProxy::DerefAssetHandle(done);
    onComplete(self ? self->FallbackTheme() : nullptr);
  });
}

void SegmentTheme::Take(SegmentTheme* fallback) {
  // Assumes failure, so both early returns below leave the flag set; only success clears it.
  hasNoFallback_ = true;
  if (!fallback) return LogError("Failed to load fallback theme for " + Name());
  // Refusing circles here lets searches follow the fallback themes without a check.
  for (const SegmentTheme* next = fallback; next; next = next->FallbackTheme()) {
    // Example: B already falls back to A, and A now gets B. The walk goes from B to A, meets this
    // theme and refuses the link.
    if (next != this) continue;
    return LogError("Cannot assign " + fallback->Name() + " as a fallback theme for " + Name() +
                    ". Doing so will create an infinite loop of fallback themes.");
  }
  hasNoFallback_ = false;
  fallback_ = fallback;
}

void SegmentTheme::LoadStylesRecursive(bool again) {
  if (again || stylesByTags_.empty()) {
    stylesByTags_.clear();
    // One entry can add several pairs of style and tags. The list lies outside the try block, so a
    // style that throws doesn't cost the others their place.
    std::vector<std::pair<Ref<Style>, TagBitfield>> styles;
    for (const Ref<Style>& style : Styles_) {
      try {
        if (style) style->AddStylesToCollectionByTagsHash(styles);
      } catch (const std::exception&) {  // a style that can't be mirrored is missing on the other side of the road
        LogException(std::current_exception(), Name() + ", " + style->Name());
      }
    }
    // emplace leaves an existing key alone, so the order of Styles_ decides between styles with
    // equal tags.
    for (const auto& [style, tags] : styles) stylesByTags_.emplace(tags, style);
  }
  if (fallback_) fallback_->LoadStylesRecursive(again);
}

bool SegmentTheme::StylesAndFallbacksLoaded() const {
  // A theme without any styles of its own has an empty table even after loading, so that alone
  // doesn't count as unloaded.
  if (RequiresFallbackThemeLoad() || (stylesByTags_.empty() && !Styles_.empty())) return false;
  return !fallback_ || fallback_->StylesAndFallbacksLoaded();
}

// The link to the fallback is dropped in either case. The parameter only decides whether the
// fallback themes also lose their own tables and links.
void SegmentTheme::UnloadStyles(bool unloadFallbackThemes) {
  stylesByTags_.clear();
  if (fallback_ && unloadFallbackThemes) fallback_->UnloadStyles(true);
  fallback_ = nullptr;
  hasNoFallback_ = false;
}

// Reads the listed styles and not the table, so it works before LoadStyles. Looks of a fallback
// theme are included only once that theme is linked.
void SegmentTheme::GetAllPossibleStyledObjects(LookTemplates& set) const {
  if (UnitTestAlwaysReturnStyle_) UnitTestAlwaysReturnStyle_->GetAllPossibleStyledObjects(set);
  for (const Ref<Style>& style : Styles_) {
    if (style) style->GetAllPossibleStyledObjects(set);
  }
  if (fallback_) fallback_->GetAllPossibleStyledObjects(set);
}

Owned<SegmentTheme> SegmentTheme::MakeSegmentThemeForUnitTest(Ref<Style> style) {
  auto theme = Make<SegmentTheme>();
  if (!style) theme->emptyTestStyle_ = Make<Style>();
  theme->UnitTestAlwaysReturnStyle_ = style ? style : Ref<Style>(theme->emptyTestStyle_.get());
  return theme;
}

bool SegmentTheme::CheckMismatchingBiome() const {
  // "Forest_Day" and "Forest_Night" both give "Forest" and match. A name that starts with "_" is
  // compared whole, since the part before its first "_" would be empty.
  const auto biome = [](const std::string& name) {
    return name.starts_with('_') ? name : name.substr(0, name.find('_'));
  };
  return fallback_ && biome(Name()) != biome(fallback_->Name());
}

// ---- choosing ----

Ref<Style> SegmentTheme::SelectStyleForTags(const TagBitfield& tags, bool logIfNotFound) const {
  if (UnitTestAlwaysReturnStyle_) return UnitTestAlwaysReturnStyle_;
  if (!StylesAndFallbacksLoaded()) {
    throw InvalidOperation("Trying to find a style on the " + Name() +
                           " SegmentTheme before invoking LoadStyles first. Ask an engineer if the operation you are "
                           "trying to perform this theme before attempting to use it.");
  }
  // Tags must match exactly: a style for tags 1 and 2 is not found for tag 1 alone. A fallback is
  // asked only if the themes before it have no entry, and the chain ends because Take refuses
  // circles.
  for (const SegmentTheme* theme = this; theme; theme = theme->FallbackTheme()) {
    const auto found = theme->stylesByTags_.find(tags);
    if (found != theme->stylesByTags_.end()) return found->second;
  }
  if (logIfNotFound) LogNoStyleFound(tags, "SelectStyleForTags");
  return nullptr;
}

void SegmentTheme::LogNoStyleFound(const TagBitfield& tags, std::string_view methodName, bool logAsError,
                                   const std::vector<Ref<Tag>>& additionalTags) const {
  if constexpr (DebugLogger::On) {
    std::string names;
    for (int i = 0; i < TagBitfield::Size; ++i) {
      if (tags.GetBit(i)) names += (names.empty() ? "" : ", ") + TagNamesRegistryAsset::GetName(i);
    }
    for (const Ref<Tag>& tag : additionalTags) {
      if (tag) names += (names.empty() ? "" : " ,") + tag->Name();
    }
    const std::string message = Format("{0}: {1} has no style for {2}", methodName, Name(), names);
    const DebugLogger logger("SegmentTheme");
    logAsError ? logger.Error("{0}", message) : logger.Warn("{0}", message);
  }
}

Ref<Style> SegmentTheme::SelectDividerStyleForTags(const TagBitfield& tags, bool logIfNotFound) const {
  if (!DividerTag_) {
    throw InvalidOperation(Name() +
                           " does not have a Divider tag set! Please supply one in the theme's inspector window");
  }
  TagBitfield withDivider = tags;
  // For tags 3 and 5 and a divider tag with number 9, the search is for 3, 5 and 9. Fallback
  // themes are searched with this theme's divider tag too, not with their own.
  withDivider.SetBit(DividerTag_->SerialInteger(), true);
  return SelectStyleForTags(withDivider, logIfNotFound);
}

}  // namespace Ostrel::Nembra::RunnerMode
