#include "tools/map/region_builder.h"

#include <gmock/gmock.h>

#include "engine/loop/test_game.h"
#include "engine/scenes/scenes.h"
#include "said.h"

namespace Vantor::ExplorationScoutMode::Regions {
namespace {

TEST(RegionBuilder, SavesNothingWhileItIsEmptyAndBearsTaps) {
  TestGame game;
  scenes->Load("samples/region_builder");
  game.Run(0.1);
  auto& builder = *scenes->FindAny<RegionBuilder>();
  const auto cells = [] { return scenes->FindAll<GameBoardCellView>().size(); };
  EXPECT_GT(cells(), 0u);
  const auto log = LogWatch::Start();
  builder.ClearRegion();
  builder.OnPointerClick({});
  builder.SaveRegion();
  game.Run(0.1);
  EXPECT_EQ(cells(), 0u);
  EXPECT_THAT(log->Last(), testing::HasSubstr("empty region"));
  builder.LoadRegion();
  EXPECT_GT(cells(), 0u);
}

}  // namespace
}  // namespace Vantor::ExplorationScoutMode::Regions
