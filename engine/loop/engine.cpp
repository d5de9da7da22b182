#include "engine/loop/engine.h"

#include "engine/data/assets.h"
#include "engine/data/register.h"
#include "engine/loop/start_hooks.h"
#include "engine/loop/time.h"
#include "engine/math/fresh_seeds.h"
#include "engine/objects/world.h"
#include "engine/routines/waiter.h"
#include "engine/scenes/scenes.h"
#include "engine/storage/paths.h"

namespace engine {

static bool quitting = false;
static int result = 0;

void Engine::Quit(int newResult) {
  quitting = true;
  result = newResult;
}
bool Engine::Quitting() { return quitting; }
int Engine::Result() { return result; }

Engine::Engine(const EngineOptions& options) {
  [[maybe_unused]] static const bool registered = (RegisterAllFolders(), true);
  quitting = false;
  result = 0;
  Time::Reset();
  Time::SetRealClock(options.Headless);
  RepeatFreshSeeds(options.Headless);
  if (!options.DataFolder.empty()) SetDataFolder(options.DataFolder);
  RunStartHooks(Moment::BeforeFirstScene);
  if (!options.FirstScene.empty()) scenes->OpenNow(options.FirstScene);
  RunStartHooks(Moment::AfterFirstScene);
}

Engine::~Engine() {
  world->TellQuit();
  scheduler->ContinueTasks();
  scheduler->EndEverything();
  scenes->UnloadAll();
  world->RemoveDestroyed();
  scheduler->EndEverything();  // what the last callbacks have begun
  RunResetHooks();
}

}  // namespace engine
