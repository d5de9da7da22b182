/*
 * Lets a pet shoot on a test road and checks what its shots aim at, hit and break, and how much
 * they hurt. ShootingPet holds the road and a copy of one projectile. A test changes that copy and
 * puts up guards or blocks, then calls Begin, which hands the copy to the shared settings and
 * switches the shooting on. The last two tests need no road and look at the stats kept for each
 * rarity.
 */
#include <gtest/gtest.h>

#include <algorithm>
#include <vector>

#include "engine/animation/animator.h"
#include "engine/data/json_text.h"
#include "engine/physics/rigid_body.h"
#include "framework/events/core_events.h"
#include "framework/values/variable_definitions.h"
#include "game/pets/pet_controller.h"
#include "game/pets/shots/fx_outline.h"
#include "game/pets/shots/pets_shooting.h"
#include "game/pets/shots/projectile_turret_trigger.h"
#include "game/powers/values/vn_vars.h"
#include "guards/guard_world.h"

namespace Vantor::Pets {
namespace {

struct ShootingPet {
  explicit ShootingPet(Projectile::Type type) {
    assets->Find<NamedNumberVariableCollectionAsset>("values/game_variables")->CreateGlobalVariables();
    VNVars::FetchAllVariables();
    How.ShotType = type;
    How.DistanceToMortarShot = 12;
  }
  // Copies How into the settings, so a test has to change How before this call. The pet starts 1
  // to the right of the runner and 1.6 up.
  PetsShooting& Begin() {
    auto& settings = *assets->Find<PetProjectilesSettings>("account/pet_projectiles");
    settings.Test = true;
    settings.TesttProjectile = How;
    PetController& pet = Instantiate(*assets->Find<PetController>("actors/pets/sparkwren"));
    pet.Owner().SetPosition(Road.Runner().Position() + Vec3(1, 1.6f, 0));
    auto& shots = *pet.Owner().Find<PetsShooting>();
    shots.Initialize(Pet(std::make_shared<InventoryItem>(ItemData{}), PetData{}), pet);
    shots.SetEnabled(true);
    return shots;
  }

  // Measures from where the runner is at the moment of the call. The centre is at 1.2, half the
  // height, so the block stands on the ground.
  SceneObject& PutBlock(float ahead) {
    const Vec3 place{0, 1.2f, Road.Runner().Position().z + ahead};
    SceneObject& block = Road.World.PutBox(place, {2.4f, 2.4f, 0.5f}, Layer::Obstacle).Owner();
    block.Add<Obstacle>().SetUp({.CollisionDamage = Damage(1, {}, "Default")},
                                assets->Find<PartTemplate>("track/parts/block"));
    return block;
  }

