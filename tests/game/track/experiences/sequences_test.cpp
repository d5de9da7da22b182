/*
 * Checks in which order and for how long experiences follow each other along the track, how
 * generators draw them, and which contracts they choose. The fixture writes small assets, and Play
 * moves a shared context forward in steps of 16 m and notes where the experience changes. The
 * context keeps its distance between calls, so a second Play goes on where the first one ended
 * unless a test sets the distance back. A sequence has to be initialized before it is asked. The
 * last test leaves distances aside and checks the tree of nodes alone.
 */
#include <gmock/gmock.h>

#include "engine/errors/errors.h"
#include "engine/loop/test_game.h"
#include "framework/random/system_random.h"
#include "game/track/blueprints/track_segment_blueprint_contract.h"
#include "game/track/experiences/contract_experience.h"
#include "game/track/experiences/experience_sequence_generators.h"
#include "track/planning/stretches.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

class Sequences : public testing::Test {
 protected:
  Sequences() {
    // Each contract accepts exactly one stretch of the same name, so a contract's name tells which
    // stretch would be built.
    for (const char* name : {"first", "middle", "last"}) {
      WriteStretch(name, 16);
      Write(std::string("contracts/") + name, "TrackSegmentBlueprintContract",
            Format(R"("BlueprintCriteria": [{"type": "ExactBlueprintBlueprintContractCriteria",
                                             "ExactTemplate": "stretches/{0}"}])",
                   name));
    }
    // The three differ in name only. They offer the same contract and have no theme of their own
    // to set up.
    for (const char* name : {"A", "B", "C"}) {
      Write(
          name, "ContractExperience",
          R"("Settings": {"IsThemeGeneric": true}, "Contracts": [{"Contracts": [{"Contract": "contracts/middle"}]}])");
    }
  }

  template <class T>
  T& Make(const std::string& type, const std::string& fields) {
    // The asset is always written under the same name, so a test makes no more than one this way.
    Write("made", type, fields);
    return *assets->Find<T>("made");
  }

  // Plans stretches of 16 m each, and returns where each experience begins.
  std::string Play(IExperienceSequence& sequence, float metres, BaseExperienceSequenceGenerator* generator = nullptr) {
    std::string text, before;
    // The end is fixed before the first step. Metres that are no multiple of 16 are rounded up to
    // the next whole stretch.
    for (const float end = context.DistanceFromStart + metres; context.DistanceFromStart < end;
         context.DistanceFromStart += 16) {
      context.DistanceFromStartingAreaEnd = context.DistanceFromStart;
      // The generator has to add to the sequence before the next experience is selected, else a
      // drawn sequence would run out of entries.
      if (generator && sequence.NeedToUpdateSequence()) generator->UpdateSequence(random, context);
      // Asked exactly once for each stretch, because entries with a number of executions count
      // these calls.
      const std::string now = sequence.SelectExperience(context)->Name();
      // Since the last name starts out empty, each call names its first experience, even if it
      // only continues from the call before.
      if (now != before) text += Format("{0}{1} {2}", text.empty() ? "" : ", ", context.DistanceFromStart, now);
      before = now;
    }
    return text;
  }

  TestGame game;
  SystemRandomRandomNumberGenerator random{3};
  TrackContext context;
};

constexpr const char* ThreeEntries =
    R"("Entries": [{"Experience": "A", "Length": 64}, {"Experience": "B", "NumberOfExecution": 2},
                   {"Experience": "C", "Length": 40}])";

TEST_F(Sequences, TheWayThroughMossvaleBeginsAlikeAndIsThenDrawn) {
  auto& way = *assets->Find<BaseExperienceSequenceGenerator>("track/sequences/mossvale_way");
  context.Difficulty = assets->Find<Tag>("tags/medium");
  const auto play = [&](int seed) {
    random.SetSeed(seed);
    // Set back before the sequence is generated, so that both runs begin at 0 and differ by their
    // seed alone.
    context.DistanceFromStart = 0;
    return Play(*way.Generate(random, context, EndOfSequenceBehaviour::Loop, 0), 4000, &way);
  };
  const std::string first = play(3), second = play(4);
  for (const std::string& run : {first, second}) {
    // The first 576 m are the same for each seed; what is drawn comes after them.
    EXPECT_THAT(run, testing::StartsWith("0 moss_gate, 240 calm, 288 moss_walk, 528 calm, 576 "));
    EXPECT_THAT(run, testing::ContainsRegex("old_bridge_Start, [0-9]+ old_bridge, [0-9]+ old_bridge_End, [0-9]+ Perk"));
  }
  EXPECT_NE(first, second);
}

