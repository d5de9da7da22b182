#include "engine/data/register.h"
#include "game/map/end_of_run_popup.h"
#include "game/map/generate_mesh_layers.h"
#include "game/map/landmark_objectives.h"
#include "game/map/line_generator.h"
#include "game/map/smooth_follow_2d.h"
#include "game/map/texture_to_vertex_color.h"

template <>
void engine::RegisterFolder<"game/map">() {
  using namespace Vantor::ExplorationScoutMode;
  Register<Vantor::UI::EndOfRunPopup>("EndOfRunPopup");
  Register<GenerateMeshLayers>("GenerateMeshLayers");
  Register<Vantor::LandmarkObjectivesScriptable>("LandmarkObjectivesScriptable");
  Register<LineGenerator>("LineGenerator");
  Register<SmoothFollow2D>("SmoothFollow2D");
  Register<TextureToVertexColor>("TextureToVertexColor");
}
