/*
 * Registers the data-described types of the guards under text names, in one function for the whole
 * folder. Types that appear only as fields of others, such as PlayerAttackResponse or
 * RunnerCollisionResponse, have no line here: the Describe methods of their owners lead to them.
 */
#include "engine/data/register.h"
#include "game/guards/chaser/chaser_catch.h"
#include "game/guards/chaser/chaser_enemy_behaviour.h"
#include "game/guards/enemy_body.h"
#include "game/guards/enemy_brain_asset.h"
#include "game/guards/enemy_gameplay_settings.h"
#include "game/guards/enemy_health_bar.h"
#include "game/guards/enemy_library.h"
#include "game/guards/keystone/relic_pseudo_enemy_behaviour.h"
#include "game/guards/moves/hop_movement.h"
#include "game/guards/moves/rush_movement.h"
#include "game/guards/obstacle_destroy_zone.h"
#include "game/guards/placeholder_enemy_asset_collection.h"
#include "game/guards/player_attack_handling.h"
#include "game/guards/shells/turtle_shell_actor.h"
#include "game/guards/shots/barrel_enemy_projectile.h"
#include "game/guards/shots/projectile_launcher.h"
#include "game/guards/shots/shot_lane.h"

// A specialization for the folder's name: the text must match the one that the caller uses, and
// the specialization must be declared before such a call is compiled.
template <>
void engine::RegisterFolder<"game/guards">() {
  using namespace Vantor::Enemies;
  // For features, the Config is registered, but under the name of the feature. The Config has the
  // fields and builds the feature in MakeFeature.
  Register<AdvancedPlayerAttackHandling::Config>("AdvancedPlayerAttackHandling");
  // The order is alphabetical, not by inheritance: this type comes before its base
  // EnemyProjectile.
  Register<BarrelEnemyProjectile>("BarrelEnemyProjectile");
  Register<ChaserCatch>("ChaserCatch");
  Register<ChaserEnemyBehaviour>("ChaserEnemyBehaviour");
  Register<DefaultEnemyBrainAsset>("DefaultEnemyBrainAsset");
  Register<EnemyBody>("EnemyBody");
  Register<EnemyBrain>("EnemyBrain");
  Register<EnemyCoinPickupAnimationAsset>("EnemyCoinPickupAnimationAsset");
  // An asset of its own and not the settings of a feature, so its name keeps the suffix.
  Register<EnemyConfig>("EnemyConfig");
  Register<EnemyDifficultyExtension>("EnemyDifficultyExtension");
  Register<EnemyExperienceExtension>("EnemyExperienceExtension");
  Register<EnemyFXCollectionAsset>("EnemyFXCollectionAsset");
  Register<EnemyGameplaySettings>("EnemyGameplaySettings");
  Register<EnemyHealthBar>("EnemyHealthBar");
  Register<EnemyHopMovement::Config>("EnemyHopMovement");
  Register<EnemyProjectile>("EnemyProjectile");
  Register<EnemyProjectileLauncher::Config>("EnemyProjectileLauncher");
  Register<EnemyRushMovement::Config>("EnemyRushMovement");
  Register<ObstacleDestroyZone>("ObstacleDestroyZone");
  Register<PlaceholderEnemyAssetCollection>("PlaceholderEnemyAssetCollection");
  Register<RelicPseudoEnemyBehaviour>("RelicPseudoEnemyBehaviour");
  Register<SharedEnemyAssets>("SharedEnemyAssets");
  Register<ShotLane>("ShotLane");
  Register<TurtleShellActor>("TurtleShellActor");
  Register<TurtleShellAmmoActor>("TurtleShellAmmoActor");
  Register<WeightedEnemyLibraryAsset>("WeightedEnemyLibraryAsset");
}
