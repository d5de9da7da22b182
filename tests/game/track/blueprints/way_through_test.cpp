#include "way_through.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "framework/objects/service_locator.h"
#include "framework/values/data_tables_collection.h"
#include "game/track/blueprints/drawn_stretch.h"
#include "game/track/track_system_configuration.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

struct Difficulty {
  const char* Tag;
  float Slowest, Fastest;  // m/s, with a power
  float Pause;  // seconds that somebody needs between two moves
};
constexpr Difficulty Difficulties[] = {
    {"easy", 10, 15, 0.45f}, {"medium", 11, 19, 0.35f}, {"hard", 14, 25, 0.35f}, {"lesson", 10, 11, 0.7f}};

class WaysThrough : public testing::TestWithParam<Difficulty> {
 protected:
  WaysThrough() {
    ServiceLocator::Initialize();
    ServiceLocator::Current().Register(assets->Find<DataTablesCollection>("tables/data_tables"));
    const Ref<Tag> tag = assets->Find<Tag>(std::string("tags/") + GetParam().Tag);
    for (const std::string& address : assets->Addresses()) {
      if (!address.starts_with("track/stretches/")) continue;
      const auto* stretch = assets->Find<DrawnStretch>(address);
      if (stretch && stretch->Experience().TagsContains(tag)) stretches.push_back(stretch);
    }
  }
  static void ExpectWays(const std::vector<std::string>& rows, const std::string& name) {
    for (const float speed : {GetParam().Slowest, GetParam().Fastest}) {
      WayThrough way(rows, speed, GetParam().Pause);
      for (int lane = 0; lane < 3; ++lane) {
        EXPECT_TRUE(way.From(lane)) << name << " at " << speed << " m/s from lane " << lane;
      }
    }
  }
  TestGame game;
  std::vector<const DrawnStretch*> stretches;
};

TEST_P(WaysThrough, LeadThroughEachStretchAndThroughAnyTwo) {
  EXPECT_GT(stretches.size(), 5u);
  for (const DrawnStretch* first : stretches) {
    ExpectWays(first->Cells(), first->Name());
    for (const DrawnStretch* second : stretches) {
      std::vector<std::string> both = first->Cells(), withTwin = both;
      for (int lane = 0; lane < 3; ++lane) {
        both[lane] += second->Cells()[lane];
        withTwin[lane] += second->Cells()[2 - lane];
      }
      ExpectWays(both, first->Name() + " and " + second->Name());
      ExpectWays(withTwin, first->Name() + " and mirrored " + second->Name());
    }
  }
}

INSTANTIATE_TEST_SUITE_P(AtEachDifficulty, WaysThrough, testing::ValuesIn(Difficulties),
                         [](const auto& difficulty) { return std::string(difficulty.param.Tag); });

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
