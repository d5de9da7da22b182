/*
 * Films runs and checks that the picture stays calm, keeps the runner in view and changes shots
 * when it should. The first tests measure the position and direction of the camera frame by frame,
 * against limits on speed, height and place on the screen. PresetsFilm swaps in its own camera
 * settings and checks which shot is current after moves, turns, road segments and forced requests.
 * HubFilm follows the handover from the hub's cameras to the run's.
 */
#include <gtest/gtest.h>

#include "engine/cameras/camera_rig.h"
#include "engine/rendering/camera.h"
#include "engine/rendering/renderer.h"
#include "game/hub/intro_camera_controller.h"
#include "game/runner/camera/main_camera.h"
#include "game/runner/camera/runner_camera_controller.h"
#include "runner/camera/film.h"
#include "track/building/built_road.h"
#include "track/player/road_player.h"

namespace Vantor {
namespace {

TEST(RunnerCamera, IsCalmOverThreeKilometres) {
  BuiltRoad road(3);  // with bends to both sides, forks, jump pads, and gates to other lands
  RoadPlayer player(road.World.runner());
  Film film(road.World);
  // One frame lets the camera take its place before the first values are read from it.
  road.Frame();

  Vec3 view = film.Eye.Forward();
  float turningSpeed = 0, distance = film.DistanceToRunner();  // degrees a second, metres
  float worstJolt = 0, worstStep = 0;
  while (road.World.motor().TotalXZDistanceMoved() < 3000 && !road.World.runner().Health().IsDead()) {
    player.Think();
    road.Frame();
    // The distance between two unit vectors is close to the angle between them in radians when the
    // angle is small. A distance of 0.01 is about 0.57 degrees a frame, or 34 degrees a second.
    const float turned = Distance(std::exchange(view, film.Eye.Forward()), film.Eye.Forward()) * ToDegrees * 60;
    // A jolt is the change of turning speed from one frame to the next, so a long even bend adds
    // none.
    worstJolt = std::max(worstJolt, std::abs(std::exchange(turningSpeed, turned) - turned));
    const float now = film.DistanceToRunner();
    worstStep = std::max(worstStep, std::abs(std::exchange(distance, now) - now));
  }
  EXPECT_LE(worstJolt, 60);
  EXPECT_LE(worstStep, 0.1f);
  EXPECT_GT(worstJolt, 1) << "nobody turned";
}

TEST(RunnerCamera, TheOnlyCutIsWhereTheRunnerIsPutElsewhere) {
  RunnerWorld world;
  Film film(world);
  int cuts = 0;
  film.Camera->Cut.Add([&] { ++cuts; });
  world.Step(Seconds{1});
  world.Do(StandardRunnerAction::Jump);
  world.Step(Seconds{1});
  EXPECT_EQ(cuts, 0);
  const float distance = film.DistanceToRunner();
  // Moving the start of the road and setting a new follower puts the runner 40 m on without a run
  // there. The camera has a single frame to be at its usual distance again.
  world.road().Along += 40;
  world.motor().SetTrackLaneFollower(std::make_shared<StraightRoad>(world.road()));
  world.Frames(1);
  EXPECT_EQ(cuts, 1);
  EXPECT_NEAR(film.DistanceToRunner(), distance, 0.1f);
}

TEST(RunnerCamera, StaysAtTheHeightOfARunnerWhoWaitsOnALowerRoad) {
  RunnerWorld world({.Ground = false});
  world.PutBox({0, -0.5f, 20}, {9, 1, 60});
  // The top of this box is at -2, two metres below that of the first. It begins at z = 50, so the
  // runner who is put at 70 stands on it.
  world.PutBox({0, -2.5f, 80}, {9, 1, 60});
  Film film(world);
  const auto height = [&] { return film.Eye.Position().y - world.runner().Position().y; };
  world.Step(Seconds{0.5});
  const float usual = height();
  world.motor().SwitchMode(RunnerMotorMode::Halt);
  world.road().Start = {0, -2, 0};
  world.road().Along = 70;
  world.motor().SetTrackLaneFollower(std::make_shared<StraightRoad>(world.road()));
  world.Step(Seconds{1});
  EXPECT_NEAR(height(), usual, 0.1f);
}

// Without ground the runner falls more than ten metres in a second, while the camera must stay
// near the height it had.
TEST(RunnerCamera, NeverSeesTheRoadFromBelow) {
  RunnerWorld world({.Ground = false});
  Film film(world);
  world.Frames(1);
  const float height = film.Eye.Position().y;
  world.Step(Seconds{1});
  EXPECT_LT(world.runner().Position().y, -10);
  EXPECT_NEAR(film.Eye.Position().y, height, 0.5f);
}

TEST(RunnerCamera, ClimbsOnlyWithARunnerWhoIsSixMetresAbove) {
  RunnerWorld world;
  Film film(world);
  world.Step(Seconds{0.5});
  const auto highestAfterJump = [&](float metres) {
    const float before = film.Eye.Position().y;
    world.runner().ForceJump(metres);
    float highest = 0;
    for (int frame = 0; frame < 90; ++frame) {
      world.Frames(1);
      highest = std::max(highest, film.Eye.Position().y - before);
    }
    return highest;
  };
  EXPECT_LT(highestAfterJump(2.68f), 0.05f);
  EXPECT_LT(highestAfterJump(5.5f), 0.05f);
  // The camera makes up just what goes beyond six metres: a jump of 8 m lifts it by 2 m.
  EXPECT_NEAR(highestAfterJump(8), 2, 0.05f);
}

TEST(RunnerCamera, ShowsTheFarLaneAndTheRunnerInANarrowWindow) {
  RunnerWorld world;
  engine::renderer->SetSize(540, 1170);
  Film film(world);
  world.Play("0 swipe right");
  const auto& eye = *film.Eye.Find<Camera>();
  float farthest = 0;  // of the runner's right side, from 0 at the left edge to 1
  for (int frame = 0; frame < 60; ++frame) {
    world.Frames(1);
    farthest = std::max(farthest, eye.View().ViewportPoint(world.runner().Position() + Vec3{0.4f, 1, 0}).x);
  }
  // Without this the test could pass with a runner who never reached the right lane.
  ASSERT_GT(world.RunnerOnRoad().x, 2.5f);
  EXPECT_LT(farthest, 1);
  // A point six metres to the left of the runner and eleven ahead, on the far side of the road,
  // must still be inside the left edge.
  EXPECT_GT(eye.View().ViewportPoint(world.runner().Position() + Vec3{-6, 1, 11}).x, 0);
}

TEST(RunnerCamera, KeepsARunnerWhoIsThrownUpBelowTheScore) {
  RunnerWorld world;
  Film film(world);
  world.Step(Seconds{0.5});
  const auto& eye = *film.Eye.Find<Camera>();
  constexpr float head = 2.2f;  // metres above the feet
  const auto placeOf = [&](float above) {  // height on the screen, from 0 at the lower edge to 1
    return eye.View().ViewportPoint(world.runner().Position() + Up * above).y;
  };
  RunnerCameraController::ActiveInstance()->TransitionToDifferentCamera("Flight", true);  // as each pad does
  world.Frames(1);
  world.runner().ForceJump(5);
  float highest = 0, lowest = 1, height = film.Eye.Position().y, speed = 0, worstJolt = 0;  // metres a frame
  for (int frame = 0; frame < 90; ++frame) {
    world.Frames(1);
    highest = std::max(highest, placeOf(head));
    lowest = std::min(lowest, placeOf(0));
    // The climb of the camera in this frame. The next line compares it with the climb of the frame
    // before, so a fast but even rise is no jolt.
    const float now = film.Eye.Position().y, climbed = now - std::exchange(height, now);
    worstJolt = std::max(worstJolt, std::abs(climbed - std::exchange(speed, climbed)));
  }
  // The head must stay below 0.82 of the screen's height and the feet above 0.08, over the whole
  // jump.
  EXPECT_LT(highest, 0.82f);
  EXPECT_GT(lowest, 0.08f);
  EXPECT_LT(worstJolt, 0.04f);
}

// Four shots that end in different ways: after a time, by the runner's state, with the name of the
// segment, or when another shot comes. Each has its own LensFOV, so the angle of view tells them
// apart as well as the name. The main camera has no name, which is why the tests expect an empty
// one when no shot is on.
constexpr const char* Presets = R"({"type": "CameraSettings",
  "MainCamera": {"Offset": [0, 2.88, 0], "LensFOV": 62},
  "Cameras": [
    {"Name": "Slide", "PawnStateToActivate": "SlidingState", "LensFOV": 50, "TimeToStayActive": 0.2,
     "TransitionDurationStart": 0.1, "TransitionDurationEnd": 0.1},
    {"Name": "Flight", "PawnStateToActivate": "JumpingState", "LensFOV": 80, "ConditionToStop": "IsNotGrounded"},
    {"Name": "Gate", "UseSegmentNameToActivate": true, "StringInSegmentToCheck": "gate", "LensFOV": 40,
     "WaitUntilSegmentNoLongerHasString": true, "CanBeInterrupted": false},
    {"Name": "Bend", "PawnStateToActivate": "LeftTurn", "LensFOV": 70, "ConditionToStop": "UntilNewCameraGetsTriggered"}
  ]})";

