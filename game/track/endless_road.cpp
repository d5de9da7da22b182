#include "game/track/endless_road.h"

#include <algorithm>
#include <limits>

#include "engine/data/assets.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/rendering/renderer.h"
#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

EndlessRoad::EndlessRoad(Ref<TrackSystemConfiguration> configuration, int seed,
                         ITrackSystemGameStateProvider& gameStateProvider, IRunStatsProvider& runStatsProvider)
    : random_(seed),
      trackRandom_(seed),
      assets_(layout_),
      objects_(nullptr, assets_, gameStateProvider, configuration->StartingPosition, random_, *configuration),
      system_(random_, trackRandom_, runStatsProvider, gameStateProvider, configuration, layout_) {
  layout_->LayoutRootUpdated.Add([this] { objects_.UpdateTrackRootNode(layout_->Root()); });
}

EndlessRoad::~EndlessRoad() {
  objects_.CleanUpReferences();
  system_.CleanUpLayoutOnRunEnd();
}

Routine EndlessRoad::BuildStart(EndlessRoad* road) {
  // Reading a theme takes longer than a frame, so all themes are read here, while the player waits anyway.
  for (const std::string& land : assets->WithLabel("land")) {
    assets->Find(land);
    co_await NextFrame();
  }
  for (; road->system_.BuildTrigger().TrackShouldBeBuilt(); co_await NextFrame()) {
    road->system_.PlanTrackPreTheme();
    while (!road->assets_.AllNodesLoadedTheme()) co_await NextFrame();
    const TrackLayoutNode& first = *road->layout_->Root();
    if (!first.OverrideTheme && !first.ThemeWasLoaded()) road->BeginInAnotherLand();
    while (!first.ThemeWasLoaded()) co_await NextFrame();
    road->system_.PlanTrackPostTheme();
    do {
      road->objects_.UpdateRunning(true);
    } while (!road->objects_.HasBuiltEnoughPlannedTrack());
    road->system_.BuildTrigger().ResetState();
  }
  // In a window 6 ms a step, or a quarter of a slow frame, so that the loading picture keeps moving. If the caller
  // steps the clock, the run must not begin later on a slow machine.
  const auto slice = [] {
    return Time::IsStepped() ? std::numeric_limits<double>::infinity() : std::max(6.0, 250.0 * Time::UnscaledDelta());
  };
  while (!road->objects_.MergeLooks(slice())) co_await NextFrame();
}

// Only the first stretch needs a theme in any case: later ones fall back on the theme before them.
void EndlessRoad::BeginInAnotherLand() {
  TrackLayoutNode& first = *layout_->Root();
  for (const std::string& land : assets->WithLabel("land")) {
    first.OverrideTheme = assets->Find<SegmentTheme>(land);
    if (!first.OverrideTheme) continue;
    LogError("SegmentThemeAddressable: there is no land " + first.SegmentThemeAddressableKey + "; the road begins in " +
             land);
    return assets_.LoadFor(layout_->Root());
  }
  throw InvalidOperation("No road can begin without its land " + first.SegmentThemeAddressableKey + ".");
}

void EndlessRoad::Update() {
  system_.CleanUpLayoutUpToPlayer();
  PaintNextSky();
  const bool isNeeded = system_.BuildTrigger().TrackShouldBeBuilt();
  const bool isForced = ForceBuildTrackOnNextUpdate && !system_.BuildTrigger().NodesToBuildFrom().empty();
  if (isForced || (isNeeded && !objects_.IsBuildingSegment())) {
    system_.PlanTrack();
    ForceBuildTrackOnNextUpdate = false;
    system_.BuildTrigger().ResetState();
  }
  if (!isNeeded) system_.StyleSegments();
  for (int slice = 0; slice < 2; ++slice) objects_.UpdateRunning(false);  // a frame has time for two slices of building
}

// Painting a sky takes seconds. It begins as soon as the runner can no longer avoid the next theme, so that the sky is
// ready when the light changes.
void EndlessRoad::PaintNextSky() {
  const auto here = system_.GetCurrentTrackNode();
  if (!here || here->Id == here_) return;
  here_ = here->Id;
  for (auto node = here; node->Next().size() == 1;) {
    node = node->Next()[0];
    if (!node->ThemeWasLoaded() || node->Theme() == here->Theme()) continue;
    return renderer->PrepareSky(node->Theme()->Colours());
  }
}

}  // namespace Ostrel::Nembra::RunnerMode
