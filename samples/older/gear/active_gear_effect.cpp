/*
 * Runs older gear: a gesture of the runner sets off an effect if its cooldown allows it, and the
 * cooldown then begins again. OnEnable ties an effect to the pawn of the active run and OnDisable
 * unties it. In between, ActivateEffect checks the cooldown, calls the subclass's Act and restarts
 * the count. The whip effects share Reach, which casts a box ahead of the runner. Progress goes
 * out through CooldownEvent, from a routine for time and metres and from the pickup event for
 * coins.
 */
#include "samples/older/gear/active_gear_effect.h"

#include <algorithm>
#include <cmath>
#include <utility>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "engine/tweens/tween.h"
#include "framework/debug/debug_visualizer.h"
#include "game/coins/coin_pickup.h"
#include "game/enemies/enemy.h"
#include "game/powers/active_powers.h"
#include "game/powers/powers_table.h"
#include "game/runner/operations/damage_operations.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::GearSystem {

// ---- cooldown ----

EnumNames<GearCooldown::CooldownType> NamesOf(GearCooldown::CooldownType) {
  using enum GearCooldown::CooldownType;
  static constexpr std::pair<std::string_view, GearCooldown::CooldownType> names[] = {
      {"None", None}, {"Time", Time}, {"Coins", Coins}, {"Distance", Distance}};
  return names;
}
void GearCooldown::Describe(TypeBuilder<GearCooldown>& type) {
  type.Field("Type", &GearCooldown::Type_).Field("Value", &GearCooldown::Value_);
}

double GearCooldown::Count() const {
  const IRunnerGameLifetime* const run = IRunnerGameLifetime::ActiveInstance();
  switch (Type_) {
    case CooldownType::Time: return Time::Now();
    case CooldownType::Coins: return run ? run->CoinsCollectedThisRun() : 0;
    default: return run ? run->GetCurrentRunMeters() : 0;
  }
}
// A time begins as already passed, so such gear is ready at once, while coins and metres must
// first be gathered. With a Value_ of 8 at second 100, since_ becomes 92 and no wait is left.
void GearCooldown::Init() { since_ = Type_ == CooldownType::Time ? Count() - Value_ : Count(); }
void GearCooldown::StartCooldown() { since_ = Count(); }
float GearCooldown::CurrentCooldownValue() const {
  const auto passed = static_cast<float>(Count() - since_);
  return Type_ == CooldownType::Time ? std::max(Value_ - passed, 0.f) : passed;
}
float GearCooldown::GetCooldownPercentage() const {
  // Gear without a cooldown counts as full. Leaving here for a Value_ of 0 or less also keeps the
  // division below from a zero divisor.
  if (Type_ == CooldownType::None || Value_ <= 0) return 1;
  // For 8 seconds, a use 2 seconds ago gives 6 / 8 = 0.75. For 10 coins, 6 collected since the
  // last use give 0.6.
  return std::clamp(CurrentCooldownValue() / Value_, 0.f, 1.f);
}
bool GearCooldown::CanActivateGear() const {
  // A time is ready when it has fallen to 0, the other types when their share has risen to 1. The
  // type None is ready at each call, because its share is 1.
  return Type_ == CooldownType::Time ? CurrentCooldownValue() <= 0 : GetCooldownPercentage() >= 1;
}

// ---- activation ----

EnumNames<ActiveGearEffect::Gesture> NamesOf(ActiveGearEffect::Gesture) {
  using enum ActiveGearEffect::Gesture;
  static constexpr std::pair<std::string_view, ActiveGearEffect::Gesture> names[] = {
      {"OnFastFallDetected", OnFastFallDetected},
      {"OnSlideDetected", OnSlideDetected},
      {"OnJumpDetected", OnJumpDetected}};
  return names;
}
void ActiveGearEffect::Describe(TypeBuilder<ActiveGearEffect>& type) {
  type.Field("Gesture", &ActiveGearEffect::Gesture_).Field("Cooldown", &ActiveGearEffect::Cooldown_);
}

