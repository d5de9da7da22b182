/*
 * Drives a run while it lasts and decides what follows a death. UpdateRunning counts the time,
 * pays queued coins, stores the run now and then, moves the road along and ends the run at its
 * goal. Other parts ask here for the runner's distance, stretch, pet and guards, and get null, 0
 * or a default while those do not exist. After a death ShowSaveMePopup starts OfferRevive, which
 * leads either to PostReviveSequence and back into the run or to HandleEndRun. Time scale and
 * danger level are shared with the rest of the game, so the revive has to set them anew.
 */
#include "game/run/flow/runner_game_lifetime.h"

#include <array>
#include <cmath>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/scenes/scenes.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "engine/ui/text/texts.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "framework/values/global_game_values.h"
#include "game/account/player/vnt_player_data.h"
#include "game/enemies/enemy_gameplay_manager.h"
#include "game/game_events.h"
#include "game/guards/chaser/chaser_gameplay_manager.h"
#include "game/guards/enemy_body.h"
#include "game/guards/enemy_director.h"
#include "game/guards/guards_in_box.h"
#include "game/layer_masks.h"
#include "game/pets/active_pet_system.h"
#include "game/powers/values/vn_vars.h"
#include "game/run/flow/after_run_cameras.h"
#include "game/run/flow/safe_ground_search_utility.h"
#include "game/run/hud/popups/vfx_controller.h"
#include "game/run/hud/runner_pawn_hud.h"
#include "game/run/popups/save_me_popup.h"
#include "game/runner/coin_meter/ui_coin_meter.h"
#include "game/runner/motion/runner_motor.h"
#include "game/runner/revive/runner_pawn_invincibility_ability.h"
#include "game/runner/run/game_lifetime_analytics.h"
#include "game/runner/score/score_floater.h"
#include "game/runner/strikes/destroy_obstacle_helper.h"
#include "game/sound/audio_manager.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_blueprint_template.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/obstacles/jump_pad.h"
#include "game/track/parts/gap_part_template.h"
#include "game/track/themes/segment_theme_extensions.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor {

// Writes the new total, not the difference: with 40 coins collected, 5 more set it to 45.
void RunnerGameLifetime::AddCoins(int coins) {
  GameState_->SetCurrentRunCollectedCoins(CoinsCollectedThisRun() + coins);
}

void RunnerGameLifetime::AddPetFood(int amount) { pet_->AddPetFood(amount); }

void RunnerGameLifetime::ShowScoreBonus() { hud_->ShowScoreMultiplier(); }

// Shows the bonus only; PayQueuedCoins has paid the coins before. On the first run, or without the
// popups' controller, it shows nothing.
void RunnerGameLifetime::ShowCoinBonus() {
  auto* const popups = ServiceLocator::Find<UI::VFXController>();
  if (!popups || GameState_->IsFirstRun) return;
  popups->PlayVFX("COIN_BONUS", texts->Find("Run_CoinBonus"));
  constexpr float Later = 0.6f;  // seconds; the player reads the words first
  Services().Resolve<UICoinMeter>().PlayCoinsAnimation(Later);
}

// The flag goes to the active run, which need not exist: EnterEnding clears it at its end. The
// event is reported in either case.
void RunnerGameLifetime::OnEnterTutorialTrigger() {
  GameEventSystem::Report(GameEvents::TrackTriggerHit);
  if (auto* const run = ActiveInstance()) run->HasPendingTutorialFlag = true;
}

void RunnerGameLifetime::Describe(TypeBuilder<RunnerGameLifetime>& type) {
  type.Base<PreparedRun>()
      .Field("DeathAnimationWaitTime", &RunnerGameLifetime::DeathAnimationWaitTime_)
      .Field("ScoreFloater", &RunnerGameLifetime::ScoreFloater_)
      .Field("DamageText", &RunnerGameLifetime::DamageText_)
      .Field("HubPlace", &RunnerGameLifetime::HubPlace_)
      .Field("AfterRunCameras", &RunnerGameLifetime::AfterRunCameras_);
}

// ---- each frame ----

void RunnerGameLifetime::OnUpdate() {
  GameLifetime::OnUpdate();
  // Called on every update, whether the runner is running or not.
  ReportEverySecond();
}

