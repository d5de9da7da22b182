/*
 * Takes a run from the loading of its scene to the first step, and handles what may interrupt it
 * later. RunSetup is the backbone: it prepares services, runner, pet, camera, perks and road,
 * shows the hub, waits for the player, plays the intro and begins the game. The steps are awaited
 * one by one because the later ones use what the earlier ones made. An exception that leaves a
 * step ends the run with a message and a new hub. While inPerkChoiceMoment_ is set the run can't
 * be paused; BeginGameplay clears it as soon as the perks are dealt.
 */
#include "game/run/flow/prepared_run.h"

#include "engine/errors/errors.h"
#include "engine/input/keyboard.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/rendering/picture_effects.h"
#include "engine/rendering/renderer.h"
#include "engine/scenes/scenes.h"
#include "engine/ui/text/texts.h"
#include "framework/boot/application_lifetime.h"
#include "framework/boot/scene_loader.h"
#include "framework/effects/fx_pool_collection.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/events/game_event_tallies.h"
#include "framework/gestures/gesture_recognizer.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "framework/values/global_game_values.h"
#include "game/account/account_level_service.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/past_runs.h"
#include "game/analytics/analytics_event.h"
#include "game/coins/coin_chime.h"
#include "game/criteria/criteria_system.h"
#include "game/enemies/game_escalation_data.h"
#include "game/game_events.h"
#include "game/gear/screens/gear_energy_refill_prompt_view.h"
#include "game/hub/black_board.h"
#include "game/hub/exploration_controller.h"
#include "game/hub/intro_camera_controller.h"
#include "game/map/run_on_map.h"
#include "game/perks/choice/perk_choice_moment_conductor.h"
#include "game/perks/choice/perk_choice_ui_controller.h"
#include "game/pets/active_pet_system.h"
#include "game/pets/pet_controller.h"
#include "game/pets/pet_egg_drop_tables.h"
#include "game/pets/pets_in_run_settings.h"
#include "game/pets/shells/turtle_gameplay_manager.h"
#include "game/platform/developer.h"
#include "game/powers/powers_table.h"
#include "game/run/coins/get_runner_pawn_collected_coins.h"
#include "game/run/flow/gear_powers.h"
#include "game/run/flow/revive_offer.h"
#include "game/run/flow/talents_of_run.h"
#include "game/run/hud/runner_pawn_hud.h"
#include "game/run/popups/head_start_booster_popup.h"
#include "game/run/score/vnt_runner_score_keeper.h"
#include "game/runner/camera/main_camera.h"
#include "game/runner/camera/runner_pawn_camera.h"
#include "game/runner/events/power_collected_event_data.h"
#include "game/runner/input/runner_cheats.h"
#include "game/runner/input/runner_input_actions.h"
#include "game/runner/motion/runner_motor.h"
#include "game/runner/run/game_lifetime_analytics.h"
#include "game/runner/score/runner_score_updater.h"
#include "game/runner/spawning/menu_actor_positions.h"
#include "game/scenes.h"
#include "game/sound/audio_manager.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/gifts/power_pickup_spawner.h"
#include "game/track/lanes/track_lane_follower_2.h"
#include "game/track/obstacles/ethereal/ethereal_manager.h"
#include "game/track/themes/segment_theme.h"
#include "game/tutorial/ftue_manager.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/popups/placeholder_popup.h"

