/*
 * Builds the world that the runner tests share: services, ground, a runner on a straight road and
 * the input that steers him. Frames is the heart of it; it plays the script, steps the game and
 * closes the frame's events, and Step turns seconds into a number of such frames. PutBox and
 * RunnerOnRoad convert between the road's axes and the world's, so tests can use the same numbers
 * for any heading.
 */
#include "runner/runner_world.h"

#include "engine/data/assets.h"
#include "engine/input/input.h"
#include "engine/loop/time.h"
#include "framework/effects/fx_pool_collection.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "framework/values/data_tables_collection.h"
#include "game/runner/input/runner_pawn_controller.h"
#include "game/runner/input/runner_pawn_gesture_settings.h"
#include "game/runner/score/runner_score_keeper.h"
#include "game/runner/spawning/i_chosen_runner.h"
#include "game/track/runner/runner_pawn_action_controller.h"

namespace Ostrel::Nembra::RunnerMode {

// Registered by default, so that no body or power changes the runner a test starts with.
struct WithoutTalents final : IChosenRunner {
  std::string Id() const override { return "test"; }
  Ref<SceneObject> BodyTemplate() const override { return nullptr; }
  std::vector<std::shared_ptr<Power>> StartingPowers() const override { return {}; }
};

RunnerWorld::RunnerWorld(RunnerWorldOptions options)
    : options_(options), road_(std::make_shared<StraightRoad>(0.f, options.Heading)) {
  // Has to come before the first use of Services(). The services follow before the runner is
  // created, and he gets his road before he starts to run.
  ServiceLocator::Initialize();
  ServiceLocator& services = Services();
  services.Register(assets->Find<DataTablesCollection>("tables/data_tables"));
  services.Register<IFXPoolCollection>(&game.Add<FXPoolCollection>("Effects"));
  services.Register<IEtherealManager>(&Bridges);
  services.Register<ScoreKeeper>(std::make_shared<FakeScoreKeeper>());
  services.Register<IChosenRunner>(std::make_shared<WithoutTalents>());
  // The top lies at y = 0, and the strip reaches from 10 m behind the start to 2000 m ahead.
  if (options.Ground) PutBox({0, -0.5f, 995}, {3 * VoxelMetrics::LaneWidth, 1, 2010});
  runner_ = Instantiate(*assets->Find<SceneObject>("runner/runner")).Find<Vantor::RunnerPawnExtension>();
  runner_->Initialize(*assets->Find<RunnerPawnSettings>("runner/settings"),
                      assets->Find<RunnerPawnActionsTimeoutSettings>("runner/patience"),
                      *assets->Find<RunnerMotorSettings>("runner/motor"));
  // The runner has one heart of his own, so 3 hearts need 2 more; the maximum is raised before
  // they are filled.
  runner_->PawnHealth().AddMaxHealth(options.Hearts - 1);
  runner_->PawnHealth().AddHealth(options.Hearts - 1);
  services.Register<IRunnerPawn>(runner_);
  Bridges.Configure(*runner_);
  runner_->SetTrackLaneFollower(road_);
  if (options.Started) runner_->StartRunning();

  input->SetScreen({540, 960}, 96);
  inputActions_ = MakeOwned<RunnerInputActions>();
  inputActions_->Enable();
  gestures_ = &game.Add<GestureRecognizer>("Gestures");
  gestures_->SetGestures(assets->Find<RunnerPawnGestureSettings>("runner/gestures")->GetGestures());
  gestures_->BeginTracking(inputActions_->Running.Movement);
  runner_->PushController(std::make_shared<RunnerPawnController>(*inputActions_, *gestures_));
}

// The body of the destructor runs before the members are destroyed, so the services go while the
// game and the runner still exist.
RunnerWorld::~RunnerWorld() { ServiceLocator::Cleanup(); }

void RunnerWorld::Do(StandardRunnerAction action) { RunnerPawnActionController::PushTo(*runner_, action); }

void RunnerWorld::Play(std::string_view script) { script_ = InputScript::Read(script); }

void RunnerWorld::Frames(int count) {
  while (count-- > 0) {
    // Input is played before the step so that this same frame reacts to it.
    script_.Play(*input, *touchscreen, Time::Real());
    game.Step(1 / options_.FrameRate);
    GameEventSystem::Inst().EndFrame();  // the application does the same at the end of each frame
  }
}

// Rounds to the nearest frame. 0.7f times 60 is slightly less than 42 and would otherwise be cut
// to 41.
void RunnerWorld::Step(Seconds time) { Frames(static_cast<int>(time.Value * options_.FrameRate + 0.5)); }

BoxCollider& RunnerWorld::PutBox(Vec3 centre, Vec3 size, int layer, bool trigger) {
  SceneObject& object = game.Create("Box");
  // Turns both the place and the box itself by the heading; RunnerOnRoad applies the inverse.
  object.SetPose(LookRotation(options_.Heading) * centre, LookRotation(options_.Heading));
  object.SetLayer(layer);
  return object.Add<BoxCollider>([&](BoxCollider& box) {
    box.SetSize(size);
    box.SetTrigger(trigger);
  });
}

Vec3 RunnerWorld::RunnerOnRoad() const { return glm::inverse(LookRotation(options_.Heading)) * runner_->Position(); }

}  // namespace Ostrel::Nembra::RunnerMode