// Pays coins that powers have put into the game variable QueuedCoinsToGive.
void RunnerGameLifetime::PayQueuedCoins() {
  const float coins = VNVars::QueuedCoinsToGive->Value();
  if (coins <= 0) return;
  // Less than one coin is not paid, yet it is cleared below like the rest: 0.4 neither pays nor
  // waits for the next frame.
  if (coins >= 1) {
    runner_->AddCoinsToInventory(ToInt32(coins), true);
    ShowCoinBonus();
  }
  // The amount can come from the base value and from modifiers, so both are cleared. If one were
  // left, the same coins would be paid again in the next frame.
  VNVars::QueuedCoinsToGive->ResetBaseValue();  // a power may have set the base value
  VNVars::QueuedCoinsToGive->RemoveAllModifiersInGroup(GlobalGameValues::RunnerGameLifetimeGroup);
}

void RunnerGameLifetime::ReportEverySecond() {
  if (Time::Now() - lastSecond_ <= 1) return;
  // Rounded down to keep the beat on whole seconds. A report at 5.02 stores 5, so the next is due
  // just after 6; storing 5.02 would let each late frame delay all later ones. After a long frame
  // there is one report, not one for each second missed.
  lastSecond_ = std::floor(Time::Now());
  GameEventSystem::Report(GameEvents::EverySecond);
}

void RunnerGameLifetime::UpdateRunning() {
  constexpr int HubIsOutOfSight = 60;  // metres
  secondsSinceStartOfRun_ += Time::Delta();
  // Paid before KeepRunNowAndThen, which stores the coins of the run.
  PayQueuedCoins();
  KeepRunNowAndThen();
  // OnApplicationFocus leaves this flag when it could not pause at once. During a perk choice the
  // exchange is not reached, so the flag waits until the choice is over; then it is cleared and
  // the game pauses just once.
  if (!inPerkChoiceMoment_ && std::exchange(pausesLater_, false)) PauseIfRunning();
  road_.Update(*runner_);
  // Metres are cut to whole numbers, so at 60.9 the hub still stands and at 61 it goes.
  if (HubPlace_ && GetCurrentRunMeters() > HubIsOutOfSight) Destroy(HubPlace_);
  // Asked after the road has been updated. The goal ends the run in the same way as the exit
  // button of the pause.
  if (!road_.Track()->System().HasReachedEndOfRun()) return;
  EndOnHisFeet();
}

// ---- for other parts of the game ----

Ref<PlayerData> RunnerGameLifetime::PlayerData() const { return VNTPlayerData::Instance(); }

// The summary may not exist yet, for instance while the run only waits behind the hub.
int RunnerGameLifetime::PetEggsCollectedThisRun() const {
  return summary_ ? static_cast<int>(summary_->PetEggs.size()) : 0;
}

// Cuts off the fraction: 12.9 metres are 12. Before there is a runner the distance is 0.
int RunnerGameLifetime::GetCurrentRunMeters() const {
  return runner_ ? static_cast<int>(runner_->TotalDistanceRan()) : 0;
}

std::shared_ptr<TrackLayoutNode> RunnerGameLifetime::GetCurrentTrackLayoutNode() const { return road_.Here(); }

// Null also when the pet system exists but no pet runs along; HasAnyPet relies on that.
Pets::ActivePetSystem* RunnerGameLifetime::ActivePet() const {
  return pet_ && pet_->CurrentPet() ? pet_.Get() : nullptr;
}

Enemies::EnemyGameplayManager* RunnerGameLifetime::EnemyManager() const { return road_.Guards(); }
// Null when the road has no guards, so callers have to check, as OnRunnerHeartLoss does.
const Enemies::EnemyGameplaySettings* RunnerGameLifetime::EnemyGameplaySettings() const {
  return road_.Guards() ? &road_.Guards()->Settings() : nullptr;
}

// Null while the runner has no node. For the last stretch that is known, use
// ForceRefreshLastTrackSegmentPlayerWasOn.
Ref<TrackSegment> RunnerGameLifetime::GetCurrentTrackSegment() const {
  const std::shared_ptr<TrackLayoutNode> node = GetCurrentTrackLayoutNode();
  return node ? node->Segment : nullptr;
}

Ref<TrackSegment> RunnerGameLifetime::ForceRefreshLastTrackSegmentPlayerWasOn() {
  // The search is made for what it leaves in road_. Without a runner the stretch known so far is
  // returned.
  if (runner_) road_.FindStretchBelow(*runner_);
  return road_.LastStretch();
}

