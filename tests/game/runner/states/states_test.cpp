/*
 * Plays swipes, keys and actions to a runner and checks the states he goes through, the animation
 * he shows and where he ends up. Diary records state changes from the moment it is made, while
 * Move reads the animation of the present frame. The tests of the last hit share the fixture
 * LastHit, which stands in for the run and counts how often it is ended and how often a revive is
 * offered. Most tests step the world for a moment first, so that the runner is on his way before
 * anything is measured.
 */
#include "game/runner/states/states.h"

#include <gtest/gtest.h>

#include "framework/objects/service_locator.h"
#include "game/runner/revive/i_revive_offer.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/spawning/menu_actor_positions.h"
#include "game/track/obstacles/obstacle.h"
#include "powers/run_with_powers.h"
#include "runner/runner_world.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

// Records the names of the runner's states: "Jumping Falling Running".
class Diary {
 public:
  // The listener keeps a pointer to this diary and is not removed, so the diary must stay in place
  // for as long as the world is stepped. The state he is in at the start is not recorded.
  explicit Diary(RunnerPawn& runner) {
    runner.StateMachine().OnStateChange.Add([this](IState<RunnerPawn>* state) {
      std::string name(state->DisplayName());
      // A name without "State" would make erase throw, as rfind then gives npos.
      name.erase(name.rfind("State"));
      Text += (Text.empty() ? "" : " ") + name;
    });
  }
  std::string Text;
};

// Finds the name of the animation on layer 0 by its hash and cuts off the path before the last
// dot. Gives an empty text if the hash belongs to none of the known states.
std::string Move(const RunnerPawn& runner) {
  const int now = runner.AnimatorWrapper().GetCurrentStateInfoInLayer(0).FullPathHash;
  for (const AnimatorControllerState& state : CHAR_RunnerPawn_Base::States().AllStates()) {
    if (state.HashValue.NameHash == now) return state.HashValue.Name.substr(state.HashValue.Name.rfind('.') + 1);
  }
  return "";
}

// ---- fingers ----

struct Fingers {
  const char *Name, *Script;
  // Stays empty for a plain lane change, which happens within the running state and shows in Lane
  // alone.
  std::string States;
  float Lane = 0;  // final place, in metres to the right of the middle
  // Sets up the road before the first half second is stepped; by default it adds nothing.
  void (*Build)(RunnerWorld& world) = [](RunnerWorld&) {};
};
// GoogleTest finds this by its name and signature, and prints the script instead of the bytes of
// the struct.
void PrintTo(const Fingers& fingers, std::ostream* out) { *out << fingers.Script; }

struct Touches : testing::TestWithParam<Fingers> {};
TEST_P(Touches, MakeTheRunnerMove) {
  RunnerWorld world;
  GetParam().Build(world);
  world.Step(Seconds{0.5});
  // Made after the first half second, so that the states of the start do not appear in it.
  Diary diary(world.runner());
  world.Play(GetParam().Script);
  world.Step(Seconds{2.5});
  EXPECT_EQ(diary.Text, GetParam().States);
  EXPECT_NEAR(world.RunnerOnRoad().x, GetParam().Lane, 0.01f);
  // A slide must give the capsule its full height back, whatever interrupted it.
  EXPECT_FLOAT_EQ(world.motor().Capsule().Height(), 1.8f);
}

