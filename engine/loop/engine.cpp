#include "engine/loop/engine.h"

#include <malloc.h>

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

// Blocks of a megabyte or more, such as pictures and sounds, go back to the system as soon as they are freed. Smaller
// ones, such as meshes, are freed and made all the time: keeping their pages is cheaper than asking for new ones.
static void ConfigureAllocator() {
  mallopt(M_MMAP_THRESHOLD, 1 << 20);
  mallopt(M_TRIM_THRESHOLD, 16 << 20);
}

void Engine::GiveBackMemory() { malloc_trim(0); }

Engine::Engine(const EngineOptions& options) {
  ConfigureAllocator();
  [[maybe_unused]] static const bool registered = (RegisterAllFolders(), true);
  quitting = false;
  result = 0;
  Time::Reset();
  Time::SetStepped(options.Headless);
  RepeatFreshSeeds(options.Headless);
  if (!options.DataFolder.empty()) SetDataFolder(options.DataFolder);
  RunStartHooks(Moment::BeforeFirstScene);
  if (!options.FirstScene.empty()) scenes->OpenNow(options.FirstScene);
  RunStartHooks(Moment::AfterFirstScene);
}

Engine::~Engine() {
  quitting = true;  // also if the last frame was reached
  world->RaiseQuit();
  scheduler->ContinueTasks();
  scheduler->EndEverything();
  scenes->UnloadAll();
  world->RemoveDestroyed();
  scheduler->EndEverything();  // the callbacks above may have started new ones
  RunResetHooks();
}

}  // namespace engine