// A name for reports: the template's name without its prefix, cut to 100 characters. Shorter names
// stay whole, and a segment without a blueprint is "Unknown".
std::string RunnerGameLifetime::GetSegmentNameFromTrackSegment(const TrackSegment* segment) {
  if (!segment || !segment->Blueprint) return "Unknown";
  return TrackBlueprintTemplate::WithoutPrefix(segment->Blueprint->Template->Name()).substr(0, 100);
}

// Poison is the default whenever the node, its theme or the theme's hazard extension is missing.
HazardTypes RunnerGameLifetime::CurrentPoisonType() const {
  const std::shared_ptr<TrackLayoutNode> node = GetCurrentTrackLayoutNode();
  const auto* const land =
      node && node->Theme() ? node->Theme()->TryGetExtension<SegmentThemeHazardExtension>() : nullptr;
  return land ? land->Hazard : HazardTypes::Poison;
}

void RunnerGameLifetime::SetInPerkChoiceMoment(bool on) {
  // Setting the same state again does nothing, so the sound filter and PerkChoiceMomentOver follow
  // real changes only.
  if (std::exchange(inPerkChoiceMoment_, on) == on) return;
  Services().Resolve<AudioManager>().ActiveLowPass(on);
  if (!on) PerkChoiceMomentOver();
}

void RunnerGameLifetime::ShowPerkChoice() {
  if (perks_.Offer(NoPerkChoicesMode)) PerkChoiceMomentOver();
}

// ---- getting up again ----

void RunnerGameLifetime::OnRunnerHeartLoss() {
  // With a factor of 0 the hit does not count: a raise by 0 would begin the level's time anew.
  const float factor = GlobalGameValues::Get<float>("DangerForLostHeart", 1).Value();
  // The factor scales what the settings say: an increase of 2 with a factor of 0.5 raises the
  // level by 1. Without guards there are no settings and nothing is raised.
  if (const auto* const danger = EnemyGameplaySettings(); danger && factor != 0) {
    Enemies::EnemyGameplayManager::RaiseDangerLevel(static_cast<float>(danger->DangerIncreaseForHeartLoss) * factor);
  }
  // Reported before the check for death, so the last heart is counted too, and also when the
  // factor has suppressed the danger.
  GameEventSystem::Report(GameEvents::HeartsLost, {1});
  if (!runner_->Health().IsDead()) return;
  KeepRun();  // the run may end here
  if (Chaser()) Chaser()->OnPawnDeath();
}

// The kind of guard that has struck the runner, or else the damage's source.
static std::string CauseOf(const Damage& damage) {
  // Only blows of guards carry a configuration worth naming: "KnightConfig" becomes "Knight". A
  // blow without one is put down to "Unknown Enemy", and all other damage names its own source.
  if (!damage.HasTag(DamageTags::EnemyMeleeTag)) return damage.DamageSource();
  const auto* const guard = damage.TryGetExtensionData<Ref<const Enemies::EnemyConfig>>();
  return guard && *guard ? Replace((*guard)->DebugName, "Config", "") : "Unknown Enemy";
}

void RunnerGameLifetime::UpdateCauseOfDeathString() {
  const Damage* const reason = runner_->PawnHealth().DeathReason();
  // No death reason means that the runner was still on his feet, at the goal or when the player
  // left.
  GameState_->LastCauseOfDeath = reason ? CauseOf(*reason) : "exited run";
}

// Returns at once; the offer goes on as a routine. The cause is written already here because
// EnterEnding would do so only after the offer.
void RunnerGameLifetime::ShowSaveMePopup(std::vector<std::shared_ptr<Power>> activePowers) {
  UpdateCauseOfDeathString();
  StartRoutine(OfferRevive(std::move(activePowers)));
}

