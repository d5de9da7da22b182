#pragma once
#include <deque>

#include "game/track/blueprints/track_segment_blueprint_picker.h"
#include "game/track/experiences/track_context.h"
#include "game/track/planning/layout/player_track_layout_node_finder.h"
#include "game/track/planning/layout/track_layout.h"
#include "game/track/planning/track_system_configuration.h"

namespace Ostrel::Nembra::RunnerMode {

class TrackLayoutNodeBuilder;

// Copies with another theme count as the experience that they were made from.
bool AreSameExperience(const IExperience* a, const IExperience* b);

// Decides what the road holds, place after place: the experience, how difficult it is, whether it gives a power, where
// the road forks, bends or passes into another land. Same seed, same decisions: all draws come from the one generator.
class TrackOrchestrator {
 public:
  TrackOrchestrator(Ref<TrackOrchestratorConfiguration> configuration, IRandomNumberGenerator& random,
                    float minimumDistanceAheadToEnsure);
  ~TrackOrchestrator();
  TrackOrchestrator(const TrackOrchestrator&) = delete;

  void SetConfiguration(Ref<TrackOrchestratorConfiguration> configuration);
  void BeginUnlike(RecentStretches others);  // before anything is planned
  void SetPlayerTrackLayoutInfoProvider(IPlayerTrackLayoutInfoProvider& provider);  // tells the way that was taken
  TrackLayoutNodeBuilder* NodeBuilder = nullptr;  // the planner's, so that there is one count of nodes

  // Appends the next nodes, at least one, in their order. `distanceFromStart`: metres of road before them;
  // `branchIndex`: the way out of `from`, which is null at the start of the road.
  void OrchestrateTrack(float distanceFromStart, int branchIndex, TrackLayout::Nodes& builtNodes,
                        const std::shared_ptr<TrackLayoutNode>& from);
  void PlayerSteppedOnBranch(int index);

  Ref<Tag> GetDifficulty() const;  // of the place being planned; null in the starting area
  float GetDifficultyPercent() const;  // 0 to 1
  PowersTableEntryHandle GetPowerForExperience(const IExperience& experience);  // maybe none

  Event<IExperience&> OnExperienceSelected;  // planned, and another one than before
  Event<const std::vector<Ref<Tag>>&> OnTransitionWithFeature;

 private:
  // What is played along the road, or along one way out of the fork ahead.
  struct Way {
    Ref<BaseExperienceInstigator> Instigator;  // the sequence, or what makes it
    Ref<BaseExperienceSequenceGenerator> Generator;  // null when the sequence is an authored one
    std::shared_ptr<IExperienceSequence> Sequence;
    std::shared_ptr<IExperience> LastExperience;
    std::shared_ptr<IExperience> LastSelected;  // the same before it got its land; null after a junction
    std::deque<std::shared_ptr<IExperience>> Ahead;  // chosen already, for another way out of a plain fork
    RecentStretches Stretches;  // also those before the fork
    float LastPowerPickup = 0;  // metres from the start of the road
    bool LastWasStraightTurn = false;  // a bend without a fork
  };
  // The place being planned.
  struct Place {
    const std::shared_ptr<TrackLayoutNode>& From;
    TrackLayout::Nodes& BuiltNodes;
    float Length = 0;  // metres, of the built nodes
    std::shared_ptr<IExperience> Experience, Previous;
    bool IsTheEnd = false;
    bool NeedsThemeTransition = false;
    std::shared_ptr<IExperienceSequence> SequenceBefore;  // when another one begins here without a fork
    std::vector<Ref<Tag>> SignPostTags, Features;
  };
  using JunctionContract = Ref<TrackSegmentBlueprintContract> JunctionSettings::*;
  enum class Transition { None, Straight, Branching };

  // What comes next.
  void ChooseExperience(Place& place);
  std::shared_ptr<IExperience> SelectFromSequence(Way& way);
  void Take(Way& way, Place& place, std::shared_ptr<IExperience> selected) const;  // in its land
  static void TakeJunction(Way& way, std::shared_ptr<IExperience> junction);
  bool HasReachedEnd(const Way& way);
  Way& WayBeingPlanned();
  void Play(Way& way, const Ref<BaseExperienceInstigator>& instigator, bool fromItsBeginning);
  void RecordUsage(const Ref<BaseExperienceInstigator>& instigator, bool counts);

  // Its nodes.
  void BuildNodes(Place& place);
  void BuildThemeTransition(Place& place);
  void BuildJunctionBuffer(Place& place);
  void Append(Place& place, std::shared_ptr<TrackLayoutNode> node);  // with what joins its lanes to those before
  static void AppendAsIs(Place& place, std::shared_ptr<TrackLayoutNode> node);
  bool CanSpawnPowerOnExperience(const IExperience& experience);

  // Transitions to other sequences.
  BaseTransitionPlanner* Transitions() const;  // null: the road has none
  Transition PlanTransition(Place& place);
  void ForkInto(const std::vector<Ref<BaseExperienceInstigator>>& instigators);
  bool PlanSubTransition(Way& way);

  // Forks and bends that ask for no choice of land.
  bool PlanNonChoiceJunction(Place& place);
  const JunctionSettings& NonChoiceSettings() const;
  float DrawFrequencyVariation();

  std::shared_ptr<IExperience> MakeJunction(JunctionContract contract, std::string name) const;
  std::shared_ptr<IExperience> MakeTwoWayJunction(SubJunctionType type, bool turnsLeft) const;
  // From the first of these that has its own, else from the configuration.
  Ref<TrackSegmentBlueprintContract> FindContract(std::initializer_list<const JunctionSettings*> sources,
                                                  bool JunctionSettings::* overrides, JunctionContract contract) const;

  IRandomNumberGenerator& random_;
  float minimumDistanceAheadToEnsure_;  // metres
  Ref<TrackOrchestratorConfiguration> configuration_;
  TrackContext context_;
  IPlayerTrackLayoutInfoProvider* playerInfo_ = nullptr;
  Event<int>::Token branchChosen_ = 0;

  Way way_;  // the one that the runner is on
  std::vector<Way> waysAhead_;  // out of the fork ahead, from the left; none when there is no fork
  bool waysShareSequence_ = false;  // the fork ahead is a plain one

  float startingAreaTotalLength_ = -1;  // metres; below 0 until it is planned
  // Metres from the end of the starting area.
  float distanceToLastJunction_ = 0, distanceToLastTransition_ = 0;
  float nonChoiceFrequencyVariation_ = 0;  // metres, of the next junction

  // A transition may lead to a part of the road that counts for no distance, and back.
  bool notTrackingMetrics_ = false, resumedMetrics_ = false;
  float distanceToLastMetricPause_ = 0;
  std::string themeBeforeMetricPause_;
};

}  // namespace Ostrel::Nembra::RunnerMode
