/*
 * Plays one run after another on an endless road. OnStart starts a routine that provides the
 * services once, then for each run builds a road, puts a runner on it, waits for hasEnded_, shows
 * the result and clears up. While IsRunning holds, OnUpdate moves the road on and refreshes the
 * figures. Both sides share road_, runner_ and hasEnded_: the road has to stand before the runner
 * is placed on it, and hasEnded_ is cleared last, once everything is set up.
 */
#include "samples/causeway/causeway_run.h"

#include "engine/data/assets.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/math/random.h"
#include "engine/rendering/renderer.h"
#include "engine/text/format.h"
#include "framework/effects/fx_pool_collection.h"
#include "framework/gestures/gesture_recognizer.h"
#include "framework/objects/service_locator.h"
#include "framework/values/data_tables_collection.h"
#include "game/coins/coin_chime.h"
#include "game/runner/input/runner_input_actions.h"
#include "game/runner/input/runner_pawn_gesture_settings.h"
#include "game/runner/inventory_system_placeholder.h"
#include "game/runner/revive/safe_ground_search_utility.h"
#include "game/track/obstacles/ethereal/ethereal_manager.h"
#include "game/track/themes/nembra_default_assets.h"
#include "game/track/themes/segment_theme.h"

namespace Vantor {

void CausewayRun::Describe(TypeBuilder<CausewayRun>& type) {
  type.Field("Configuration", &CausewayRun::Configuration_)
      .Field("Seed", &CausewayRun::Seed_)
      .Field("Hearts", &CausewayRun::Hearts_)
      .Field("Runners", &CausewayRun::Runners_)
      .Field("Camera", &CausewayRun::Camera_)
      .Field("Notice", &CausewayRun::Notice_)
      .Field("Metres", &CausewayRun::Metres_)
      .Field("CoinsTaken", &CausewayRun::CoinsTaken_)
      .Field("HeartsLeft", &CausewayRun::HeartsLeft_)
      .Field("Result", &CausewayRun::Result_)
      .Field("Coins", &CausewayRun::Coins_);
}

void CausewayRun::OnStart() { StartRoutine(RunAgainAndAgain()); }

// Most of them stand when the whole game has started, none when this scene is the first.
void CausewayRun::ProvideServices() {
  if (!ServiceLocator::Exists()) ServiceLocator::Initialize();
  ServiceLocator& services = ServiceLocator::Current();
  if (!services.Contains<DataTablesCollection>()) {
    services.Register(assets->Find<DataTablesCollection>("tables/data_tables"));
  }
  if (!services.Contains<NembraDefaultAssets>()) {
    services.Register(assets->Find<NembraDefaultAssets>("track/default_assets"));
  }
  if (!services.Contains<IFXPoolCollection>()) {
    services.Register<IFXPoolCollection>(&Owner().Add<FXPoolCollection>());
  }
  if (!services.Contains<GestureRecognizer>()) {
    auto& gestures = Owner().Add<GestureRecognizer>();
    gestures.SetGestures(assets->Find<RunnerPawnGestureSettings>("runner/gestures")->GetGestures());
    services.Register(&gestures);
  }
  if (!services.Contains<IReviveOffer>()) services.Register<IReviveOffer>(this);
  // Registered without a Contains check: PutRunnerOnRoad casts the resolved manager to
  // EtherealManager, and another implementation would make that cast throw.
  services.Register<IEtherealManager>(&Owner().Add<EtherealManager>());
  services.Register<ITrackCoinManager>(Coins_.Get());
  Coins_->Initialize(*assets->Find<TrackCoinManagerSettings>("coins/laying"), nullptr);
  ActiveInputActionsInstances::Register(std::make_shared<InputActionsInstance>(MakeOwned<RunnerInputActions>()));
  ActiveInputActionsInstances::RequestEnableActions();
}

void CausewayRun::OnDestroy() {
  TakeAway();
  ActiveInputActionsInstances::Clear();
  // Another run may have made itself the active instance by now, and its entry must stay.
  if (ActiveInstance() == this) SetActiveInstance(nullptr);
}

Routine CausewayRun::RunAgainAndAgain() {
  Coins_->Owner().SetActive(true);
  Camera_->Owner().SetActive(true);
  ProvideServices();
  SetActiveInstance(this);
  for (int run = 0;; ++run) {
    // C++ allows no co_await inside a catch handler, so this flag carries the failure out of it
    // and the waiting happens below.
    bool stands = false;
    try {
      // A fixed seed counts up with the runs: Seed_ 7 gives 7, 8, 9. A failed attempt counts too,
      // so the next try gets a different seed.
      road_ = std::make_unique<EndlessRoad>(Configuration_, Seed_ ? Seed_ + run : Random::FreshSeed(), *this, *this);
      road_->System().OnThemeTransitioned.Add(
          [](Ref<SegmentTheme> land) { renderer->ChangeTheme(land->Colours(), 4); });
      while (!road_->Begin()) co_await NextFrame();
      PutRunnerOnRoad();
      stands = true;
    } catch (const std::exception&) {
      LogException(std::current_exception(), "The road of this run", this);
    }
    if (!stands) {  // another one may do
      TakeAway();
      co_await Seconds(2);
      continue;
    }
    Notice_->SetActive(false);

    // HandleEndRun only sets the flag, so the runner is destroyed down here, two seconds later,
    // and not inside the call that ended the run.
    co_await Until([this] { return hasEnded_; });
    Result_->SetText(Format("{0} m", GetCurrentRunMeters()));
    Notice_->SetActive(true);
    co_await Seconds(2);
    TakeAway();
  }
}

// Has no co_await, so no frame passes with a half-prepared runner. What it throws is caught in
// RunAgainAndAgain, which then calls TakeAway.
void CausewayRun::PutRunnerOnRoad() {
  renderer->SetTheme(road_->Layout().Root()->Theme()->Colours());
  SpawnRunnerPawnCoroutine& spawning = Runners_->GetSpawnRunnerPawnCoroutine();
  // This one step has to finish the spawning, since the runner is read right after it.
  spawning.Run().Step();
  runner_ = &dynamic_cast<RunnerPawnExtension&>(spawning.SpawnedRunner());
  runner_->ShowRevivePopup.Add(this, [this](const auto&) { StartRoutine(HelpUp()); });
  // Must come before CreateNewTrackLaneFollower, which builds the follower from this position.
  runner_->Owner().SetPosition(Configuration_->StartingPosition);
  // Hearts_ 3 adds 2, which makes 3 if the runner brings 1 of its own. Healing comes after, to
  // fill the raised maximum.
  runner_->PawnHealth().AddMaxHealth(Hearts_ - 1);
  runner_->PawnHealth().FullHeal();
  ServiceLocator& services = ServiceLocator::Current();
  services.Register<IRunnerPawn>(runner_.Get());
  dynamic_cast<EtherealManager&>(services.Resolve<IEtherealManager>()).Configure(*runner_);
  Coins_->SetPawn(runner_.Get());
  Coins_->Owner().Find<CoinChime>()->ListenTo(*runner_->CoinMagnetizer());
  CreateNewTrackLaneFollower();
  runner_->StartRunning();
  services.Resolve<GestureRecognizer>().GetGestures(true);  // a swipe at the notice is not meant for this run
  // The inventory's amount runs on from run to run: 40 here and 52 later make 12 coins for this
  // run.
  coinsBefore_ = InventorySystemPlaceholder::TryGet().CoinAmount;
  Camera_->Configure(*runner_, runner_->Motor());
  seconds_ = 0;
  // Kept last: from the second run on, IsRunning turns true only here, and OnUpdate then relies on
  // the road and the runner.
  hasEnded_ = false;
}

// Nobody is asked: the first fall is free.
Routine CausewayRun::HelpUp() {
  co_await Seconds(1);
  // Counted so that ShouldShowRevivePopup, which accepts 0 and refuses 1, turns down a second
  // offer.
  ++runner_->TimesRevivedFree;
  runner_->BeginSaveMe(SafeGroundSearchUtility::FindSafeReviveLocation(*runner_));
  co_await Seconds(runner_->ReviveSettings->ResumeInSeconds);
  runner_->EndSaveMe();
}

void CausewayRun::CreateNewTrackLaneFollower() {
  follower_ = std::make_shared<TrackLaneFollower2>(road_->Objects().TrackTrackLanes2(), runner_->Position());
  runner_->SetTrackLaneFollower(follower_);
}

// Also called after a failed start, so each part may be absent. The follower goes before the road
// whose lanes it was given.
void CausewayRun::TakeAway() {
  if (runner_) Destroy(&runner_->Owner());
  follower_ = nullptr;
  road_ = nullptr;
}

void CausewayRun::OnUpdate() {
  // Stops with the end of the run, so the last figures stay while the result is shown.
  if (!IsRunning()) return;
  seconds_ += Time::Delta();
  road_->Update();
  ShowFigures();
}

// Texts are laid out anew only when they change.
void CausewayRun::ShowFigures() {
  const int metres = GetCurrentRunMeters(), coins = CoinsCollectedThisRun();
  const int hearts = runner_->Health().HitPointsRemaining();
  // std::exchange stores the new value and hands back the old one. The shown values begin at -1,
  // so even a 0 is written the first time.
  if (std::exchange(metresShown_, metres) != metres) Metres_->SetText(Format("{0} m", metres));
  if (std::exchange(coinsShown_, coins) != coins) CoinsTaken_->SetText(Format("{0}", coins));
  if (std::exchange(heartsShown_, hearts) != hearts) HeartsLeft_->SetText(Format("{0}", hearts));
}

// The cast cuts off the fraction: 99.9 counts as 99.
int CausewayRun::GetCurrentRunMeters() const { return runner_ ? static_cast<int>(runner_->TotalDistanceRan()) : 0; }

int CausewayRun::CoinsCollectedThisRun() const {
  return InventorySystemPlaceholder::TryGet().CoinAmount - coinsBefore_;
}

Ref<TrackSegment> CausewayRun::GetLastTrackSegmentPlayerWasOn() const {
  return follower_ ? follower_->CurrentTrackSegment() : nullptr;
}

}  // namespace Vantor
