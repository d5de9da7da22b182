/*
 * Checks how road configuration is read from JSON, what it answers and what it logs when something
 * is wrong. The tests write small assets under a name, look them up and compare fields or log
 * lines. Where the log matters, watching starts before the lookup whose messages are wanted.
 */
#include <gmock/gmock.h>

#include "engine/loop/test_game.h"
#include "game/track/planning/difficulty_sequence.h"
#include "said.h"
#include "stretches.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using testing::HasSubstr;

TEST(RoadConfiguration, DifficultyRisesByDistance) {
  TestGame game;
  const auto& steps = *assets->Find<LinearDifficultySequence>("track/roads/difficulty");
  struct Case {
    float Metres;
    const char* Tag;
    float Share;
  };
  // A step begins exactly at its distance: 499.9 is still easy and 500 is medium. A distance below
  // 0 counts as the first step, and the last step goes on without end. The share rises from 0 over
  // 0.5 to 1 with the steps, not with the metres.
  for (const auto& [metres, tag, share] :
       {Case{-10, "easy", 0}, {499.9f, "easy", 0}, {500, "medium", 0.5f}, {600, "medium", 0.5f}, {2000, "hard", 1}}) {
    EXPECT_EQ(steps.SelectDifficulty(metres)->Name(), tag) << metres;
    EXPECT_EQ(steps.GetRelativeDifficulty(metres), share) << metres;
  }
  Write("one", "LinearDifficultySequence", R"("Entries": [{"DifficultyTag": "tags/easy"}])");
  // A single step has no later one to be measured against, and its share is 0.
  EXPECT_EQ(assets->Find<LinearDifficultySequence>("one")->GetRelativeDifficulty(100), 0);
}

TEST(RoadConfiguration, IsFoundByIdInAnyCase) {
  TestGame game;
  Write("all", "TrackOrchestratorConfigurationCollection",
        R"("DefaultOrchestrator": "track/roads/default", "Orchestrators": ["track/roads/default"])");
  const auto& all = *assets->Find<TrackOrchestratorConfigurationCollection>("all");
  const auto log = LogWatch::Start();
  EXPECT_EQ(all.GetDefaultOrchestrator("DEFAULT")->Name(), "default");
  // Both lookups return the same road, so only the log tells a match in capitals from the fallback
  // for an unknown id.
  EXPECT_EQ(log->Last(), "");
  EXPECT_EQ(all.GetDefaultOrchestrator("moon")->Name(), "default");
  EXPECT_THAT(log->Last(), HasSubstr("with id moon, use default"));
  SetLogHandler(nullptr);
}

TEST(RoadConfiguration, OlderNamesAreRead) {
  TestGame game;
  // The keys differ from the fields checked below: PlanTransitions fills PlanTransition, and
  // DefaultPowersTable fills DefaultPowers. A key that was not recognised would leave its field
  // unfilled and fail the check.
  Write("older", "TrackOrchestratorConfiguration",
        R"("PlanTransitions": true, "ExperienceSequenceGeneratorConfiguration": "track/sequences/sands_way",
           "DefaultPowersTable": [{"EntryHandle": {"PowerID": 7}}], "Junctions": {"WeightedJunctionTypes":
             {"WeightedTwoWayJunctions": [{"SubTransitionType": "LShaped", "SubWeight": 3}]}})");
  const auto& road = *assets->Find<TrackOrchestratorConfiguration>("older");
  EXPECT_TRUE(road.PlanTransition);
  EXPECT_EQ(road.GeneratorConfiguration->Name(), "sands_way");
  EXPECT_EQ(road.DefaultPowers[0].EntryHandle.PowerID, 7);
  const auto& forks = road.Junctions.WeightedJunctionTypes.WeightedTwoWayJunctions;
  EXPECT_EQ(GetWeightForSubJunctionType(forks, SubJunctionType::LShaped), 3);
  // A kind of fork that is not listed weighs 0 and is no error.
  EXPECT_EQ(GetWeightForSubJunctionType(forks, SubJunctionType::TShaped), 0);
}

// Each of these files has one fault, whose field the log must name.
TEST(RoadConfiguration, FaultsAreNamed) {
  TestGame game;
  // Carries all the usual tags but is straight. The last case offers it as the only stretch, so a
  // contract for a fork finds nothing that fits.
  WriteStretch("plain", 48, "Straight", R"("EndingLaneCount": 3)", 3, "easy medium hard treat gap hazard");
  struct Case {
    const char *Type, *Fields, *Fault;
  };
  // Only the first row names its type; the list takes its element type from there. Where a row has
  // more fields than its fault needs, they keep other rules satisfied, such as the shape criterion
  // beside the unknown tag.
  for (const auto& [type, fields, fault] :
       {Case{"TrackBlueprintTemplate", R"("Experience": {"Length": 24, "Shape": "Junction"})",
             "TrackLanes.ConnectRules: a fork needs two ways out or three"},
        {"DrawnStretch", R"("Cells": ["..?..", ".....", "....."])", "Cells: no such sign: ?"},
        {"DrawnStretch", R"("Cells": ["..h.X", ".....", "....."])", "Cells: two cells at the beginning and one at"},
        {"TrackSegmentBlueprintContract",
         R"("BlueprintCriteria": [{"type": "HasExperienceTagBlueprintContractCriteria",
                                      "ExperienceTagValue": "tags/none"}, {"type": "ShapeBlueprintContractCriteria"}])",
         "ExperienceTagValue: "},
        {"TrackSegmentBlueprintContract", R"("AllowDifficultyCriteria": false)", "Criteria must be not empty"},
        {"TrackSegmentBlueprintContract", R"("BlueprintCriteria": [{"type": "LengthBlueprintContractCriteria"}])",
         "Criteria must specify a shape."},
        {"ContractExperience",
         R"("Settings": {"IsThemeGeneric": true},
               "Contracts": [{"Contracts": [{"Contract": "track/contracts/run_any", "Weight": 0}]}])",
         "Contracts.0.Contracts: no weight above 0"},
        {"ContractExperience",
         R"("Settings": {"SegmentThemeAddressable": "moon"},
               "Contracts": [{"Contracts": [{"Contract": "track/contracts/run_any"}]}])",
         "Settings.SegmentThemeAddressable: no such asset: moon"},
        {"LinearExperienceSequence", R"("Entries": [{"Experience": "track/experiences/calm", "Length": 0}])",
         "Entries.0.Length: it must be above 0"},
        {"TrackSystemConfiguration",
         R"("OrchestratorConfig": "track/roads/default", "DefaultTemplate": "stretches/plain",
               "BlueprintTemplates": ["stretches/plain"])",
         "BlueprintTemplates: none fits the contract fork_t"}}) {
    // A new watch for each row, so a message from an earlier row cannot satisfy this one.
    const auto log = LogWatch::Start();
    // Static because it is declared inside the loop and must keep counting. Each row needs a name
    // of its own, or the lookup could meet the asset of the row before.
    static int count = 0;
    Write(Format("faulty_{0}", ++count), type, fields);
    assets->Find(Format("faulty_{0}", count));
    // Other lines may be logged too; one that contains the fault is enough.
    EXPECT_THAT(log->Lines, testing::Contains(HasSubstr(fault))) << type;
  }
  SetLogHandler(nullptr);
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