// Lanes are 3 m apart, so -3 and 3 are the outer ones and a second swipe to the left changes
// nothing. A swipe that comes too early is kept: the jump swiped in the air follows after the
// landing. A second swipe down during a slide adds no new state.
const Fingers AllFingers[] = {
    {"Jump", "0 swipe up", "Jumping Falling Running"},
    {"Slide", "0 swipe down", "Sliding Running"},
    {"DropOutOfAJump", "0 swipe up\n+0.25 swipe down", "Jumping FastFalling Sliding Running"},
    {"JumpOutOfASlide", "0 swipe down\n+0.25 swipe up", "Sliding Jumping Falling Running"},
    {"JumpRightAfterASlide", "0 key s\n+0.05 key w", "Sliding Jumping Falling Running"},
    {"SlideTwice", "0 swipe down\n+0.5 swipe down", "Sliding Running"},
    {"JumpSwipedTooEarly", "0 swipe up\n+0.6 swipe up", "Jumping Falling Running Jumping Falling Running"},
    {"Left", "0 swipe left", "", -3},
    {"RightInTheAir", "0 swipe up\n+0.2 swipe right", "Jumping Falling Running", 3},
    {"LeftInASlide", "0 swipe down\n+0.2 swipe left", "Sliding Running", -3},
    {"NoFurtherThanTheRoad", "0 swipe left\n+0.4 swipe left", "", -3},
    {"AStepDown", "0 tap 50 50", "Falling Running", 0,
     [](RunnerWorld& world) {  // starts on a block of 1 m
       // The top is 1 m high and ends at 10 m, where he runs off the edge and falls without any
       // swipe.
       world.PutBox({0, 0.5f, 5}, {9, 1, 10});
       world.runner().Transform().SetPosition({0, 1, 0});
       world.Frames(1);
     }},
    {"AWallBeside", "0 swipe right", "", 0,
     [](RunnerWorld& world) {
       // The wall stands between 1.5 and 1.7 m to the right, so it bars the way to the lane at 3 m
       // and he ends in the middle.
       world.PutBox({1.6f, 1, 25}, {0.2f, 2, 50});
     }},
    {"ASpringboardBeside", "0 swipe right", "", 3,
     [](RunnerWorld& world) {
       // A trigger, which must not keep him out of the lane it fills.
       world.PutBox({3, 2, 25}, {2, 4, 50}, Layer::Default, true);
     }},
    {"ALowCeiling", "0.1 swipe down\n+0.5 swipe up", "Sliding Running Jumping Falling", 0,  // he jumps behind it
     [](RunnerWorld& world) {
       // The ceiling hangs 1.2 m above the road from 9 to 23 m, too low for a body of 1.8 m. The
       // jump waits until he is out from under it, so the test's time ends while he is still
       // falling.
       world.PutBox({0, 2.2f, 16}, {3, 2, 14});
     }},
};
// Name becomes part of the test's name, so it must be unique and consist of letters and digits.
INSTANTIATE_TEST_SUITE_P(, Touches, testing::ValuesIn(AllFingers), [](const auto& info) { return info.param.Name; });

TEST(RunnerPawn, ASwipeIntoAWallShowsABump) {
  RunnerWorld world;
  world.PutBox({1.6f, 1, 25}, {0.2f, 2, 50});
  world.Step(Seconds{0.5});
  world.Do(StandardRunnerAction::ChangeLaneRight);
  std::string moves;
  // Looks at each frame for half a second, since the bump shows for just a part of that time.
  for (int i = 0; i < 30; ++i) world.Frames(1), moves += Move(world.runner());
  EXPECT_NE(moves.find("LaneChangeRejectRunRight"), std::string::npos) << moves;
}

TEST(RunnerPawn, IsThrownUpAsHighAsAsked) {
  RunnerWorld world;
  world.Step(Seconds{0.5});
  world.Do(StandardRunnerAction::Jump);
  world.Step(Seconds{0.2});
  Diary diary(world.runner());
  const float height = world.runner().Position().y;
  // Called in the middle of another jump. The 5 m count from the height he has now and not from
  // the road, and he passes through Falling before he enters Jumping again.
  world.runner().ForceJump(5);
  world.Frames(3);
  EXPECT_EQ(Move(world.runner()), "JumpStartHigh");
  float highest = 0;
  for (int i = 0; i < 120; ++i) world.Frames(1), highest = std::max(highest, world.runner().Position().y);
  EXPECT_NEAR(highest - height, 5, 0.2f);
  EXPECT_EQ(diary.Text, "Falling Jumping Falling Running");
}

TEST(RunnerPawn, RunsUpAWallAndOnAtItsTop) {
  RunnerWorld world;
  BoxCollider& wall = world.PutBox({0, 2, 20}, {3, 4, 20});
  world.Step(Seconds{0.5});
  while (world.RunnerOnRoad().z < 9.5f) world.Frames(1);
  world.Frames(10);
  // The wall's front is at 10 m. The climb is asked for once the motor has met the wall, and an
  // assertion ends the test if it has not.
  ASSERT_EQ(world.motor().LastCollisionInfo().CollisionCollider(), &wall);
  world.Do(StandardRunnerAction::Ascend);
  world.Step(Seconds{1});
  EXPECT_GT(world.RunnerOnRoad().z, 11);
  EXPECT_NEAR(world.RunnerOnRoad().y, 4, 0.1f);
  EXPECT_EQ(world.runner().CurrentState()->DisplayName(), "RunningState");
}

