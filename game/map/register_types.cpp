/*
 * Makes the map's components and data types known to the engine by name, and hooks the reset of
 * the journey's static state into the start of the game. The template is specialised on the
 * folder's path, so the path in the angle brackets selects this function.
 */
#include "engine/data/register.h"
#include "game/map/biomes_table.h"
#include "game/map/drawing/generate_mesh_layers.h"
#include "game/map/drawing/line_generator.h"
#include "game/map/drawing/map_control.h"
#include "game/map/drawing/script_graph_runner.h"
#include "game/map/drawing/smooth_follow_2d.h"
#include "game/map/drawing/texture_to_vertex_color.h"
#include "game/map/exploration_scout_controller.h"
#include "game/map/exploration_scout_mode_game_lifetime.h"
#include "game/map/explorer_settings.h"
#include "game/map/game_board_configuration.h"
#include "game/map/inventory.h"
#include "game/map/journey.h"
#include "game/map/landmark_objectives.h"
#include "game/map/run_on_map.h"

template <>
void engine::RegisterFolder<"game/map">() {
  using namespace Vantor::ExplorationScoutMode;
  // Journey keeps the cell on which the last run began in a static member, which outlives every
  // Journey object. Without this call, a new start within the same process would still find the
  // former cell.
  AtStart(Moment::AfterFirstScene, &Journey::CleanupForDomainReload);
  Register<BiomesTable>("BiomesTable");
  Register<GameBoardConfiguration>("GameBoardConfiguration");
  Register<MapControl>("MapControl");
  Register<MapEvents>("MapEvents");
  Register<MapOfRegions>("MapOfRegions");
  Register<RunOnMap>("RunOnMap");
  Register<ScriptGraphRunner>("ScriptGraphRunner");
  Register<ScoutGameBoardExplorerSettings>("ScoutGameBoardExplorerSettings");
  Register<GenerateMeshLayers>("GenerateMeshLayers");
  // The text leaves out the namespace, also for the types from the outer one.
  Register<Vantor::ExplorationScoutController>("ExplorationScoutController");
  Register<Vantor::ExplorationScoutModeGameLifetime>("ExplorationScoutModeGameLifetime");
  Register<Vantor::Inventory>("Inventory");
  Register<Vantor::LandmarkObjectivesScriptable>("LandmarkObjectivesScriptable");
  Register<LineGenerator>("LineGenerator");
  Register<SmoothFollow2D>("SmoothFollow2D");
  Register<TextureToVertexColor>("TextureToVertexColor");
}