  // Has to stay above How: members are built in the order of their declaration, and How is looked
  // up in assets as soon as it is built.
  Enemies::GuardWorld Road{{.Started = false}};
  // A copy, so changes do not reach the table. The bullet it points to is still shared, which is
  // why a test that changes the bullet instantiates one first.
  Projectile How = *assets->Find<ProjectileTableScriptable>("account/projectiles")->GetProjectileById(1);
};

TEST(PetShots, OfEachTypeReachAGuard) {
  for (const auto& [name, type] : NamesOf(Projectile::Type())) {
    ShootingPet pet(type);
    PetShotBullet& bullet = Instantiate(*pet.How.Bullet);
    bullet.SplashRange = type == Projectile::Type::Mortar ? 3 : 0;
    pet.How.Bullet = &bullet;
    pet.How.CanShootWithoutTarget = type == Projectile::Type::Manual;
    Enemies::EnemyBody& guard = pet.Road.Put("stander", 12);
    ASSERT_TRUE(pet.Road.StepUntil([&] { return guard.Brain().IsThreatening(); })) << name;
    const float before = guard.Brain().HitPoints();
    pet.Begin();
    // A manual pet gets one second in which nothing may happen; the tap then has to bring the shot
    // that the next check waits for.
    if (type == Projectile::Type::Manual) {
      pet.Road.Step(1);
      EXPECT_EQ(guard.Brain().HitPoints(), before) << "nobody has tapped";
      GameEventSystem::Report(CoreEvents::TapGesture);
    }
    EXPECT_TRUE(pet.Road.StepUntil([&] { return guard.Brain().HitPoints() < before; }, 3)) << name;
    EXPECT_GT(pet.Road.Runner().PetBulletHitCount, 0) << name;
  }
}

TEST(PetShots, ClearTheRunnersLaneFirst) {
  ShootingPet pet(Projectile::Type::Linear);
  std::vector<Enemies::EnemyBody*> row;
  // All three are equally far ahead, 3 apart, so an aim within 0.5 of the middle cannot be meant
  // for an outer one.
  for (const float aside : {-3.f, 0.f, 3.f}) row.push_back(&pet.Road.Put("stander", 15, aside));
  ASSERT_TRUE(pet.Road.StepUntil(
      [&] { return std::ranges::all_of(row, [](const auto* guard) { return guard->Brain().IsThreatening(); }); }));
  const PetsShooting& shots = pet.Begin();
  ASSERT_TRUE(pet.Road.StepUntil([&] { return shots.AimsAt().has_value(); }, 3));
  EXPECT_NEAR(shots.AimsAt()->x, 0, 0.5f);
}

TEST(PetShots, BreakWhatStandsInTheirWay) {
  ShootingPet pet(Projectile::Type::Linear);
  const SceneObject& target = pet.PutBlock(16);
  const PetsShooting& shots = pet.Begin();
  ASSERT_TRUE(pet.Road.StepUntil([&] { return shots.AimsAt().has_value(); }, 1));
  // Put up only once the pet has aimed at the far block, so this one is in the way of the shot and
  // not its target.
  const SceneObject& near = pet.PutBlock(6);
  EXPECT_TRUE(pet.Road.StepUntil([&] { return !target.ActiveInScene(); }, 1));
  EXPECT_FALSE(near.ActiveInScene());
}

TEST(PetShots, EndAtWhatTheyWereAimedAt) {
  ShootingPet pet(Projectile::Type::Linear);
  const SceneObject &target = pet.PutBlock(10), &behind = pet.PutBlock(14);
  PetsShooting& shots = pet.Begin();
  // Stops at the first shot, so that a second one cannot break the block behind.
  shots.OnPetShoot.Add([&] { shots.SetEnabled(false); });
  pet.Road.Step(2);
  EXPECT_FALSE(target.ActiveInScene());
  EXPECT_TRUE(behind.ActiveInScene());
}

TEST(PetShots, FollowATargetThatMovesOnlyInAnArc) {
  for (const auto type : {Projectile::Type::Linear, Projectile::Type::Parabolic}) {
    ShootingPet pet(type);
    SceneObject& target = pet.PutBlock(20);
    bool flies = false;
    pet.Begin().OnPetShoot.Add([&] { flies = true; });
    ASSERT_TRUE(pet.Road.StepUntil([&] { return flies; }, 1));
    // The target jumps 6 aside while the shot is in the air. A linear shot has to miss it, a
    // parabolic one has to find its new place.
    target.SetPosition(target.Position() + Vec3(6, 0, 0));
    pet.Road.Step(6);
    EXPECT_EQ(target.ActiveInScene(), type == Projectile::Type::Linear);
    EXPECT_TRUE(scenes->FindAll<PetShotBullet>().empty()) << "it has ended";
  }
}

// The first shot leaves one of two. The pause of 3 is longer than the reload of 2, so the pet
// comes back with two, and shots two and three follow. Without a reload in the pause, the third
// would have to wait 2 and miss its limit of 1. The fourth needs another reload, so 1.5 passes
// without it.
TEST(PetShots, AreReloadedWhileThereIsNothingToShootAt) {
  ShootingPet pet(Projectile::Type::Linear);
  pet.How.CanShootWithoutTarget = true;
  pet.How.BulletCapacity = 2;
  pet.How.ReloadTime = 2;
  pet.How.FindUpgrade(GearSystem::GearRarities::Common)->RateStat.SetValue(1, 0.5f);
  PetsShooting& shots = pet.Begin();
  int count = 0;
  shots.OnPetShoot.Add([&] { ++count; });
  ASSERT_TRUE(pet.Road.StepUntil([&] { return count == 1; }, 2));
  shots.SetEnabled(false);
  pet.Road.Step(3);
  shots.SetEnabled(true);
  ASSERT_TRUE(pet.Road.StepUntil([&] { return count == 2; }, 2));
  EXPECT_TRUE(pet.Road.StepUntil([&] { return count == 3; }, 1));
  EXPECT_FALSE(pet.Road.StepUntil([&] { return count == 4; }, 1.5f)) << "both shots are spent";
}

TEST(PetShots, AreAimedWithStillWings) {
  ShootingPet pet(Projectile::Type::Linear);
  Enemies::EnemyBody& guard = pet.Road.Put("stander", 12);
  ASSERT_TRUE(pet.Road.StepUntil([&] { return guard.Brain().IsThreatening(); }));
  const auto& animator = *pet.Begin().Owner().Find<Animator>();
  // Each wait goes on from where the last one ended, so the states have to come in this order.
  for (const char* const state : {"Glide", "Shoot", "Fly"}) {
    const auto isIn = [&] { return animator.CurrentState().ShortNameHash == Animator::StringToHash(state); };
    EXPECT_TRUE(pet.Road.StepUntil(isIn, 2)) << state;
  }
}

TEST(Outline, IsDrawnOverTheFiguresOwnLookAndGivesItBack) {
  TestGame game;
  auto& figure = game.Add<FigureRenderer>("Guard");
  auto& outline = figure.Owner().Add<FX_Outline>();
  const Owned<Material> line = MakeOwned<Material>();
  // Has no effect on the materials until EnableOutline has supplied one. Later the list holds two,
  // with the line second, and it is empty again whenever the outline is off.
  outline.SetOutline(true);
  EXPECT_TRUE(figure.Materials().empty()) << "it has no material yet";
  outline.EnableOutline(line.get());
  outline.SetOutline(false);
  EXPECT_TRUE(figure.Materials().empty());
  outline.SetOutline(true);
  ASSERT_EQ(figure.Materials().size(), 2u);
  EXPECT_EQ(figure.Materials()[1], line.get());
}

TEST(TurretZone, OutlinesTheNearestObstacleUntilItStops) {
  ShootingPet pet(Projectile::Type::Turret);
  BoxCollider& zone = pet.Road.World.PutBox({0, 1, 20}, {4, 2, 40}, Layer::Default, true);
  zone.Owner().Add<RigidBody>().IsKinematic = true;
  auto& trigger = zone.Owner().Add<ProjectileTurretTrigger>();
  OverwriteFromJson(R"({"FollowPlayer": true})", trigger);
  trigger.PetsShooting = &pet.Begin();
  SceneObject &far = pet.PutBlock(20), &near = pet.PutBlock(10);
  pet.Road.Step(0.2f);
  EXPECT_EQ(trigger.CurrentTarget(), nullptr);
  SceneObject& player = pet.Road.World.game.Create("Player");
  // The zone has to follow to x = 1 but keep its height and its 20 ahead. It then spans -1 to 3
  // sideways and still meets the blocks, which span -1.2 to 1.2.
  player.SetPosition({1, 0, 0});
  trigger.StartDetection(&player);
  pet.Road.Step(0.2f);
  EXPECT_EQ(trigger.CurrentTarget(), &near);
  EXPECT_EQ(zone.Owner().Position(), Vec3(1, 1, 20));
  near.SetActive(false);
  pet.Road.Step(0.2f);
  EXPECT_EQ(trigger.CurrentTarget(), &far);
  trigger.StopDetection();
  EXPECT_EQ(trigger.CurrentTarget(), nullptr);
}

TEST(PetShots, HurtMoreWithTheTalentsForIt) {
  struct Case {
    int Percent, Added;
    float Hurts;
  };
  // The shot alone takes 1. With 10% more it would be 1.1, which counts as 2, so parts are rounded
  // up. In the last case 300% more makes 4 and the perk's 1 is added afterwards; added first, it
  // would give 8.
  for (const Case& talents : {Case{0, 0, 1}, Case{10, 0, 2}, Case{0, 2, 3}, Case{300, 1, 5}}) {
    ShootingPet pet(Projectile::Type::Linear);
    Enemies::EnemyBody& guard = pet.Road.Put("stander", 12);
    ASSERT_TRUE(pet.Road.StepUntil([&] { return guard.Brain().IsThreatening(); }));
    PetsShooting& shots = pet.Begin();
    shots.PetDamageIncreasePercentage = talents.Percent;
    shots.DamageAddedByPerk = talents.Added;
    const float before = guard.Brain().HitPoints();
    ASSERT_TRUE(pet.Road.StepUntil([&] { return guard.Brain().HitPoints() < before; }, 3));
    EXPECT_EQ(before - guard.Brain().HitPoints(), talents.Hurts);
  }
}

// Compares addresses, so the stat has to be the very one in that row. Row 0 is common and row 1
// uncommon; the uncommon rate comes from row 0, and a rarity outside the set has none.
TEST(Projectile, UncommonPetsHitHarderThanCommonOnesButNoMoreOften) {
  using enum GearSystem::GearRarities;
  using Set = Projectile::RaritySet;
  const Projectile spark(1, 1, Set::Common | Set::Uncommon);
  EXPECT_EQ(spark.GetDamageStat(Uncommon), &spark.UpgradesData[1].DamageStat);
  EXPECT_EQ(spark.GetRateStat(Uncommon), &spark.UpgradesData[0].RateStat);
  EXPECT_EQ(spark.GetRateStat(Epic), nullptr);
}

TEST(ProjectileTable, GivesEachRowStatsForTheRaritiesInUse) {
  const TestGame game;
  const auto settings = Make<GearSystem::GearSettings>();
  OverwriteFromJson(R"({"CustomGearRarities": ["Common", "Rare"], "MaxLevelForCommon": 2})", *settings);
  const auto table = Make<ProjectileTableScriptable>();
  table->GearSettings = settings.get();
  table->CreateNewProjectile();
  Projectile& row = table->Projectiles[0];
  // Unlike the other values, so it can be recognised below, where the five values for rare pets
  // begin with the common 1 and 7.
  row.FindUpgrade(GearSystem::GearRarities::Common)->DamageStat.SetValue(2, 7);
  table->UpdateAllLevelAmount(2, 5, 0);
  std::vector<float> damage;  // of a rare pet: that of common ones goes on
  for (const auto& level : row.GetDamageStat(GearSystem::GearRarities::Rare)->LevelValues) damage.push_back(level.Value);
  EXPECT_EQ(damage, (std::vector<float>{1, 7, 1, 1, 0}));

  // Rare leaves the list, Uncommon and Epic join it. The rows have to follow its order, and the
  // common one keeps its 7.
  OverwriteFromJson(R"({"CustomGearRarities": ["Common", "Uncommon", "Epic"]})", *settings);
  table->UpdateValuesBasedOnCustomRarity();
  std::string rarities;
  for (const auto& upgrade : row.UpgradesData) rarities += upgrade.RarityLabel() + " ";
  EXPECT_EQ(rarities, "Common Uncommon Epic ");
  EXPECT_EQ(row.GetDamageStat(GearSystem::GearRarities::Common)->GetValue(2), 7) << "it keeps what it had";
}

}  // namespace
}  // namespace Vantor::Pets