TEST(RunnerPawn, IsAtTheTopAtOnceWhenTheClimbIsLeftOut) {
  RunnerWorld world;
  world.PutBox({0, 2, 20}, {3, 4, 20});
  world.Step(Seconds{0.5});
  while (world.RunnerOnRoad().z < 9.5f) world.Frames(1);
  world.Frames(10);
  // Has to be set before the action. It holds for one climb: the two frames that follow put him on
  // top and clear it again.
  world.runner().States().Ascending.SkipQueued = true;
  world.Do(StandardRunnerAction::Ascend);
  world.Frames(2);
  EXPECT_NEAR(world.RunnerOnRoad().y, 4, 0.1f);
  EXPECT_EQ(world.runner().CurrentState()->DisplayName(), "RunningState");
  EXPECT_FALSE(world.runner().States().Ascending.SkipQueued);
}

// ---- the last hit ----

struct TestRun final : Component, Vantor::IRunnerGameLifetime {
  int Ended = 0;
  Vantor::UI::MenuActorPositions* Places = nullptr;
  // Makes this the run that the runner's states report to. OnDisable takes it back, so no pointer
  // to a destroyed run is left.
  void OnEnable() override { SetActiveInstance(this); }
  void OnDisable() override { SetActiveInstance(nullptr); }
  Vantor::UI::MenuActorPositions* MenuActorPositions() const override { return Places; }
  // Does nothing, so a test that needs a new road gives it to the runner itself.
  void CreateNewTrackLaneFollower() override {}
  void HandleEndRun() override { ++Ended; }
  Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override { return nullptr; }
  TimeSpan TimeSinceStartOfRun() const override { return {}; }
};

struct Offer final : IReviveOffer {
  int ReviveFreeAmount() const override { return 1; }
  int ReviveWithAdAmount() const override { return 0; }
  // The offer comes once: after a free revive has been counted, the next death ends the run.
  bool ShouldShowRevivePopup(int timesRevivedFree, int) const override { return timesRevivedFree < 1; }
};

struct LastHit : testing::Test {
  LastHit() {
    // The fixture registers the component type before the first one is added.
    Register<TestRun>("TestRun");
    run = &world.game.Add<TestRun>("Run");
    world.runner().ShowRevivePopup.Add([this](const auto&) { ++offers; });
    world.Step(Seconds{0.5});
  }
  // The tag makes the hit fatal whatever amount the row holds, so a runner with three hearts dies
  // at once.
  static Damage Deadly(int row) {
    return DamageTableEntryHandle{row}.GetEntry().Instantiate().WithTags({DamageTags::LethalTag});
  }
  void Hit(int row) { world.runner().TakeDamage(Deadly(row)); }
  void EndAt(const BoxCollider& touched) {  // in a jump
    world.Play("0 swipe up");
    // Waits for up to 60 frames, one second, until the jump has brought him to the collider.
    for (int i = 0; i < 60 && world.motor().LastCollisionInfo().CollisionCollider().Get() != &touched; ++i)
      world.Frames(1);
    ASSERT_EQ(world.motor().LastCollisionInfo().CollisionCollider().Get(), &touched);
    // The touch itself may have killed him if the collider belongs to an obstacle with damage. A
    // second hit is then not dealt.
    if (!world.runner().Health().IsDead()) Hit(Obstacles);
    world.Step(Seconds{2});
    EXPECT_EQ(run->Ended, 1);
  }

  static constexpr int Obstacles = 2;  // row of the damage table
  RunnerWorld world;
  TestRun* run;
  int offers = 0;
};

