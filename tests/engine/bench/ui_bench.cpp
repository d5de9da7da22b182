/*
 * Times the interface with a list of 50 rows: opened anew, left idle, and laid out again without a
 * change. Each benchmark builds a BigScreen, whose constructor opens the list and runs three
 * frames before measuring begins. Layout and Draw are timed, while the renderer's own frame runs
 * with the clock paused.
 */
#include <benchmark/benchmark.h>

#include <cstdlib>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"
#include "engine/ui/canvas.h"
#include "engine/ui/interface.h"
#include "engine/ui/label.h"
#include "engine/ui/layout_group.h"

namespace engine {
namespace {

// A list of 50 rows, 300 images and texts in all. Draws with OpenGL if the machine has it.
struct BigScreen {
  BigScreen() {
    Sheet.Add<Canvas>();
    Sheet.Add<CanvasScaler>();
    Open();
    Game.Frames(3);
  }
  void Open() {
    List = &Game.Create("List", &Sheet);
    List->Add<VerticalLayout>();
    for (int i = 0; i < 50; ++i) Instantiate(*Row, List);
  }
  static std::unique_ptr<Screen> MakeWindow() {
    // The 0 leaves a driver that is already set in the environment as it is. It must be set before
    // the Screen is made.
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    return std::make_unique<Screen>("Benchmark", 540, 960);
  }
  // Members are made in this order and destroyed in reverse: the window is there before the game
  // and outlives it, and Sheet needs Game.
  std::unique_ptr<Screen> Window = MakeWindow();
  TestGame Game;
  SceneObject& Sheet = Game.Create("Canvas");
  const SceneObject* Row = assets->Find<SceneObject>("ui/kit/goal");
  SceneObject* List = nullptr;
};

void OpenScreenOf300Widgets(benchmark::State& state) {
  BigScreen screen;
  for (auto _ : state) {
    state.PauseTiming();
    // The first pass removes the list from the constructor, later ones that of the pass before, so
    // there is one list at a time.
    DestroyNow(screen.List);
    state.ResumeTiming();
    screen.Open();
    ui->LayOut();
    ui->Draw();
    state.PauseTiming();
    renderer->DrawFrame();
    state.ResumeTiming();
  }
}
BENCHMARK(OpenScreenOf300Widgets)->Unit(benchmark::kMicrosecond);

void IdleScreenOf300Widgets(benchmark::State& state) {
  BigScreen screen;
  for (auto _ : state) {
    ui->LayOut();
    ui->Draw();
    state.PauseTiming();
    renderer->DrawFrame();
    state.ResumeTiming();
  }
  state.counters["draw_calls"] = renderer->LastDrawn().Calls;
}
BENCHMARK(IdleScreenOf300Widgets)->Unit(benchmark::kMicrosecond);

void LayScreenOf300WidgetsOutAnew(benchmark::State& state) {
  BigScreen screen;
  for (auto _ : state) {
    // Without this request the layout would have nothing new to do, as in the idle benchmark.
    screen.Sheet.Find<Canvas>()->RequestLayout();
    ui->LayOut();
  }
}
BENCHMARK(LayScreenOf300WidgetsOutAnew)->Unit(benchmark::kMicrosecond);

}  // namespace
}  // namespace engine
