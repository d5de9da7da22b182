/*
 * Tests stretches that are drawn as three strings, one for each lane from left to right, with a
 * letter for each cell of 4 m. Draw wraps the given fields into an asset and loads it; the tests
 * then read parts, lanes and guards from the result and often from its Twin, which is mirrored
 * from left to right. Lanes are 3 m apart around x = 0 and z runs along the road, so the middle of
 * cell 2 in the left lane is at (-3, 10).
 */
#include "game/track/blueprints/drawn_stretch.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/text/format.h"
#include "framework/objects/service_locator.h"
#include "framework/values/data_tables_collection.h"
#include "game/track/blueprints/segment_enemy_spawner_data.h"
#include "game/track/obstacles/beam_obstacle.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

struct DrawnStretches : testing::Test {
  // The member game is constructed before this body runs and looks up the tables.
  DrawnStretches() {
    ServiceLocator::Initialize();
    Services().Register(assets->Find<DataTablesCollection>("tables/data_tables"));
  }
  // Takes the JSON members without the outer braces, since the type is put before them.
  const DrawnStretch& Draw(const std::string& fields) {
    // Gives each drawing in a test its own address: the counter is raised before it is read, so
    // the first is "ford" and the second "ford2".
    const std::string address = "ford" + (drawn_++ ? std::to_string(drawn_) : "");
    assets->AddText(address, R"({"type": "DrawnStretch", )" + fields + "}");
    return *assets->Find<DrawnStretch>(address);
  }
  // Places of all parts of a kind.
  static std::string Places(const TrackBlueprintTemplate& stretch, const std::string& part) {
    std::string places;
    for (const PartInitializationData& piece : stretch.Parts()) {
      if (piece.Part->Name() == part) places += Format("({0} {1}) ", piece.Position.x, piece.Position.z);
    }
    return places;
  }
  TestGame game;

 private:
  int drawn_ = 0;
};

TEST_F(DrawnStretches, EachLetterPutsItsPieceOnItsCell) {
  const DrawnStretch& ford = Draw(R"("Tags": "easy", "Cells": ["..h_..", ".~~~..", "...mm."])");
  EXPECT_EQ(ford.Name(), "SBLUEPRINT_ford");
  EXPECT_EQ(ford.Experience().Length(), 24);
  EXPECT_EQ(Places(ford, "hurdle"), "(-3 10) ");
  // Holes and puddles are placed by the near edge of their first cell, not by its middle: cell 3
  // begins at 12 m.
  EXPECT_EQ(Places(ford, "hole"), "(-3 12) ");
  // Three puddle cells from 4 m on are filled by a piece for two cells and one for the rest, which
  // starts at 4 + 2 * 4 = 12.
  EXPECT_EQ(Places(ford, "puddle_2") + Places(ford, "puddle_1"), "(0 4) (0 12) ");
  EXPECT_EQ(Places(ford, "pacing_block"), "(3 14) (3 18) ");
  EXPECT_EQ(Places(*ford.Twin(), "hole"), "(3 12) ");
}

TEST_F(DrawnStretches, DamagedOnesBecomePlainRoad) {
  // Rows of unequal length, too few rows, none at all, and a junction whose only lane has both its
  // points in one place. All but the empty list draw a hurdle, so its absence below shows that the
  // drawing was given up as a whole.
  const char* const damaged[] = {
      R"("Cells": ["..h...", "......", ""])", R"("Cells": ["", "......", "..h..."])",
      R"("Cells": ["......", "..h..."])", R"("Cells": [])",
      R"("Shape": "Junction", "Cells": ["......", "..h...", "......"], "TrackLanes": {"LaneSplines": [
                        {"SplinePoints": [{"Position": [0, 0, 0]}, {"Position": [0, 0, 0]}]}]})"};
  for (const char* const fields : damaged) {
    const DrawnStretch& ford = Draw(fields);
    EXPECT_EQ(ford.Experience().Length(), 24) << fields;
    EXPECT_EQ(ford.Experience().Shape(), TrackSegmentShape::Straight) << fields;
    EXPECT_EQ(ford.TrackLanes().SurfaceSplines().size(), 3u) << fields;
    EXPECT_EQ(Places(ford, "hurdle"), "") << fields;
  }
}

TEST_F(DrawnStretches, APacingBlockStandsOnceInTheLeftOfItsLanes) {
  // Two m in the same cell of neighbouring lanes make one block. Two in a row along one lane make
  // two, as in the first test.
  EXPECT_EQ(Places(Draw(R"("Cells": ["..m..", "..m..", "....."])"), "pacing_block"), "(-3 10) ");
}

