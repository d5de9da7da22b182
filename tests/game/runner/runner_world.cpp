#include "runner/runner_world.h"

#include "engine/data/assets.h"
#include "engine/input/input.h"
#include "engine/loop/time.h"
#include "framework/objects/service_locator.h"
#include "game/layer_masks.h"
#include "game/runner/input/runner_pawn_action_controller.h"
#include "game/runner/input/runner_pawn_controller.h"
#include "game/runner/runner_pawn_collidable.h"
#include "game/track/obstacle.h"

namespace Ostrel::Nembra::RunnerMode {

using enum StandardRunnerAction;

// ---- the runner ----

void TestRunner::OnCreate() {
  auto& capsule = Owner().Add<CharacterCapsule>([](CharacterCapsule& c) {
    c.SetCentre({0, 0.9f, 0});
    c.SetHeight(1.8f);
    c.SetRadius(0.35f);
  });
  Owner().SetLayer(Layer::Pawn);
  motor_ = std::make_unique<RunnerMotor>(*assets->Find<RunnerMotorSettings>("runner/motor"), capsule, Owner());
  motor_->ColliderEnteredListener = [this](const MotorCollisionInfo& info) { return HandleColliderEntered(info); };
  motor_->ColliderStayed.Add([this](Collider& collider) {
    if (auto* touched = collider.Owner().FindInParents<IRunnerPawnCollidable>())
      touched->HandlePawnColliderStayed(*this);
  });
  motor_->ColliderExited.Add([this](Collider& collider) {
    if (auto* touched = collider.Owner().FindInParents<IRunnerPawnCollidable>())
      touched->HandlePawnColliderExited(*this);
  });
  motor_->CalculateLaneChangeGravityDeltaFrom = [this](Vec3 delta, const ForwardBlockerInfo& info) {
    return motor_->IsGrounded() ? motor_->CalculateGroundedLaneChangeGravityDelta(delta, info)
                                : motor_->CalculateFallingLaneChangeGravityDelta(delta, info);
  };
}

void TestRunner::OnUpdate() {
  Pawn::OnUpdate();
  centerLastUpdate_ = Center();
  slideTime_ -= Time::Delta();
  motor_->Move(Time::Delta());
}

BasePawnActions& TestRunner::ConsolidateActions(const std::vector<BasePawnActions*>& actionsList) {
  consolidatedActions_.ClearActions();
  for (const BasePawnActions* actions : actionsList) consolidatedActions_.ConsolidateActions(*actions);
  return consolidatedActions_;
}

void TestRunner::Act(BasePawnActions&) {
  const RunnerPawnActions& actions = consolidatedActions_;
  if (actions[Jump] && motor_->IsGrounded()) motor_->QueueJump(motor_->MaxJumpHeight());
  if (actions[Slide]) slideTime_ = 0.6f;
  if (actions[FastFall] && !motor_->IsGrounded()) motor_->QueueFastFall();
  const struct {
    StandardRunnerAction Action;
    LaneChangeDirection Direction;
  } changes[] = {{ChangeLaneLeft, LaneChangeDirection::Left},
                 {ChangeLaneRight, LaneChangeDirection::Right},
                 {ForceChangeLaneLeft, LaneChangeDirection::ForceLeft},
                 {ForceChangeLaneRight, LaneChangeDirection::ForceRight}};
  for (const auto& change : changes) {
    if (!actions[change.Action] || !motor_->CanQueueLaneChange(change.Direction)) continue;
    motor_->QueueLaneChange(change.Direction, LayerMasks::Ground, [](const Hit&) { return true; });
  }
}

const IReadOnlyState* TestRunner::CurrentState() const {
  static const struct Sliding final : IReadOnlyState {
    std::string_view DisplayName() const override { return "SlidingState"; }
  } sliding;
  return slideTime_ > 0 ? &sliding : nullptr;
}

void TestRunner::OnObstacleCollisionEntered(const ObstacleCollision& collision, const MotorCollisionInfo&) {
  collision.Source.InflictCollisionDamage(*this, false, collision.Traits);
}

MotorCollisionResponse TestRunner::HandleColliderEntered(const MotorCollisionInfo& info) {
  using enum MotorCollisionResponse::ResponseType;
  const Ref<Collider> collider = info.CollisionCollider();
  if (auto* touched = collider->Owner().FindInParents<IRunnerPawnCollidable>()) {
    touched->HandlePawnColliderEntered(*this, info);
  }
  return {collider && !collider->IsTrigger() ? Stop : Ignore};
}

// ---- the world ----

RunnerWorld::RunnerWorld(RunnerWorldOptions options)
    : options_(options), road_(std::make_shared<StraightRoad>(0.f, options.Heading)) {
  Register<TestRunner>("TestRunner");
  ServiceLocator::Initialize();
  if (options.Ground) PutBox({0, -0.5f, 995}, {3 * VoxelMetrics::LaneWidth, 1, 2010});
  runner_ = &game.Add<TestRunner>("Runner");
  ServiceLocator::Current().Register<IRunnerPawn>(runner_);
  runner_->SetTrackLaneFollower(road_);

  input->SetScreen({540, 960}, 96);
  inputActions_ = MakeOwned<RunnerInputActions>();
  inputActions_->Enable();
  gestures_ = &game.Add<GestureRecognizer>("Gestures");
  std::vector<Ref<IGesture>> all;
  for (const char* name : {"swipe_up", "swipe_down", "swipe_left", "swipe_right", "tap", "double_tap", "hold"}) {
    all.push_back(assets->Find<IGesture>(std::string("input/gestures/") + name));
  }
  gestures_->SetGestures(std::move(all));
  gestures_->BeginTracking(inputActions_->Running.Movement);
  runner_->PushController(std::make_shared<RunnerPawnController>(*inputActions_, *gestures_));
}

RunnerWorld::~RunnerWorld() { ServiceLocator::Cleanup(); }

void RunnerWorld::Do(StandardRunnerAction action) { RunnerPawnActionController::PushTo(*runner_, action); }

void RunnerWorld::Play(std::string_view script) { script_ = InputScript::Read(script); }

void RunnerWorld::Frames(int count) {
  while (count-- > 0) {
    script_.Play(*input, *touchscreen, Time::Real());
    game.Step(1 / options_.FrameRate);
  }
}

void RunnerWorld::Step(Seconds time) { Frames(static_cast<int>(time.Value * options_.FrameRate + 0.5)); }

BoxCollider& RunnerWorld::PutBox(Vec3 centre, Vec3 size, int layer, bool trigger) {
  SceneObject& object = game.Create("Box");
  object.SetPose(LookRotation(options_.Heading) * centre, LookRotation(options_.Heading));
  object.SetLayer(layer);
  return object.Add<BoxCollider>([&](BoxCollider& box) {
    box.SetSize(size);
    box.SetTrigger(trigger);
  });
}

Vec3 RunnerWorld::RunnerOnRoad() const { return glm::inverse(LookRotation(options_.Heading)) * runner_->Position(); }

}  // namespace Ostrel::Nembra::RunnerMode
