/*
 * Tests which road stretches a contract accepts and how the picker chooses among them. The fixture
 * writes eight small stretches and hands them to the picker, which draws from the fixture's seeded
 * random generator. Tests wrap criteria in a runtime contract and ask either Fitting, which judges
 * each stretch directly, or the picker, which can also give up a criterion that nothing in its
 * pool meets.
 */
#include <gmock/gmock.h>

#include "engine/loop/test_game.h"
#include "framework/random/system_random.h"
#include "game/track/blueprints/track_segment_blueprint_picker.h"
#include "track/planning/stretches.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using testing::ElementsAre;

class Contracts : public testing::Test {
 protected:
  Contracts() {
    // These four have to be added first: Name() counts the stretches so far, which makes them a,
    // b, c and d.
    for (const char* tags : {"easy", "easy hazard", "medium gap", "medium"})
      Add(WriteStretch(Name(), 48, "Straight", Wide, 3, tags));
    Add(WriteFork("two_ways", {"Bezier", "Bezier"})), Add(WriteFork("three_ways", {"Bezier", "Linear", "Bezier"}));
    Add(WriteStretch("left", 24, "PerpendicularTurn", Bend(-1))),
        Add(WriteStretch("right", 24, "PerpendicularTurn", Bend(1)));
    // Comes last, so that the picker is given all eight.
    picker.SetBlueprintsToSelectFrom(stretches);
  }

  static constexpr const char* Wide =
      R"("EndingLaneCount": 3, "Pickups": [{"type": "PickupPlacementPoint", "PowerID": 7}])";
  // The sideways part of the direction in which the road ends: -1 leads to the left, 1 to the
  // right.
  static std::string Bend(int x) { return Format(R"("TrackLanes": {"EndingNodeForward": [{0}, 0, 0]})", x); }
  std::string Name() const { return std::string(1, static_cast<char>('a' + stretches.size())); }
  void Add(TrackBlueprintTemplate& stretch) { stretches.push_back(&stretch); }

  // Names of all stretches that satisfy the contract.
  std::string Fitting(const ITrackSegmentBlueprintContract& contract) const {
    std::string names;
    for (const auto& stretch : stretches) {
      if (contract.BlueprintSatisfiesContract(*stretch)) names += stretch->Name() + " ";
    }
    return names;
  }
  // Wraps a lone criterion in a contract, so that it is judged the same way as a whole one.
  std::string Fitting(std::shared_ptr<BlueprintContractCriteria> criteria) const {
    return Fitting(RuntimeTrackSegmentBlueprintContract("", true, {std::move(criteria)}));
  }
  static Ref<Tag> Of(const char* tag) { return assets->Find<Tag>(std::string("tags/") + tag); }

  // Members are constructed in this order: the game before the references to its content, and the
  // generator before the picker that takes it.
  TestGame game;
  std::vector<Ref<TrackBlueprintTemplate>> stretches;
  SystemRandomRandomNumberGenerator random{5};
  TrackSegmentBlueprintPicker picker{random};
};

template <class Criteria, class... A>
std::shared_ptr<Criteria> Ask(A... value) {
  return std::make_shared<Criteria>(value...);
}

TEST_F(Contracts, AcceptOnlyStretchesThatFit) {
  // Without an argument, this criterion asks for straight road.
  EXPECT_EQ(Fitting(Ask<ShapeBlueprintContractCriteria>()), "a b c d ");
  EXPECT_EQ(Fitting(Ask<HasExperienceTagBlueprintContractCriteria>(Of("easy"))), "a b ");
  EXPECT_EQ(Fitting(Ask<DoesNotHaveExperienceTagBlueprintContractCriteria>(Of("easy"))),
            "c d two_ways three_ways left right ");
  EXPECT_EQ(Fitting(Ask<BranchCountBlueprintContractCriteria>(BlueprintBranchCount::ThreeBranch)), "three_ways ");
  EXPECT_EQ(Fitting(Ask<TurnDirectionBlueprintContractCriteria>(TurnDirection::Right)), "right ");
  EXPECT_EQ(Fitting(Ask<LanesCountBlueprintContractCriteria>(2, 3, 3, 4)), "a b c d ");
  // Lengths are compared with a tolerance, so this finds the stretches of 24 m. Those from a to d
  // have 48 m.
  EXPECT_EQ(Fitting(Ask<LengthBlueprintContractCriteria>(24.00001f)), "two_ways three_ways left right ");
  EXPECT_EQ(Fitting(Ask<PowerBlueprintContractCriteria>(PowersTableEntryHandle{7})), "a b c d ");
  EXPECT_EQ(Fitting(Ask<PowerBlueprintContractCriteria>(PowersTableEntryHandle{8})), "");
  EXPECT_EQ(Fitting(Ask<ExactBlueprintBlueprintContractCriteria>(stretches[2])), "c ");
}