TEST_F(Sequences, EndWithTheirLastExperience) {
  auto& sequence = Make<LinearExperienceSequence>("LinearExperienceSequence", ThreeEntries);
  EXPECT_THROW(sequence.SelectExperience(context), InvalidOperation);
  sequence.Initialize();
  // A lasts 64 m, B two stretches or 32 m, and C 40 m from 96 on, which is up to 136. At 128 the
  // end is therefore not reached yet, and after it C simply goes on.
  EXPECT_EQ(Play(sequence, 128), "0 A, 64 B, 96 C");
  EXPECT_FALSE(sequence.HasReachedEnd(context));
  EXPECT_EQ(Play(sequence, 160), "128 C");
  EXPECT_TRUE(sequence.HasReachedEnd(context));
  sequence.Initialize();
  // Starting again counts from the present distance, not from 0.
  EXPECT_EQ(Play(sequence, 16), "288 A");
}

TEST_F(Sequences, CanBePutTogetherInCode) {
  const auto calm = assets->Find<BaseExperience>("A");
  const auto busy = assets->Find<ContractExperience>("B");
  LinearExperienceSequence sequence;
  // An entry with no executions is passed over, so the sequence begins with A.
  sequence.AddExecutionBasedEntry(0, busy);
  sequence.AddLengthBasedEntry(32, calm);
  sequence.AddExecutionBasedEntry(3, busy);
  sequence.AddLengthBasedEntry(16, calm);
  sequence.Initialize();
  EXPECT_EQ(Play(sequence, 96), "0 A, 32 B, 80 A");
  LinearExperienceSequence again;
  // Nodes made from the entries carry their lengths and counts but not the progress, so the copy
  // plays the same 96 m from its own beginning.
  for (const ExperienceEntry& entry : sequence.Entries()) again.AddEntryFromNode(*entry.CreateNodeFromEntry());
  again.Initialize();
  EXPECT_EQ(Play(again, 96), "96 A, 128 B, 176 A");

  const auto hard = assets->Find<Tag>("tags/hard");
  const auto last = assets->Find<TrackSegmentBlueprintContract>("contracts/last");
  busy->AddWeightedBlueprintContractByDifficulty(last, 2, hard);
  // The same difficulty again joins the collection that the line above created.
  busy->AddWeightedBlueprintContractByDifficulty(last, 1, hard);
  ASSERT_EQ(busy->Contracts().size(), 2) << "one collection for all difficulties, and one for the new one";
  const auto possible = busy->PossibleContracts(hard);
  ASSERT_EQ(possible.size(), 2);
  EXPECT_EQ(possible[0]->Name(), "last");

  RuntimeContractExperience fork("Fork", {}, assets->Find<TrackSegmentBlueprintContract>("contracts/first"));
  fork.AddWeightedBlueprintContractByDifficulty(last, 1, hard);
  std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>> selected;
  // Results are added to the list and nothing is cleared, so both calls together leave two.
  // Without a difficulty the contract from the constructor is chosen.
  fork.SelectBlueprintContractByDifficulty(hard, random, selected);
  fork.SelectBlueprintContractByDifficulty(nullptr, random, selected);
  ASSERT_EQ(selected.size(), 2);
  EXPECT_EQ(selected[0]->Name(), "last");
  EXPECT_EQ(selected[1]->Name(), "first");
  EXPECT_EQ(fork.SelectBlueprintContractByDifficulty(hard, random)->Name(), "last");
  // This experience was made without a theme to select from.
  EXPECT_THROW(fork.SelectSegmentTheme(), InvalidOperation);

  // Here the constructor gives no contract, so the one for no difficulty has to be found among
  // those added later.
  RuntimeContractExperience late("Late", {}, BlueprintContractsByDifficulty(), nullptr);
  late.AddWeightedBlueprintContractByDifficulty(last, 1, hard);
  late.AddWeightedBlueprintContractByDifficulty(assets->Find<TrackSegmentBlueprintContract>("contracts/first"), 1,
                                                nullptr);
  late.SelectBlueprintContractByDifficulty(nullptr, random, selected);
  EXPECT_EQ(selected.back()->Name(), "first") << "also if it was added after those of a difficulty";
}

