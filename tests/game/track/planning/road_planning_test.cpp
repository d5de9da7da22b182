#include <gmock/gmock.h>

#include <set>

#include "engine/loop/test_game.h"
#include "framework/objects/service_locator.h"
#include "game/track/experiences/contract_experience.h"
#include "game/track/experiences/experience_sequence.h"
#include "game/track/nembra_default_assets.h"
#include "game/track/planning/transitions/base_transition_planner.h"
#include "planned_road.h"
#include "stretches.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using testing::ElementsAre;

// Stand-in for the sequences: one experience after the other, for so many metres each.
class Playlist final : public BaseExperienceSequence {
 public:
  static void Describe(TypeBuilder<Playlist>& type) {
    type.Field("Experiences", &Playlist::Experiences).Field("Metres", &Playlist::Metres);
  }
  std::vector<Ref<ContractExperience>> Experiences;
  float Metres = 200;

  const JunctionSettings& Junctions() const override { return junctions_; }
  void Initialize() override { start_ = -1; }
  void Resume(float offset) override { start_ += offset; }
  bool NeedToUpdateSequence() const override { return false; }
  void SetUpTemporaryBranches(std::span<const int>) override {}
  void RunnerSteppedOnBranch(int) override {}
  std::shared_ptr<IExperience> SelectExperience(const TrackContext& context) override {
    if (start_ < 0) start_ = context.DistanceFromStart;
    const auto part = static_cast<std::size_t>((context.DistanceFromStart - start_) / Metres);
    return ShareAsset<IExperience>(Experiences[part % Experiences.size()].Get());
  }
  bool CheckCanBeInterruptedBy(SequenceInterruption) const override { return true; }
  bool HasReachedEnd(const TrackContext& context) override {
    return context.DistanceFromStart - start_ > Metres * static_cast<float>(Experiences.size());
  }
  void GetAllReferencedExperiences(std::vector<Ref<BaseExperience>>&) const override {}

 private:
  float start_ = -1;
  JunctionSettings junctions_;
};

// Every 1,000 m a choice: on in this land, or into the other.
class Choices final : public BaseTransitionPlanner {
 public:
  static void Describe(TypeBuilder<Choices>& type) { type.Field("Lands", &Choices::Lands); }
  std::vector<Ref<Playlist>> Lands;
  std::function<SelectedTransition(float)> At;  // metres behind the starting area; in place of the above

  void Initialize(IRandomNumberGenerator&) override {}
  void Teardown() override {}
  SelectedTransition SelectTransition(const TrackContext& context, Ref<BaseExperienceInstigator> current,
                                      bool canBranchOut) override {
    if (At) return At(context.DistanceFromStartingAreaEnd);
    if (!canBranchOut || context.DistanceFromStartingAreaEnd - context.DistanceToLastTransition < 1000) return {};
    const Ref<Playlist> other = Lands[0] == current ? Lands[1] : Lands[0];
    return {.Instigators = {current, other}, .SignPostTags = {nullptr, nullptr}};
  }
  bool CanPlaceNonChoiceBeforeNextTransition(const TrackContext&, Ref<BaseExperienceInstigator>) override {
    return true;
  }
  void ForcePlanNextTransition(SelectedTransition) override {}
  void GetAllReferencedInstigators(std::vector<Ref<BaseExperienceInstigator>>&) const override {}
};

std::string Exactly(const std::string& stretch) {
  Write("contracts/" + stretch, "TrackSegmentBlueprintContract",
        Format(R"("AllowDifficultyCriteria": false, "BlueprintCriteria":
                  [{"type": "ExactBlueprintBlueprintContractCriteria", "ExactTemplate": "stretches/{0}"}])",
               stretch));
  return "contracts/" + stretch;
}

