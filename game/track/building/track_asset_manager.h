#pragma once
#include <map>
#include <memory>
#include <vector>

#include "game/track/building/track_object_lifetime_manager.h"
#include "game/track/planning/layout/track_layout.h"

namespace Ostrel::Nembra::RunnerMode {

// Loads the lands of the planned road as the plan grows, makes pools for their looks, and lets go of both when no
// stretch lies there any more.
class TrackAssetManager final : public ITrackAssetManager {
 public:
  explicit TrackAssetManager(std::shared_ptr<TrackLayout> layout);
  ~TrackAssetManager() override;

  GameObjectPoolCollection& LookPools() override { return lookPools_; }
  void LoadFor(const std::shared_ptr<TrackLayoutNode>& node);
  bool AllNodesLoadedTheme() const override;  // also true for those whose theme cannot be had

 private:
  void LoadAssetsOf(const Ref<SegmentTheme>& theme);
  void LoadFallbacksOf(const Ref<SegmentTheme>& theme, SegmentTheme& last);  // and then its styles
  void MakePools(SegmentTheme& theme);
  void UnloadWhatTheRoadHasLeft();

  std::shared_ptr<TrackLayout> layout_;
  Event<TrackLayout&, const TrackLayout::Nodes&>::Token expansion_;
  GameObjectPoolCollection lookPools_{true};
  // By theme the sources of the pools that it uses; several themes share some. Empty while it is being loaded.
  std::map<std::int32_t, std::pair<Ref<SegmentTheme>, std::vector<std::int32_t>>> themes_;
  std::shared_ptr<bool> alive_ = std::make_shared<bool>(true);  // loads may end after it
};

}  // namespace Ostrel::Nembra::RunnerMode
