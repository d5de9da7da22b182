#pragma once
#include <memory>
#include <string>

#include "engine/data/assets.h"
#include "framework/random/system_random.h"
#include "game/track/blueprints/track_blueprint_instance.h"
#include "game/track/blueprints/track_segment.h"
#include "game/track/blueprints/track_segment_blueprint_contract.h"
#include "game/track/planning/track_system.h"
#include "game/track/themes/segment_theme.h"

namespace Ostrel::Nembra::RunnerMode {

inline std::string NameOf(const TrackBlueprintTemplate& stretch) {
  constexpr std::string_view prefix = "SBLUEPRINT_";
  return stretch.Name().substr(stretch.Name().starts_with(prefix) ? prefix.size() : 0);
}

// One line for a stretch: its start, name, experience and land.
inline void PrintStretch(std::string& text, const TrackLayoutNode& node, int depth = 0) {
  text += Format("{0}{1:00000} {2}  {3}  {4}\n", std::string(static_cast<std::size_t>(depth) * 4, ' '),
                 node.DistanceFromStart, NameOf(*node.SegmentBlueprint->Template), node.ExperienceName,
                 node.SegmentThemeAddressableKey);
}
// The stretch and everything planned behind it. Ways out of a fork are indented.
inline void PrintRoad(std::string& text, const TrackLayoutNode& node, int depth = 0) {
  PrintStretch(text, node, depth);
  for (const auto& next : node.Next()) PrintRoad(text, *next, depth + (node.IsATrackBranch() ? 1 : 0));
}

// Plans a road for a runner without building it. Takes the ways out of forks in turn.
class PlannedRoad final : public ITrackSystemGameStateProvider, public IRunStatsProvider {
 public:
  PlannedRoad(Ref<TrackSystemConfiguration> configuration, int seed) : trackRandom_(seed), random_(seed) {
    // The lands are named but never loaded, so no stretch gets its scenery.
    Layout->LayoutWasExpanded.Add([](TrackLayout&, const TrackLayout::Nodes& nodes) {
      for (const auto& node : nodes) node->OverrideTheme = assets->Find<SegmentTheme>(node->SegmentThemeAddressableKey);
    });
    System = std::make_unique<TrackSystem>(random_, trackRandom_, *this, *this, configuration, Layout);
  }

  void RunTo(float metres) {
    for (Plan(); !Under || Under->DistanceFromStart < metres; Plan()) Step();
  }
  void Plan() {
    System->CleanUpLayoutUpToPlayer();
    while (System->BuildTrigger().TrackShouldBeBuilt()) {
      System->PlanTrack();
      System->BuildTrigger().ResetState();
    }
  }
  void Step() {  // moves the runner to the next stretch
    if (!Under) {
      Under = Layout->Root();
    } else {
      const int way = Under->IsATrackBranch() ? forks_++ % static_cast<int>(Under->Next().size()) : 0;
      for (const auto& next : Under->Next()) {
        if (next != Under->Next()[way]) PrintRoad(Text, *next, 1);
      }
      Under = Under->Next()[way];
    }
    PrintStretch(Text, *Under);
    const TrackBlueprintTemplate& stretch = *Under->SegmentBlueprint->Template;
    Passed.push_back({Under->DistanceFromStart, NameOf(stretch), Under->SegmentThemeAddressableKey,
                      stretch.Experience().Shape(), Under->BlueprintContract->HasPowers(),
                      !Under->SegmentBlueprint->SignPostTags.empty()});
    Under->Segment = Under->SegmentBlueprint->GetOrCreateTrackSegment();
    Under->Segment->Blueprint = Under->SegmentBlueprint;
  }

  Ref<TrackSegment> GetLastTrackSegmentPlayerWasOn() const override { return Under ? Under->Segment : nullptr; }
  TimeSpan TimeSinceStartOfRun() const override { return {}; }

  struct Stretch {
    float Start;  // metres
    std::string Name, Land;
    TrackSegmentShape Shape;
    bool HasPower, HasSigns;
  };
  std::vector<Stretch> Passed;

  std::shared_ptr<TrackLayout> Layout = std::make_shared<TrackLayout>();
  std::unique_ptr<TrackSystem> System;
  std::shared_ptr<TrackLayoutNode> Under;  // the stretch under the runner
  std::string Text;  // the road so far, with what was planned behind the ways not taken

 private:
  SystemRandomRandomNumberGenerator trackRandom_, random_;
  int forks_ = 0;
};

}  // namespace Ostrel::Nembra::RunnerMode
