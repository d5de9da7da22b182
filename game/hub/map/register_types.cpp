/*
 * Registers the hub map's types with the engine, each under its class name without the namespace.
 */
#include "engine/data/register.h"
#include "game/hub/map/end_of_run_popup.h"
#include "game/hub/map/generate_mesh_layers.h"
#include "game/hub/map/landmark_objectives.h"
#include "game/hub/map/line_generator.h"
#include "game/hub/map/smooth_follow_2d.h"
#include "game/hub/map/texture_to_vertex_color.h"

template <>
void engine::RegisterFolder<"game/hub/map">() {
  using namespace Vantor::ExplorationScoutMode;
  // Spelled out with its namespace, like LandmarkObjectivesScriptable below, because the using
  // directive opens just ExplorationScoutMode.
  Register<Vantor::UI::EndOfRunPopup>("EndOfRunPopup");
  Register<GenerateMeshLayers>("GenerateMeshLayers");
  Register<Vantor::LandmarkObjectivesScriptable>("LandmarkObjectivesScriptable");
  Register<LineGenerator>("LineGenerator");
  Register<SmoothFollow2D>("SmoothFollow2D");
  Register<TextureToVertexColor>("TextureToVertexColor");
}
