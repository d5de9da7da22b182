#include "game/track/endless_road.h"

#include "engine/data/assets.h"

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

bool EndlessRoad::Begin() {
  // Reading a land takes longer than a frame. Now the player waits anyway.
  for (const std::string& land : assets->WithLabel("land")) assets->Find(land);

  if (!isPlanned_) system_.PlanTrackPreTheme();
  isPlanned_ = true;
  if (!assets_.AllNodesLoadedTheme()) return false;

  isPlanned_ = false;
  system_.PlanTrackPostTheme();
  if (!layout_->Root()->ThemeWasLoaded()) {  // those behind it could do with the land before them
    throw InvalidOperation("No road can begin without its land " + layout_->Root()->SegmentThemeAddressableKey + ".");
  }
  do {
    objects_.UpdateRunning(true);
  } while (!objects_.HasBuiltEnoughPlannedTrack());
  system_.BuildTrigger().ResetState();
  return !system_.BuildTrigger().TrackShouldBeBuilt();
}

void EndlessRoad::Update() {
  system_.CleanUpLayoutUpToPlayer();
  if (!system_.BuildTrigger().TrackShouldBeBuilt()) {
    system_.StyleSegments();
  } else if (!objects_.IsBuildingSegment()) {
    system_.PlanTrack();
    system_.BuildTrigger().ResetState();
  }
  objects_.UpdateRunning(false);
  objects_.UpdateRunning(false);
}

}  // namespace Ostrel::Nembra::RunnerMode
