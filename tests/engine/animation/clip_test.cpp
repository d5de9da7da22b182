/*
 * Reads clips from short texts and checks the curves, mirrored joints, events and fault messages
 * that come out of them. Times of keys and events are shares of one pass, from 0 to 1.
 */
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "engine/animation/animation_clip.h"
#include "engine/data/assets.h"
#include "engine/loop/test_game.h"

namespace engine {
namespace {

struct Clips : testing::Test {
  AnimationClip& Clip(const std::string& fields) {
    assets->AddText("clip",
                    R"({"guid": "00000000-0000-0000-0000-0000000000c1", "type": "AnimationClip", )" + fields + "}");
    return *assets->Find<AnimationClip>("clip");
  }
  TestGame game;
};

// The last key at 0.75 runs on to the first one at 1.25, so the seam at 1 lies midway between -10
// and 10 degrees, at 0.
TEST_F(Clips, JoinTheirEndSoftlyToTheirStartWhenTheyLoop) {
  const KeyTrack& turn =
      Clip(R"("Loops": true, "Joints": [{"Name": "Hips", "Turn": [[0.25, 10, 0, 0], [0.75, -10, 0, 0]]}])")
          .Joints[0]
          .Turn;
  EXPECT_NEAR(turn.At(0).x, 0, 1e-4);
  EXPECT_NEAR(turn.At(0.25f).x, 10, 1e-4);
  EXPECT_NEAR(turn.At(0.999f).x, turn.At(0.001f).x, 0.2f);
  EXPECT_LE(turn.At(0.3f).x, 10);  // curves do not overshoot their keys
}

TEST_F(Clips, MirrorTheLeftSideHalfACycleLater) {
  const AnimationClip& clip = Clip(
      R"("Loops": true, "Mirrored": true, "Joints": [{"Name": "ThighL", "Turn": [[0, 40, 5, 3], [0.5, -30, 0, 0]]}])");
  ASSERT_EQ(clip.Joints.size(), 2u);
  EXPECT_EQ(clip.Joints[1].Name, "ThighR");
  // The key of time 0 comes back at 0.5 with y and z negated and x kept; the key of 0.5 wraps
  // round to 0.
  EXPECT_EQ(clip.Joints[1].Turn.At(0.5f), Vec3(40, -5, -3));
  EXPECT_EQ(clip.Joints[1].Turn.At(0), Vec3(-30, 0, 0));
}

TEST_F(Clips, TellEachEventOnceInEveryPass) {
  const AnimationClip& clip = Clip(R"("Loops": true, "Events": [{"At": 0.5, "Call": "b"}, {"At": 0, "Call": "a"}])");
  std::string told;
  // 2.5 passes in steps of 0.1: "a" falls at 0, 1 and 2, "b" at 0.5 and 1.5. A step includes its
  // start but not its end, so the "b" at 2.5 is not told yet.
  for (int i = 0; i < 25; ++i) {
    clip.EachPassed(i * 0.1f, (i + 1) * 0.1f, [&](const auto& event) { told += event.Call; });
  }
  EXPECT_EQ(told, "ababa");
}

TEST_F(Clips, NameTheirFaults) {
  Clip(R"("Length": 0, "Joints": [{"Name": "A", "Turn": [[0.5, 0, 0, 0], [0.2, 0, 0, 0]]}])");
  EXPECT_THAT(assets->Check(), testing::IsSupersetOf({testing::HasSubstr("clip: the clip has no length"),
                                                      testing::HasSubstr("Turn: the keys' times must rise")}));
}

}  // namespace
}  // namespace engine
