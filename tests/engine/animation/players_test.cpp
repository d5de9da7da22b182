/*
 * Plays clips on a single object and through a timeline, and checks where the object stands and
 * which calls were made. The fixture provides "gain", which lifts by 4 and calls at its end,
 * "loss", which grows the object, and the timeline "show", which holds "gain" and a marker. Tests
 * run the game for part of a clip's length and compare with the share of the way covered by then.
 */
#include <gtest/gtest.h>

#include "engine/animation/animation_player.h"
#include "engine/animation/timeline_player.h"
#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/ui/canvas.h"
#include "engine/ui/rect_transform.h"
#include "said.h"

namespace engine {
namespace {

struct Popup final : Component {
  static void Describe(TypeBuilder<Popup>& type) { type.Operation("CloseView", &Popup::Close); }
  void Close() { Say("close"); }
};

struct Players : testing::Test {
  Players() {
    Register<Popup>("Popup");
    said.clear();
    // The keys and the event count in shares of the clip: the 1 stands for its end, at 0.5 s.
    assets->AddText("gain", R"({"guid": "00000000-0000-0000-0000-000000000001", "type": "AnimationClip", "Length": 0.5,
      "Joints": [{"Move": [[0, 0, 0, 0], [1, 0, 4, 0]]}], "Events": [{"At": 1, "Call": "CloseView"}]})");
    assets->AddText("loss", R"({"guid": "00000000-0000-0000-0000-000000000002", "type": "AnimationClip",
      "Joints": [{"Scale": [[0, 1, 1, 1], [1, 3, 3, 3]]}]})");
    // Here "At" counts in seconds: the marker comes at 0.5 s, and "gain" fills the time from 1 to
    // 1.5 s.
    assets->AddText("show", R"({"guid": "00000000-0000-0000-0000-000000000003", "type": "Timeline", "Tracks": [
      {"Name": "Card", "Clips": [{"At": 1, "Clip": "gain"}]},
      {"Name": "Signals", "Markers": [{"At": 0.5, "Call": "CloseView"}]}]})");
  }
  float Height() const { return heart.Position().y; }
  TestGame game;
  SceneObject& heart = game.Create("Heart");
};

TEST_F(Players, PlayClipsByNameToTheirEnd) {
  heart.SetLocalPosition({0, 1, 0});
  heart.Add<Popup>();
  auto& player = heart.Add<AnimationPlayer>([](AnimationPlayer& p) {
    p.Clip = assets->Find<AnimationClip>("loss");
    p.Clips = {assets->Find<AnimationClip>("gain")};
    p.PlaysAtOnce = false;
  });
  EXPECT_FALSE(player.Play("win"));
  EXPECT_TRUE(player.Play("gain") && player.Playing("gain"));
  game.Run(0.25);
  // The move adds to the height of 1 at which the heart stood: half of 4 gives 3, the end gives 5,
  // and Rewind returns to 1.
  EXPECT_NEAR(Height(), 3, 0.1);
  EXPECT_EQ(Said(), "");
  game.Run(0.3);
  EXPECT_FALSE(player.Playing());
  EXPECT_NEAR(Height(), 5, 1e-4);
  EXPECT_EQ(Said(), "close ");
  player.Rewind();
  EXPECT_NEAR(Height(), 1, 1e-4);
  // Without a name, the player takes Clip, here "loss". Its middle lies between the scales 1 and
  // 3.
  player.Play();
  player.SetTime(0.5f);
  player.Sample();  // called directly, as during a pause
  EXPECT_NEAR(heart.LocalScale().x, 2, 1e-4);
}

TEST_F(Players, MoveWidgetsFromWhereverTheirAnchorsAre) {
  SceneObject& canvas = game.Create("Canvas");
  canvas.Add<Canvas>();
  SceneObject& badge = game.Create("Badge", &canvas);
  auto& rectangle = badge.Add<RectTransform>();
  rectangle.SetAnchors(Anchors::TopRight);
  rectangle.SetAnchoredPosition({-30, -20});
  badge.Add<AnimationPlayer>([](AnimationPlayer& p) { p.Clip = assets->Find<AnimationClip>("gain"); });
  game.Run(1);
  // The lift of 4 adds to the anchored position: -20 + 4 = -16.
  EXPECT_EQ(rectangle.AnchoredPosition(), Vec2(-30, -16));
}

TEST_F(Players, PlayATimelineWithItsBoundObjects) {
  auto& player = game.Add<TimelinePlayer>("Show");
  // The marker's track has no bound object, so its call goes to the owner of the player.
  player.Owner().Add<Popup>();
  player.Stopped.Add([](TimelinePlayer&) { Say("stopped"); });
  player.Asset = assets->Find<Timeline>("show");
  player.SetBinding(player.Asset->Tracks[0], &heart);
  player.Play();
  game.Run(0.75);
  EXPECT_EQ(Said(), "close ");
  player.Pause();
  game.Run(5);
  EXPECT_NEAR(Height(), 0, 1e-4);
  player.Resume();
  // The timeline stood at 0.75 s during the pause and now reaches 1.25 s, the middle of "gain".
  game.Run(0.5);
  EXPECT_NEAR(Height(), 2, 0.2);
  // One step of 0.1 s now covers 5 s, far past the end at 1.5 s. The heart must still land on the
  // last key, and "stopped" is said once: the later Stop adds nothing.
  player.Speed = 50;
  game.Step(0.1);
  EXPECT_EQ(Said(), "stopped ");
  EXPECT_NEAR(Height(), 4, 1e-4);
  EXPECT_FALSE(player.Playing());
  player.Stop();
  EXPECT_EQ(Said(), "");
}

}  // namespace
}  // namespace engine
