/*
 * Runs an endless flight over generated track. OnStart sets up services and the track objects,
 * then starts a routine that plans and builds the first stretch. The follower is created at the
 * end of that routine, and its existence is what lets OnUpdate begin. From then on, each update
 * first tends the track and then moves the owner along its lane.
 */
#include "samples/road/road_flight.h"

#include "engine/data/assets.h"
#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"
#include "framework/objects/service_locator.h"
#include "framework/values/data_tables_collection.h"
#include "game/track/nembra_default_assets.h"
#include "game/track/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

void RoadFlight::Describe(TypeBuilder<RoadFlight>& type) {
  type.Field("Configuration", &RoadFlight::Configuration_)
      .Field("Seed", &RoadFlight::Seed_)
      .Field("Speed", &RoadFlight::Speed_);
}

void RoadFlight::OnStart() {
  if (!ServiceLocator::Exists()) ServiceLocator::Initialize();
  ServiceLocator& services = ServiceLocator::Current();
  // The check for the tables decides for both services, so they are registered together or not at
  // all.
  if (!services.Contains<DataTablesCollection>()) {
    services.Register(engine::assets->Find<DataTablesCollection>("tables/data_tables"));
    services.Register(engine::assets->Find<NembraDefaultAssets>("track/default_assets"));
  }
  // Two generators with the same seed: numbers drawn from one do not shift the sequence of the
  // other, and a given seed repeats its numbers.
  random_ = std::make_unique<SystemRandomRandomNumberGenerator>(Seed_);
  trackRandom_ = std::make_unique<SystemRandomRandomNumberGenerator>(Seed_);
  layout_ = std::make_shared<TrackLayout>();
  // The listener uses objects_, which is made two statements later, so the root must not change
  // before then.
  layout_->LayoutRootUpdated.Add([this] { objects_->UpdateTrackRootNode(layout_->Root()); });
  assets_ = std::make_unique<TrackAssetManager>(layout_);
  objects_ = std::make_unique<TrackObjectLifetimeManager>(nullptr, *assets_, *this, Configuration_->StartingPosition,
                                                          *random_, *Configuration_);
  system_ = std::make_unique<TrackSystem>(*random_, *trackRandom_, *this, *this, Configuration_, layout_);
  system_->OnThemeTransitioned.Add([](Ref<SegmentTheme> theme) { renderer->ChangeTheme(theme->Colours(), 4); });
  StartRoutine(Begin());
}

Routine RoadFlight::Begin() {
  // Planning needs two halves because the nodes' themes must be loaded in between. The rounds
  // repeat until the build trigger, reset after a round, no longer asks for track.
  do {
    system_->PlanTrackPreTheme();
    co_await Until([this] { return assets_->AllNodesLoadedTheme(); });
    system_->PlanTrackPostTheme();
    // Has no wait inside, so the planned stretch is built in one go, within a single resumption of
    // the routine.
    do {
      objects_->UpdateRunning(true);
    } while (!objects_->HasBuiltEnoughPlannedTrack());
    system_->BuildTrigger().ResetState();
  } while (system_->BuildTrigger().TrackShouldBeBuilt());
  renderer->SetTheme(layout_->Root()->Theme()->Colours());
  // Comes last: OnUpdate does nothing while follower_ is null, and the lanes must exist before
  // they can be followed.
  follower_ = std::make_unique<TrackLaneFollower2>(objects_->TrackTrackLanes2(), Configuration_->StartingPosition);
}

void RoadFlight::OnUpdate() {
  if (!follower_) return;
  UpdateTrack();
  const float step = Speed_ * Time::Delta();
  for (const auto side : {LaneChangeDirection::Left, LaneChangeDirection::Right}) {
    const auto corner = follower_->GetDistanceToTurn(side);
    // A turn is taken in the frame whose step would reach it, before travelling, or the corner
    // would be passed. At 12 metres a second and 60 frames a second the step is 0.2: a corner 0.15
    // ahead is taken now, one 0.3 ahead waits.
    if (corner && *corner <= step && follower_->CanTurnToLane(side)) follower_->ChangeLanes(side);
  }
  follower_->TravelForward(step);
  metres_ += step;
  Owner().SetPosition(follower_->Position());
  const Quat ahead = LookRotation(follower_->Tangent());
  // Turns part of the way to the lane's direction, a tenth at 60 frames a second. The cap at 1
  // keeps frames longer than a sixth of a second from turning too far.
  Owner().SetRotation(glm::slerp(Owner().Rotation(), ahead, std::min(1.f, 6 * Time::Delta())));
}

void RoadFlight::UpdateTrack() {
  system_->CleanUpLayoutUpToPlayer();
  // Three cases: no track is wanted, so segments are styled; track is wanted and the builder is
  // free, so more is planned and the trigger reset; or a segment is still being built, and the
  // request stays for a later frame.
  if (!system_->BuildTrigger().TrackShouldBeBuilt()) {
    system_->StyleSegments();
  } else if (!objects_->IsBuildingSegment()) {
    system_->PlanTrack();
    system_->BuildTrigger().ResetState();
  }
  objects_->UpdateRunning(false);
  objects_->UpdateRunning(false);
}

void RoadFlight::OnDestroy() {
  // Goes backwards through the order of creation, so users go before what they were built from:
  // the follower before the objects that supplied its lanes, and those before the assets.
  follower_ = nullptr;
  system_ = nullptr;
  objects_ = nullptr;
  assets_ = nullptr;
}

Ref<TrackSegment> RoadFlight::GetLastTrackSegmentPlayerWasOn() const {
  // Null until Begin has created the follower.
  return follower_ ? follower_->Lane()->ContainingLane->ContainingTrackSegment->AssociatedTrackSegment : nullptr;
}

}  // namespace Ostrel::Nembra::RunnerMode
