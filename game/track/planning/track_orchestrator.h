#pragma once
#include <deque>

#include "game/track/blueprints/track_segment_blueprint_picker.h"
#include "game/track/experiences/track_context.h"
#include "game/track/planning/difficulty_sequence.h"
#include "game/track/planning/layout/player_track_layout_node_finder.h"
#include "game/track/planning/layout/track_layout.h"
#include "game/track/planning/track_system_configuration.h"

namespace Ostrel::Nembra::RunnerMode {

class TrackLayoutNodeBuilder;

// Compares the experiences by their source, so that copies with other themes are the same.
bool AreSameExperience(const IExperience* a, const IExperience* b);

// Decides what each place of the road holds: the experience, the difficulty, a power, a fork or bend, another theme.
// Takes all random numbers from one generator, so that equal seeds give equal roads.
class TrackOrchestrator {
 public:
  TrackOrchestrator(Ref<TrackOrchestratorConfiguration> configuration, IRandomNumberGenerator& random,
                    float minimumDistanceAheadToEnsure);
  ~TrackOrchestrator();
  TrackOrchestrator(const TrackOrchestrator&) = delete;

  const TrackOrchestratorConfiguration& Configuration() const { return *configuration_; }
  void SetConfiguration(Ref<TrackOrchestratorConfiguration> configuration);
  // `provider` reports which way out of a fork the runner took.
  void SetPlayerTrackLayoutInfoProvider(IPlayerTrackLayoutInfoProvider& provider);
  TrackLayoutNodeBuilder* NodeBuilder = nullptr;  // set by the planner, so that all nodes share one sequence of ids

  // Appends the next nodes, at least one, in their order. `distanceFromStart` is the length in metres of the road
  // before them, `branchIndex` the way out of `from`. `from` is null at the start of the road.
  void OrchestrateTrack(float distanceFromStart, int branchIndex, TrackLayout::Nodes& builtNodes,
                        const std::shared_ptr<TrackLayoutNode>& from);
  void PlayerSteppedOnBranch(int index);
  // Whether a fork lies ahead whose ways lead to different sequences.
  bool HasTransitionJunction() const { return !waysAhead_.empty() && !waysShareSequence_; }
  const IExperienceSequence* ExperienceSequence() const { return way_.Sequence.get(); }

  Ref<Tag> GetDifficulty() const;  // difficulty of the place that is being planned; null in the starting area
  float GetDifficultyPercent() const;  // from 0 to 1
  const IDifficultySequence& DifficultySequence() const;
  PowersTableEntryHandle GetPowerForExperience(const IExperience& experience);  // may be empty
  void GetTransitionSignPostTags(std::vector<Ref<Tag>>& tags) const;  // appends those of the sequence at this place
  // Of the road's sequence; false for roads without an end.
  bool HasReachedGenerationEnd() { return HasReachedEnd(way_); }
  // Distances in metres from the start of the road.
  bool DistanceIsInStartingArea(float distance) const { return distance < configuration_->StartingAreaLength; }
  float ConvertToDistanceFromEndOfStartingArea(float distance) const {
    return distance - configuration_->StartingAreaLength;
  }
  static bool IsNodeStraightTurnSegment(const TrackLayoutNode& node);  // a bend, not a fork
  // Experiences for the last stretch of one theme and the first of another, as the road's own contracts have them.
  void CreateThemeTransitionExperiences(const IExperience& previous, const IExperience& next,
                                        std::shared_ptr<IExperience>& transitionOut,
                                        std::shared_ptr<IExperience>& transitionIn) const;

  Event<IExperience&> OnExperienceSelected;  // called when the planned experience changes
  Event<const std::vector<Ref<Tag>>&> OnTransitionWithFeature;