struct PresetsFilm : testing::Test {
  PresetsFilm() {
    assets->AddText("runner/camera/settings", Presets);
    Film_.emplace(World);
    World.Frames(5);
  }
  std::string Now() const { return RunnerCameraController::ActiveInstance()->CurrentCameraAttributes().Name; }
  float View() const { return Film_->Camera->Camera().FieldOfView; }
  RunnerPawnStatesHandler& Hub() const { return Services().Resolve<RunnerPawnStatesHandler>(); }

  RunnerWorld World;
  // Optional so that it can be made in the constructor's body, after the presets have been added.
  // A plain member would be built before that, with other settings.
  std::optional<Film> Film_;
};

TEST_F(PresetsFilm, FollowsTheRunnersStates) {
  World.Do(StandardRunnerAction::Slide);
  // Longer than the 0.1 s of transition, so the view has reached exactly 50.
  World.Step(Seconds{0.2});
  EXPECT_EQ(Now(), "Slide");
  EXPECT_FLOAT_EQ(View(), 50);
  World.Step(Seconds{1});
  EXPECT_EQ(Now(), "");
  EXPECT_FLOAT_EQ(View(), 62);

  World.Do(StandardRunnerAction::Jump);
  World.Step(Seconds{0.5});
  EXPECT_EQ(Now(), "Flight");
  World.Step(Seconds{0.5});
  EXPECT_EQ(Now(), "");
}

