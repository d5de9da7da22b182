// What the engine does in each frame.
#include <algorithm>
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

// One frame, from top to bottom. Much relies on the order: routines run after the updates of their frame and have the
// last word, objects made in a frame have started before it is drawn, and destroyed ones keep their memory to its end.
void Engine::Frame(double seconds) {
  Time::Advance(seconds);
  input->Update();
  ui->FitScreen();
  ui->HandleTouches();

  loads->Report();
  scenes->OpenRequested();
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
  if (Draws || renderer->KeepsNextFrame()) {
    Draw();
  } else {
    renderer->ForgetFrame();
  }
  sound->Update();

  scheduler->ContinueAtEndOfFrame();
  world->RemoveDestroyed();
  preferences->Save();
}

void Engine::Draw() {
  const CostOf cost("drawing");
  const double begin = Time::Wall();
  ui->Draw();
  if (screen) screen->Begin();  // as late as possible: by then the window has more often taken the last picture
  renderer->DrawFrame();
  drawingSeconds_ = Time::Wall() - begin;
}

void Engine::DrawAgain(Screen& window) {
  if (!std::exchange(uncovered_, false)) return;
  Frame(0);  // a whole frame: shadows and much else are submitted for one picture only
  window.Show();
}

void Engine::RunPhysics() {
  const double step = Time::PhysicsStep();
  physicsTime_ = std::min(physicsTime_, step) + Time::Delta();  // slow motion may just have made the steps much shorter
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