TEST_F(LastHit, EndsTheRunWhateverTheRunnerWasDoing) {
  for (const int row : {0, 2, 3, 4, 5, 6, 8}) {
    for (const char* before : {"", "0 swipe up", "0 swipe down", "0 swipe left"}) {
      run->Ended = 0;
      // One world serves the 28 rounds, so what the last death changed is undone here: the hearts,
      // the pause, the motor's mode and the state. The hearts come back before he starts to run.
      world.runner().PawnHealth().FullHeal();
      world.runner().SetPaused(false);
      world.motor().SwitchMode(RunnerMotorMode::Move);
      world.runner().StartRunning();
      world.Play(before);
      world.Step(Seconds{0.25});
      // Row 0 stands for damage made by hand instead of taken from the table.
      row > 0 ? Hit(row) : world.runner().TakeDamage(Damage(1, {DamageTags::LethalTag}));
      const float place = world.RunnerOnRoad().z;
      EXPECT_EQ(world.runner().CurrentState()->DisplayName(), "DeathState");
      world.Step(Seconds{2.5});
      // Exactly once: a run that ends twice is as wrong as one that does not end.
      EXPECT_EQ(run->Ended, 1) << row << before;
      const float end = world.RunnerOnRoad().z;
      EXPECT_LT(end - place, 12) << row << before;
      world.Step(Seconds{0.5});
      // Compared exactly, because he must have come to rest and not merely have slowed down.
      EXPECT_EQ(world.RunnerOnRoad().z, end) << row << before;
    }
  }
}

TEST_F(LastHit, InAHoleLetsTheRunnerSinkSlowlyWhileTheOfferIsAwaited) {
  // With an offer the run is not ended at once, and he must stay near his height while the player
  // decides: in 1.5 s he sinks, but by less than 1.5 m.
  Services().Register<IReviveOffer>(std::make_shared<Offer>());
  world.Play("0 swipe up");
  world.Step(Seconds{0.3});
  const float height = world.RunnerOnRoad().y;
  constexpr int Gap = 5;
  Hit(Gap);
  world.Step(Seconds{1.5});
  EXPECT_LT(world.RunnerOnRoad().y, height);
  EXPECT_GT(world.RunnerOnRoad().y, height - 1.5f);
}

TEST_F(LastHit, InAHoleKeepsTheRunnerInThePictureUntilTheResultComes) {
  const float height = world.RunnerOnRoad().y;
  constexpr int Gap = 5;
  Hit(Gap);
  // Lifts him 2 m so that there is room to fall. No offer is registered here, so the run ends by
  // itself, and he must still be more than half a metre above the road by then.
  world.runner().Transform().SetPosition(world.runner().Position() + Up * 2.f);
  world.Step(Seconds{1.2});
  EXPECT_EQ(run->Ended, 1);
  EXPECT_GT(world.RunnerOnRoad().y, height + 0.5f);
}

TEST_F(LastHit, InTheAirBeforeABlockDoesNotEndInsideIt) {
  const float front = world.RunnerOnRoad().z + 6;
  // The front face lies at front. As a trigger the block does not hold him back, so the way he
  // falls has to keep him before it and bring him down to the road.
  EndAt(world.PutBox({0, 1.4f, front + 1}, {3, 2.8f, 2}, Layer::Obstacle, true));
  EXPECT_LT(world.RunnerOnRoad().z, front + 0.3f);
  EXPECT_LT(world.RunnerOnRoad().y, 0.1f);
}

TEST_F(LastHit, AtTheLowHeadOfAColumnDoesNotLeadThroughIt) {
  const float front = world.RunnerOnRoad().z + 6;
  BoxCollider& foot = world.PutBox({0, 1, front + 0.9f}, {1.6f, 2, 1.6f}, Layer::Obstacle, true);
  // The head starts 2 m up and stands out 0.1 m before the foot, so a jumping runner can touch it
  // first. Stopping for the head must keep him clear of the foot as well.
  BoxCollider& head = world.PutBox({0, 2.4f, front + 0.9f}, {2, 0.8f, 1.8f}, Layer::Obstacle, true);
  for (const BoxCollider* const piece : {&foot, &head})
    piece->Owner().Add<Obstacle>().SetUp({.CollisionDamage = Deadly(Obstacles)},
                                         assets->Find<PartTemplate>("track/parts/column"));
  EndAt(head);
  EXPECT_LT(world.RunnerOnRoad().z, front + 0.3f);
}

TEST_F(LastHit, MayBeTakenBack) {
  Services().Register<IReviveOffer>(std::make_shared<Offer>());
  Hit(2);
  // Five seconds without an answer: the offer is made once and the run does not end.
  world.Step(Seconds{5});
  EXPECT_EQ(offers, 1);
  EXPECT_EQ(run->Ended, 0);
  // Does by hand what accepting the offer does. The next frame sees the flag and has him running
  // again with one heart.
  world.runner().TimesRevivedFree = 1;
  world.runner().SaveMeSuccessful = true;
  world.Frames(1);
  EXPECT_EQ(world.runner().CurrentState()->DisplayName(), "RunningState");
  EXPECT_EQ(world.runner().Health().HitPointsRemaining(), 1);

  Hit(2);
  world.Step(Seconds{1});
  // One free revive is counted by now, so the offer is not repeated and the run ends within a
  // second.
  EXPECT_EQ(offers, 1);
  EXPECT_EQ(run->Ended, 1);
}

