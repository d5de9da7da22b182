/*
 * Plans twenty kilometres of the game's road and checks that it leads through all lands and kinds
 * of forks without a message in the log. The fixture writes one small stretch after another and
 * collects their paths in a list, which then becomes the blueprint list of the system
 * configuration. PlannedRoad plans from that configuration and moves a runner along, recording
 * each stretch he comes to.
 */
#include <gmock/gmock.h>

#include <set>

#include "engine/loop/test_game.h"
#include "framework/objects/service_locator.h"
#include "game/track/nembra_default_assets.h"
#include "planned_road.h"
#include "said.h"
#include "stretches.h"

namespace Ostrel::Nembra::RunnerMode {
namespace {

using testing::ElementsAre, testing::IsSupersetOf;

// The game's own road, over stretches that have only what planning asks of them.
class DesignedRoad : public testing::Test {
 protected:
  DesignedRoad() {
    ServiceLocator::Initialize();
    ServiceLocator::Current().Register(assets->Find<NembraDefaultAssets>("track/default_assets"));
    // Lengths are given in cells of 4 metres, so 12 cells make a stretch of 48.
    const auto straight = [&](const std::string& name, int cells, const std::string& tags, int startingLanes = 3) {
      const char* more = R"("EndingLaneCount": 3, "Pickups": [{"type": "PickupPlacementPoint"}])";
      Add(WriteStretch(name, static_cast<float>(cells) * 4, "Straight", more, startingLanes, tags));
    };
    straight("stroll", 12, "easy treat");
    straight("one_hurdle", 16, "easy");
    straight("first_leap", 16, "easy gap");
    straight("skylift", 16, "easy medium treat");
    straight("garden_walk", 16, "easy medium");
    straight("narrow_bridge", 16, "medium gap");
    straight("zigzag", 16, "medium");
    straight("puddles", 16, "easy medium hard hazard");
    straight("needle", 20, "hard");
    straight("low_road", 16, "hard gap");
    straight("skyway", 20, "hard treat");
    straight("plain_road", 12, "easy medium hard treat");
    straight("start_gate", 8, "start");
    straight("land_out", 8, "land_out");
    straight("land_in", 8, "land_in");
    // The only straight stretch that starts with one lane; it ends with three like the others.
    straight("widen", 6, "multi_lane", 1);
    // The side serves as the sign of x, so the same text describes an end that faces left for -1
    // and right for 1.
    for (const int side : {-1, 1}) {
      Add(WriteStretch(side < 0 ? "bend_left" : "bend_right", 24, "PerpendicularTurn",
                       Format(R"("EndingLaneCount": 3, "TrackLanes": {"EndingNodePosition": [{0}, 0, 12],
                                 "EndingNodeForward": [{0}, 0, 0]})",
                              side)));
    }
    Fork("fork_t", "Junction", {"Bezier", "Bezier"});
    Fork("fork_left", "Junction", {"Bezier", "Linear"});
    Fork("fork_right", "Junction", {"Linear", "Bezier"});
    Fork("fork_square", "PerpendicularJunction", {"Linear", "Linear"});
    Fork("fork_three", "Junction", {"Bezier", "Linear", "Bezier"});
    // Written last, because the list of stretches is complete only after every Add and Fork.
    Write("system", "TrackSystemConfiguration",
          Format(R"("OrchestratorConfig": "track/roads/default", "DefaultTemplate": "stretches/plain_road",
                    "BlueprintTemplates": [{0}])",
                 all_));
  }

  void Add(const TrackBlueprintTemplate& stretch) {
    // Keeps the list valid JSON by putting a comma before each entry but the first.
    all_ += Format(R"({0}"stretches/{1}")", all_.empty() ? "" : ", ", stretch.Name());
  }
  void Fork(const std::string& name, const std::string& shape, const std::vector<std::string>& ways) {
    std::string splines, rules;
    for (std::size_t i = 0; i < ways.size(); ++i) {
      // The first way out joins the leftmost lane and the last one the rightmost. Only a fork of
      // three has a way between them, which gets the middle lane.
      const char* const rule = i == 0 ? "LeftMostLane" : i + 1 == ways.size() ? "RightMostLane" : "MiddleLane";
      splines += Format(R"({0}{"Interpolation": "{1}"})", i ? ", " : "", ways[i]);
      rules += Format(R"({0}{"Index": {1}, "ConnectRule": "{2}"})", i ? ", " : "", i, rule);
    }
    Add(WriteStretch(name, 24, shape,
                     Format(R"("LeftLaneCount": 1, "RightLaneCount": 1,
                               "TrackLanes": {"LaneSplines": [{0}], "ConnectRules": [{1}]})",
                            splines, rules)));
  }

  TestGame game;
  std::string all_;
};

TEST_F(DesignedRoad, LeadsThroughAllLandsAndKindsOfForks) {
  const auto log = LogWatch::Start();
  // The seed is fixed, so the same road is planned on every run.
  PlannedRoad road(assets->Find<TrackSystemConfiguration>("system"), 7);
  road.RunTo(20'000);
  std::set<std::string> seen, lands;
  // Passed holds only stretches the runner was moved to. Forks are taken by turns, so ways he
  // leaves aside do not count here.
  for (const auto& stretch : road.Passed) seen.insert(stretch.Name), lands.insert(stretch.Land);
  // A set is sorted, so this asks for exactly these three lands in alphabetical order, while the
  // stretches below may include others.
  EXPECT_THAT(lands, ElementsAre("track/themes/cindergorge", "track/themes/mossvale", "track/themes/sands"));
  EXPECT_THAT(seen, IsSupersetOf({"bend_left", "bend_right", "fork_t", "fork_left", "fork_right", "fork_square",
                                  "fork_three", "puddles", "land_out", "land_in"}));
  // With no arguments this matches only an empty log.
  EXPECT_THAT(log->Lines, ElementsAre());
  SetLogHandler(nullptr);
}

}  // namespace
}  // namespace Ostrel::Nembra::RunnerMode
