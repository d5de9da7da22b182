/*
 * Gives obstacles their damage without a template, or changes it after set-up. ObstacleDamageSetup
 * calls SetUp itself, while ObstacleChanger waits for an obstacle and then follows its
 * SetupCompleted event.
 */
#include "game/track/obstacles/obstacle_damage.h"

#include "framework/objects/service_locator.h"

namespace Ostrel::Nembra::RunnerMode {

void ObstacleDamageSetup::Describe(TypeBuilder<ObstacleDamageSetup>& type) {
  type.Field("Obstacle", &ObstacleDamageSetup::Obstacle_)
      .Field("DamageType", &ObstacleDamageSetup::DamageType_)
      .Field("IsVolumetric", &ObstacleDamageSetup::IsVolumetric_);
}

void ObstacleDamageSetup::OnCreate() {
  if (!Obstacle_) Obstacle_ = Owner().Find<RunnerMode::Obstacle>();
  if (!Obstacle_ || !ServiceLocator::Exists()) return;
  const Damage damage = DamageTableEntryHandle{DamageType_}.GetEntry().Instantiate();
  // Both damages are equal, so a forgiven touch would hurt as much as a full one. With a null
  // source, PiecesOfWhole returns this obstacle alone.
  Obstacle_->SetUp({.IsVolumetric = IsVolumetric_, .CollisionDamage = damage, .PartialForgivenessDamage = damage},
                   nullptr);
}

void ObstacleChanger::OnEnable() {
  if (!obstacle_) StartRoutine(WaitForObstacleComponent());
}

Routine ObstacleChanger::WaitForObstacleComponent() {
  co_await Until([this] { return Owner().Find<RunnerMode::Obstacle>() != nullptr; });
  obstacle_ = Owner().Find<RunnerMode::Obstacle>();
  obstacle_->SetupCompleted.Add(this, &ObstacleChanger::ChangeObstacle);
  // An obstacle set up before the subscription has already raised its event, so the change is made
  // here at once.
  if (obstacle_->IsSetUp()) ChangeObstacle();
}

void StyledObstacleDamageSwapper::Describe(TypeBuilder<StyledObstacleDamageSwapper>& type) {
  type.Field("Damage", &StyledObstacleDamageSwapper::Damage_);
}

}  // namespace Ostrel::Nembra::RunnerMode
