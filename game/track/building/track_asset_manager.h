#pragma once
#include <map>
#include <memory>
#include <vector>

#include "game/track/building/track_object_lifetime_manager.h"
#include "game/track/planning/layout/track_layout.h"

namespace Ostrel::Nembra::RunnerMode {

// Loads the themes of the planned road as the plan grows, makes pools for their looks, and unloads both once no planned
// stretch uses them.
class TrackAssetManager final : public ITrackAssetManager {
 public:
  explicit TrackAssetManager(std::shared_ptr<TrackLayout> layout);
  ~TrackAssetManager() override;

  GameObjectPoolCollection& LookPools() override { return lookPools_; }
  void LoadFor(const std::shared_ptr<TrackLayoutNode>& node);
  bool AllNodesLoadedTheme() const override;  // themes that failed to load count as loaded

 private:
  void LoadAssetsOf(const Ref<SegmentTheme>& theme);
  // Loads the fallback themes one after another, then the styles.
  void LoadFallbacksOf(const Ref<SegmentTheme>& theme, SegmentTheme& last);
  void MakePools(SegmentTheme& theme);
  void UnloadUnusedThemes();

  std::shared_ptr<TrackLayout> layout_;
  Event<TrackLayout&, const TrackLayout::Nodes&>::Token expansion_;
  GameObjectPoolCollection lookPools_{true};
  // The ids of the pooled looks for each theme; themes may share looks. Empty while the theme is loading.
  std::map<std::int32_t, std::pair<Ref<SegmentTheme>, std::vector<std::int32_t>>> themes_;
  // Expired in the callbacks of loads that end after this object.
  std::shared_ptr<bool> alive_ = std::make_shared<bool>(true);
};

}  // namespace Ostrel::Nembra::RunnerMode
