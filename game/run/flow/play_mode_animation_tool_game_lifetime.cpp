/*
 * Runs a reduced game for looking at animations: it spawns runner and camera, builds an endless
 * road below them and lets the runner go without a hub. RunSetup makes the services first, because
 * the runner is connected to them, and wakes the runner only when there are lanes to follow.
 * UpdateRunning then drives the road frame by frame until it reports the end of the run, and
 * EnterEnding brings the game to a standstill. The runner and the road are shared by these steps
 * and may still be missing when other code asks for them.
 */
#include "game/run/flow/play_mode_animation_tool_game_lifetime.h"

#include "engine/loop/time.h"
#include "engine/math/random.h"
#include "engine/rendering/renderer.h"
#include "framework/boot/application_lifetime.h"
#include "framework/effects/fx_pool_collection.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/gestures/gesture_recognizer.h"
#include "framework/objects/service_locator.h"
#include "game/runner/camera/runner_pawn_camera.h"
#include "game/runner/input/runner_input_actions.h"
#include "game/runner/motion/runner_motor.h"
#include "game/track/lanes/track_lane_follower_2.h"
#include "game/track/obstacles/ethereal/ethereal_manager.h"
#include "game/track/themes/segment_theme.h"

namespace Vantor {

void PlayModeAnimationToolGameLifetime::Describe(TypeBuilder<PlayModeAnimationToolGameLifetime>& type) {
  using Tool = PlayModeAnimationToolGameLifetime;
  type.Base<GameLifetime>()
      .Field("DefaultTrackSystemConfiguration", &Tool::DefaultTrackSystemConfiguration_)
      .Field("SpawnRunnerPawnBootstep", &Tool::SpawnRunnerPawnBootstep_)
      .Field("SpawnRunnerCameraBootstep", &Tool::SpawnRunnerCameraBootstep_)
      .Field("TrackCoinManager", &Tool::TrackCoinManager_)
      .Field("TrackCoinManagerSettings", &Tool::TrackCoinManagerSettings_)
      .Field("PowerPickupSpawnerSettings", &Tool::PowerPickupSpawnerSettings_)
      .Field("RunnerRenderingPrefab", &Tool::RunnerRenderingPrefab_)
      .Field("DeathAnimationWaitTime", &Tool::DeathAnimationWaitTime_);
}

// ---- set-up ----

Routine PlayModeAnimationToolGameLifetime::RunSetup() {
  co_await Until([] { return ApplicationLifetime::Instance()->IsApplicationReady(); });
  SetActiveInstance(this);
  CreateServices();
  // Both steps are started before either is awaited, so runner and camera load side by side.
  const auto pawn = SpawnRunnerPawnBootstep_->RunAsync();
  const auto camera = SpawnRunnerCameraBootstep_->RunAsync();
  co_await Until([=] { return pawn->IsDone() && camera->IsDone(); });
  // The spawned pawn has to be a RunnerPawnExtension: for another kind the cast gives null, and
  // the next line already uses it.
  runner_ = dynamic_cast<RunnerPawnExtension*>(pawn->Result.Get());
  runner_->ShouldShowRevivePopup = false;
  runner_->Owner().SetActive(false);  // there is no road yet
  Services().Register<IRunnerPawn>(runner_.Get());
  TrackCoinManager_->SetPawn(runner_.Get());
  // Finds the component that CreateServices added, so it can't move above that call.
  Owner().Find<EtherealManager>()->Configure(*runner_);

  road_ = std::make_unique<EndlessRoad>(DefaultTrackSystemConfiguration_, ChooseSeed(), *this, *this);
  while (!road_->Begin()) co_await NextFrame();
  // The theme belongs to the root of the layout, which can be read once Begin has succeeded.
  renderer->SetTheme(road_->Layout().Root()->Theme()->Colours());

  runner_->Motor().AccelerationConfig = NembraConfigurationAsset()->AccelerationSettings;
  // The lane follower is made from the runner's position, so he is put on the road first. He is
  // activated only after he has his follower.
  runner_->Owner().SetPosition(DefaultTrackSystemConfiguration_->StartingPosition);
  CreateNewTrackLaneFollower();
  runner_->Owner().SetActive(true);
  runner_->InitializeCharacter(false, nullptr);
  camera->Result->Owner().SetActive(true);
  camera->Result->Configure(*runner_, runner_->Motor());
  co_await NextFrame();  // the camera needs a frame to find its place
  runner_->StartRunning();
}

void PlayModeAnimationToolGameLifetime::CreateServices() {
  Instantiate(*RunnerRenderingPrefab_);
  ActiveInputActionsInstances::Register(std::make_shared<InputActionsInstance>(MakeOwned<RunnerInputActions>()));
  // The actions have to be registered before they can be enabled.
  ActiveInputActionsInstances::RequestEnableActions();
  TrackCoinManager_->Initialize(*TrackCoinManagerSettings_);
  Services().Register<ITrackCoinManager>(TrackCoinManager_.Get());
  // Unlike the other services here this one is no component, so it does not go with the scene;
  // OnDestroy unregisters it.
  Services().Register(std::make_shared<PowerPickupSpawner>(*PowerPickupSpawnerSettings_));
  Services().Register<IFXPoolCollection>(&Owner().Add<FXPoolCollection>());
  Services().Register<IEtherealManager>(&Owner().Add<EtherealManager>());
}

int PlayModeAnimationToolGameLifetime::ChooseSeed() const {
  const auto& road = *NembraConfigurationAsset();
  // With a seed in the configuration each start gives the same road, which helps to look at one
  // stretch again and again.
  return road.HasTrackSystemSeedOverride ? road.TrackSystemSeed : Random::FreshSeed();
}

// ---- the run ----

void PlayModeAnimationToolGameLifetime::UpdateRunning() {
  secondsSinceStartOfRun_ += Time::Delta();
  road_->Update();
  // Done in each running frame, so that GetLastTrackSegmentPlayerWasOn is up to date without a
  // search of its own.
  ForceRefreshLastTrackSegmentPlayerWasOn();
  if (road_->System().HasReachedEndOfRun()) EndGame();
}

Routine PlayModeAnimationToolGameLifetime::EnterEnding() {
  ActiveInputActionsInstances::RequestDisableActions();
  // The game runs on during this wait, so that the death can be seen; the pause comes only
  // afterwards.
  if (!SkipDeathAnimationWait) co_await Seconds(DeathAnimationWaitTime_);
  // Drops the swipes made since the runner died.
  Services().Resolve<GestureRecognizer>().GetGestures(true);
  Services().TimeScaleManager().SetTimeScale(1);
  Services().TimeScaleManager().RequestPause();
}

// Services that are components end with their scene.
void PlayModeAnimationToolGameLifetime::OnDestroy() {
  ActiveInputActionsInstances::Clear();
  road_ = nullptr;
  // The scene may close before RunSetup has come to CreateServices, and then there is nothing to
  // unregister.
  if (ServiceLocator::Find<PowerPickupSpawner>()) Services().Unregister<PowerPickupSpawner>();
  // Another run may already have made itself the active one, and it must stay so.
  if (ActiveInstance() == this) SetActiveInstance(nullptr);
}

// ---- for other parts of the game ----

int PlayModeAnimationToolGameLifetime::GetCurrentRunMeters() const {
  // The fraction is cut off: 12.9 metres count as 12. Before the runner is spawned the answer is
  // 0.
  return runner_ ? static_cast<int>(runner_->TotalDistanceRan()) : 0;
}

Ref<TrackSegment> PlayModeAnimationToolGameLifetime::ForceRefreshLastTrackSegmentPlayerWasOn() {
  const Ref<TrackSegment> below = runner_ ? runner_->GetCurrentTrackSegment() : nullptr;
  // While there is no stretch below the runner, as during a jump over a hole, the last one stays.
  if (below) lastStretch_ = below;
  return lastStretch_;
}

Ref<TrackOrchestratorConfiguration> PlayModeAnimationToolGameLifetime::NembraConfigurationAsset() const {
  return DefaultTrackSystemConfiguration_->OrchestratorConfig;
}

void PlayModeAnimationToolGameLifetime::CreateNewTrackLaneFollower() {
  // Needs the road's lanes and takes the runner's present position, so both must be in place
  // before the call.
  runner_->SetTrackLaneFollower(
      std::make_shared<TrackLaneFollower2>(road_->Objects().TrackTrackLanes2(), runner_->Position()));
}

}  // namespace Vantor
