#pragma once
#include "engine/input/input_script.h"
#include "engine/loop/test_game.h"
#include "engine/physics/colliders.h"
#include "engine/routines/waiter.h"
#include "framework/gestures/gesture_recognizer.h"
#include "framework/objects/service_locator.h"
#include "game/runner/input/runner_input_actions.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/track/obstacles/ethereal/ethereal_manager.h"
#include "runner/straight_road.h"

namespace Ostrel::Nembra::RunnerMode {

struct RunnerWorldOptions {
  bool Ground = true;  // a strip of road with three lanes; without it the runner falls
  double FrameRate = 60;  // frames a second
  Vec3 Heading = Forward;
  int Hearts = 3;
  bool Started = true;  // false: the runner waits to be started
};

// A strip of road, a runner on it, and a player who does what the test says. The score stays 0, and the player has no
// talents.
//   RunnerWorld world;
//   world.PutBox({0, 1, 20}, {3, 2, 1});
//   world.Do(StandardRunnerAction::Jump);
//   world.Step(Seconds{0.5});
//   EXPECT_GT(world.runner().Position().y, 2);
class RunnerWorld {
 public:
  explicit RunnerWorld(RunnerWorldOptions options = {});
  ~RunnerWorld();

  void Do(StandardRunnerAction action);  // once, in the next frame
  void Play(std::string_view script);  // fingers and keys from now on, as InputScript reads them: "0.1 swipe left"
  void Step(Seconds time);
  void Frames(int count);

  // Metres on the road: to the right of its middle, up, and along.
  BoxCollider& PutBox(Vec3 centre, Vec3 size, int layer = Layer::Default, bool trigger = false);
  Vec3 RunnerOnRoad() const;

  Vantor::RunnerPawnExtension& runner() const { return *runner_; }
  RunnerMotor& motor() const { return runner_->Motor(); }
  const RunnerMotorSettings& settings() const { return motor().Settings(); }
  StraightRoad& road() const { return *road_; }
  RunnerInputActions& inputActions() const { return *inputActions_; }
  GestureRecognizer& gestures() const { return *gestures_; }

  TestGame game;
  EtherealManager& Bridges = game.Add<EtherealManager>("Bridges");

 private:
  RunnerWorldOptions options_;
  std::shared_ptr<StraightRoad> road_;
  Vantor::RunnerPawnExtension* runner_;
  Owned<RunnerInputActions> inputActions_;
  GestureRecognizer* gestures_;
  InputScript script_;
};

// Takes the place of a service that RunnerWorld brings.
template <class T>
void ReplaceService(std::shared_ptr<T> service) {
  Services().Unregister<T>();
  Services().Register<T>(std::move(service));
}

}  // namespace Ostrel::Nembra::RunnerMode
