/*
 * Drives the region builder in its sample scene through clearing, tapping, editing, saving and
 * loading. A short run after the scene is loaded lets it set itself up before its cells are
 * counted or tapped.
 */
#include "tools/map/region_builder.h"

#include <gmock/gmock.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/rendering/camera.h"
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
  // A tap on an empty board must do no harm, and saving one must end in a message.
  builder.OnPointerClick({});
  builder.SaveRegion();
  game.Run(0.1);
  EXPECT_EQ(cells(), 0u);
  EXPECT_THAT(log->Last(), testing::HasSubstr("empty region"));
  builder.LoadRegion();
  EXPECT_GT(cells(), 0u);
}

TEST(RegionBuilder, TakesBackWhatALandmarkWasToAskForUnlessItIsSaved) {
  TestGame game;
  scenes->Load("samples/region_builder");
  game.Run(0.1);
  // Refers to the shared asset, which the builder edits directly. LoadRegion must undo the 50
  // points in place, as the same landmark is read again afterwards.
  const auto& landmark = assets->Find<GameBoardConfiguration>("map/regions/mossvale")->Landmarks.front();
  auto& builder = *scenes->FindAny<RegionBuilder>();
  const int before = landmark.PointsRequired();
  const auto& board = *scenes->FindAny<GameBoardView>();
  // Goes from the cell to its place and on to the pixel, so that the tap lands on this landmark.
  const Vec3 place = board.GetPositionFromCoordinates(OnBoard(landmark.Coordinates));
  const Vec2 pixels(Camera::Main()->ScreenPoint(place));
  builder.UseType(CellType::Landmark);
  builder.OnPointerClick({.Position = pixels});
  builder.AddPoints(50);
  EXPECT_EQ(landmark.PointsRequired(), before + 50);
  builder.LoadRegion();
  EXPECT_EQ(landmark.PointsRequired(), before);
}

}  // namespace
}  // namespace Vantor::ExplorationScoutMode::Regions