TEST_F(DrawnStretches, AGuardOfAnyKindStandsWhereItIsPutAndAcrossTheRoadInTheTwin) {
  const DrawnStretch& ford = Draw(R"("Cells": ["..h...", "......", "......"],
                                     "Guards": [{"Guard": "guards/shooter", "Position": [3, 0, 12]}])");
  // Each stretch with the x at which its guard should stand; y and z are the same in both.
  for (const auto& [stretch, x] :
       {std::pair<const TrackBlueprintTemplate*, float>(&ford, 3), {ford.Twin().Get(), -3}}) {
    const auto* const guards = stretch->TryGetExtensionData<Vantor::Enemies::SegmentEnemySpawnerData>();
    // Stops here if there are no guards, since the lines below use the pointer.
    ASSERT_TRUE(guards);
    EXPECT_EQ(guards->GetSpawnerConfig(0).Key(), "guards/shooter");
    EXPECT_EQ(guards->GetPoint(0), Vec3(x, 0, 12));
  }
}

TEST_F(DrawnStretches, ABeamIsOneThingOverAllItsLanesWithCoinsOrWithout) {
  // Small and capital w join into one beam, placed in the middle of its lanes: those at x = -3 and
  // 0 give -1.5, and all three give 0.
  const DrawnStretch& ford = Draw(R"("Cells": ["..w...w..", "..W...w..", "......W.."])");
  EXPECT_EQ(Places(ford, "long_beam_2"), "(-1.5 10) ");
  EXPECT_EQ(Places(ford, "long_beam_3"), "(0 26) ");
}

TEST_F(DrawnStretches, APostBurnsWhereTheDangersBesideItAreJumpedOrSlidUnderAnyway) {
  // Each b is a post. The first has a hurdle on its left, which gets the bottom beam, and a
  // hanging t on its right, which gets the middle one. The second has a t on its left and open
  // road on its right, which gets the top beam.
  const DrawnStretch& ford = Draw(R"("Cells": ["..h...t..", "..b...b..", "..t......"])");
  std::string beams;  // for each post, the lowest first: whether a beam leads to the left or to the right
  for (const PartInitializationData& piece : ford.Parts()) {
    const auto* post = piece.GetPartSpecificInitDataAs<BeamObstaclePartInitializationData>();
    if (!post) continue;
    for (const BeamSettings* beam : {&post->BottomBeamSettings, &post->MiddleBeamSettings, &post->TopBeamSettings}) {
      // The direction is read only from a beam that is enabled.
      beams += !beam->Enabled ? '-' : beam->Direction == BeamDirection::Left ? '<' : '>';
    }
    beams += ' ';
  }
  EXPECT_EQ(beams, "<>- -<> ");
}

// The hub's camera flies in beside the start.
TEST_F(DrawnStretches, NothingStandsBesideTheStartNorBesideItsTwin) {
  const auto piecesBeside = [](const TrackBlueprintTemplate& stretch) {
    std::vector<const GutterOOBStyleInfo*> layouts;
    stretch.GetAllGutterOOBStylesForMotif(nullptr, layouts);
    // With no layout at all, at() throws, so a missing layout can't pass for one without pieces.
    return layouts.at(0)->Parts.size();
  };
  const auto& start = *assets->Find<TrackBlueprintTemplate>("track/stretches/start_gate");
  EXPECT_EQ(piecesBeside(start), 0u);
  EXPECT_EQ(piecesBeside(*start.Twin()), 0u);
}

TEST_F(DrawnStretches, TheTwinOfABendLeadsToTheOtherSide) {
  const auto& left = *assets->Find<TrackBlueprintTemplate>("track/stretches/bend_left");
  const TrackBlueprintTemplate& right = *left.Twin();
  EXPECT_EQ(right.Name(), "SBLUEPRINT_bend_right");
  EXPECT_EQ(right.TrackLanes().EndingNodeForward, Vec3(1, 0, 0));
  // The twin uses the wall part made for the other side, but at the same place.
  EXPECT_EQ(Places(right, "turn_wall_right"), Places(left, "turn_wall_left"));
}

// The n-th sign names the land behind the n-th way from the left.
TEST_F(DrawnStretches, SignsOverAForkStandFromLeftToRightInItsTwinToo) {
  const Ref<TrackBlueprintTemplate> fork = assets->Find<TrackBlueprintTemplate>("track/stretches/fork_left");
  // Mirroring turns the order of the places around, so the twin's signs have to change their order
  // in the list too.
  for (const Ref<TrackBlueprintTemplate>& stretch : {fork, fork->Twin()}) {
    std::vector<float> places;
    for (const PartInitializationData& part : stretch->Parts()) {
      if (part.GetPartSpecificInitDataAs<SignPostPartInitializationData>()) places.push_back(part.Position.x);
    }
    ASSERT_EQ(places.size(), 2u) << stretch->Name();
    EXPECT_LT(places[0], places[1]) << stretch->Name();
  }
}

TEST_F(DrawnStretches, BareSidesAreBareInTheTwinToo) {
  const DrawnStretch& gate = Draw(R"("BareSides": true, "Cells": ["....oo", "......", "......"])");
  // Compares only how many styles there are, not their pieces.
  EXPECT_EQ(gate.Twin()->GutterOOBStyles().size(), gate.GutterOOBStyles().size());
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