class RoadPlanning : public testing::Test {
 protected:
  static void SetUpTestSuite() { Register<Playlist>("Playlist"), Register<Choices>("Choices"); }
  RoadPlanning() {
    ServiceLocator::Initialize();
    ServiceLocator::Current().Register(assets->Find<NembraDefaultAssets>("track/default_assets"));
    std::string all;
    const auto add = [&](const TrackBlueprintTemplate& stretch) {
      all += Format(R"("stretches/{0}", )", stretch.Name());
      return Exactly(stretch.Name());
    };
    const auto bend = [](int side) {
      return Format(R"("EndingLaneCount": 3, "TrackLanes": {"EndingNodePosition":
        [{0}, 0, 12], "EndingNodeForward": [{0}, 0, 0]})",
                    side);
    };
    for (const auto& [name, metres] : {std::pair{"stroll", 48}, {"zigzag", 64}, {"needle", 80}}) {
      add(WriteStretch(name, static_cast<float>(metres), "Straight",
                       R"("EndingLaneCount": 3, "Pickups": [{"type": "PickupPlacementPoint"}])"));
    }
    Write("contracts/any", "TrackSegmentBlueprintContract",
          R"("AllowDifficultyCriteria": false, "BlueprintCriteria": [{"type": "ShapeBlueprintContractCriteria"},
             {"type": "LanesCountBlueprintContractCriteria", "MinimumStartingLanesCount": 3,
              "MaximumStartingLanesCount": 3, "MinimumEndingLanesCount": 3, "MaximumEndingLanesCount": 3}])");
    const std::string gate = add(WriteStretch("gate", 32)), out = add(WriteStretch("land_out", 32)),
                      in = add(WriteStretch("land_in", 32)), two = add(WriteFork("fork_two", 2, 1)),
                      three = add(WriteFork("fork_three", 3)),
                      left = add(WriteStretch("bend_left", 24, "PerpendicularTurn", bend(-1))),
                      right = add(WriteStretch("bend_right", 24, "PerpendicularTurn", bend(1)));
    add(WriteStretch("widen", 24, "Straight", R"("EndingLaneCount": 3)", 1, "multi_lane"));
    const auto experience = [](const std::string& name, const std::string& contract, const std::string& settings) {
      Write("experiences/" + name, "ContractExperience",
            Format(R"("Settings": {{{0}}}, "Contracts": [{"Contracts": [{"Contract": "{1}"}]}])", settings, contract));
    };
    experience("moss", "contracts/any", R"("SegmentThemeAddressable": "moss", "AllowPowers": true)");
    experience("sands", "contracts/any", R"("SegmentThemeAddressable": "sands", "AllowPowers": true)");
    experience("calm", "contracts/stroll", R"("IsThemeGeneric": true)");
    experience("start", gate, R"("IsThemeGeneric": true)");
    experience("end", gate, R"("IsThemeGeneric": true)");
    Write("moss_way", "Playlist", R"("Experiences": ["experiences/moss", "experiences/calm"])");
    Write("sands_way", "Playlist", R"("Experiences": ["experiences/sands", "experiences/calm"])");
    Write("choices", "Choices", R"("Lands": ["moss_way", "sands_way"])");
    Write(
        "road", "TrackOrchestratorConfiguration",
        Format(R"("DefaultDifficulty": "tags/easy", "StartingAreaLength": 32, "StartingExperience": "experiences/start",
              "ExperienceSequence": "moss_way", "SegmentThemeAddressable": "moss",
              "GenerateNonChoiceJunction": true, "Junctions": {
                "NonChoiceJunctionFrequency": 350, "NonChoiceJunctionFrequencyVariation": 80,
                "TwoWayJunctionBlueprintContract": "{0}", "TwoWay90JunctionBlueprintContract": "{0}",
                "TwoWayJunctionLShapeLeftBlueprintContract": "{0}", "TwoWayJunctionLShapeRightBlueprintContract": "{0}",
                "ThreeWayJunctionBlueprintContract": "{1}", "PerpendicularTurnLeftBlueprintContract": "{2}",
                "PerpendicularTurnRightBlueprintContract": "{3}", "TransitionOutBlueprintContract": "{4}",
                "TransitionInBlueprintContract": "{5}"},
              "PlanTransition": true, "TransitionPlanner": "choices")",
               two, three, left, right, out, in));
    Write("system", "TrackSystemConfiguration",
          Format(R"("OrchestratorConfig": "road", "DefaultTemplate": "stretches/stroll",
                    "BlueprintTemplates": [{0}"stretches/stroll"])",
                 all));
    system = assets->Find<TrackSystemConfiguration>("system");
    configuration = system->OrchestratorConfig;
  }

  PlannedRoad& Run(float metres, int seed = 7) {
    road = nullptr;
    road = std::make_unique<PlannedRoad>(system, seed);
    road->RunTo(metres);
    return *road;
  }

  TestGame game;
  Ref<TrackSystemConfiguration> system;
  Ref<TrackOrchestratorConfiguration> configuration;
  std::unique_ptr<PlannedRoad> road;
};

