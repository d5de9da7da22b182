/*
 * Builds particle systems from short pieces of JSON, lets game time pass and checks how many
 * particles live, whether the system still emits, and which corners it draws. Make wraps the
 * fields in a template and instantiates it, and Drawn collects the triangles without a screen.
 * Where numbers matter, the fields leave nothing to chance: both ends of a range are equal, so
 * results follow from rate, lifetime and time.
 */
#include "engine/rendering/particle_system.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <set>
#include <utility>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/rendering/mesh.h"

namespace engine {
namespace {

class Particles : public testing::Test {
 protected:
  ParticleSystem& Make(const std::string& fields, SceneObject* parent = nullptr) {
    // Each system gets an address of its own, "particles0", "particles1" and so on, so that Find
    // cannot return the template of an earlier one.
    const std::string address = "particles" + std::to_string(count_++);
    assets->AddText(address,
                    R"({"type": "Template", "root": {"components": [{"type": "ParticleSystem", )" + fields + "}]}}");
    return *Instantiate(*assets->Find<SceneObject>(address), parent).Find<ParticleSystem>();
  }
  static TriangleList Drawn(const ParticleSystem& system) {
    TriangleList list;
    // With Right and Up as the axes of the view, the y of a corner is its height as seen.
    system.Draw(list, {}, Right, Up);
    return list;
  }
  TestGame game_;
  int count_ = 0;
};

TEST_F(Particles, TellTheTruthFromTheFirstFrameToTheLast) {
  ParticleSystem& burst =
      Make(R"("PlayOnStart": false, "Duration": 0.2, "Lifetime": [0.5, 0.5], "Bursts": [{"Count": 7}])");
  game_.Frames(3);
  EXPECT_FALSE(burst.IsPlaying());

  burst.Play();
  EXPECT_TRUE(burst.IsEmitting());
  EXPECT_EQ(burst.PlaybackTime(), 0);
  game_.Frames(1);
  // The whole burst must be there after a single frame, not spread over the duration.
  EXPECT_EQ(burst.LiveCount(), 7);
  EXPECT_GT(burst.PlaybackTime(), 0);

  // About 0.32 seconds after Play: past the duration of 0.2 but within the lifetime of 0.5. The
  // next 0.3 go beyond that as well.
  game_.Run(0.3);  // emission has stopped, particles live on
  EXPECT_FALSE(burst.IsEmitting());
  EXPECT_TRUE(burst.IsPlaying());
  game_.Run(0.3);
  EXPECT_FALSE(burst.IsPlaying());
  EXPECT_EQ(burst.LiveCount(), 0);
}

struct Breaks final : Component {
  std::function<void()> IntoPieces;
  void OnUpdate() override {
    // The function is emptied before it is called, so it runs once, not in each later frame.
    if (IntoPieces) std::exchange(IntoPieces, {})();
  }
};

TEST_F(Particles, AreThereInTheFrameInWhichTheirThingBreaks) {
  Register<Breaks>("Breaks");
  const ParticleSystem* pieces = nullptr;
  // The system is made in the middle of an update, and its burst must still be out by the end of
  // that same frame.
  game_.Add<Breaks>().IntoPieces = [&] { pieces = &Make(R"("Bursts": [{"Count": 7}])"); };
  game_.Frames(1);
  ASSERT_TRUE(pieces);
  EXPECT_EQ(pieces->LiveCount(), 7);
}

TEST_F(Particles, StopLetsTheLivingEndOrClearsThemWithAllBelow) {
  ParticleSystem& parent = Make(R"("Loops": true, "Rate": 100, "Lifetime": [2, 2])");
  ParticleSystem& child = Make(R"("Loops": true, "Rate": 100, "Lifetime": [2, 2])", &parent.Owner());
  game_.Run(0.5);
  parent.Stop();
  EXPECT_FALSE(child.IsEmitting());
  // Half a second at 100 per second makes about 50, and with a lifetime of 2 none has died. A stop
  // that cleared them would leave 0.
  EXPECT_GT(child.LiveCount(), 20);
  EXPECT_TRUE(parent.IsAlive());
  parent.Stop(ParticleStop::Clear);
  EXPECT_FALSE(parent.IsAlive());
}

TEST_F(Particles, ComeAtTheirRateAndNeverInAPause) {
  ParticleSystem& steady = Make(R"("Loops": true, "Rate": 30, "Lifetime": [9, 9])");
  game_.Run(2);
  // 30 per second for 2 seconds makes 60, and a lifetime of 9 keeps them all. If the pause were
  // ignored, its second would bring 90.
  EXPECT_NEAR(steady.LiveCount(), 60, 2);
  Time::SetScale(0);
  game_.Run(1);
  EXPECT_NEAR(steady.LiveCount(), 60, 2);
}

TEST_F(Particles, CanHaveTheColoursOfAMesh) {
  MeshGeometry geometry;
  for (const std::uint8_t red : {0, 255}) geometry.Vertices.push_back({.Colour = {red, 0, 0}});
  const Mesh mesh(std::move(geometry));
  ParticleSystem& pieces = Make(R"("Bursts": [{"Count": 40}], "Lifetime": [9, 9], "Glows": true)");
  // The mesh has one black and one red corner. With 40 particles it is as good as certain that
  // both colours are picked.
  pieces.TakeColours(mesh);
  game_.Frames(2);
  std::set<std::uint32_t> colours;
  // The mask drops the alpha in the highest byte. Red is the lowest, so full red reads 0x0000FF.
  for (const FlatVertex& vertex : Drawn(pieces).Vertices) colours.insert(vertex.Colour & 0xFFFFFF);
  EXPECT_EQ(colours, (std::set<std::uint32_t>{0x000000, 0x0000FF}));
}

TEST_F(Particles, LieFlatOrStretchAlongTheirWay) {
  const auto height = [&](const std::string& fields) {
    ParticleSystem& one = Make(R"("Bursts": [{"Count": 1}], "Spread": 0, "Angle": [0, 0], "Size": [1, 1], )" + fields);
    game_.Frames(2);
    // If nothing is drawn, the height comes out as -198 and the checks fail.
    float low = 99, high = -99;
    for (const FlatVertex& vertex : Drawn(one).Vertices) {
      low = std::min(low, vertex.Position.y);
      high = std::max(high, vertex.Position.y);
    }
    return high - low;
  };
  EXPECT_NEAR(height(R"("Speed": [0, 0])"), 1, 0.01);
  EXPECT_NEAR(height(R"("Speed": [0, 0], "Flat": true)"), 0, 0.01);
  // The length is speed times stretch: 10 times 0.3 makes 3, in place of the size of 1.
  EXPECT_NEAR(height(R"("Speed": [10, 10], "Stretch": 0.3)"), 3, 0.01);
}

}  // namespace
}  // namespace engine
