/*
 * Builds an endless road and carries its object along it at a fixed speed, without a runner.
 * OnStart provides the services and creates the road, Begin waits until the road stands and then
 * creates the follower, and OnUpdate moves only once there is a follower.
 */
#include "tools/road/road_flight.h"

#include "engine/data/assets.h"
#include "engine/loop/time.h"
#include "engine/objects/scene_object.h"
#include "engine/rendering/renderer.h"
#include "framework/objects/service_locator.h"
#include "framework/values/data_tables_collection.h"
#include "game/run/coins/vnt_track_coin_manager.h"
#include "game/track/themes/nembra_default_assets.h"
#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

void RoadFlight::Describe(TypeBuilder<RoadFlight>& type) {
  type.Field("Configuration", &RoadFlight::Configuration)
      .Field("Seed", &RoadFlight::Seed)
      .Field("Speed", &RoadFlight::Speed)
      .Field("ShowsCoins", &RoadFlight::ShowsCoins);
}

void RoadFlight::OnStart() {
  // Makes up for what a started game would already have registered, so that the flight also works
  // in a scene of its own. What is there already is kept.
  if (!ServiceLocator::Exists()) ServiceLocator::Initialize();
  ServiceLocator& services = Services();
  if (!services.Contains<DataTablesCollection>()) {
    services.Register(engine::assets->Find<DataTablesCollection>("tables/data_tables"));
    services.Register(engine::assets->Find<NembraDefaultAssets>("track/default_assets"));
  }
  // Coins come first, so that their manager is registered by the time the road is created.
  if (ShowsCoins) LayCoins();
  road_ = std::make_unique<EndlessRoad>(Configuration, Seed, *this, *this);
  StartRoutine(Begin());
}

void RoadFlight::LayCoins() {
  auto& coins = *Instantiate(assets->Get<SceneObject>("coins/coins")).Find<Vantor::VNTTrackCoinManager>();
  coins.Initialize(assets->Get<Vantor::TrackCoinManagerSettings>("coins/laying"), nullptr);
  Services().Register<ITrackCoinManager>(&coins);
}

// Tries once a frame until the road has begun. Only then are there a root segment, whose theme
// gives the colours, and lanes to follow.
Routine RoadFlight::Begin() {
  while (!road_->Begin()) co_await NextFrame();
  renderer->SetTheme(road_->Layout().Root()->Theme()->Colours());
  follower_ =
      std::make_unique<TrackLaneFollower2>(road_->Objects().TrackTrackLanes2(), Configuration->StartingPosition);
}

void RoadFlight::OnUpdate() {
  if (!follower_) return;
  road_->Update();
  follower_->TravelRoundCorners(Speed * Time::Delta());
  Owner().SetPosition(follower_->Position());
  const Quat ahead = LookRotation(follower_->Tangent());
  // Turns by a share of what is left, so corners look smooth: at 60 frames a second a tenth each
  // frame. The limit of 1 keeps frames longer than a sixth of a second from turning too far.
  Owner().SetRotation(glm::slerp(Owner().Rotation(), ahead, std::min(1.f, 6 * Time::Delta())));
}

// The follower goes first, since it was made from the lanes of the road.
void RoadFlight::OnDestroy() {
  follower_ = nullptr;
  road_ = nullptr;
}

// Null until the road has begun.
Ref<TrackSegment> RoadFlight::GetLastTrackSegmentPlayerWasOn() const {
  return follower_ ? follower_->Lane()->ContainingLane->ContainingTrackSegment->AssociatedTrackSegment : nullptr;
}

}  // namespace Ostrel::Nembra::RunnerMode
