/*
 * Builds stretches of road from a few JSON fields and checks what a copy makes of them: the slabs
 * of its ground, the gifts it holds and the pieces at its sides. The fixture writes a template,
 * wraps it in a TrackBlueprintInstance and initializes it; a test then calls the step it is about,
 * such as CreatePowers or ApplyTheme, and compares names or ids with an expected list. Other tests
 * leave the copy aside and work on a gift in the scene or on BesideTheRoad.
 */
#include "game/track/blueprints/track_blueprint_instance.h"

#include <gmock/gmock.h>

#include "engine/data/json_text.h"
#include "engine/loop/test_game.h"
#include "engine/physics/colliders.h"
#include "engine/rendering/mesh_renderer.h"
#include "framework/objects/service_locator.h"
#include "framework/random/system_random.h"
#include "game/track/blueprints/track_segment_blueprint_contract.h"
#include "game/track/building/beside_the_road.h"
#include "game/track/experiences/base_experience.h"
#include "game/track/gifts/power_pickup_spawner.h"
#include "game/track/parts/linked_oob_part_replacement_table.h"
#include "game/track/parts/part_instance.h"
#include "game/track/parts/surface_part_template.h"
#include "game/track/planning/track_orchestrator.h"
#include "game/track/themes/nembra_default_assets.h"
#include "game/track/themes/segment_theme.h"
#include "planning/stretches.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using testing::ElementsAre, testing::UnorderedElementsAre;

class CopyOfAStretch : public testing::Test {
 protected:
  CopyOfAStretch() {
    ServiceLocator::Initialize();
    Services().Register(assets->Find<NembraDefaultAssets>("track/default_assets"));
  }
  // Numbers the names (stretch_1, stretch_2 and so on), so that a helper can copy several
  // stretches in one test without writing over an earlier one. The new instance replaces the old,
  // so no pointer into the old one may be kept across a call.
  void Copy(const std::string& fields) {
    copy = std::make_unique<TrackBlueprintInstance>(
        &WriteStretch(Format("stretch_{0}", ++stretches), 32, "Straight", fields));
    copy->Initialize({0, 0, 10});
  }

  TestGame game;
  SystemRandomRandomNumberGenerator random{7};
  std::unique_ptr<TrackBlueprintInstance> copy;
  int stretches = 0;
};

// ---- ground ----

TEST_F(CopyOfAStretch, DevelopersCanHaveItsGroundInShortSlabs) {
  const char* const slab =
      R"("Parts": [{"Part": "track/parts/surface_3", "Position": [3, 0, 4], "IsOnLastRow": true}])";
  // Copies the slab anew in each call, so that it is collected under the debug setting of that
  // moment. The text holds the part's name, its z and its row marks, so one list checks all three.
  const auto pieces = [&] {
    Copy(slab);
    std::vector<std::shared_ptr<PartInstance>> parts;
    Bounds bounds;
    copy->CollectPartsThatShouldBeInTerrainGrid(parts, bounds);
    std::vector<std::string> found;
    for (const auto& part : parts) {
      found.push_back(Format("{0} at {1}{2}{3}", part->Template().Name(), part->LocalPosition().z,
                             part->IsOnLastRow() ? ", last" : "", part->IsOnPenultimateRow() ? ", last but one" : ""));
    }
    return found;
  };
  EXPECT_THAT(pieces(), ElementsAre("surface_3 at 4, last"));
  // The setting is static and would reach into later tests, hence the reset below; EXPECT_THAT
  // does not leave the test on failure, so the reset is still reached. One surface_3 at z 4
  // becomes three surface_1 at 4, 8 and 12, and the mark of the last row moves to the third.
  SurfacePartTemplate::DebugNoLargeVariants = true;
  EXPECT_THAT(pieces(), ElementsAre("surface_1 at 4", "surface_1 at 8, last but one", "surface_1 at 12, last"));
  SurfacePartTemplate::DebugNoLargeVariants = false;
}

// ---- gifts ----

