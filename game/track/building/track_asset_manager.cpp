/*
 * Follows the planned road: each node the layout adds gets its theme loaded, then the chain of
 * fallback themes, then the styles, and from these come the pools for the looks. Loads end in
 * callbacks, so a theme stands in themes_ with an empty list of look ids until MakePools fills it.
 * A load that succeeds ends with an attempt to unload what the road no longer uses, which does
 * nothing while a node still waits for its theme.
 */
#include "game/track/building/track_asset_manager.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/pools/game_object_pool.h"
#include "game/track/building/voxel_tile.h"
#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

TrackAssetManager::TrackAssetManager(std::shared_ptr<TrackLayout> layout) : layout_(std::move(layout)) {
  expansion_ = layout_->LayoutWasExpanded.Add([this](TrackLayout&, const TrackLayout::Nodes& nodes) {
    for (const auto& node : nodes) LoadFor(node);
  });
}

TrackAssetManager::~TrackAssetManager() {
  layout_->LayoutWasExpanded.Remove(expansion_);
  for (const auto& [id, theme] : themes_) {
    if (theme.first) theme.first->Dispose();
  }
}

bool TrackAssetManager::AllNodesLoadedTheme() const {
  bool all = true;
  // The visitor's answer doubles as the result: it is that of the last node visited, so the walk
  // has to end at the first node that is still loading.
  layout_->TraverseBreadthFirst([&](const TrackLayoutNode& node) { return all = node.ThemeWasLoadedOrNull(); });
  return all;
}

void TrackAssetManager::LoadFor(const std::shared_ptr<TrackLayoutNode>& node) {
  if (node->OverrideTheme) return LoadAssetsOf(node->OverrideTheme);
  if (node->SegmentThemeAddressableKey.empty()) return;
  node->StartLoadingTheme({});
  node->GetSegmentThemeHandle().WhenDone([this, alive = std::weak_ptr(alive_), id = node->Id,
                                          experience = node->ExperienceName,
                                          key = node->SegmentThemeAddressableKey](const auto& handle) {
    if (alive.expired()) return;
    const std::string what = Format("{0} with addressable key {1} for nodeId={2}", experience, key, id);
    if (auto* const theme = dynamic_cast<SegmentTheme*>(handle.Result())) {
      Log("[TrackAssetManager][AddressablesProxy] Finished loading experience " + what);
      LoadAssetsOf(theme);
      UnloadUnusedThemes();
    } else {
      LogError("[TrackAssetManager][AddressablesProxy] Failed to load referenced experience " + what);
    }
  });
}

void TrackAssetManager::LoadAssetsOf(const Ref<SegmentTheme>& theme) {
  // The first node with a theme starts the work; later ones find the entry and return. Three
  // stretches with one theme make one entry.
  if (!themes_.try_emplace(theme.InstanceId(), theme, std::vector<std::int32_t>()).second) return;
  LoadFallbacksOf(theme, *theme);
}

void TrackAssetManager::LoadFallbacksOf(const Ref<SegmentTheme>& theme, SegmentTheme& last) {
  // Each round asks the last theme found for its fallback. With A falling back on B and B on C,
  // the calls run (A, A), (A, B), (A, C); C yields null, and A goes on to its styles and pools.
  last.LoadFallbackTheme([this, alive = std::weak_ptr(alive_), theme](SegmentTheme* fallback) {
    if (alive.expired()) return;
    if (fallback) return LoadFallbacksOf(theme, *fallback);
    theme->LoadStyles();
    MakePools(*theme);
    UnloadUnusedThemes();
  });
}

// Sorts what the styles of the theme and its fallbacks can place: the ground, of which each stretch needs dozens, and
// the simple looks for the distance.
static void CollectGroundAndDistantLooks(const SegmentTheme& theme, LookTemplates& ground, LookTemplates& distant) {
  const auto collect = [&](const Style& style) {
    for (const auto& styled : style.StyledObjects()) {
      // Each styled object adds its distant look, but ground comes only from those with a
      // VoxelTile, together with their decorations.
      distant.insert(styled.LODRepresentation);
      const auto* const tile = styled.StyledObject ? styled.StyledObject->Find<VoxelTile>() : nullptr;
      if (!tile) continue;
      tile->GetSubobjects(ground);
      for (const Style::Decoration& floor : styled.DecoObjects) ground.insert(floor.DecoObject);
    }
  };
  for (const SegmentTheme* from = &theme; from; from = from->FallbackTheme()) {
    for (const Ref<Style>& style : from->Styles()) {
      if (!style) continue;
      collect(*style);
      for (const Ref<Style>& variant : style->GetVariants()) {
        if (variant) collect(*variant);
      }
    }
  }
}

void TrackAssetManager::MakePools(SegmentTheme& theme) {
  LookTemplates looks, ground, distant;
  theme.GetAllPossibleStyledObjects(looks);
  CollectGroundAndDistantLooks(theme, ground, distant);
  if (looks.erase(nullptr) > 0) {
    LogWarning(theme.Name() +
               " has a style with null possible styled object, you can ignore this message if the style if a divider "
               "style");
  }
  std::vector<std::int32_t>& sources = themes_.at(theme.InstanceId()).second;
  const auto makePools = [&](const LookTemplates& of, int mostIdle, int madeAtOnce) {
    for (const Ref<SceneObject>& look : of) {
      if (!look) continue;
      // Noted even if another theme made the pool, so that a shared pool outlives the theme that
      // made it.
      sources.push_back(look.InstanceId());
      if (lookPools_.HasPoolForAsset(*look)) continue;
      lookPools_.RegisterPoolFor(*look, std::make_unique<LookPool>(*look, false, 50, mostIdle, madeAtOnce));
    }
  };
  // The first set to name a look decides its pool: one in both distant and looks keeps 10000 and
  // 50, as the later call finds the pool and skips it.
  makePools(distant, 10000, 50);
  makePools(ground, 240, 0);
  makePools(looks, 50, 0);
}

void TrackAssetManager::UnloadUnusedThemes() {
  // A node that is still loading cannot name its theme yet, so a theme it needs might look unused.
  if (!AllNodesLoadedTheme()) return;
  std::vector<std::int32_t> used;
  layout_->TraverseBreadthFirst([&](TrackLayoutNode& node) {
    const SegmentTheme* theme = node.ThemeWasLoaded() ? node.Theme().Get() : nullptr;
    for (; theme; theme = theme->FallbackTheme()) used.push_back(theme->InstanceId());
    return true;
  });

  std::vector<std::int32_t> left;  // ids of looks that no theme on the road needs
  std::erase_if(themes_, [&](auto& entry) {
    auto& [theme, sources] = entry.second;
    if (sources.empty() || std::ranges::find(used, entry.first) != used.end()) return false;
    left.insert(left.end(), sources.begin(), sources.end());
    if (theme) theme->UnloadStyles(false);
    return true;
  });
  // The unloaded themes have left themes_ by now, so a match belongs to one that stays. If a theme
  // with looks 1 and 2 goes and one with 2 and 3 stays, the pool of 1 is deleted and that of 2
  // kept.
  for (const std::int32_t source : left) {
    const bool isShared = std::ranges::any_of(themes_, [&](const auto& entry) {
      return std::ranges::find(entry.second.second, source) != entry.second.second.end();
    });
    if (!isShared) lookPools_.DeletePoolForAsset(source);
  }
}

}  // namespace Ostrel::Nembra::RunnerMode