TEST_F(Contracts, TheOrderOfCriteriaSaysNothing) {
  const auto shape = Ask<ShapeBlueprintContractCriteria>();
  const auto easy = Ask<HasExperienceTagBlueprintContractCriteria>(Of("easy"));
  EXPECT_EQ(RuntimeTrackSegmentBlueprintContract("", true, {shape, easy}),
            RuntimeTrackSegmentBlueprintContract("", true, {easy, shape}));
  // The flag counts in a comparison, even if the criteria are equal.
  EXPECT_FALSE(RuntimeTrackSegmentBlueprintContract("", true, {shape}) ==
               RuntimeTrackSegmentBlueprintContract("", false, {shape}));

  const auto metres = [](float length) {
    return RuntimeTrackSegmentBlueprintContract("", true, {Ask<LengthBlueprintContractCriteria>(length)});
  };
  // These are two different floats, but a gap of 0.00001 is within the tolerance; the gap of 0.01
  // below is not.
  EXPECT_EQ(metres(30), metres(30.00001f));
  EXPECT_FALSE(metres(30) == metres(30.01f));
}

TEST_F(Contracts, CopiesTakeMoreWithoutChangingTheOriginal) {
  const auto* any = assets->Find<TrackSegmentBlueprintContract>("track/contracts/run_any");
  const auto easy = any->DeepCopy();
  easy->AddExperienceTag(Of("easy"));
  // Judged after the copy was changed: if both shared their tags, c and d would be missing here.
  EXPECT_EQ(Fitting(*any), "a c d ");
  // Both a and b are easy, but the original already refuses b, which is also tagged as a hazard.
  EXPECT_EQ(Fitting(*easy), "a ");
}

TEST_F(Contracts, EqualSeedsPickEqualStretches) {
  const RuntimeTrackSegmentBlueprintContract anyStraight("", true, {Ask<ShapeBlueprintContractCriteria>()});
  const auto pick = [&](int seed) {
    // Starts each series anew, whatever was drawn before.
    random.SetSeed(seed);
    std::string picked;
    for (int i = 0; i < 12; ++i) picked += picker.PickFor(anyStraight)->Name();
    return picked;
  };
  const std::string first = pick(5);
  // Shows that the picks vary. A picker that kept returning one stretch would pass the comparison
  // of equal seeds below.
  EXPECT_THAT(first, testing::AllOf(testing::HasSubstr("a"), testing::HasSubstr("b"), testing::HasSubstr("c"),
                                    testing::HasSubstr("d")));
  // The pool holds the same stretches in reverse, so the series stays equal only if a pick doesn't
  // depend on the order in which they were given.
  std::ranges::reverse(stretches);
  picker.SetBlueprintsToSelectFrom(stretches);
  EXPECT_EQ(pick(5), first);
  EXPECT_NE(pick(6), first);
}

TEST_F(Contracts, ATagThatNoStretchHasIsDropped) {
  const auto pick = [&](TrackSegmentShape shape, const char* tag) {
    const auto picked = picker.PickFor(RuntimeTrackSegmentBlueprintContract(
        "", true,
        {Ask<ShapeBlueprintContractCriteria>(shape), Ask<HasExperienceTagBlueprintContractCriteria>(Of(tag))}));
    return picked ? picked->Name() : "none";
  };
  // No stretch is tagged hard, so this criterion is dropped and the shape alone decides.
  EXPECT_THAT(pick(TrackSegmentShape::Junction, "hard"), testing::AnyOf("two_ways", "three_ways"));
  EXPECT_THAT(pick(TrackSegmentShape::Straight, "hard"), testing::AnyOf("a", "b", "c", "d"));
  EXPECT_EQ(pick(TrackSegmentShape::Junction, "easy"), "none");  // a straight stretch has this tag
  // The missing tag is forgiven, the missing shape is not.
  EXPECT_EQ(pick(TrackSegmentShape::PerpendicularJunction, "hard"), "none");
}

TEST_F(Contracts, NoStretchIsTwoAtOnce) {
  const auto only = [&](int stretch) { return Ask<ExactBlueprintBlueprintContractCriteria>(stretches[stretch]); };
  EXPECT_EQ(picker.PickFor(RuntimeTrackSegmentBlueprintContract("", true, {only(1)})), stretches[1]);
  // Each of the two is in the pool, so neither criterion is dropped, and no stretch can meet both.
  EXPECT_EQ(picker.PickFor(RuntimeTrackSegmentBlueprintContract("", true, {only(1), only(2)})), nullptr);

  // Leaves a and d: b, which only(1) asks for, is gone, while a still has the easy tag.
  picker.SetBlueprintsToSelectFrom({stretches[0], stretches[3]});
  const auto easy = Ask<HasExperienceTagBlueprintContractCriteria>(Of("easy"));
  EXPECT_EQ(picker.PickFor(RuntimeTrackSegmentBlueprintContract("", true, {only(1), easy})), stretches[0])
      << "the road lacks that stretch, but not the tag";
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