TEST_F(CopyOfAStretch, HoldsTheRequestedGiftsAndThoseItAlwaysHas) {
  constexpr int Sometimes = IPickupPlacementPoint::SometimesSpawnRandomPower;
  const Ref configuration = assets->Find<TrackOrchestratorConfiguration>("track/roads/default");
  // With power 3 as the single default, a draw has one possible outcome, and the expectation below
  // can name it.
  configuration->DefaultPowers = {{{.Weight = 1}, {3}}};
  TrackOrchestrator orchestrator(configuration, random, 400);
  const auto gifts = [&](const std::string& places, std::vector<int> asked) {
    Copy(Format(R"("Pickups": [{0}])", places));
    copy->Orchestrator = &orchestrator;
    // An empty owner makes this shared_ptr point at the asset without counting or deleting it.
    copy->TrackExperience =
        std::shared_ptr<IExperience>(std::shared_ptr<void>(), assets->Find<BaseExperience>("track/experiences/start"));
    RuntimeTrackSegmentBlueprintContract contract;
    for (const int power : asked) {
      contract.AddCriteriaToContract(std::make_shared<PowerBlueprintContractCriteria>(PowersTableEntryHandle{power}));
    }
    copy->CreatePowers(contract, random);
    return copy->PickupIDs();
  };
  const std::string always = R"({"type": "PickupPlacementPoint", "PowerID": -2})",
                    sometimes = R"({"type": "PickupPlacementPoint"})",
                    shield = R"({"type": "PickupPlacementPoint", "PowerID": 12})";
  // With nothing asked, the place with PowerID -2 gets the default 3 and the one without an id
  // stays open as Sometimes. If 5 is asked, either open place may take it, so the order is left
  // free. If 12 and 5 are asked, the place with PowerID 12 answers the first and the open one
  // holds 5.
  EXPECT_THAT(gifts(always + "," + sometimes, {}), ElementsAre(3, Sometimes));
  EXPECT_THAT(gifts(sometimes + "," + sometimes, {5}), UnorderedElementsAre(5, Sometimes));
  EXPECT_THAT(gifts(shield + "," + sometimes, {12, 5}), ElementsAre(12, 5));
  EXPECT_THAT(gifts(sometimes, {5, 6}), testing::SizeIs(1));  // as many gifts as there are places
}

TEST_F(CopyOfAStretch, HasTheGiftsOfOlderFilesUnlessTheFileAlsoHasNewOnes) {
  const auto gifts = [&](const std::string& fields) {
    Copy(fields);
    copy->CreatePowers(RuntimeTrackSegmentBlueprintContract(), random);
    return copy->PickupIDs();
  };
  const std::string older = R"("PickupPlacementPoints": [{"Position": [3, 1, 8], "PowerID": 12}])";
  EXPECT_THAT(gifts(older), ElementsAre(12));
  // Reads the template of the latest copy, so both checks must stand before the next call of
  // gifts, which replaces it.
  EXPECT_TRUE(copy->Template->HasPowerSpawnPointThatCanHost(12));
  EXPECT_FALSE(copy->Template->HasPowerSpawnPointThatCanHost(5));
  EXPECT_THAT(gifts(older + R"(, "Pickups": [{"type": "PickupPlacementPoint", "PowerID": 5}])"), ElementsAre(5));
}

TEST_F(CopyOfAStretch, NoGiftIsSeenAfterItsStretchIsGone) {
  PowerPickupSpawner gifts(*assets->Find<PowerPickupSpawnerSettings>("track/gifts/looks"));
  PowerPickup& gift = Instantiate(*assets->Find<PowerPickup>("track/gifts/gift"));
  gift.SetPowersTableEntryHandle({105});
  gifts.SetLookOf(gift);
  // The search covers the whole scene, so this first makes sure that there is a look which can
  // vanish.
  ASSERT_FALSE(scenes->FindAll<MeshRenderer>().empty());
  gift.Clear();  // as the stretch does
  EXPECT_TRUE(scenes->FindAll<MeshRenderer>().empty());
}

// ---- beside the road ----

TEST_F(CopyOfAStretch, AGiftMayHaveItsOwnBoxInMetres) {
  auto& gift = Instantiate(*assets->Find<SceneObject>("track/gifts/gift"));
  FromJson<CustomColliderPickupPlacementPoint>(R"({"ColliderBounds": [3, 2, 1]})")
      .HandlePickupCreatedForPoint(*gift.Find<PowerPickup>());
  // The gift turns, so only the height of its box is exact.
  EXPECT_FLOAT_EQ(gift.FindInChildren<BoxCollider>()->WorldBounds().Size().y, 2);
}

