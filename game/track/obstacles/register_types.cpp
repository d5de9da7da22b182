/*
 * Registers the obstacle types of this folder by name, in one function that the folder's path
 * selects. It covers scene components, part templates and the data that belongs to them, and
 * includes the header of each so that its definition is known here.
 */
#include "engine/data/register.h"
#include "game/track/obstacles/beam_obstacle.h"
#include "game/track/obstacles/enemy_spawner_part.h"
#include "game/track/obstacles/ethereal/ethereal_platform_effects.h"
#include "game/track/obstacles/ethereal/ethereal_surface.h"
#include "game/track/obstacles/gharrow_obstacle.h"
#include "game/track/obstacles/invisible_trigger.h"
#include "game/track/obstacles/jump_pad.h"
#include "game/track/obstacles/obstacle.h"
#include "game/track/obstacles/pieced_obstacles.h"
#include "game/track/obstacles/ping_pong_obstacle.h"
#include "game/track/obstacles/poison_obstacle.h"
#include "game/track/obstacles/waking_obstacles.h"

// An explicit specialization for this one string. Other code has to spell the path in exactly the
// same way to reach it, and the specialization must be declared before a use that would otherwise
// instantiate the general template.
template <>
void engine::RegisterFolder<"game/track/obstacles">() {
  using namespace Ostrel::Nembra::RunnerMode;
  // The list is alphabetical, which makes a missing type easy to spot. Each name is a separate
  // literal that equals the type's name, so renaming a type in C++ does not change its registered
  // name, and the compiler does not notice if the two differ.
  Register<ActivateOnPawnProximity>("ActivateOnPawnProximity");
  Register<AdvancingObstaclePartTemplate>("AdvancingObstaclePartTemplate");
  Register<BeamObstacle>("BeamObstacle");
  Register<BeamObstaclePartInitializationData>("BeamObstaclePartInitializationData");
  Register<BeamObstaclePartTemplate>("BeamObstaclePartTemplate");
  Register<BeamObstacleWrapper>("BeamObstacleWrapper");
  Register<ColumnObstaclePartTemplate>("ColumnObstaclePartTemplate");
  Register<EtherealManager>("EtherealManager");
  Register<EtherealPartTemplate>("EtherealPartTemplate");
  Register<EtherealSurface>("EtherealSurface");
  Register<FlashEtherealPlatforms>("FlashEtherealPlatforms");
  Register<GharrowObstacle>("GharrowObstacle");
  Register<InvisibleTriggerPartInstanceData>("InvisibleTriggerPartInstanceData");
  Register<InvisibleTriggerPartTemplate>("InvisibleTriggerPartTemplate");
  Register<InvisibleTriggerRuntimeBehaviour>("InvisibleTriggerRuntimeBehaviour");
  Register<JumpPad>("JumpPad");
  Register<JumpPadSettings>("JumpPadSettings");
  Register<MultilaneObstaclePartTemplate>("MultilaneObstaclePartTemplate");
  Register<Obstacle>("Obstacle");
  Register<ObstacleDamageSetup>("ObstacleDamageSetup");
  Register<ObstaclePartTemplate>("ObstaclePartTemplate");
  Register<PingPongObstacle>("PingPongObstacle");
  Register<PingPongObstaclePartTemplate>("PingPongObstaclePartTemplate");
  Register<PoisonObstacle>("PoisonObstacle");
  Register<PrototypeEnemySpawnerPartInstanceData>("PrototypeEnemySpawnerPartInstanceData");
  Register<PrototypeEnemySpawnerPartTemplate>("PrototypeEnemySpawnerPartTemplate");
  Register<ResetEtherealPlatformShader>("ResetEtherealPlatformShader");
  Register<StyledObstacleDamageSwapper>("StyledObstacleDamageSwapper");
  // This is the base of AdvancingObstaclePartTemplate, which stands earlier in the list: entries
  // follow the alphabet, not inheritance.
  Register<TriggerAtDistanceObstaclePartTemplate>("TriggerAtDistanceObstaclePartTemplate");
  Register<TriggerPartTemplate>("TriggerPartTemplate");
  Register<WallBeamObstaclePartInitializationData>("WallBeamObstaclePartInitializationData");
  Register<WallBeamObstaclePartTemplate>("WallBeamObstaclePartTemplate");
}