namespace Vantor {

using UI::ViewId;

void PreparedRun::Describe(TypeBuilder<PreparedRun>& type) {
  type.Base<GameLifetime>()
      .Field("SpawnRunnerPawnBootstep", &PreparedRun::SpawnRunnerPawnBootstep_)
      .Field("SpawnRunnerCameraBootstep", &PreparedRun::SpawnRunnerCameraBootstep_)
      .Field("TrackCoinManagerPrefab", &PreparedRun::TrackCoinManagerPrefab_)
      .Field("TrackCoinManagerSettings", &PreparedRun::TrackCoinManagerSettings_)
      .Field("Pets", &PreparedRun::Pets_)
      .Field("PowerPickupSpawnerSettings", &PreparedRun::PowerPickupSpawnerSettings_)
      .Field("Road", &PreparedRun::road_)
      .Field("Perks", &PreparedRun::perks_)
      .Field("GameState", &PreparedRun::GameState_)
      .Field("MenuActorPositions", &PreparedRun::MenuActorPositions_)
      .Field("IntroCameraController", &PreparedRun::IntroCameraController_)
      .Field("GlobalVolume", &PreparedRun::GlobalVolume_)
      .Field("OverrideFirstBootScene", &PreparedRun::OverrideFirstBootScene_);
}

void PreparedRun::OnCreate() {
  // CreatePawn registers this instance, and ListenToKeys and HearPauseUntilFirstStep read the same
  // one, so it is made once and kept.
  inputActions_ = std::make_shared<InputActionsInstance>(MakeOwned<RunnerInputActions>());
  if (GlobalVolume_ && BlackBoard::GameMode == GameMode::TradeShow) GlobalVolume_->SetEnabled(false);
}

bool PreparedRun::SkipHub() const { return ExplorationController::SkipHub; }

Routine PreparedRun::RunSetup() {
  // C++ allows no co_await inside a catch block. The message is therefore kept here, and GiveUp is
  // awaited after the block.
  std::optional<std::string> problem;
  try {
    co_await PrepareHub();
    co_await ShowHub();
    co_await Until([this] {  // waits without a limit, because the player is in the hub
      // Uses the time in the hub to go on with the road. The result is ignored, because the player
      // may start before the road is complete.
      road_.Build();
      return ExplorationController::ReadyToStartRun;
    });
    // Not awaited: it listens beside the intro and ends by itself with the first step.
    StartRoutine(HearPauseUntilFirstStep());
    // A player who starts at once leaves the hub before the road is finished, so the rest is built
    // here.
    co_await WaitFor("The far road", [this] { return road_.Build(); });
    co_await AnimateRunIntro();
    BeginGameplay();
  } catch (const std::exception& error) {
    LogException(std::current_exception(), "The run cannot begin", this);
    problem = error.what();
  }
  if (problem) co_await GiveUp(*problem);
}

// Throws InvalidOperation after 10 seconds, so that the player never waits for ever. `what` is named in the message.
Routine PreparedRun::WaitFor(std::string what, std::function<bool()> there) {
  constexpr double Patience = 10;  // seconds
  // The condition is asked before the clock is read, so a thing that became ready during one frame
  // of 12 seconds still passes. Real time is used because game time may stand still. The condition
  // may also do work, such as building the next bit of road.
  for (const double start = Time::Real(); !there(); co_await NextFrame()) {
    if (Time::Real() - start > Patience) throw InvalidOperation(what + " was not ready in time.");
  }
}

// Shows the problem and brings a new hub, from which the player can try again. Never ends, since this run cannot begin.
Routine PreparedRun::GiveUp(std::string problem) {
  co_await UI::ShowMessage({.Text = texts->Find("Run_Failed") + "\n\n" + problem, .Ok = texts->Find("Popup_Ok")});
  ReturnToHub();
  co_await Until([] { return false; });
}

void PreparedRun::ReturnToHub() {
  FTUE::FTUEManager::Find()->TryReset();
  // The flag is static and outlives this run. If it stayed set, the next run would leave its hub
  // at once.
  ExplorationController::ReadyToStartRun = false;
  Services().TimeScaleManager().SetTimeScale(1);
  ExplorationController::LoadNewHub();
}

static void PlayMusicOf(GameState::CurrentGameStateEnum place) {
  Services().Resolve<AudioManager>().UpdateCurrentMusic(place);
}

// ---- until the hub is seen ----

Routine PreparedRun::PrepareHub() {
  // Comes before the first wait, so that other code finds this run as the active one while the
  // application is still loading.
  InitializeSetupValues();
  co_await WaitFor("The application", [] { return ApplicationLifetime::Instance()->IsApplicationReady(); });
  views_ = &Services().Resolve<UI::UIManager>();
  views_->PreloadView(ViewId::EndGame);
  // CreatePawn connects the runner to the coins and to the EtherealManager, so the services must
  // exist before him.
  CreateServices();
  co_await CreatePawn();
  CreatePet();
  co_await CreatePawnCamera();
  // Waits for the backend, but not without end. The conductor of the choices is instantiated in
  // here, so Moments can be used only afterwards.
  co_await perks_.Prepare(Owner());
  perks_.Moments().PerksSelected.Add(this, [this](const PerkChoice::PerkSelection& selection) {
    pausesLater_ = false;  // a player who chooses perks watches the game
    reports_.LogPerkSelection(selection);
    // The choice may still be open at this moment; CountDownAfterVideo waits until it is closed.
    if (selection.PickedAll) StartRoutine(CountDownAfterVideo());
  });
  road_.SetupTrack(*this, *this);
  // Lanes are enough to place the runner. The rest of the road is built in the hub, behind the
  // player's back.
  co_await WaitFor("The road", [this] { return road_.Build() || road_.HasLanes(); });
  renderer->SetTheme(road_.Track()->Layout().Root()->Theme()->Colours());
  // Needs the lanes from the wait above, because the runner gets his lane follower here.
  FinishPawnSetup();
  co_await NextFrame();  // the camera needs a frame to find its place
}

void PreparedRun::InitializeSetupValues() {
  GameState_->SetCurrentGameState(GameState::CurrentGameStateEnum::OnRunningSceneLoaded);
  // The score keeper outlives the runs, so it still holds the points of the run before.
  Services().Resolve<ScoreKeeper>().Reset();  // the run's display is shown before the first step
  SetActiveInstance(this);
  inPerkChoiceMoment_ = true;  // prevents a choice of perks before the first step
  isTestScene_ = scenes->Active().Name() == "LegacyGameLifetime";
  PrevRun = {};
  // The new id must exist before it is copied into the counts, or this run would be reported under
  // the id of the last one.
  Analytics::RunIDController::CreateNewRunID();
  reports_.Counts().RunID = Analytics::RunIDController::CurrentRunID();
  GlobalGameValues::ResetAll(GlobalGameValues::RunnerGameLifetimeGroup);
}

void PreparedRun::CreateServices() {
  Services().Register<IEtherealManager>(&Owner().Add<EtherealManager>());
  Services().Register<IFXPoolCollection>(&Owner().Add<FXPoolCollection>());
  Services().Register<IReviveOffer>(std::make_shared<ReviveOffer>());
  // There is no runner yet; CreatePawn hands him over with SetPawn.
  coins_ = &Instantiate(*TrackCoinManagerPrefab_);
  Services().Register<ITrackCoinManager>(coins_.Get());
  coins_->Initialize(*TrackCoinManagerSettings_, nullptr);
  CreateGifts();
}

void PreparedRun::CreateGifts() {
  Services().Register(std::make_shared<PowerPickupSpawner>(*PowerPickupSpawnerSettings_));
  const auto log = [this](const IGameEventData* data) {
    // The event has to carry PowerCollectedEventData. A cast to a reference throws std::bad_cast
    // for other data instead of giving null.
    reports_.LogGift(dynamic_cast<const PowerCollectedEventData&>(*data));
  };
  GameEventSystem::ListenFor(GameEvents::CollectPowerUp, log).SetOwner(this);
  // Not awaited, so that the set-up goes on while the effects load.
  PowersTable::Current()->VFX->PreloadAllPowersFXAsync();
}

template <class T>
static T ResultOf(AsyncOpWithResult<T>& step) {
  // An exception kept by the step is thrown again inside the routine that waits for it, where
  // RunSetup can catch it. Without this, a failed step would hand over its result as if it had
  // worked.
  if (step.Exception) std::rethrow_exception(step.Exception);
  return step.Result;
}

Routine PreparedRun::CreatePawn() {
  ActiveInputActionsInstances::Register(inputActions_);
  const auto spawning = SpawnRunnerPawnBootstep_->RunAsync();
  co_await WaitFor("The runner", [spawning] { return spawning->IsDone(); });
  runner_ = dynamic_cast<RunnerPawnExtension*>(ResultOf(*spawning).Get());
  Services().Register<IRunnerPawn>(runner_.Get());
  // The runner stays off until FinishPawnSetup has given him a place, a lane follower and his
  // listeners.
  runner_->SetEnabled(false);
  runner_->Owner().SetActive(false);  // there is no road yet
  // The listeners are in place before the actions are enabled, so the first key is not lost.
  ListenToKeys();
  ActiveInputActionsInstances::RequestEnableActions();
  coins_->SetPawn(runner_.Get());
  coins_->SubscribeToPowersModifications(*runner_->ActivePowers());
  PartOf<CoinChime>(coins_->Owner()).ListenTo(*runner_->CoinMagnetizer());
  // The service is known by its interface, but Configure belongs to the class that CreateServices
  // registered. Another class behind the interface would throw here and end the set-up.
  dynamic_cast<EtherealManager&>(Services().Resolve<IEtherealManager>()).Configure(*runner_);
}

static const RunnerInputActions& KeysOf(const InputActionsInstance& actions) {
  return dynamic_cast<const RunnerInputActions&>(*actions.InputActions());
}

void PreparedRun::ListenToKeys() {
  const RunnerInputActions& keys = KeysOf(*inputActions_);
  // The key of a jump counts as a held finger if it is pressed in the air and cannot mean another jump.
  keys.Running.GlideEditor.Started.Add(this, [this](const ActionReading&) {
    // On the ground the key means a jump, and in the air it may still queue another one. Only in
    // the air with no jump left does it begin a hold.
    const bool holds = !runner_->Motor().IsGrounded() && !runner_->Motor().CanQueueAdditionalJump();
    if (holds) GameEventSystem::Report(CoreEvents::BeginHoldGesture);
  });
  // Reported at each release, also after a plain jump, so whoever listens must bear an end without
  // a beginning.
  keys.Running.GlideEditor.Canceled.Add(
      this, [](const ActionReading&) { GameEventSystem::Report(CoreEvents::EndHoldGesture); });
  keys.Running.ActivatePet.Performed.Add(this, [this](const ActionReading&) {
    // The display is loaded during the intro, so a key pressed in the hub finds none yet.
    if (hud_ && runner_->IsActionAllowed(StandardRunnerAction::Tap)) hud_->ShowPetMeter();
  });
  keys.UI.Pause.Performed.Add(this, [this](const ActionReading&) { PauseIfRunning(); });
}

// ---- the pet ----

// Called before the road is built, which lays berries only for a runner with a pet.
void PreparedRun::CreatePet() {
  Owner().Add<Pets::TurtleGameplayManager>().Initialize(Pets_->Shells);
  Pets::PetEggDropTableCollection::UpdateCollection();  // live data may have changed since the last run
  pet_ = &Owner().Add<Pets::ActivePetSystem>();
  pet_->Initialize(VNTPlayerData::Instance()->Backpack().PetsSystemSettings(), *Pets_);
  // The number is read once and copied into the listener. If 4 is stored, the first call of the
  // pet writes 5, and so does the second.
  const int runsWithPet = RunsWithPet.Get();
  pet_->WasNeverCalled = runsWithPet == 0;
  BringPet();
  // A run counts once, however often the pet is called in it.
  GameEventSystem::ListenFor(GameEvents::PlayerActivatedPet, [=](const IGameEventData*) {
    RunsWithPet.Set(runsWithPet + 1);
  }).SetOwner(this);
  GameEventSystem::ListenFor(MetaGameEvents::PetEquipped, [this](const IGameEventData*) { BringPet(); }).SetOwner(this);
}

// Changes the pet with the player's choice in the hub. During the run only a first pet from a lesson can come.
void PreparedRun::BringPet() {
  // The event for a new pet also arrives during the run, where a pet that is already there must
  // not be replaced.
  if (IsRunning() && pet_->CurrentPet()) return;
  pet_->InstantiateCurrentPet(VNTPlayerData::Instance()->Backpack().GetEquippedPet());
  // In the hub this is left to BeginGameplay. During the run that call is already over, so a late
  // pet is initialized here.
  if (IsRunning()) pet_->InitializeActivePet();
}

Routine PreparedRun::CreatePawnCamera() {
  const auto spawning = SpawnRunnerCameraBootstep_->RunAsync();
  co_await WaitFor("The runner's camera", [spawning] { return spawning->IsDone(); });
  camera_ = ResultOf(*spawning);
  // Linked only now, because ApplyOptions uses camera_ without asking whether it is set.
  OptionsApplier().Link(*this);
}

void PreparedRun::ApplyOptions(const OptionsSaveData& options) {
  camera_->SetScreenShakeIntensity(options.ScreenShakeIntensity);
}

// ---- the hub ----

void PreparedRun::FinishPawnSetup() {
  // The follower is made from the runner's position, so he has to stand at the start before it is
  // created.
  runner_->Owner().SetPosition(MenuActorPositions_->RunStartingPoint->Position());
  CreateNewTrackLaneFollower();
  runner_->ShowRevivePopup.Add(this, &PreparedRun::ShowSaveMePopup);
  runner_->OnHeartLose.Add(this, &PreparedRun::OnRunnerHeartLoss);
  // Gained hearts and a revive are reported as the same event; a revive counts as one heart.
  const auto reportHearts = [](int hearts) { GameEventSystem::Report(GameEvents::HeartsGained, {hearts}); };
  runner_->OnHeartsGained.Add(this, reportHearts);
  runner_->OnPawnRevive.Add(this, [=] { reportHearts(1); });
  auto& coins = PartOf<GetRunnerPawnCollectedCoins>(runner_->Owner());
  coins.SubscribeToPowerModifications(*runner_->ActivePowers());
  runner_->OnCoinPickUp.Add(&coins, &GetRunnerPawnCollectedCoins::AddToCollectedCoins);
  runner_->OnEnemyKilled.Add(&coins, &GetRunnerPawnCollectedCoins::EnemyKilled);
  // Moves made in the test scene would distort the counts, so they are left out.
  if (!isTestScene_) reports_.Counts().CountMovesOf(*runner_, *this);
  // Speed and damage must fit the road before the runner is switched on.
  PrepareRunnerForRoad();
  runner_->SetEnabled(true);
  runner_->Owner().SetActive(true);
  runner_->InitializeCharacter(false, nullptr);
  VNTPlayerData::Instance()->OnRunnerIdChange.Add(this, &PreparedRun::OnCharacterChanged);
  KeepScore();
  camera_->Owner().SetActive(true);
  // The camera follows the runner and his motor, so it is configured last, when he is complete and
  // in place.
  camera_->Configure(*runner_, runner_->Motor());
}

void PreparedRun::CreateNewTrackLaneFollower() {
  runner_->SetTrackLaneFollower(
      std::make_shared<TrackLaneFollower2>(road_.Track()->Objects().TrackTrackLanes2(), runner_->Position()));
}

// Asks the active run each time instead of keeping the data, because the road can change on the
// map. Null if no run is active, or if its road has no configuration or no such data.
Ref<Enemies::GameEscalationData> PreparedRun::ActiveEscalationData() {
  const IRunnerGameLifetime* const run = ActiveInstance();
  const Ref<TrackOrchestratorConfiguration> road = run ? run->NembraConfigurationAsset() : nullptr;
  return road ? road->GameEscalationData() : nullptr;
}

// Called in the set-up and again whenever the map changes the road. A road without escalation data
// leaves the damage as it was.
void PreparedRun::PrepareRunnerForRoad() {
  runner_->Motor().AccelerationConfig = road_.Orchestrator()->AccelerationSettings;
  if (const auto escalation = ActiveEscalationData()) {
    runner_->PawnHealth().HazardDamage = static_cast<float>(escalation->HazardLevelMultiplier);
    runner_->PawnHealth().HasHazardDamageOfRoad = true;
  }
}

// The runner stays the same object when the player picks another character, so listeners, follower
// and camera remain valid.
void PreparedRun::OnCharacterChanged(const std::string&) { runner_->InitializeCharacter(false, nullptr); }

Routine PreparedRun::ShowHub() {
  ISceneLoader& loader = Services().SceneLoader();
  // Without a hub there is no flight, no idle pose and no music of the hub; the picture goes
  // straight to the runner's camera.
  if (SkipHub()) {
    MainCamera& eye = *MainCamera::Instance();
    eye.ToggleBlends(false);  // no blend from the camera of the scene before
    IntroCameraController_->SwitchToRunnerCamera();
    co_await loader.UnloadLoadingScene();
    // The cut has to happen in a frame of its own while blending is off. If blending were turned
    // on at once, the camera would glide after all.
    co_await NextFrame();
    eye.ToggleBlends(true);
    ExplorationController::RunnerSceneReady = true;
    co_return;
  }
  const bool fliesIn = !ExplorationController::SkipFirstBootIntro;
  // Switched while the loading screen still covers the picture, so that the first thing seen is
  // already the start of the flight.
  if (fliesIn) IntroCameraController_->SwitchToFlyInCamera();
  co_await WaitFor("The hub's screen", [this] {
    const ExplorationController* hub = ExplorationController::Instance();
    // Build stands first and runs in each frame, so the road grows even while the hub's screen is
    // missing. Unlike in PrepareHub, lanes are not enough here: the ground at the start must be
    // drawn, since the player is about to see it.
    const bool hasGround = road_.Build() || road_.IsStartDrawn();
    return hasGround && hub && hub->HUD();
  });
  co_await loader.UnloadLoadingScene();
  runner_->GoIntoHubIdle();
  MenuActorPositions_->OnViewHubScreen();
  ExplorationController::RunnerSceneReady = true;
  PlayMusicOf(GameState::CurrentGameStateEnum::OnExplorationScoutSceneLoaded);

  if (fliesIn) co_await IntroCameraController_->MoveFlyInCameraDolly();
  GameEventSystem::Report(GameEvents::HubEnter);
  ExplorationController::Instance()->OnRunnerSceneReady();
  // Comes after the flight, which it would otherwise break off.
  IntroCameraController_->SwitchToIdleCamera();
}

// ---- the first step ----

Routine PreparedRun::AnimateRunIntro() {
  const RoutineHandle hud = StartRoutine(LoadHud());  // loads while the runner sets off
  PlayMusicOf(GameState::CurrentGameStateEnum::OnRunningSceneLoaded);
  runner_->StartRunIntro();
  co_await Seconds(0.1);
  if (!SkipHub()) {
    // Not awaited, so the player can answer while the camera flies and the run begins.
    StartRoutine(OfferVideos());
    GameEventSystem::Report(GameEvents::HubLeaveStart);
    IntroCameraController_->SwitchToFlyOutCamera();
    co_await IntroCameraController_->MoveFlyOutCameraDolly();
  }
  // BeginGameplay uses the display at once, so the run can't begin before it is loaded.
  co_await hud;
  // The hub's scene goes only after the flight out, during which it may still be in the picture.
  if (!OverrideFirstBootScene_) co_await Services().SceneLoader().UnloadScene(Scenes::ExplorationScoutMode);
}

// The display cannot pause before the first step, so the run does it then, also if the window was covered meanwhile.
// Keys pressed in the frame of that step still come too early for the display.
Routine PreparedRun::HearPauseUntilFirstStep() {
  const auto& pause = KeysOf(*inputActions_).UI.Pause;
  bool isAsked = false;
  // The state is read at the top of a pass and tested at its end, so the keys of the frame in
  // which the run begins are still heard. A loop that tested IsRunning directly would leave that
  // frame out.
  for (bool isRunning = false; !isRunning; co_await NextFrame()) {
    isRunning = IsRunning();
    const bool isVideo = Time::Scale() == 0;  // the back key then closes the video
    // One press is enough: once set, the wish is kept until the run begins.
    isAsked |= !isVideo && (keyboard->BackPressed() || pause.Triggered());
    pausesLater_ |= isAsked;
  }
}

// Shows the offers one after the other. The run begins meanwhile, and takes energy from the gear.
Routine PreparedRun::OfferVideos() {
  using UI::GearEnergyRefillPromptView, UI::HeadStartBoosterPopup;
  // Asked before the first wait, because the beginning run takes a unit. With 1 unit left, the
  // answer after the first offer would rest on 0.
  const bool gearLacksEnergy = GearEnergyRefillPromptView::ShouldShow();
  const auto belongsToRun = [this](UI::VideoOfferView& offer) {
    offer.PauseWanted.Add(this, &PreparedRun::PauseIfRunning);
    offer.VideoClosed.Add(this, [this] {
      constexpr int Free = 10;  // metres at the start of the road, before the first obstacles
      // At 10 metres or less the road is still free and the run just goes on. From 11 metres on,
      // the player gets a countdown to find his way back in.
      if (GetCurrentRunMeters() > Free) StartRoutine(CountDownAfterVideo());
    });
    // An offer must not stay open over the end of the run.
    runner_->OnPawnDeath.Add(&offer, &UI::VideoOfferView::Leave);
    KeysOf(*inputActions_).UI.TakeOffer.Performed.Add(&offer, [&offer](const ActionReading&) { offer.Take(); });
  };
  if (const auto offer = HeadStartBoosterPopup::FindOffer()) {
    const auto prepare = [=](HeadStartBoosterPopup& popup) {
      popup.Initialize(*offer);
      belongsToRun(popup);
    };
    const auto headStart = co_await views_->Load<HeadStartBoosterPopup>(ViewId::HeadStartBooster, prepare);
    // After a video the run still counts down, and the next offer would cover the countdown.
    co_await Until([headStart] { return !headStart && Time::Scale() > 0; });
  }
  // The first offer may have been open for long. Meanwhile the run may have ended or the runner
  // died, and energy would be of no use.
  if (!gearLacksEnergy || Ending() || runner_->Health().IsDead()) co_return;
  views_->Load<GearEnergyRefillPromptView>(ViewId::GearEnergyUpsell, [=, this](GearEnergyRefillPromptView& prompt) {
    belongsToRun(prompt);
    prompt.Refilled.Add(this, [this] {
      if (!IsRunning()) return;  // the run begins with the gear on
      // This call pays one unit of the refilled energy, just as the call at the start of a run
      // does.
      ActivateGearPowers(*runner_);
      hud_->ShowNotificationBanner(texts->Find("GearEnergy_On"));
    });
  });
}

// The run's display replaces the screen of the hub.
Routine PreparedRun::LoadHud() {
  hud_ = co_await views_->Load<UI::RunnerPawnHUD>(ViewId::RunnerHud);
  // The display owns this listener, which uses hud_, so it should not be called for a display that
  // is gone.
  runner_->OnPawnDeath.Add(hud_.Get(), [this] { hud_->Hide(); });
}

// Powers left on the black board for this run. No part of the game leaves any yet.
void PreparedRun::ActivateGivenPowers() {
  // Taken and cleared in one step, so that the next run does not get the same powers again.
  const auto given = std::exchange(BlackBoard::RunnerModeArguments, nullptr);
  if (!given) return;
  for (const auto& power : given->PowersToActivate) {
    // The level is reached by repeated activation: a starting level of 3 activates the power three
    // times, and 0 not at all.
    for (int level = 0; level < power.StartingPowerLevel; ++level)
      runner_->ActivePowers()->ActivatePower(Power::CreateFrom(*power.PowerEntry));
  }
}

// Connects the score keeper, which outlives the run, to this run's runner and multipliers.
void PreparedRun::KeepScore() {
  Owner().Add<RunnerScoreUpdater>().Setup(*runner_);
  auto& keeper = dynamic_cast<VNTRunnerScoreKeeper&>(Services().Resolve<ScoreKeeper>());
  auto& feats = Owner().Add<ChainScoreMultiplierUpdater>();
  feats.Setup(*keeper.Multipliers().Chain, runner_->OnDamageTaken);
  // The keeper holds a pointer to a component of this run, which the next run replaces in its own
  // set-up.
  keeper.Chain = &feats;
  // These functions capture nothing, so they hold nothing of this run after its end. They read the
  // bonus anew at each call, and a bonus that changes during the run takes effect.
  keeper.GetTalentMultiplierAdditional = [] { return VNTPlayerData::Instance()->Bonuses().TalentScoreMultiplier; };
  keeper.GetLevelBasedMultiplierAdditional = [] {
    return Services().Resolve<AccountLevel::AccountLevelService>().LevelBasedScoreMultiplier();
  };
}

// Begins one part of the run. If that fails, the run begins without it.
template <class F>
static void Guarded(std::string_view part, F begin) {
  // What was done before the failure stays done; only the rest of this part is skipped.
  try {
    begin();
  } catch (const std::exception&) {
    LogException(std::current_exception(), part);
  }
}

void PreparedRun::BeginGameplay() {
  hud_->Show();
  hud_->HideMeters(true);
  hud_->TogglePausebuttonVisibility(true);
  Services().Resolve<GestureRecognizer>().GetGestures(true);  // drops swipes that were made in the hub
  // Stored before the counter below goes up, and the stored value is tested, so counting can't
  // change the answer for this run.
  GameState_->IsFirstRun = IsFirstRun();
  if (GameState_->IsFirstRun) FirstRunsBegun.Set(FirstRunsBegun.Get() + 1);
  ApplyTalents(*runner_, pet_->ActivePet());
  runner_->StartRunning();
  if (IsDeveloper()) PartOf<RunnerCheats>(runner_->Owner()).Initialize(*runner_);
  // Cleared before the start is reported, so that the tallies hold this run and not the one
  // before.
  GameEventTallies::ResetTallies();
  // The flag has done its work; the next run has to wait for the player again.
  ExplorationController::ReadyToStartRun = false;
  // Deal puts an empty deck in place before it loads cards, so after a failure the run still has a
  // deck, just without cards.
  Guarded("The run's perks", [this] { perks_.Deal(); });
  // From here on, pauses are allowed. It follows the dealing, so that no choice can open over an
  // old deck.
  inPerkChoiceMoment_ = false;
  runner_->ActivateStartingAbilities();
  Guarded("The runner's gear", [this] { ActivateGearPowers(*runner_); });
  ActivateGivenPowers();
  pet_->InitializeActivePet();
  GameEventSystem::Report(GameEvents::RunGameplayStart);
  // Made outside the guarded part, because the map's listener writes a title into it even if the
  // counting could not begin.
  summary_ = std::make_shared<RunSummaryData>();
  Guarded("What the run counts", [this] {
    summary_->SubscribeToEvents();
    Criteria::CriteriaSystem::StartTrackingRun();
  });
  FollowMap();
  reports_.RunsStartAnalyticsEvents();
  BeginLessons();
}

void PreparedRun::FollowMap() {
  const auto& arguments = BlackBoard::ExplorationScoutRunnerArguments;
  // A run that was not started from the map has no board. onMap_ then stays unset and the run goes
  // on without goals.
  if (!arguments || !arguments->GameBoard) return;
  onMap_ = &Owner().Add<ExplorationScoutMode::RunOnMap>();
  onMap_->ObjectiveProgressed.Add(hud_.Get(), &UI::RunnerPawnHUD::ShowGoalProgress);
  onMap_->CellCompleted.Add(this, [this](const std::string& title) {
    // The title must be set before the run is ended, since the summary belongs to what comes
    // after.
    summary_->Title = title;
    EndOnHisFeet();
  });
  onMap_->RoadChanged.Add(this, [this](TrackOrchestratorConfiguration& next) {
    // The road changes first: PrepareRunnerForRoad reads acceleration and damage from the new
    // configuration.
    road_.ContinueAs(next);
    PrepareRunnerForRoad();
  });
  runner_->OnCoinPickUp.Add(onMap_.Get(), &ExplorationScoutMode::RunOnMap::OnCoinPickUp);
  // Begins after the listeners are connected, so that progress reported during the start is not
  // lost.
  Guarded("Counting this run on the map", [&] { onMap_->Begin(arguments->GameBoard); });
}

void PreparedRun::BeginLessons() {
  FTUE::FTUEManager& lessons = *FTUE::FTUEManager::Find();
  lessons.BeginRun();
  // Connected before the conditions are evaluated below, so that a step completed right then is
  // reported too.
  lessons.OnFTUEStepComplete.Add(
      this, [this](const std::string& lesson, int step) { reports_.OnLessonStepComplete(lesson, step); });
  lessons.ForceEvaluateFTUESequencePreconditions();
}

// ---- interruptions ----

void PreparedRun::PauseIfRunning() {
  // IsRunning is asked first because the display may still be missing before the run. An open
  // choice of perks holds a pause of its own, and a dead runner has nothing left to interrupt.
  if (IsRunning() && !inPerkChoiceMoment_ && !runner_->PawnHealth().IsDead()) hud_->GamePaused();
}

Routine PreparedRun::CountDownAfterVideo() {
  // Lives as long as this routine, so the game stands still through the wait and the whole
  // countdown and goes on when the routine ends.
  const HeldPause pause;  // the choice of perks releases its own when it closes
  co_await Until([this] { return !inPerkChoiceMoment_; });
  co_await hud_->ShowCountdownSequence();
}

// The run has to end even if one of the runner's effects fails.
void PreparedRun::EndOnHisFeet() {
  try {
    runner_->DeactivateAllEffects();
  } catch (const std::exception&) {
    LogException(std::current_exception(), "An effect of the runner did not end", this);
  }
  // Stands after the catch block, so that it is reached whether or not the effects ended well.
  EndGame();
}

}  // namespace Vantor