 private:
  // The state of planning along the road, or along one way out of the fork ahead.
  struct Way {
    Ref<BaseExperienceInstigator> Instigator;  // the sequence or its generator
    Ref<BaseExperienceSequenceGenerator> Generator;  // null for a sequence from a data file
    std::shared_ptr<IExperienceSequence> Sequence;
    std::shared_ptr<IExperience> LastExperience;
    std::shared_ptr<IExperience> LastSelected;  // LastExperience before it got its theme; null after a junction
    // Experiences chosen already while another way out of the fork was planned.
    std::deque<std::shared_ptr<IExperience>> Ahead;
    float LastPowerPickup = 0;  // metres from the start of the road
    bool BeginsRoad = false;  // the next experience is the first of its configuration, and lies in its land
    bool LastWasStraightTurn = false;  // a bend, not a fork
  };
  // The place being planned.
  struct Place {
    const std::shared_ptr<TrackLayoutNode>& From;
    TrackLayout::Nodes& BuiltNodes;
    float Length = 0;  // metres of the nodes built for this place
    std::shared_ptr<IExperience> Experience, Previous;
    bool IsTheEnd = false;
    bool NeedsThemeTransition = false;
    std::shared_ptr<IExperienceSequence> SequenceBefore;  // leads here; another one may begin here
    std::vector<Ref<Tag>> SignPostTags, Features;
  };
  using JunctionContract = Ref<TrackSegmentBlueprintContract> JunctionSettings::*;
  enum class TransitionKind { None, Straight, Branching };

  // Choosing the experience.
  void ChooseExperience(Place& place);
  std::shared_ptr<IExperience> SelectFromSequence(Way& way);
  // Gives the selected experience the theme of this place.
  void Take(Way& way, Place& place, std::shared_ptr<IExperience> selected) const;
  static void TakeJunction(Way& way, std::shared_ptr<IExperience> junction);
  bool HasReachedEnd(const Way& way);
  Way& WayBeingPlanned();
  void Play(Way& way, const Ref<BaseExperienceInstigator>& instigator, bool fromItsBeginning);
  void RecordUsage(const Ref<BaseExperienceInstigator>& instigator, bool counts);

  void BuildNodes(Place& place);
  void BuildThemeTransition(Place& place);
  void BuildJunctionBuffer(Place& place);
  // Also adds a stretch between different numbers of lanes.
  void Append(Place& place, std::shared_ptr<TrackLayoutNode> node);
  static void AppendAsIs(Place& place, std::shared_ptr<TrackLayoutNode> node);
  bool CanSpawnPowerOnExperience(const IExperience& experience);

  // Transitions to other sequences.
  BaseTransitionPlanner* Transitions() const;  // null if the road has none
  TransitionKind PlanTransition(Place& place);
  void ForkInto(const std::vector<Ref<BaseExperienceInstigator>>& instigators);
  bool PlanSubTransition(Way& way, Place& place);

  // Forks and bends between transitions.
  bool PlansNonChoiceJunctions() const;
  bool PlanNonChoiceJunction(Place& place);
  bool LeavesRoomForTransition();
  const JunctionSettings& NonChoiceSettings() const;
  float DrawFrequencyVariation();

  std::shared_ptr<IExperience> MakeJunction(JunctionContract contract, bool isTransition) const;
  static JunctionContract TwoWayJunction(SubJunctionType type, bool turnsLeft);
  // The contract of the experience, which may be null, or of the first sequence that overrides it, else that of the
  // configuration.
  Ref<TrackSegmentBlueprintContract> FindContract(const IExperience* experience,
                                                  std::initializer_list<const IExperienceSequence*> sequences,
                                                  bool JunctionSettings::*overrides, JunctionContract contract) const;

  IRandomNumberGenerator& random_;
  float minimumDistanceAheadToEnsure_;  // metres
  Ref<TrackOrchestratorConfiguration> configuration_;
  DefaultDifficultySequence defaultDifficulty_{nullptr};  // for roads without a sequence of difficulties
  TrackContext context_;
  IPlayerTrackLayoutInfoProvider* playerInfo_ = nullptr;
  Event<int>::Token branchChosen_ = 0;

  Way way_;  // the way that the runner is on
  std::vector<Way> waysAhead_;  // ways out of the fork ahead, from the left; empty without a fork
  bool waysShareSequence_ = false;  // the ways out of the fork ahead all continue the same sequence

  float startingAreaTotalLength_ = -1;  // metres; below 0 until the starting area is planned
  // Metres from the end of the starting area.
  float lastJunctionAt_ = 0, lastTransitionAt_ = 0;
  float nonChoiceFrequencyVariation_ = 0;  // metres by which the distance to the next junction varies

  // A transition may lead to a part of the road whose metres count for no distance, and back again.
  bool notTrackingMetrics_ = false, resumedMetrics_ = false;
  float lastMetricPauseAt_ = 0;
  std::string themeBeforeMetricPause_;
};

}  // namespace Ostrel::Nembra::RunnerMode