// The powers are taken by value: the routine outlives its caller, and a reference would dangle
// after the first wait. Each way through ends in one of three: the run is already ending, the
// runner gets up, or HandleEndRun is called.
Routine RunnerGameLifetime::OfferRevive(std::vector<std::shared_ptr<Power>> activePowers) {
  using UI::ReviveAnswer;
  using UI::SaveMePopup;
  co_await RealSeconds(2);  // the death is shown first, also during a pause
  if (Ending()) co_return;  // meanwhile the run has ended at its goal
  auto& ability = PartOf<RunnerPawnInvincibilityAbility>(runner_->Owner());
  // An ability that is ready revives him without asking, so no popup is loaded. It is told so
  // before the revive begins.
  if (ability.ReadyToRevive()) {
    ability.AlreadyRevived();
    SaveMePopup::LogRevive("None");
    co_return HandleReviveSuccessful();
  }
  // The popup gets a copy of this source, and the answer set there arrives at the wait below.
  const TaskSource<ReviveAnswer> answer;
  const Ref<SaveMePopup> popup = co_await views_->Load<SaveMePopup>(
      UI::ViewId::SaveMePopup, [activePowers, answer](SaveMePopup& offer) { offer.Initialize(activePowers, answer); });
  if (!popup) answer.Set(ReviveAnswer::Declined);  // the popup was not loaded; an earlier answer is kept
  switch (co_await answer.Get()) {
    case ReviveAnswer::Revived: co_return HandleReviveSuccessful();
    case ReviveAnswer::Declined: co_return HandleEndRun();
  }
}

void RunnerGameLifetime::HandleReviveSuccessful() { runner_->StartRoutine(PostReviveSequence()); }

// Removes obstacles and guards between the camera and the runner, who would be hidden during the whole countdown.
static void ClearViewOf(const RunnerPawn& runner) {
  constexpr float ToCamera = 9;  // metres
  const Vec3 body = runner.Position() + Up;
  // The box reaches from the runner 9 metres back along his lane. It stays parallel to the axes:
  // on a straight along one axis it is narrow, but on a diagonal it grows about 6.4 metres in both
  // directions and clears more beside the road.
  Bounds view{body, Vec3(1.5f)};
  view.Encapsulate(body - runner.TrackLaneFollower()->Tangent() * ToCamera);
  DestroyObstacleHelper::DestroyObstaclesInZone(view, false);
  // Room for 32 colliders. The search comes after the destruction, so the places are not taken up
  // by what has just burst.
  std::array<ColliderRef, 32> left;
  constexpr LayerMask PadsAndAwnings = LayerMasks::Ground | LayerMasks::Obstacles;
  for (const ColliderRef& collider : OverlapBox(view.Centre, view.Extents, Quat(), left, PadsAndAwnings)) {
    // Jump pads and awnings don't burst, and the arrow above them would fill the foot of the picture.
    SceneObject& look = collider->Owner();
    if (look.Find<JumpPad>() || look.Find<BounceableGapObstacle>()) look.SetActive(false);
  }
  Enemies::EnemyDirector* const guards = Enemies::EnemyDirector::Current();
  if (!guards) return;
  // The guards go back to the pool and are not destroyed, so the director can use them again.
  for (Enemies::EnemyBody* const guard : Enemies::GuardsInBox(view)) guards->ReturnToPool(*guard);
}

// The popup has paused the game. After it the game runs at the speeds set here.
Routine RunnerGameLifetime::PostReviveSequence() {
  const ReviveSettings& settings = *runner_->ReviveSettings;
  ITimeScaleManager& time = Services().TimeScaleManager();
  time.SetTimeScale(settings.TimeScaleDuringCountdown);
  runner_->BeginSaveMe(SafeGroundSearchUtility::FindSafeReviveLocation(runner_->Position()));
  camera_->CutToRunner();  // round a corner, even a few metres would lead him out of the picture
  ClearViewOf(*runner_);
  // The level built up before the death would otherwise carry over into his new start.
  Enemies::EnemyGameplayManager::SetDangerLevelTo(0);
  hud_->Show();
  // There is a chaser only if guards were created. He is stopped and also hidden at once, so that
  // he does not stay in the picture.
  if (Chaser()) {
    Chaser()->StopChase();
    Chaser()->HideChaserInstant();
  }
  if (settings.ShowCountdown) {
    co_await hud_->ShowCountdownSequence();
  } else {
    co_await SpeedUp(settings.ResumeInSeconds);
  }
  runner_->EndSaveMe();
  // Whichever way was taken, the run goes on at exactly normal speed; without this line the
  // countdown's speed could remain.
  time.SetTimeScale(1);
}

// Only now is the death final, since until the offer was declined a revive was still possible. It
// is reported before EndGame, while the run has not yet been ended.
void RunnerGameLifetime::HandleEndRun() {
  runner_->ReportDeathFinal();
  EndGame();
}

}  // namespace Vantor
