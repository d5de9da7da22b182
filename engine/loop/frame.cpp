#include <utility>

#include "engine/animation/animated.h"
#include "engine/audio/sound.h"
#include "engine/cameras/camera_rig.h"
#include "engine/data/loading.h"
#include "engine/input/input.h"
#include "engine/loop/cost_of.h"
#include "engine/loop/engine.h"
#include "engine/loop/time.h"
#include "engine/objects/world.h"
#include "engine/physics/physics_world.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"
#include "engine/routines/waiter.h"
#include "engine/scenes/scenes.h"
#include "engine/storage/preferences.h"
#include "engine/tweens/tweens.h"
#include "engine/ui/interface.h"

namespace engine {

// One frame, from top to bottom. The order is a promise: routines win over the updates of their frame, what a frame
// makes has started before it is drawn, and the destroyed keep their memory to the end.
void Engine::Frame(double seconds) {
  Time::Advance(seconds);
  input->Update();
  ui->FitScreen();
  ui->HandleTouches();

  loads->Report();
  scenes->GoLive();
  world->RunStarts();

  RunPhysics();
  world->RunUpdates();
  tweens->Update();

  scheduler->ContinueTasks();
  scheduler->ContinueRoutines();
  animations->Update();

  world->RunStarts();
  cameraRig->Update();
  world->RunLateUpdates();
  ui->LayOut();
  if (Draws) Draw();
  sound->Update();

  scheduler->ContinueAtEndOfFrame();
  world->RemoveDestroyed();
  preferences->Save();
}

void Engine::Draw() {
  const CostOf cost("drawing");
  const double begin = Time::Wall();
  ui->Draw();
  if (screen) screen->Begin();  // as late as may be: the last picture is then more often ready for the window
  renderer->DrawFrame();
  drawingSeconds_ = Time::Wall() - begin;
}

void Engine::DrawAgain(Screen& window) {
  if (!std::exchange(uncovered_, false)) return;
  Frame(0);  // a whole one: shadows and much else are handed over for one picture only
  window.Show();
}

void Engine::RunPhysics() {
  const double step = Time::PhysicsStep();
  physicsTime_ += Time::Delta();
  if (step <= 0) {  // a pause
    physicsTime_ = 0;
    return;
  }
  Time::EnterPhysicsStep(true);
  for (; physicsTime_ >= step && Time::PhysicsStep() > 0; physicsTime_ -= step) {
    world->RunPhysicsSteps();
    physics->ReportContacts();
  }
  Time::EnterPhysicsStep(false);
}

}  // namespace engine