TEST_F(Sequences, APauseDoesNotCount) {
  auto& sequence = Make<LinearExperienceSequence>("LinearExperienceSequence", ThreeEntries);
  sequence.Initialize();
  Play(sequence, 32);
  context.DistanceFromStart += 1000;
  // Moves the running entry along with the pause: A had used 32 of its 64 m, and so ends at 1064
  // instead of 64.
  sequence.Resume(1000);
  EXPECT_EQ(Play(sequence, 48), "1032 A, 1064 B");
}

TEST_F(Sequences, GoOnFromTheirPlaceBeforeTheFork) {
  auto& sequence = Make<LinearExperienceSequence>("LinearExperienceSequence", ThreeEntries);
  sequence.Initialize();
  Play(sequence, 32);
  // Each way gets its own progress from here on. The numbers are those of the ways and may have
  // gaps, so 1 is unknown and throws.
  sequence.SetUpTemporaryBranches(std::vector{0, 2});
  const auto plan = [&](int way, float metres) {
    context.DistanceFromStart = 32;
    context.BranchIndex = way;
    return Play(sequence, metres);
  };
  // Both plans begin at 32 m with half of A left. What the first one used up is not missing in the
  // second.
  EXPECT_EQ(plan(0, 32), "32 A");
  EXPECT_EQ(plan(2, 80), "32 A, 64 B, 96 C");
  EXPECT_THROW(plan(1, 16), InvalidArgument);
  sequence.RunnerSteppedOnBranch(2);
  context.DistanceFromStart = 112;
  // The progress made while planning the way is not taken over: the sequence is again in A as
  // before the fork. A's 64 m are over at 112, so B is next, not C.
  EXPECT_EQ(Play(sequence, 16), "112 B");
}

TEST_F(Sequences, CompoundExperiencesHaveABeginningAndAnEnd) {
  Write("arc", "CompoundExperience",
        R"("Settings": {"IsThemeGeneric": true}, "StartingContract": "contracts/first",
           "Contracts": [{"Contracts": [{"Contract": "contracts/middle"}]}], "EndingContract": "contracts/last")");
  auto& sequence = Make<LinearExperienceSequence>(
      "LinearExperienceSequence", R"("Entries": [{"Experience": "arc", "Length": 80}, {"Experience": "A"}])");
  sequence.Initialize();
  std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>> built;
  // Selected by hand and not through Play, to see the contract of the first stretch. This uses up
  // the stretch at 0, so the distance is moved to 16 below.
  sequence.SelectExperience(context)->SelectBlueprintContractByDifficulty(nullptr, random, built);
  EXPECT_EQ(built[0]->Name(), "first");
  EXPECT_FALSE(sequence.CheckCanBeInterruptedBy(SequenceInterruption::Transition));
  context.DistanceFromStart = 16;
  // The 80 m hold five stretches: the beginning at 0, the middle at 16, 32 and 48, and the end at
  // 64, which has its own name.
  EXPECT_EQ(Play(sequence, 80), "16 arc, 64 arc_End, 80 A");

  context.DistanceFromStart = 0;
  sequence.Initialize();
  Play(sequence, 64);
  sequence.SetUpTemporaryBranches(std::vector{0});
  // Without the fork the end would be at 64. Now it comes at 80, and A begins at 96 instead of 80.
  EXPECT_EQ(Play(sequence, 48), "64 arc, 80 arc_End, 96 A") << "behind a fork the middle comes once more";
}

TEST_F(Sequences, DrawnOnesEndWithTheRun) {
  auto& generator =
      Make<RandomLinearExperienceSequenceGenerator>("RandomLinearExperienceSequenceGenerator",
                                                    R"("PredeterminedExperiences": [{"Experience": "C", "Length": 32}],
         "WeightedEntries": [{"Experience": "A", "MinLength": 80, "MaxLength": 120, "Weight": 3},
                             {"Experience": "B", "MinNumberOfExecution": 1, "MaxNumberOfExecution": 3}])");
  const auto play = [&](int seed) {
    random.SetSeed(seed);
    context.DistanceFromStart = 0;
    // The run is 1600 m long, and Play covers just that, so the generator has reached its end
    // afterwards.
    const auto sequence = generator.Generate(random, context, EndOfSequenceBehaviour::EndRun, 1600);
    return Play(*sequence, 1600, &generator);
  };
  const std::string first = play(3);
  EXPECT_THAT(first, testing::StartsWith("0 C, 32 "));
  // The same seed gives the same run although the generator was used before: a new sequence takes
  // nothing over from the last one.
  EXPECT_EQ(play(3), first);
  EXPECT_NE(play(4), first);
  EXPECT_TRUE(generator.HasReachedEnd(context));
}