TEST_F(PresetsFilm, OnlyAForcedRequestEndsAnUninterruptibleShot) {
  Hub().OnSegmentChanged("SBLUEPRINT_gate_alley");
  EXPECT_EQ(Now(), "Gate");
  // A turn would bring in Bend, but Gate cannot be interrupted and lasts while the segment's name
  // contains its word. The next segment lacks it, and a frame later the main camera is back.
  Hub().OnRunnerTakingTurn(true, LaneChangeDirection::Left);
  EXPECT_EQ(Now(), "Gate");
  Hub().OnSegmentChanged("SBLUEPRINT_stroll");
  World.Frames(1);
  EXPECT_EQ(Now(), "");

  Hub().OnRunnerTakingTurn(true, LaneChangeDirection::Left);
  EXPECT_EQ(Now(), "Bend");
  // Bend gives way to Gate without force. Gate then refuses Slide when it is merely asked for, and
  // yields when it is forced.
  Hub().OnSegmentChanged("SBLUEPRINT_gate_alley");
  RunnerCameraController::ActiveInstance()->TransitionToDifferentCamera("Slide", false);
  EXPECT_EQ(Now(), "Gate");
  RunnerCameraController::ActiveInstance()->TransitionToDifferentCamera("Slide", true);
  EXPECT_EQ(Now(), "Slide");
}

TEST_F(PresetsFilm, ATriggerVolumeOnTheRoadForcesItsOwn) {
  Hub().OnSegmentChanged("SBLUEPRINT_gate_alley");
  assets->AddText("lookout", R"({"type": "Template", "root": {"components": [
    {"type": "BoxCollider", "Size": [9, 4, 1], "IsTrigger": true}, {"type": "TriggerCamera", "CameraToActivate": "Bend"}]}})");
  // Five metres ahead: not reached in the first five frames, but passed within the 0.6 s after
  // them. Gate is on until then, so the volume can only win by force.
  Instantiate(*assets->Find<SceneObject>("lookout"), World.runner().Position() + Forward * 5.f, NoRotation);
  World.Frames(5);
  EXPECT_EQ(Now(), "Gate");
  World.Step(Seconds{0.6});
  EXPECT_EQ(Now(), "Bend");
}

struct HubFilm : testing::Test {
  std::string Live() const { return MainCamera::Instance()->Director().Live()->Name(); }
  bool Blends() const { return MainCamera::Instance()->Director().Blending(); }

  // The world comes first because the film keeps references to it.
  RunnerWorld World;
  Film Run{World};
  IntroCameraController& Hub = *Instantiate(*assets->Find<SceneObject>("hub/cameras")).Find<IntroCameraController>();
};

TEST_F(HubFilm, ATapOrAKeySkipsTheFlightIn) {
  // Both ways of skipping are tried on the same cameras, so the second round also shows that the
  // flight can be started again.
  for (const char* const player : {"0 hold 50 50 for 0.2", "0 key space"}) {
    World.Frames(2);
    Hub.SwitchToFlyInCamera();
    Hub.StartRoutine(Hub.MoveFlyInCameraDolly());
    World.Step(Seconds{1.5});
    EXPECT_EQ(Live(), "FlyInCamera");
    World.Play(player);
    World.Frames(3);
    EXPECT_EQ(Live(), "IdleCamera") << player;
    // Skipping is a cut: a few frames later no blend is left.
    EXPECT_FALSE(Blends());
    World.Step(Seconds{0.5});
  }
}

TEST_F(HubFilm, TheRunsCameraTakesOverSoftly) {
  World.Frames(2);
  Hub.SwitchToFlyOutCamera();
  Hub.StartRoutine(Hub.MoveFlyOutCameraDolly());
  // At 11.8 s the flight out is still on. One second later the run's camera is live but blending,
  // and after another 1.5 s the blend is over.
  World.Step(Seconds{11.8});  // the camera has no runner to follow meanwhile
  EXPECT_EQ(Live(), "FlyOutCamera");
  World.Step(Seconds{1});
  EXPECT_EQ(Live(), "RunnerCamera(Clone)");
  EXPECT_TRUE(Blends());
  World.Step(Seconds{1.5});
  EXPECT_FALSE(Blends());
}

}  // namespace
}  // namespace Vantor