static Event<>& EventOf(RunnerPawnExtension& runner, ActiveGearEffect::Gesture gesture) {
  switch (gesture) {
    case ActiveGearEffect::Gesture::OnSlideDetected: return runner.OnSlideDetected;
    case ActiveGearEffect::Gesture::OnJumpDetected: return runner.OnJumpDetected;
    case ActiveGearEffect::Gesture::OnFastFallDetected: return runner.OnFastFallDetected;
  }
  // Reached only with a number outside the enumeration, since each named gesture returns above.
  throw OutOfRange(Format("No gesture has the number {0}", static_cast<int>(gesture)));
}
void ActiveGearEffect::OnEnable() {
  runner_ = IRunnerGameLifetime::ActiveInstancePawn();
  if (!runner_) return;
  // Each enabling begins the cooldown afresh, and this must come before TellMetres reads the
  // count.
  Cooldown_.Init();
  EventOf(*runner_, Gesture_).Add(this, &ActiveGearEffect::ActivateEffect);
  if (Cooldown_.Type() == GearCooldown::CooldownType::Coins)
    runner_->OnCoinPickUp.Add(this, &ActiveGearEffect::TellCoins);
  if (Cooldown_.Type() == GearCooldown::CooldownType::Distance) StartRoutine(telling_, TellMetres());
}
void ActiveGearEffect::OnDisable() {
  // TellMetres has no end of its own, so it has to be stopped here.
  telling_.Stop();
  if (!runner_) return;
  EventOf(*runner_, Gesture_).Remove(this, &ActiveGearEffect::ActivateEffect);
  runner_->OnCoinPickUp.Remove(this, &ActiveGearEffect::TellCoins);
}
void ActiveGearEffect::ActivateEffect() {
  if (!Cooldown_.CanActivateGear()) return;
  // The new count begins after Act, so coins or metres that are added during Act do not help
  // towards the next use. If Act throws, no cooldown begins.
  Act(*runner_);
  Cooldown_.StartCooldown();
  if (Cooldown_.Type() == GearCooldown::CooldownType::Time) StartRoutine(telling_, TellTime());
}
Routine ActiveGearEffect::TellTime() {
  // The event follows the wait, so the last one comes after the time has run out and carries 0. A
  // cooldown of 0.25 seconds tells about 0.6, 0.2 and 0.
  while (!Cooldown_.CanActivateGear()) {
    co_await Seconds(0.1);
    CooldownEvent(Cooldown_.GetCooldownPercentage());
  }
}
// The event's own number is ignored: listeners get the total since the last use.
void ActiveGearEffect::TellCoins(int) { CooldownEvent(Cooldown_.CurrentCooldownValue()); }
Routine ActiveGearEffect::TellMetres() {
  for (float told = 0;; co_await NextFrame()) {
    const float metres = std::floor(Cooldown_.CurrentCooldownValue());
    // Tells a metre only when the whole number grows: readings of 2.9, 3.1, 3.6 and 5.2 after a
    // told 2 send 3 and 5. A use drops the count to 0, which resets told without an event, so that
    // telling resumes at 1.
    if (metres > std::exchange(told, metres)) CooldownEvent(metres);
  }
}

void BootCoinsActiveEffect::Describe(TypeBuilder<BootCoinsActiveEffect>& type) {
  type.Base<ActiveGearEffect>().Field("PowerEntryID", &BootCoinsActiveEffect::PowerEntryID_);
}
void BootCoinsActiveEffect::Act(RunnerPawnExtension& runner) {
  Log(Format("The boots activate power {0}", PowerEntryID_), this);
  runner.ActivatePowerWithID(PowerEntryID_);
}

// ---- whip ----

void WhipEffect::Describe(TypeBuilder<WhipEffect>& type) {
  type.Base<ActiveGearEffect>()
      .Field("Height", &WhipEffect::Height_)
      .Field("Length", &WhipEffect::Length_)
      .Field("Width", &WhipEffect::Width_)
      .Field("XPosition", &WhipEffect::XPosition_)
      .Field("WhipLayerMask", &WhipEffect::WhipLayerMask_)
      .Field("ShowDebugBox", &WhipEffect::ShowDebugBox_)
      .Operation("SetShowDebugBox", &WhipEffect::SetShowDebugBox);
}

std::span<const Hit> WhipEffect::Reach(const RunnerPawnExtension& runner) {
  const SceneObject& body = runner.Owner();
  // In the runner's own axes Length_ widens the box sideways, Height_ upwards and Width_ forwards.
  // Width_ is also the distance of the cast: with 2, the box starts 1 metre ahead and sweeps 2
  // metres on.
  const Vec3 ahead = body.Forward(), extents = body.Scale() + Vec3(Length_, Height_, Width_);
  const Vec3 centre = body.Position() + Up * 0.5f + ahead * (Width_ / 2) + body.Right() * XPosition_;
  // The box that is shown stands for the whole sweep, so its centre lies half the distance further
  // on and it is longer along the way by as much at each end.
  if (ShowDebugBox_)
    StartRoutine(ShowBox(centre + ahead * (Width_ / 2), extents + Vec3(0, 0, Width_ / 2), body.Rotation()));
  // The hits land in hits_, which has room for 32, so a further call to Reach overwrites the
  // result of the one before.
  return BoxCast(centre, extents, body.Rotation(), ahead, Width_, hits_, WhipLayerMask_);
}

