/*
 * Turns the settings of one kind of guard into what the game works with: named fields for content,
 * boxes in world space, and Damage values. The Describe functions tie names to members, and
 * EnemyConfig gathers the smaller settings structs as fields of its own. After loading, OnLoad
 * fills in a missing debug name, and CheckContent complains about a missing prefab. During play,
 * the guard's brain reads the settings directly and calls ToDamage and HalfOf when a contact or a
 * landing needs them, so the results follow the guard's current position and direction.
 */
#include "game/guards/enemy_config.h"

#include "engine/text/text.h"
#include "framework/values/axis_aligned_rotation_utilities.h"
#include "framework/values/math_utility.h"
#include "game/guards/enemy_body.h"
#include "game/guards/enemy_brain_asset.h"
#include "game/runner/hurt/elemental_damage_helper.h"
#include "game/track/gifts/power_pickup_spawner.h"
#include "game/track/lanes/track_space.h"

namespace Vantor::Enemies {

void BoxAround::Describe(TypeBuilder<BoxAround>& type) {
  type.Field("Centre", &BoxAround::Centre).Field("Extents", &BoxAround::Extents);
}
// Snaps the guard's forward direction to a world axis and turns the centre and the extents with
// it. The turn can make an extent negative, hence Abs: for a guard that faces along x, extents of
// (2, 1, 5) become (5, 1, 2).
Bounds BoxAround::Of(const SceneObject& guard) const {
  const Vec3 ahead = AxisAlignedRotationUtilities::ToAxisVector(guard.Forward());
  const auto turn = [=](Vec3 v) { return AxisAlignedRotationUtilities::RotateFromLocalToWorld(v, ahead); };
  return {guard.Position() + turn(Centre), MathUtility::Abs(turn(Extents))};
}

// Turns the box while its centre is still relative to the guard, and adds the position afterwards.
// The other order would swing the box around the world's origin.
Bounds BoxAround::HalfOf(const SceneObject& guard) const {
  Bounds box =
      AlignToTrackHelper::LookAt({Centre, Extents}, AxisAlignedRotationUtilities::ToAxisVector(guard.Forward()));
  box.Centre += guard.Position();
  return box;
}

void EnemyDamageConfig::Describe(TypeBuilder<EnemyDamageConfig>& type) {
  type.Field("Entry", &EnemyDamageConfig::Entry)
      .Field("Value", &EnemyDamageConfig::Value)
      .Field("DamageType", &EnemyDamageConfig::DamageType, "Element");
}
// A table row takes precedence: with a nonzero ID, Value and DamageType are ignored. With the
// defaults, the result is a damage of 0, which MeleeAttackPawn treats as a touch that does not
// hurt.
Damage EnemyDamageConfig::ToDamage() const {
  if (Entry.ID != 0) return Entry.InstantiateFor("the damage of a guard");
  Damage damage(Value, {}, "Enemy");
  // Damage to hearts carries no hazard tag; the other types are marked with the tag of their
  // meter.
  if (DamageType != HazardTypes::Hearts) damage.AddTag(ElementalDamageHelper::GetHazardTypeTag(DamageType));
  return damage;
}

// The brain picks an effect by passing a pointer to one of these members to PlayOptionalFX. A new
// effect therefore needs a member, a line here and a call that plays it.
void EnemyFXCollectionAsset::Describe(TypeBuilder<EnemyFXCollectionAsset>& type) {
  type.Field("AppearFX", &EnemyFXCollectionAsset::AppearFX)
      .Field("HitByPlayerFX", &EnemyFXCollectionAsset::HitByPlayerFX)
      .Field("HitByFastFallFX", &EnemyFXCollectionAsset::HitByFastFallFX)
      .Field("DefeatFX", &EnemyFXCollectionAsset::DefeatFX)
      .Field("MeleeAttackPlayerFX", &EnemyFXCollectionAsset::MeleeAttackPlayerFX)
      .Field("DealReciprocalDamageFX", &EnemyFXCollectionAsset::DealReciprocalDamageFX)
      .Field("BumpedOtherEnemyFX", &EnemyFXCollectionAsset::BumpedOtherEnemyFX)
      .Field("TurnToGoldFX", &EnemyFXCollectionAsset::TurnToGoldFX)
      .Field("PowerPickupTemplate", &EnemyFXCollectionAsset::PowerPickupTemplate)
      .Field("PowerPickupSpawnerSettings", &EnemyFXCollectionAsset::PowerPickupSpawnerSettings);
}

// The spin curve gets its default by copying the bounce curve when the struct is made. Content
// that sets only the bounce curve therefore leaves the spin curve at the default ease.
void EnemyCoinPickupAnimation::Describe(TypeBuilder<EnemyCoinPickupAnimation>& type) {
  type.Field("AnimationDuration", &EnemyCoinPickupAnimation::AnimationDuration)
      .Field("CoinBounceAnimationHeight", &EnemyCoinPickupAnimation::CoinBounceAnimationHeight)
      .Field("CoinSpinAmount", &EnemyCoinPickupAnimation::CoinSpinAmount)
      .Field("CoinBounceAnimationCurve", &EnemyCoinPickupAnimation::CoinBounceAnimationCurve)
      .Field("CoinSpinAnimationCurve", &EnemyCoinPickupAnimation::CoinSpinAnimationCurve);
}

// KnockbackDistance matters beyond passing: TakeBump calls DoKnockback without a distance, so this
// value also sets how far guards land after another guard has bumped them.
void EnemyConfig::PlayerPassSettings::Describe(TypeBuilder<PlayerPassSettings>& type) {
  type.Field("PassTriggerDistance", &PlayerPassSettings::PassTriggerDistance)
      .Field("KnockbackOnPass", &PlayerPassSettings::KnockbackOnPass)
      .Field("KnockbackProximityPrereq", &PlayerPassSettings::KnockbackProximityPrereq)
      .Field("KnockbackDistance", &PlayerPassSettings::KnockbackDistance)
      .Field("IncreaseDangerOnPass", &PlayerPassSettings::IncreaseDangerOnPass)
      .Field("DangerIncreaseProximityPrereq", &PlayerPassSettings::DangerIncreaseProximityPrereq)
      .Field("DangerIncreaseOnPass", &PlayerPassSettings::DangerIncreaseOnPass);
}

// The seek fields have an effect only if KnockbackOnHit is set and at least one of the two seek
// switches is on. MaxSeekDistance also scales the duration of the jump at a target, so a larger
// value makes jumps at near targets quicker.
void EnemyConfig::SurviveHitSettings::Describe(TypeBuilder<SurviveHitSettings>& type) {
  type.Field("KnockbackOnHit", &SurviveHitSettings::KnockbackOnHit)
      .Field("KnockbackSeekOtherEnemies", &SurviveHitSettings::KnockbackSeekOtherEnemies)
      .Field("KnockbackSeekObstacles", &SurviveHitSettings::KnockbackSeekObstacles)
      .Field("SeekCrossLaneRange", &SurviveHitSettings::SeekCrossLaneRange)
      .Field("MinSeekDistance", &SurviveHitSettings::MinSeekDistance)
      .Field("MaxSeekDistance", &SurviveHitSettings::MaxSeekDistance)
      .Field("MaxSeekHeightChange", &SurviveHitSettings::MaxSeekHeightChange)
      .Field("KnockbackDistance", &SurviveHitSettings::KnockbackDistance)
      .Field("IncreaseDangerOnHit", &SurviveHitSettings::IncreaseDangerOnHit)
      .Field("DangerIncreaseOnHit", &SurviveHitSettings::DangerIncreaseOnHit)
      .Field("DropCoinsOnHit", &SurviveHitSettings::DropCoinsOnHit);
}

// Powers and damage amounts work in pairs, one pair for each side of a guard. In a landing, the
// feet of the guard that lands meet the head of the other: FeetPower 3 against HeadPower 2 deals
// the lander's FeetAttackDamageAmount, while 1 against 2 deals the other guard's
// HeadWinsDamageAmount to the lander.
void EnemyConfig::InteractWithOtherEnemySettings::Describe(TypeBuilder<InteractWithOtherEnemySettings>& type) {
  using S = InteractWithOtherEnemySettings;
  type.Field("EnemyCollisionBounds", &S::EnemyCollisionBounds, "Shape")
      .Field("FeetPower", &S::FeetPower)
      .Field("FeetAttackDamageAmount", &S::FeetAttackDamageAmount, "DamageOtherEnemiesOnKnockbackHit",
             "DamageOtherEnemiesAmount")
      .Field("HeadPower", &S::HeadPower)
      .Field("HeadWinsDamageAmount", &S::HeadWinsDamageAmount)
      .Field("FrontPower", &S::FrontPower)
      .Field("FrontAttackDamageAmount", &S::FrontAttackDamageAmount)
      .Field("BackPower", &S::BackPower)
      .Field("BackWinsDamageAmount", &S::BackWinsDamageAmount, "BackWinDamageAmount", "BackRetaliateDamageAmount")
      .Field("HasGroundShockwave", &S::HasGroundShockwave)
      .Field("GroundShockwaveZone", &S::GroundShockwaveZone)
      .Field("GroundShockwaveDamage", &S::GroundShockwaveDamage);
}

// The nested settings, boxes and damage appear here as single fields, because their own Describe
// functions name their parts. A new setting of a nested struct belongs there, not here.
void EnemyConfig::Describe(TypeBuilder<EnemyConfig>& type) {
  type.Field("EnemyPrefab", &EnemyConfig::EnemyPrefab)
      .Field("DebugName", &EnemyConfig::DebugName, "DisplayName")
      .Field("FXCollection", &EnemyConfig::FXCollection)
      .Field("ShowHealthBar", &EnemyConfig::ShowHealthBar)
      .Field("HealthBarHeight", &EnemyConfig::HealthBarHeight)
      .Field("BaseHealth", &EnemyConfig::BaseHealth)
      .Field("SpawnBudgetCost", &EnemyConfig::SpawnBudgetCost)
      .Field("AppearDistance", &EnemyConfig::AppearDistance)
      .Field("AppearOnTrack", &EnemyConfig::AppearOnTrack)
      .Field("AppearDurationSeconds", &EnemyConfig::AppearDurationSeconds)
      .Field("NoObstaclesSpawnZone", &EnemyConfig::NoObstaclesSpawnZone)
      .Field("TellDistance", &EnemyConfig::TellDistance)
      .Field("Features", &EnemyConfig::Features)
      .Field("ScoreOnKilled", &EnemyConfig::ScoreOnKilled)
      .Field("CoinsOnKilledBase", &EnemyConfig::CoinsOnKilledBase, "CoinsOnKilled")
      .Field("PetFoodOnKilledBase", &EnemyConfig::PetFoodOnKilledBase, "PetFoodOnKilled")
      .Field("PassSettings", &EnemyConfig::PassSettings)
      .Field("SurvivedHitSettings", &EnemyConfig::SurvivedHitSettings)
      .Field("BumpSettings", &EnemyConfig::BumpSettings)
      .Field("DamageToPlayerOnTouch", &EnemyConfig::DamageToPlayerOnTouch)
      .Field("EnemyBrain", &EnemyConfig::EnemyBrain)
      .Field("PickupCoins", &EnemyConfig::PickupCoins)
      .Field("CoinPickupBounds", &EnemyConfig::CoinPickupBounds)
      .Field("CoinPickupAnimation", &EnemyConfig::CoinPickupAnimation)
      .Field("DeathAnimationDuration", &EnemyConfig::DeathAnimationDuration, "DefeatAnimationDuration")
      .Field("DeathAnimationSideHitRotation", &EnemyConfig::DeathAnimationSideHitRotation)
      .Field("DeathAnimationFlyBackSpeed", &EnemyConfig::DeathAnimationFlyBackSpeed, "DefeatAnimationDuration")
      .Field("SlowKnockbackDuration", &EnemyConfig::SlowKnockbackDuration)
      .Field("FastHopDuration", &EnemyConfig::FastHopDuration);
}

// The prefab is the only reference that is checked. Others, such as EnemyBrain and
// CoinPickupAnimation, may be null and have fallbacks.
void EnemyConfig::CheckContent(const Reader& reader) const {
  if (!EnemyPrefab) reader.Inside("EnemyPrefab").Complain("is missing: the guard has no prefab");
}

// Fills only an empty name, so a name given in the content is kept.
void EnemyConfig::OnLoad() {
  if (DebugName.empty()) DebugName = Name();
}

// Underscores go first, so that a split "Enemy_Config" is found as well: "Enemy_Config_Bat"
// becomes "EnemyConfigBat" and then "Bat". A name made of nothing else gives an empty string.
std::string EnemyConfig::DebugNameShort() const { return Replace(Replace(DebugName, "_", ""), "EnemyConfig", ""); }

}  // namespace Vantor::Enemies
