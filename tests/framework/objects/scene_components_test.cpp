/*
 * Runs small scene components for chosen lengths of time and checks what they did to their object.
 * Make wraps a piece of JSON in a template and creates an object from it, so the components get
 * their settings the way a scene would give them. Counter receives their events, which call its
 * operations by name. The step lengths matter, since the expected positions, counts and rates
 * follow from them.
 */
#include <gmock/gmock.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "framework/actors/animation_players.h"
#include "framework/debug/fps_reporter.h"
#include "framework/objects/coming_and_going.h"
#include "framework/objects/movers.h"

namespace Ostrel::Nembra::Utilities {
namespace {

struct Counter : Component {
  int Count = 0;
  float Last = 0;
  // The templates can call these operations because they are listed here under a name.
  static void Describe(TypeBuilder<Counter>& type) {
    type.Operation("Add", &Counter::Add).Operation("Keep", &Counter::Keep);
  }
  void Add() { ++Count; }
  void Keep(float value) { Last = value; }
};

struct SceneComponents : testing::Test {
  SceneComponents() { Register<Counter>("TestCounter"); }
  // An object with the components that this JSON describes.
  SceneObject& Make(const std::string& components) {
    assets->AddText("test/object",
                    R"({"type": "Template", "root": {"name": "O", "components": [)" + components + "]}}");
    return Instantiate(*assets->Find<SceneObject>("test/object"));
  }
  TestGame game;
};

TEST_F(SceneComponents, MoveAndTurnWithTheFrame) {
  SceneObject& o = Make(
      R"({"type": "SimpleMoveTransform", "MoveDirection": [0, 0, 2]}, {"type": "SimpleRotate", "RotationSpeed": [0, 90, 0]})");
  // Half a second at 2 units per second moves the object by 1, and at 90 degrees per second turns
  // it by 45.
  game.Step(0.5);
  EXPECT_EQ(o.Position(), Vec3(0, 0, 1));
  EXPECT_NEAR(EulerDegrees(o.Rotation()).y, 45, 1e-3);
  // With the time scale at 0 another half second must change nothing.
  Time::SetScale(0);
  game.Step(0.5);
  EXPECT_EQ(o.Position(), Vec3(0, 0, 1));
}

TEST_F(SceneComponents, AMoverReturnsWhenItIsSwitchedOff) {
  SceneObject& o = Make(R"({"type": "MoveForwardsIndefinitely", "Speed": 2})");
  auto& mover = *o.Find<MoveForwardsIndefinitely>();
  // The mover waits for Play, so this second leaves it where it was.
  game.Step(1);
  EXPECT_EQ(o.Position(), Zero);
  mover.Play();
  // Neither the new speed nor the second Play affects the run in progress: the object gets to 2,
  // not 50.
  mover.SetSpeed(50);
  mover.Play();
  game.Step(1);
  EXPECT_EQ(o.Position(), Vec3(0, 0, 2));
  // Switching the object off puts it back where it started and ends the run.
  o.SetActive(false);
  EXPECT_EQ(o.Position(), Zero);
  EXPECT_FALSE(mover.IsPlaying());
}

TEST_F(SceneComponents, AFallIsToldFromTheFifthCheckOn) {
  SceneObject& o = Make(R"({"type": "TestCounter"}, {"type": "SimpleMoveTransform", "MoveDirection": [0, -1, 0]},
      {"type": "DetectFallingObject", "TriggetEventAfterTime": 0.9, "OnObjectFell": [{"target": "#:TestCounter", "call": "Add"}]})");
  game.Frames(5, 0.1001);  // the first check is made at the start
  EXPECT_EQ(o.Find<Counter>()->Count, 0);
  // Two more frames add two calls: the event is raised again while the fall goes on, not just
  // once.
  game.Frames(2, 0.1001);
  EXPECT_EQ(o.Find<Counter>()->Count, 2);
}

TEST_F(SceneComponents, SpritesTakeTurns) {
  for (const char* name : {"a", "b"})
    assets->AddText(std::string("test/") + name, R"({"type": "Sprite", "File": "icons/home.svg"})");
  SceneObject& o = Make(R"({"type": "Image"}, {"type": "AnimateUISprites", "Sprites": ["test/a", "test/b"]})");
  std::string shown;
  for (int i = 0; i < 4; ++i) {
    // The sprite is read before each step. The first two reads find none, then "a" and "b" follow
    // one step apart.
    const auto& sprite = o.Find<Image>()->Sprite();
    shown += sprite ? sprite->Name() : "-";
    game.Step(0.1001);
  }
  EXPECT_EQ(shown, "--ab");
}

TEST_F(SceneComponents, ThingsComeAndGo) {
  assets->AddText(
      "test/made",
      R"({"type": "Template", "root": {"name": "Made", "components": [{"type": "DestroyAfterTime", "LifeTime": 1}]}})");
  // The object is made while Make is still running, before SetPosition moves its creator. It
  // therefore lies at the offset from the origin and not from 5, 5, 5.
  Make(R"({"type": "CreateObject", "ObjectToCreate": "test/made", "Offset": [1, 0, 0], "CreateOnAwake": true})")
      .SetPosition({5, 5, 5});
  const Ref<SceneObject> made = scenes->FindByName("Made(Clone)");
  ASSERT_TRUE(made);
  EXPECT_EQ(made->Position(), Vec3(1, 0, 0));
  game.Step(0.5);
  EXPECT_TRUE(made);
  // The first of these frames brings the age to 1.1, past the life time of 1.
  game.Frames(2, 0.6);
  EXPECT_FALSE(made);
}

TEST_F(SceneComponents, TheFrameRateTurnsRedWhenItFallsBehind) {
  // One label serves for both texts, so the last check finds the text about the cap where the
  // frame rate was.
  SceneObject& o = Make(R"({"type": "Label"}, {"type": "TestCounter"},
      {"type": "FPSReporter", "FpsText": "#:Label", "SliderValueText": "#:Label",
       "OnFPSHistoryCleared": [{"target": "#:TestCounter", "call": "Keep"}]})");
  const Label& text = *o.Find<Label>();
  game.Frames(360, 1 / 60.0);
  EXPECT_EQ(Time::TargetFrameRate(), 60);
  EXPECT_EQ(text.Text(), "FPS:60");
  EXPECT_EQ(text.Colour(), (Colour{0, 1, 0, 1}));
  // 30 frames per second are half of the target of 60, which turns the text red and adds a line
  // with a time.
  game.Frames(360, 1 / 30.0);
  EXPECT_THAT(text.Text(), testing::StartsWith("FPS:30\n0:00:0"));
  EXPECT_EQ(text.Colour(), (Colour{1, 0, 0, 1}));
  // These 7500 frames last 250 seconds, long enough for the history to be cleared. The event then
  // hands Keep a value near the rate of 30.
  game.Frames(30 * 250, 1 / 30.0);
  EXPECT_NEAR(o.Find<Counter>()->Last, 30, 1);
  // 61 is taken as no cap, which sets the target to 0.
  o.Find<FPSReporter>()->CapFPS(61);
  EXPECT_EQ(text.Text(), "FPS Cap: Uncapped");
  EXPECT_EQ(Time::TargetFrameRate(), 0);
}

}  // namespace
}  // namespace Ostrel::Nembra::Utilities