TEST_F(CopyOfAStretch, AGiftWithASphereHasABoxUntilThatIsSwitchedOff) {
  SceneObject& gift = game.Create("Gift");
  auto& sphere = gift.Add<SphereCollider>();
  FromJson<CustomColliderPickupPlacementPoint>(R"({"ColliderBounds": [3, 2, 1]})")
      .HandlePickupCreatedForPoint(gift.Add<PowerPickup>());
  EXPECT_FALSE(sphere.Enabled());
  EXPECT_EQ(gift.Find<BoxCollider>()->Size(), Vec3(3, 2, 1));
  // Once the box is off, the sphere has to come on again and the box has to go; three steps of 0.1
  // give the gift time for that.
  gift.Find<BoxCollider>()->SetEnabled(false);
  for (int frame = 0; frame < 3; ++frame) game.Step(0.1);
  EXPECT_TRUE(sphere.Enabled());
  EXPECT_FALSE(gift.Find<BoxCollider>());
}

TEST_F(CopyOfAStretch, IsNotBareInALandWithTwoDifferentSides) {
  Services().Register(assets->Find<LinkedOoBPartReplacementTable>("track/linked_scenery"));
  Write("land", "SegmentTheme", R"("DividerTag": "tags/divider", "SplitLeftRightMotifs": true,
                                   "SupportedGutterOOBMotif": "tags/mossvale", "RightSideGutterOOBMotif": "tags/sands")");
  const auto pieces = BesideTheRoad(*assets->Find<TrackBlueprintTemplate>("track/stretches/sleeping_bridge"),
                                    *assets->Find<SegmentTheme>("land"), random);
  // Times -1 a piece at x -3 counts as 3 and so belongs to the left; one at x 0 counts for neither
  // side. More than five means at least six pieces on each side.
  for (const float side : {-1.f, 1.f}) {
    EXPECT_GT(std::ranges::count_if(pieces, [=](const auto& piece) { return piece.Position.x * side > 0; }), 5);
  }
}

TEST_F(CopyOfAStretch, TakesEachSideFromTheLayoutOfItsMotif) {
  Write("linked", "OutOfBoundsPartTemplate", R"("Tags": "linked")");
  Write("half", "OutOfBoundsPartTemplate", R"("Tags": "beside left")");
  Write("other_half", "OutOfBoundsPartTemplate", R"("Tags": "beside right")");
  Write("replacements", "LinkedOoBPartReplacementTable",
        R"("Entries": [{"Left": "half", "Right": "other_half", "ReplaceableParts": ["linked"]}])");
  Services().Register(assets->Find<LinkedOoBPartReplacementTable>("replacements"));
  Write("land", "SegmentTheme", R"("DividerTag": "tags/divider", "SplitLeftRightMotifs": true,
                                   "SupportedGutterOOBMotif": "tags/mossvale", "RightSideGutterOOBMotif": "tags/sands")");
  const auto besideTheRoad = [&](const std::string& left, const std::string& right) {
    // `more` brings its own leading comma, so an empty string still gives valid JSON.
    const auto layout = [](const std::string& motif, const std::string& more) {
      return Format(R"({"Tags": ["tags/{0}"], "Parts": [{"Part": "track/parts/gutter_left"},
                        {"Part": "track/parts/gutter_right"}{1}]})",
                    motif, more);
    };
    Copy(Format(R"("GutterOOBStyles": [{0}, {1}, {"IsDefault": true}])", layout("mossvale", left),
                layout("sands", right)));
    copy->ApplyTheme(assets->Find<SegmentTheme>("land"), random);
    std::vector<std::string> names;
    for (const auto& piece : copy->PartInstances()) names.push_back(piece->Name());
    return names;
  };
  const std::string linked = R"(, {"Part": "linked"})", elsewhere = R"(, {"Part": "linked", "Position": [0, 0, 4]})";
  // Both layouts list both gutters, yet one of each comes out: the left from mossvale, the right
  // from sands. A linked part that both layouts have at the same place stays whole and appears
  // once. With the right one at z 4 instead, the sides no longer agree and the two halves take its
  // place.
  EXPECT_THAT(besideTheRoad("", ""), ElementsAre("gutter_left", "gutter_right"));
  EXPECT_THAT(besideTheRoad(linked, linked), ElementsAre("gutter_left", "gutter_right", "linked"));
  EXPECT_THAT(besideTheRoad(linked, elsewhere), ElementsAre("gutter_left", "gutter_right", "other_half", "half"));
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