TEST_F(LastHit, OfPoisonLetsTheRunnerStaggerOn) {
  world.runner().PawnHealth().TakeDamage(Damage(2));
  const float before = world.RunnerOnRoad().z;
  // The limit of 100 m ends the loop even if the damage does not kill him.
  while (!world.runner().Health().IsDead() && world.RunnerOnRoad().z < before + 100) {
    world.runner().TakeDamage(DamageTableEntryHandle{1}.GetEntry().Instantiate());
    world.Frames(1);
  }
  const float place = world.RunnerOnRoad().z;
  world.Step(Seconds{0.2});
  // More than a metre in 0.2 s shows that he keeps moving after this death instead of stopping
  // where he is.
  EXPECT_GT(world.RunnerOnRoad().z, place + 1);
  world.Step(Seconds{2});
  EXPECT_EQ(run->Ended, 1);
}

TEST(RunnerPawn, FallsForEverOnlyWhenThereIsNoGround) {
  RunnerWorld world{{.Ground = false}};
  world.Step(Seconds{1});
  EXPECT_TRUE(world.runner().Health().IsDead());
  world.Step(Seconds{6});
  // The long fall without ground comes to an end in the idle state.
  EXPECT_EQ(world.runner().CurrentState()->DisplayName(), "IdleState");
}

// ---- touches ----

TEST(RunnerPawn, ATouchOfAnyPartOfTheBodyCostsAHeart) {
  // Where the obstacle touches the runner: the middle of the body, a shoulder, the head, a foot.
  for (const Vec3 point : {Vec3(0, 1, 0.35f), Vec3(0.3f, 1.3f, 0.2f), Vec3(0, 1.75f, 0.3f), Vec3(0.1f, 0.1f, 0.3f)}) {
    // A new world for each point, so that he starts with three hearts.
    RunnerWorld world;
    world.Step(Seconds{0.5});
    auto& obstacle = world.game.Add<Obstacle>("Block");
    obstacle.SetUp({.Forgiveness = ObstacleTraits::ForgivenessCategory::Partial,
                    .CollisionDamage = DamageTableEntryHandle{2}.GetEntry().Instantiate(),
                    .PartialForgivenessDamage = DamageTableEntryHandle{13}.GetEntry().Instantiate()},
                   nullptr);
    // The block has no collider; the contact is handed over directly, so the point alone decides
    // which of the two damages applies. Either way the touch costs exactly one heart.
    obstacle.HandlePawnColliderEntered(world.runner(), {.Hit = {.Point = world.runner().Position() + point}});
    world.Frames(2);
    EXPECT_EQ(world.runner().Health().HitPointsRemaining(), 2);
  }
}

TEST(RunnerPawn, DoesNotStandUpUnderAnObstacle) {
  RunnerWorld world;
  world.Step(Seconds{0.5});
  const float seconds = world.runner().Settings().MinSlideTime();
  world
      .PutBox({0, 2.5f, world.RunnerOnRoad().z + seconds * world.motor().ForwardSpeed()}, {3, 2.2f, 0.5f},
              Layer::Obstacle, true)
      .Owner()
      .Add<Obstacle>();
  world.Do(StandardRunnerAction::Slide);
  world.Step(Seconds{seconds + 0.05});
  EXPECT_EQ(world.runner().CurrentState()->DisplayName(), "SlidingState");
  world.Step(Seconds{0.2});
  EXPECT_EQ(world.runner().CurrentState()->DisplayName(), "RunningState");
}

