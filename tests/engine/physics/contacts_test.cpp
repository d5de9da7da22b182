/*
 * Moves bodies and characters through trigger boxes and checks that entering, staying and leaving
 * are reported the right number of times. The fixture has a trigger called gate at the origin and
 * a sphere with a body called runner, which waits outside at x = 5. The gate's Listener writes
 * "+", "=" or "-" between its own word and the other's name, and AfterStep advances the game by
 * 0.02 s and returns what was written. Tests place objects directly, so a report comes with the
 * next step and not with the change itself.
 */
#include <gtest/gtest.h>

#include "engine/physics/character_capsule.h"
#include "engine/physics/rigid_body.h"
#include "physics_scene.h"
#include "said.h"

namespace engine {
namespace {

struct Listener : Component {
  std::string Word;
  // Runs inside OnTriggerEnter after the word is written, so it may destroy either side.
  std::function<void(Collider&)> Entered;
  void OnTriggerEnter(Collider& other) override {
    Say(Word + "+" + other.Name());
    if (Entered) Entered(other);
  }
  void OnTriggerStay(Collider& other) override { Say(Word + "=" + other.Name()); }
  void OnTriggerExit(Collider& other) override { Say(Word + "-" + other.Name()); }
};

struct Contacts : testing::Test, PhysicsScene {
  Contacts() {
    Register<Listener>("Listener");
    said.clear();
    gate = &Box(Zero, {2, 2, 2});
    gate->Owner().SetName("gate");
    gate->SetTrigger(true);
    heard = &gate->Owner().Add<Listener>([](Listener& l) { l.Word = "gate"; });
    runner = &Sphere({5, 0, 0}, 0.5f);
    runner->Owner().SetName("runner");
    runner->Owner().Add<RigidBody>();
  }
  std::string AfterStep() {
    game.Step(0.02);
    return Said();
  }
  void Enter() {
    runner->Owner().SetPosition(Zero);
    // A failed ASSERT leaves only this helper, and the calling test goes on.
    ASSERT_EQ(AfterStep(), "gate+runner ");
  }
  BoxCollider* gate;
  SphereCollider* runner;
  Listener* heard;
};

TEST_F(Contacts, AreToldOnceWhenTheyBeginAndEndAndEveryStepBetween) {
  EXPECT_EQ(AfterStep(), "");
  Enter();
  EXPECT_EQ(AfterStep(), "gate=runner ");
  game.Step(0.04);
  EXPECT_EQ(Said(), "gate=runner gate=runner ");
  // The gate ends at x = 1 and the sphere reaches from 1.5 down to exactly 1.
  runner->Owner().SetPosition({1.5f, 0, 0});  // touching does not count as overlapping
  EXPECT_EQ(AfterStep(), "gate-runner ");
  EXPECT_EQ(AfterStep(), "");
}

TEST_F(Contacts, EndInEveryWayThatAColliderCanGo) {
  const Ref<Collider> alive = runner;
  const std::pair<const char*, std::function<void()>> ways[] = {
      {"disabled", [&] { runner->SetEnabled(false); }},
      {"deactivated", [&] { runner->Owner().SetActive(false); }},
      {"no trigger any more", [&] { gate->SetTrigger(false); }},
      {"the trigger disabled", [&] { gate->SetEnabled(false); }},
      {"shrunk",
       [&] {
         gate->SetSize(Zero), gate->SetCentre({9, 9, 9});
       }},
      {"off and on again",
       [&] {
         // Off and on within one step must not hide the end of the contact, nor report it twice.
         runner->SetEnabled(false), runner->SetEnabled(true), runner->Owner().SetPosition({5, 0, 0});
       }},
      {"destroyed", [&] { Destroy(&runner->Owner()); }}};
  // Destroying the runner has to stay the last way, since the loop cannot restore it and breaks
  // off there.
  for (const auto& [way, end] : ways) {
    Enter();
    end();
    EXPECT_EQ(AfterStep(), "gate-runner ") << way;
    EXPECT_EQ(AfterStep(), "") << way;
    if (!alive) break;
    // The runner is moved away before anything is switched on again. The step below must stay
    // silent, because Enter expects nothing but its own report.
    runner->Owner().SetPosition({5, 0, 0});
    runner->Owner().SetActive(true);
    for (Collider* c : {static_cast<Collider*>(runner), static_cast<Collider*>(gate)}) c->SetEnabled(true);
    gate->SetTrigger(true);
    gate->SetCentre(Zero);
    gate->SetSize({2, 2, 2});
    game.Step(0.02);
  }
}

TEST_F(Contacts, NeedABodyOrACharacterOnOneSide) {
  // The box lies partly inside the gate, but neither of them has a body.
  Box({0, 0, 0.5f}, One).Owner().SetName("floor");
  EXPECT_EQ(AfterStep(), "");
  SceneObject& walker = game.Create("walker");
  walker.Add<CharacterCapsule>();
  EXPECT_EQ(AfterStep(), "gate+walker ");
  SceneObject& rider = game.Create("rider");  // a trigger that is a child of a body reports other triggers
  rider.Add<RigidBody>().IsKinematic = true;
  Sphere(Zero, 0.5f, &rider).SetTrigger(true);
  EXPECT_EQ(AfterStep(), "gate=walker gate+Sphere ");
}

TEST_F(Contacts, AreNotMissedAtHighSpeed) {
  gate->SetSize({4, 4, 0.1f});
  runner->Owner().SetPosition({0, 0, -20});
  AfterStep();
  // At the ends of the steps the sphere is at z = -1 and then 1, so it covers -1.5 to -0.5 and 0.5
  // to 1.5. The gate from -0.05 to 0.05 is overlapped at neither, and the path between has to be
  // examined.
  for (int metre = -19; metre < 20; metre += 2) {  // moves 2 m a step, past a gate of 10 cm
    runner->Owner().SetPosition({0, 0, static_cast<float>(metre)});
    game.Step(0.02);
  }
  EXPECT_EQ(Said(), "gate+runner gate-runner ");
  runner->Owner().SetPosition({0, 0, -20});  // set there, not moved through the gates
  EXPECT_EQ(AfterStep(), "");
}

// Of 100 gates in a row, each is met at another moment of a frame. Gates may also move towards the runner.
TEST_F(Contacts, BeginOnceWithEachGateOnTheWay) {
  struct Gate final : Component {
    void OnTriggerEnter(Collider&) override { ++Entered; }
    int Entered = 0;
  };
  Register<Gate>("Gate");
  runner->Owner().Find<RigidBody>()->IsKinematic = true;
  for (const float gateSpeed : {0.f, 10.f}) {
    for (const float speed : {10.f, 30.f}) {
      // Far enough along x to stay clear of the fixture's own gate.
      runner->Owner().SetPosition({50, 0, 0});
      std::vector<BoxCollider*> gates;
      for (int i = 0; i < 100; ++i) {
        // The spacing of 4.01 m is no multiple of the distance moved per frame. At 0.5 m a frame,
        // each gate is met 0.01 m later in the frame than the one before.
        gates.push_back(&Box({50, 0, 10 + static_cast<float>(i) * 4.01f}, {4, 4, 0.5f}));
        gates.back()->SetTrigger(true);
        gates.back()->Owner().Add<Gate>();
        if (gateSpeed > 0) gates.back()->Owner().Add<RigidBody>().IsKinematic = true;
      }
      while (runner->Owner().Position().z < gates.back()->Owner().Position().z + 2) {
        // Sphere and gate overlap along 0.5 + 2 * 0.5 = 1.5 m. At 30 m/s towards 10 m/s they close
        // in by 2 m a frame, so a gate can be passed entirely between two frames.
        runner->Owner().SetPosition(runner->Owner().Position() + Forward * (speed / 20));
        for (BoxCollider* gate : gates)
          gate->Owner().SetPosition(gate->Owner().Position() - Forward * (gateSpeed / 20));
        game.Step(1 / 20.0);
      }
      for (BoxCollider* gate : gates) {
        EXPECT_EQ(gate->Owner().Find<Gate>()->Entered, 1) << speed << " m/s towards " << gateSpeed << " m/s";
        Destroy(&gate->Owner());
      }
    }
  }
}

TEST_F(Contacts, MayDestroyAnythingWhileTheyAreTold) {
  heard->Entered = [&](Collider& other) {
    Destroy(&other.Owner());
    Destroy(&gate->Owner());
  };
  Enter();
  // The gate's listener went with its object, so nobody hears an exit.
  EXPECT_EQ(AfterStep(), "");
}

TEST_F(Contacts, ABodyFollowsItsVelocity) {
  auto& body = *runner->Owner().Find<RigidBody>();
  body.Velocity = {-10, 0, 0};
  for (int i = 0; i < 25; ++i) game.Step(0.02);
  // 25 steps of 0.02 s at 10 m/s are 5 m, from x = 5 to the origin.
  EXPECT_TRUE(Approximately(runner->Owner().Position(), Zero));
  EXPECT_TRUE(Said().starts_with("gate+runner gate=runner "));
  body.IsKinematic = true;
  // Velocity is still -10, which would be 1 m in this step, but a kinematic body ignores it.
  game.Step(0.1);
  EXPECT_TRUE(Approximately(runner->Owner().Position(), Zero));
}

}  // namespace
}  // namespace engine