TEST_F(RoadPlanning, EqualSeedsGiveEqualRoads) {
  const std::string text = Run(10'000).Text;
  EXPECT_EQ(text, Run(10'000).Text);
  EXPECT_NE(text, Run(10'000, 8).Text);
}

TEST_F(RoadPlanning, ForksAndBendsKeepTheirDistance) {
  float last = 32, lastChoice = 32;
  std::set<std::string> seen;
  for (const auto& stretch : Run(20'000).Passed) {
    if (stretch.Shape == TrackSegmentShape::Straight) continue;
    if (stretch.HasSigns) {
      EXPECT_GE(stretch.Start - lastChoice, 1000);
      lastChoice = stretch.Start;
    } else {
      EXPECT_GE(stretch.Start - last, 270);
      EXPECT_LE(stretch.Start - last, 600);  // behind a fork it waits for the runner
    }
    last = stretch.Start;
    seen.insert(stretch.Name);
  }
  EXPECT_THAT(seen, ElementsAre("bend_left", "bend_right", "fork_three", "fork_two"));
}

TEST_F(RoadPlanning, LandsAndLanesChangeThroughTheirOwnStretches) {
  const auto& passed = Run(10'000).Passed;
  int lands = 0;
  for (std::size_t i = 1; i < passed.size(); ++i) {
    EXPECT_EQ(passed[i].Name == "widen", passed[i - 1].Shape == TrackSegmentShape::Junction) << i;
    if (passed[i].Land == passed[i - 1].Land) continue;
    ++lands;
    EXPECT_EQ(passed[i - 1].Name, "land_out");
    EXPECT_EQ(passed[i].Name, "land_in");
  }
  EXPECT_GE(lands, 3);
}

TEST_F(RoadPlanning, ARoadGoesOnWhenItsForksAreMissing) {
  std::erase_if(system->BlueprintTemplates, [](const auto& stretch) { return stretch->Experience().IsJunction(); });
  std::set<std::string> seen;
  for (const auto& stretch : Run(10'000).Passed) seen.insert(stretch.Name);
  EXPECT_THAT(seen, testing::IsSupersetOf({"bend_left", "bend_right", "land_in"}));
}

TEST_F(RoadPlanning, GiftsKeepTheirDistance) {
  configuration->DistanceBetweenPowerPickupSegments = 150;
  configuration->ChanceToSpawnPowerPickup = 1;
  configuration->DefaultPowers = {{{}, {3}}};
  float last = 0;
  int gifts = 0;
  for (const auto& stretch : Run(10'000).Passed) {
    if (!stretch.HasPower) continue;
    EXPECT_GE(stretch.Start - last, 150);
    last = stretch.Start;
    ++gifts;
  }
  EXPECT_GT(gifts, 20);
}

TEST_F(RoadPlanning, TheRunEndsWithItsSequence) {
  configuration->EndBehaviour = EndOfSequenceBehaviour::EndRun;
  configuration->EndingExperience = assets->Find<BaseExperience>("experiences/end");
  configuration->PlanTransition = false;
  Run(300);
  EXPECT_FALSE(road->System->HasReachedEndOfRun());
  while (!road->System->HasReachedEndOfRun() && road->Under->DistanceFromStart < 2000) road->Step(), road->Plan();
  EXPECT_EQ(road->Passed.back().Name, "gate");
  EXPECT_NEAR(road->Under->DistanceFromStart, 450, 80);
}

TEST_F(RoadPlanning, ListenersHearOfEachExperienceOnce) {
  configuration->PlanTransition = configuration->GenerateNonChoiceJunction = false;
  std::string heard;
  Run(40);
  road->System->OnExperienceTransitioned.Add([&](IExperience& experience) { heard += experience.Name() + " "; });
  road->RunTo(1000);
  EXPECT_EQ(heard, "calm moss calm moss ");
}

TEST_F(RoadPlanning, AnExcursionLeadsBackToTheLandBefore) {
  configuration->GenerateNonChoiceJunction = false;
  Choices& choices = *assets->Find<Choices>("choices");
  int asked = 0;
  choices.At = [&](float distance) -> SelectedTransition {
    if (asked == 0 && distance >= 300) return ++asked, SelectedTransition{{choices.Lands[1]}, {}, {}, {}, true};
    if (asked == 1 && distance >= 600) return ++asked, SelectedTransition{{choices.Lands[0]}};
    return {};
  };
  std::string lands;
  for (const auto& stretch : Run(1500).Passed) {
    if (!lands.ends_with(stretch.Land + " ")) lands += stretch.Land + " ";
  }
  EXPECT_EQ(lands, "moss sands moss ");
}

TEST_F(RoadPlanning, OnlyAStretchNearTheRunnerIsRepeated) {
  Run(300);
  const auto here = road->Under, next = here->Next()[0], after = next->Next()[0];
  const float before = after->DistanceFromStart;
  EXPECT_FALSE(road->System->TryRepeatNodeInLayout(after));
  EXPECT_TRUE(road->System->TryRepeatNodeInLayout(next));
  EXPECT_EQ(next->Next()[0]->Next()[0], after);
  EXPECT_EQ(next->Next()[0]->Experience, next->Experience);
  EXPECT_EQ(after->DistanceFromStart, before + next->Next()[0]->SegmentLength());
}

TEST_F(RoadPlanning, NothingStaysBehindARun) {
  Run(2000);
  std::vector<Ref<SceneObject>> roots;
  road->Layout->TraverseBreadthFirst([&](TrackLayoutNode& node) {
    roots.push_back(node.SegmentBlueprint->BlueprintRoot());
    return true;
  });
  road->System->CleanUpLayoutOnRunEnd();
  EXPECT_GT(roots.size(), 5u);
  EXPECT_TRUE(std::ranges::none_of(roots, [](const auto& root) { return bool(root); }));
  road->System->DoFinalCleanup();
  EXPECT_FALSE(ServiceLocator::Current().Contains<TrackSystem>());
  EXPECT_FALSE(ServiceLocator::Current().Contains<TrackContext>());
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
