#include "engine/data/register.h"
#include "samples/causeway/coin.h"
#include "samples/causeway/course.h"
#include "samples/causeway/road.h"
#include "samples/causeway/road_tile.h"
#include "samples/causeway/runner.h"
#include "samples/causeway/runner_body.h"
#include "samples/causeway/runner_camera.h"
#include "samples/causeway/runner_controls.h"
#include "samples/causeway/runner_hud.h"
#include "samples/causeway/theme_choice.h"

template <>
void engine::RegisterFolder<"samples/causeway">() {
  Register<samples::Course>("Causeway.Course");
  Register<samples::Road>("Causeway.Road");
  Register<samples::RoadTile>("Causeway.RoadTile");
  Register<samples::Coin>("Causeway.Coin");
  Register<samples::Runner>("Causeway.Runner");
  Register<samples::RunnerControls>("Causeway.RunnerControls");
  Register<samples::RunnerBody>("Causeway.RunnerBody");
  Register<samples::RunnerCamera>("Causeway.RunnerCamera");
  Register<samples::RunnerHud>("Causeway.RunnerHud");
  Register<samples::ThemeChoice>("Causeway.ThemeChoice");
}
