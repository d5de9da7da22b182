#include "engine/data/register.h"
#include "game/runner/debug_handles_provider.h"
#include "game/runner/events/elevation_event_provider.h"
#include "game/runner/events/runner_elevation_condition.h"
#include "game/runner/events/runner_pawn_states_handler.h"
#include "game/runner/hurt/collidable_child.h"
#include "game/runner/hurt/poison_damage_settings.h"
#include "game/runner/hurt/runner_collision_helper.h"
#include "game/runner/revive/revive_settings.h"
#include "game/runner/revive/runner_pawn_invincibility_ability.h"
#include "game/runner/revive/save_me_respawn_point_drawer.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/runner/score/runner_score_updater.h"
#include "game/runner/score/score_floater.h"
#include "game/runner/spawning/boot_steps.h"
#include "game/runner/spawning/menu_actor_positions.h"
#include "game/runner/spawning/runner_pawn_registry.h"
#include "game/runner/spawning/spawn_runner_pawn.h"
#include "game/track/parts/auto_movement_action_handler.h"

template <>
void engine::RegisterFolder<"game/runner">() {
  using namespace Ostrel::Nembra::RunnerMode;
  EventProviderLocator::AutoRegister<Vantor::ElevationEventProvider>("ElevationEventProvider");
  Register<BootableSpawnRunnerPawn>("BootableSpawnRunnerPawn");
  Register<PoisonDamageSettings>("PoisonDamageSettings");
  Register<ReviveSettings>("ReviveSettings");
  Register<RunnerPawn>("RunnerPawn");
  Register<RunnerPawnSettings>("RunnerPawnSettings");
  Register<RunnerElevationCondition>("RunnerElevationCondition");
  Register<Vantor::RunnerPawnExtension>("RunnerPawnExtension");
  Register<Vantor::RunnerPawnInvincibilityAbility>("RunnerPawnInvincibilityAbility");
  Register<Vantor::RunnerPawnStatesHandler>("RunnerPawnStatesHandler");
  Register<Vantor::SaveMeRespawnPointDrawer>("SaveMeRespawnPointDrawer");
  Register<Vantor::UI::MenuActorPositions>("MenuActorPositions");
  Register<Vantor::UI::MenuActorSettings>("MenuActorSettings");
  Register<CollidableChild>("CollidableChild");
  Register<InitializeDataTablesCollectionBootStep>("InitializeDataTablesCollectionBootStep");
  Register<InitializeNembraDefaultAssetsBootStep>("InitializeNembraDefaultAssetsBootStep");
  Register<InitializeScoreKeeperBootStep>("InitializeScoreKeeperBootStep");
  Register<InstantiateGestureRecognizerBootStep>("InstantiateGestureRecognizerBootStep");
  Register<InstantiateLinkedOOBReplacerBootStep>("InstantiateLinkedOOBReplacerBootStep");
  Register<RunnerScoreUpdater>("RunnerScoreUpdater");
  Register<Vantor::ScoreFloater>("ScoreFloater");
  AutoMovementActionHandler::PawnCollisionDelegate = Vantor::RunnerCollisionHelper::PawnCollidedWithAutoMovementLogic;
  Register<ScoreKeeperSettings>("ScoreKeeperSettings");
  Register<Vantor::RunnerEffectTestingHelper>("RunnerEffectTestingHelper");
  KeepWhileRunning<debugHandlesProviders>();
  KeepWhileRunning<runnerPawns>();
  AtReset([] { RunnerPawnRegistry::RecycleIDs = false; });
}