TEST(RunnerPawn, CountsObstaclesJumpedOverAndSlidUnder) {
  RunnerWorld world;
  int over = 0, under = 0;
  world.runner().ObstacleJumpOver.Add([&] { ++over; });
  world.runner().ObstacleSlideUnder.Add([&] { ++under; });
  SceneObject* last = nullptr;
  // The first number is the height of the centre and the second the distance. A centre at 0.35 m
  // gives a hurdle of 0.7 m on the road; one at 2.4 m gives a beam from 1.4 to 3.4 m to slide
  // under.
  for (const Vec2 place : {Vec2(0.35f, 20), Vec2(2.4f, 40), Vec2(0.35f, 70)}) {
    const float height = place.x < 1 ? 0.7f : 2;
    last = &world.PutBox({0, place}, {2.4f, height, 0.5f}, Layer::Obstacle).Owner();
    last->Add<Obstacle>().SetUp({}, nullptr);
  }
  while (world.RunnerOnRoad().z < 17) world.Frames(1);
  world.Do(StandardRunnerAction::Jump);
  while (world.RunnerOnRoad().z < 37) world.Frames(1);
  world.Do(StandardRunnerAction::Slide);
  world.Step(Seconds{1});
  while (world.RunnerOnRoad().z < 67) world.Frames(1);
  world.Do(StandardRunnerAction::Jump);
  while (world.RunnerOnRoad().z < 70) world.Frames(1);
  last->SetActive(false);  // as if he had landed on it
  world.Step(Seconds{1});
  // The third hurdle counts although it was switched off while he was above it.
  EXPECT_EQ(over, 2);
  EXPECT_EQ(under, 1);
  EXPECT_EQ(world.runner().Health().HitPointsRemaining(), 3);
}

// ---- in the hub ----

TEST(RunnerPawn, WaitsAtTheDoorAndSetsOffWhenTold) {
  RunnerWorld world{{.Started = false}};
  Register<TestRun>("TestRun");
  auto& run = world.game.Add<TestRun>("Run");
  auto& places = world.game.Add<Vantor::UI::MenuActorPositions>("Places");
  SceneObject& door = world.game.Create("Door");
  door.SetPose({0, 0, 2}, AngleAxis(30, Up));
  places.HubVorholdDoorPoint = &door;
  run.Places = &places;

  RunnerPawn& runner = world.runner();
  runner.GoIntoHubIdle();
  world.Play("0 swipe up");
  world.Step(Seconds{0.5});
  // Neither the swipe nor the time that passes moves him away from the door.
  EXPECT_EQ(runner.Position(), door.Position());

  // The run's own CreateNewTrackLaneFollower does nothing in this test, so the road has to be
  // given before the intro starts.
  runner.SetTrackLaneFollower(std::make_shared<StraightRoad>());
  runner.StartRunIntro();
  world.Step(Seconds{0.3});
  EXPECT_EQ(Move(runner), "RunStartIntro");
  // After 0.3 s the intro plays on the spot, at the start of the new road; he moves forward later
  // in it.
  EXPECT_EQ(runner.Position().z, 0);
  world.Step(Seconds{2});
  EXPECT_GT(runner.Position().z, 1);
  runner.StartRunning();
  EXPECT_FALSE(runner.Paused());
  world.Do(StandardRunnerAction::Jump);
  world.Frames(3);
  EXPECT_EQ(runner.CurrentState()->DisplayName(), "JumpingState");
}

TEST(RunnerHits, LeaveTheRunnerSafeForAMoment) {
  Vantor::RunWithPowers run;
  // Deals a hit and reads the hearts that are left, so calling it also changes them.
  const auto heartsAfterAHit = [&] {
    run.Runner().TakeDamage(Damage(1));
    return run.Hearts().HitPointsRemaining();
  };
  EXPECT_EQ(heartsAfterAHit(), 2);
  run.World.Step(Seconds{0.7});
  // 0.7 s after the first hit the second one costs nothing. At 1.7 s he can be hurt again, and the
  // third leaves 1.
  EXPECT_EQ(heartsAfterAHit(), 2);
  run.World.Step(Seconds{1});
  EXPECT_EQ(heartsAfterAHit(), 1);
}

TEST(RunnerHits, LetTheRunnerRunOnAfterOneWhileLanding) {
  RunnerWorld world;
  RunnerPawn& runner = world.runner();
  world.Do(StandardRunnerAction::Jump);
  world.Frames(3);
  runner.StateMachine().OnStateChange.Add([&](const IReadOnlyState* state) {
    // Strikes inside the change of state, at the moment he begins to run after landing. Half a
    // second or more later the run animation must be playing, and not be stuck in the landing or
    // the hit.
    if (state == &runner.States().Running) runner.TakeDamage(Damage(1));
  });
  world.Step(Seconds{2.5});
  EXPECT_EQ(runner.Health().HitPointsRemaining(), 2);
  EXPECT_EQ(Move(runner), "RunLoop");
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