TEST_F(Sequences, DrawAmongTheTransitionsOfTheLast) {
  auto& generator = Make<CompoundExperienceSequenceGenerator>(
      "CompoundExperienceSequenceGenerator",
      R"("PredeterminedExperiences": [{"Experience": "A", "Length": 64}], "Entries": [
          {"Experience": "A", "MinLength": 64, "MaxLength": 64, "Transitions": [
            {"Experience": "C", "DistanceBound": true, "DistanceToTrigger": 300, "Weight": 1000000},
            {"Experience": "B", "DifficultyBound": true, "DifficultiesToTrigger": ["tags/easy"], "Weight": 0.001}]},
          {"Experience": "B", "MinLength": 64, "MaxLength": 64, "Transitions": [{"Experience": "A"}]},
          {"Experience": "C", "MinLength": 64, "MaxLength": 64}])");
  context.Difficulty = assets->Find<Tag>("tags/easy");
  const auto sequence = generator.Generate(random, context, EndOfSequenceBehaviour::Loop, 0);
  // Below 300 m the transition to C is closed, so B follows A despite its tiny weight. When A ends
  // at 384, C is open and outweighs B by a thousand million to one. Drawn entries of 64 m take
  // five stretches here, as B from 64 to 144, while the predetermined A takes four.
  EXPECT_EQ(Play(*sequence, 800, &generator), "0 A, 64 B, 144 A, 224 B, 304 A, 384 C");
}

TEST_F(Sequences, AFixedPieceIsBuiltByOneUse) {
  Write("steps", "SegmentSequence", R"("Sequence": ["stretches/first", "stretches/middle", "stretches/last"])");
  auto& lessons = Make<BaseExperience>(
      "SequencedSegmentExperience",
      R"("Settings": {"IsThemeGeneric": true}, "SegmentSequences": [{"SegmentSequences": [{"Sequence": "steps"}]}])");
  // The copy refers back to its source, and the theme it was given doesn't reach the original.
  const auto copy = lessons.CreateCopyWithTheme("track/themes/sands", nullptr);
  std::vector<std::shared_ptr<ITrackSegmentBlueprintContract>> built;
  // One call adds all three stretches in their order. The sequences have no difficulty of their
  // own, so they serve for hard as well.
  copy->SelectBlueprintContractByDifficulty(assets->Find<Tag>("tags/hard"), random, built);
  ASSERT_EQ(built.size(), 3);
  EXPECT_EQ(built[2]->Name(), "last");
  EXPECT_EQ(copy->Source(), &lessons);
  EXPECT_EQ(lessons.SegmentThemeAddressable(), "");
}

TEST_F(Sequences, AreTreesThatCanBeCutAndJoined) {
  // The nodes have no experience, since only their links matter here.
  const auto node = [] { return std::make_shared<DistanceExperienceSequenceNode>(nullptr, 16.f); };
  const auto a = node(), b = node(), c = node(), x = node();
  ExperienceSequenceNodeLayout layout(a);
  layout.AddNewChildNode(*a, b);
  layout.AddNewChildNode(*a, x);
  layout.AddNewChildNode(*b, c);
  EXPECT_EQ(layout.NodeCount(), 4);
  // Appending needs a leaf, and b already has c below it. Inserting between a and c fails as well,
  // because c is not a direct child of a.
  EXPECT_THROW(layout.Append(ExperienceSequenceNodeLayout(node()), *b), InvalidArgument);
  EXPECT_THROW(a->InsertNodeAfter(node(), *c), InvalidArgument);

  const auto between = node();
  c->InsertNodeBefore(between);
  EXPECT_EQ(c->Parent(), between.get());
  EXPECT_EQ(between->Parent(), b.get());
  // Makes this node the new root: a and b above it go, and so does the side branch x. The test
  // still holds x itself, but the layout no longer knows it and refuses to cull up to it.
  layout.CullUpToNode(*between);
  EXPECT_EQ(layout.LayoutLeaves(), std::vector<BaseExperienceSequenceNode*>{c.get()});
  EXPECT_EQ(between->Parent(), nullptr);
  EXPECT_THROW(layout.CullUpToNode(*x), InvalidArgument);
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
