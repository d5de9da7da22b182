/*
 * Checks which sides, rims and baked models the ground shows where it meets a hole or a step. Plan
 * lays slabs from a small map and takes the builder through its steps: set up, give tiles to
 * pieces, fill to the bottom, plan. The result is a blueprint grid in the shared layout node,
 * which CodeOf reads as neighbour codes. Looks goes on from the same node, makes the planned parts
 * and writes them as sorted text, so a test has to plan before it calls either of them.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/errors/errors.h"
#include "engine/loop/test_game.h"
#include "framework/grids/grid_fitter.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/building/voxel_grid_builder.h"
#include "game/track/building/voxel_metrics.h"
#include "game/track/building/voxel_orders.h"
#include "game/track/parts/part_instance.h"
#include "game/track/planning/layout/track_layout.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

// Its position is the middle of the near edge of its top: the cell reaches 2 m down, 4 m ahead and
// 1.5 m to both sides.
struct Slab final : PartInstance {  // a single cell of ground
  Slab(PartTemplate& kind, Vec3 at, SceneObject& root) : PartInstance({.Part = &kind, .Position = at}, root) {}
  bool Copied = false;

  AABBExtents GetGridSpaceAABBExtents() const override {
    const Vec3 at = LocalPosition();
    return {at.x - 1.5f, at.x + 1.5f, at.y - 2, at.y, at.z, at.z + 4};
  }
  bool IsCopy() const override { return Copied; }
};

struct Voxels : testing::Test {
  Voxels() {
    // Registers more names than the parts below use: neither Sides nor DeepSides has a Far entry,
    // so the far side of a cell shows a rim at most.
    for (const std::string kind : {"side", "deep", "rim"}) {
      for (const std::string face : {"near", "left", "right", "far"}) {
        assets->AddText(kind + " " + face, R"({"type": "Template", "root": {}})");
      }
    }
    // One storey below the road means that a hole shows its side at 0 and one deep side at -2, and
    // nothing further down.
    assets->AddText("parts", R"({"type": "VoxelPartsSO", "StoreysBelow": 1,
        "Sides": {"Near": ["side near"], "Left": ["side left"], "Right": ["side right"]},
        "DeepSides": {"Near": ["deep near"], "Left": ["deep left"], "Right": ["deep right"]},
        "Rims": {"Near": ["rim near"], "Left": ["rim left"], "Right": ["rim right"], "Far": ["rim far"]}})");
    assets->AddText("tile", R"({"type": "Template", "root": {"components":
        [{"type": "VoxelTile", "VoxelParts": "parts"}]}})");
    // Looked up last, when the texts that it names are there.
    tile = assets->Find<VoxelTile>("tile");
  }

  // Three lanes seen from above, the first row at the road's beginning. Digits are heights in cells, "_" is a hole.
  void Plan(const std::vector<std::string>& rows) {
    // MinX and MaxX are the middles of the outer lanes, not the edges of the road.
    TrackSegmentVoxelGridBuilder::Ground ground{.MinX = -3, .MaxX = 3, .LowestY = 0};
    for (std::size_t z = 0; z < rows.size(); ++z) {
      for (int x = 0; x < 3; ++x) {
        const char sign = rows[z][x];
        // A cell is 2 m high, so the digit 2 puts a slab's top at 4 m. A hole gets a slab at
        // height 0 as well; what makes it a hole is that it is given no tile below.
        const float height = sign == '_' ? 0 : 2.0f * static_cast<float>(sign - '0');
        const Vec3 at{3.0f * static_cast<float>(x - 1), height, 4.0f * static_cast<float>(z)};
        ground.Pieces.push_back(std::make_shared<Slab>(*kind, at, segment.Owner()));
      }
    }
    builder.SetUpFor(*node, ground, {}, 0);
    for (std::size_t i = 0; i < ground.Pieces.size(); ++i) {
      // The pieces were added row by row with three in each, so i / 3 is the row and i % 3 the
      // lane. Index 7 is the middle lane of the third row.
      if (rows[i / 3][i % 3] != '_') builder.SetVoxelTileForPart(*ground.Pieces[i], tile);
    }
    // Has to come after the tiles are set: it fills the cells under them, so that a slab at height
    // 2 stands on cells 1 and 0 and not in the air.
    builder.FillToBottom();
    builder.PlanVoxels();
  }
  int CodeOf(Coordinates cell) const { return (*node->VoxelBlueprintGrid)[cell].AdjacencyHashCodeMajorAxisOnly; }

  // The visible parts of the ground with their places: "side near (0, 0, 8)".
  std::vector<std::string> Looks() {
    GameObjectPoolCollection pools{false};
    LookInstantiationOrders orders;
    std::vector<ExpoVoxelCreationOrder> corners;
    ExpoSubvoxelInstantiationOrderPlanner::PlanInstantiationOrdersFor(*node, segment, orders, corners);
    std::vector<std::string> looks;
    for (const auto& order : orders) {
      const SceneObject& look = *order->Instance(pools, orders);
      // Clones carry "(Clone)" behind the template's name, which is cut off. A name without it
      // stays whole.
      const Vec3 at = look.LocalPosition();
      looks.push_back(
          Format("{0} ({1}, {2}, {3})", look.Name().substr(0, look.Name().find("(Clone)")), at.x, at.y, at.z));
    }
    // Sorted as text, so the order in which the parts were planned doesn't matter, but a test's
    // list has to be in text order too.
    std::ranges::sort(looks);
    return looks;
  }

  TestGame game;
  Owned<PartTemplate> kind = Make<PartTemplate>("slab");
  TrackSegment& segment = game.Add<TrackSegment>("Stretch");
  std::shared_ptr<TrackLayoutNode> node = std::make_shared<TrackLayoutNode>();
  TrackSegmentVoxelGridBuilder builder;
  Ref<VoxelTile> tile;
};

constexpr int Enclosed = TrackVoxelBlueprint::Enclosed;
// Stops the build if the code of a cell with neighbours on all sides changes.
static_assert(Enclosed == 4289552);

TEST_F(Voxels, OfAFlatRoadNothingShows) {
  Plan({"000", "000", "000"});
  for (const auto& [cell, blueprint] : *node->VoxelBlueprintGrid) {
    // This holds for the outer cells too: the border of the planned ground counts as occupied,
    // else the road would show sides along its edges and at both ends.
    EXPECT_EQ(blueprint.AdjacencyHashCodeMajorAxisOnly, Enclosed & ~TrackVoxelBlueprint::Up);
  }
  EXPECT_EQ(node->VoxelBlueprintGrid->Find({1, 0, 1})->Position, Vec3(0, 0, 4));
  EXPECT_EQ(Looks(), std::vector<std::string>{});
}

TEST_F(Voxels, AHoleHasSidesThatGoDownIntoTheMistAndARimAllAround) {
  Plan({"000", "0_0", "000"});
  // The cell behind the hole lacks its near neighbour, besides the one above it.
  EXPECT_EQ(CodeOf({1, 0, 2}), Enclosed & ~TrackVoxelBlueprint::Up & ~TrackVoxelBlueprint::Near);
  // A side belongs to the cell that has the hole beside it, so "side left" is at x = 3, in the
  // lane to the right of the hole. The far rim stands at the far edge of its cell: the first row
  // begins at 0, its rim is at 4.
  EXPECT_EQ(Looks(), (std::vector<std::string>{"deep left (3, -2, 4)", "deep near (0, -2, 8)", "deep right (-3, -2, 4)",
                                               "rim far (0, 0, 4)", "rim left (3, 0, 4)", "rim near (0, 0, 8)",
                                               "rim right (-3, 0, 4)", "side left (3, 0, 4)", "side near (0, 0, 8)",
                                               "side right (-3, 0, 4)"}));
}

TEST_F(Voxels, AStepShowsItsFrontDownToTheRoad) {
  Plan({"000", "222", "222"});
  // Cells 2 and 1 look out over the road in front and lack their near neighbour. Cell 0 has the
  // first row before it and is fully enclosed, so the front ends there.
  EXPECT_EQ(CodeOf({1, 2, 1}), Enclosed & ~TrackVoxelBlueprint::Up & ~TrackVoxelBlueprint::Near);
  EXPECT_EQ(CodeOf({1, 1, 1}), Enclosed & ~TrackVoxelBlueprint::Near);
  EXPECT_EQ(CodeOf({1, 0, 1}), Enclosed);
  std::vector<std::string> front;
  for (const char* lane : {"-3", "0", "3"}) {
    // Only the topmost cell has the side and the rim, the one below it has the deep side.
    front.push_back(Format("deep near ({0}, 2, 4)", lane));
    front.push_back(Format("rim near ({0}, 4, 4)", lane));
    front.push_back(Format("side near ({0}, 4, 4)", lane));
  }
  std::ranges::sort(front);
  EXPECT_EQ(Looks(), front);
}

TEST_F(Voxels, BakedModelsReplaceTheSides) {
  VoxelPartsSO& parts = *tile->VoxelParts;
  // Registers an empty template under each name and selects it. The old selection is cleared
  // first, so the cells' models don't end up among the curbs.
  const auto select = [&](std::initializer_list<const char*> names) {
    parts.ClearSelected();
    for (const std::string name : names) {
      assets->AddText(name, R"({"type": "Template", "root": {}})");
      parts.SelectedToAdd.emplace_back(assets->Find<SceneObject>(name));
    }
  };
  // The parts are given plain pointers and the test keeps ownership, so both have to live until
  // Looks has run.
  const auto cells = Make<BakedVoxelSO>(), curbs = Make<BakedVoxelSO>();
  parts.VoxelsScriptableObject = cells.get();
  parts.CurbsScriptableObject = curbs.get();
  select({"Top_111011", "Front_111001", "Back_111010", "Left_101011", "Right_011011"});
  parts.PopulateVoxelsWithSelected();
  select({"Curb_rn", "Curb_LN", "Curb_RF", "Curb_LF"});
  parts.PopulateCurbsWithSelected();

  Plan({"000", "0_0", "000"});
  const std::vector<std::string> looks = Looks();
  // Baked models are placed at the middle of their cell, not at its near upper edge: the cell from
  // 8 to 12 m has its model at z = 10 and y = -1.
  EXPECT_EQ(std::ranges::count(looks, "Front_111001 (0, -1, 10)"), 1);
  EXPECT_EQ(std::ranges::count(looks, "Back_111010 (0, -1, 2)"), 1);
  EXPECT_EQ(std::ranges::count(looks, "Left_101011 (-3, -1, 6)"), 1);
  EXPECT_EQ(std::ranges::count(looks, "Curb_rn (-3, -1, 10)"), 1) << "the hole lies before the right edge of this cell";
  // This fits one model for each of the eight tiles around the hole, and one curb at each of its
  // four corners.
  EXPECT_EQ(looks.size(), 12u);
}

TEST_F(Voxels, APieceKnowsWhetherSomethingStandsOnIt) {
  const auto slab = [&](float y) { return std::make_shared<Slab>(*kind, Vec3(0, y, 0), segment.Owner()); };
  const auto below = slab(0), above = slab(2), stranger = slab(0);
  builder.SetUpFor(*node, {.Pieces = {below, above}}, {}, 0);
  // The answer is true if another piece lies right above. The stranger is at the same place as the
  // lower piece but was not in the set-up, and is refused: pieces are told apart by identity, not
  // by position.
  EXPECT_TRUE(builder.SetVoxelTileForPart(*below, tile));
  EXPECT_FALSE(builder.SetVoxelTileForPart(*above, tile));
  EXPECT_THROW(builder.SetVoxelTileForPart(*stranger, tile), InvalidOperation);
  EXPECT_THROW(TrackSegmentVoxelGridBuilder().FillToBottom(), InvalidOperation);
}

TEST_F(Voxels, APieceThatIsNoTileHidesTheSidesBesideIt) {
  const auto floor = std::make_shared<Slab>(*kind, Vec3(0), segment.Owner()),
             gutter = std::make_shared<Slab>(*kind, Vec3(3, 0, 0), segment.Owner());
  const auto rightOfFloor = [&](const std::vector<TrackVoxelBlueprint::PseudoVoxelData>& cells) {
    // Each call sets the builder up anew, so cells of an earlier call have no effect on the next
    // one.
    builder.SetUpFor(*node, {.Pieces = {floor, gutter}}, {}, 0);
    builder.SetVoxelTileForPart(*floor, tile);
    builder.SetForceOccupyVoxelTileForPart(*gutter, tile, cells);
    builder.PlanVoxels();
    return CodeOf({0, 0, 0}) & TrackVoxelBlueprint::Right;
  };
  // A set Right bit means that the floor counts the gutter as its neighbour and hides its side
  // there. Only being ignored as Right clears the bit; Far and Up concern other directions.
  EXPECT_TRUE(rightOfFloor({}));
  EXPECT_FALSE(rightOfFloor({{.IgnoredAs = VoxelNeighbors::Right}}));
  EXPECT_TRUE(rightOfFloor({{.IgnoredAs = VoxelNeighbors::Far | VoxelNeighbors::Up}}));
  EXPECT_TRUE(rightOfFloor({{.ShouldActAsVoxelTile = true}}));
  EXPECT_TRUE(node->VoxelBlueprintGrid->Find({1, 0, 0})->Occupied());
}

TEST_F(Voxels, TheStretchBeforeShowsWhereThisOneBeginsWithAHole) {
  const auto before = std::make_shared<Slab>(*kind, Vec3(0, 0, -4), segment.Owner());
  before->Copied = true;
  // This piece is never given to SetVoxelTileForPart. Its tile comes from the object selected
  // here.
  before->SetSelectedAndLODObject(assets->Find<SceneObject>("tile"), {});
  const auto looksWithFirstSlabAt = [&](float z) {
    const auto own = std::make_shared<Slab>(*kind, Vec3(0, 0, z), segment.Owner());
    builder.SetUpFor(*node, {.Pieces = {own}}, {.Pieces = {before}, .Overhang = 4}, 0);
    builder.SetVoxelTileForPart(*own, tile);
    builder.FillToBottom();
    builder.PlanVoxels();
    return Looks();
  };
  // At 0 the slab joins the one before, which ends there. At 4 a hole of one cell lies between
  // them: the earlier slab shows its far rim at 0, and the new one its near side from 4 on.
  EXPECT_EQ(looksWithFirstSlabAt(0), std::vector<std::string>{});
  EXPECT_EQ(looksWithFirstSlabAt(4), (std::vector<std::string>{"deep near (0, -2, 4)", "rim far (0, 0, 0)",
                                                               "rim near (0, 0, 4)", "side near (0, 0, 4)"}));
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