Routine WhipEffect::ShowBox(Vec3 centre, Vec3 extents, Quat rotation) const {
  // Centre and rotation are copies from the moment of use, so the box stays there while the runner
  // moves on.
  const DebugVisualizer::WireCube box(centre, extents, rotation, {1, 0.6f, 0, 1});
  for (const double end = Time::Now() + 0.5; Time::Now() < end; co_await NextFrame())
    box.Draw(DebugVisualizer::ThisFrame());
}

void WhipGear::Describe(TypeBuilder<WhipGear>& type) {
  type.Base<WhipEffect>().Field("MaxEnemiesHit", &WhipGear::MaxEnemiesHit_);
}
void WhipGear::Act(RunnerPawnExtension& runner) {
  runner.OnWhipAttackStarted();
  const auto* const tool = runner.Owner().Find<PawnToolDamage>();
  std::vector<Enemies::IEnemy*> struck;  // each guard once, even if it has several colliders
  for (const Hit& hit : Reach(runner)) {
    // Hits come nearest first, so the limit keeps the closest guards. With a limit of 2, hits on
    // A, A, B and C damage A and B once each. A limit of 0 damages none, though the attack has
    // still been announced above.
    if (!tool || static_cast<int>(struck.size()) >= MaxEnemiesHit_) return;
    auto* const guard = hit.Collider ? hit.Collider->Owner().FindInParents<Enemies::IEnemy>() : nullptr;
    if (!guard || std::ranges::count(struck, guard) > 0) continue;
    struck.push_back(guard);
    guard->TakeDamage(Damage(tool->ToolDamage.ModifiedValue), false);
    runner.OnWhipAttackDamage(hit.Point);
  }
}

void WhipMetalDetectorEffect::Act(RunnerPawnExtension& runner) {
  // Only moves the coins, to the runner's own position within half a second.
  for (const Hit& hit : Reach(runner))
    if (const auto* const coin = hit.Collider->Owner().Find<CoinPickup>())
      MoveCoinToPlayer(coin->Owner(), runner.Owner(), Zero, 0.5f);
}

void WhipMetalDetectorEffect::MoveCoinToPlayer(SceneObject& coin, const SceneObject& target,
                                               Vec3 targetLocalEndPosition, float duration) {
  const auto offset = [&coin, &target] { return coin.Position() - target.Position(); };
  // The tween runs on the offset, not on the position, so the coin follows a moving target: with
  // an offset of 3 left and the target now at 5, it is put at 8. Offsets are along the world's
  // axes, as the target's rotation is not applied.
  const auto place = [&coin, target = Ref(&target), isCollected = false](Vec3 from) mutable {
    // Once the coin has been seen inactive this stays true, so a coin that is switched on again
    // during the tween is no longer moved.
    isCollected = isCollected || !coin.ActiveInScene();
    if (target && !isCollected) coin.SetPosition(target->Position() + from);
  };
  ValueTo(coin, offset, place, targetLocalEndPosition, duration);
}

void GearCooldownUI::Describe(TypeBuilder<GearCooldownUI>& type) {
  type.Field("Effect", &GearCooldownUI::Effect_).Field("CooldownImage", &GearCooldownUI::CooldownImage_);
}

void GearDebugMenu::Describe(TypeBuilder<GearDebugMenu>& type) {
  type.Field("ShowWhipDebugToggle", &GearDebugMenu::ShowWhipDebugToggle_).Field("AllWhips", &GearDebugMenu::AllWhips_);
}
void GearDebugMenu::OnStart() {
  ShowWhipDebugToggle_->Changed.Add(this, &GearDebugMenu::OnToggleChangeValue);
  // Gives the whips the toggle's starting state, without waiting for a first change.
  OnToggleChangeValue(ShowWhipDebugToggle_->IsOn());
}
void GearDebugMenu::OnToggleChangeValue(bool isActive) {
  for (const Ref<WhipEffect>& whip : AllWhips_) whip->SetShowDebugBox(isActive);
}

}  // namespace Vantor::GearSystem
