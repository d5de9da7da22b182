#pragma once
#include "framework/collections/weighted_list.h"
#include "game/track/experiences/segment_experience.h"

namespace Ostrel::Nembra::RunnerMode {

class TrackSegmentBlueprintContract;

// Where a road forks or bends without asking the runner for a choice of land.
enum class JunctionType { NotSet = -1, TwoWay, ThreeWay, PerpendicularTurn };
EnumNames<JunctionType> NamesOf(JunctionType);

struct WeightedJunctionType : WeightedListElement {
  JunctionType Transition = JunctionType::TwoWay;

  static void Describe(TypeBuilder<WeightedJunctionType>& type);
};
struct WeightedSubJunctionType : WeightedListElement {
  SubJunctionType SubTransitionType = SubJunctionType::TShaped;

  static void Describe(TypeBuilder<WeightedSubJunctionType>& type);
};

// How often each kind comes. One draw each.
struct FixedWeightedJunctionTypes {
  WeightedList<WeightedJunctionType> WeightedJunctions{
      {{}, JunctionType::TwoWay}, {{}, JunctionType::ThreeWay}, {{}, JunctionType::PerpendicularTurn}};
  WeightedList<WeightedSubJunctionType> WeightedTwoWayJunctions{
      {{}, SubJunctionType::TShaped}, {{}, SubJunctionType::LShaped}, {{}, SubJunctionType::PerpendicularTShaped}};

  static void Describe(TypeBuilder<FixedWeightedJunctionTypes>& type);
  JunctionType GetTransitionType(IRandomNumberGenerator& random) const;  // TwoWay when nothing can be drawn
  SubJunctionType GetSubTransitionType(IRandomNumberGenerator& random) const;  // TShaped when nothing can be drawn
};

// How a road forks, bends and passes from land to land. A configuration has such settings for the whole road, a
// sequence and an experience may have their own, which count while they last where an Override flag says so.
struct JunctionSettings {
  bool OverrideNonChoiceJunction = false;  // the next three
  float NonChoiceJunctionFrequency = 32;  // metres from junction to junction
  float NonChoiceJunctionFrequencyVariation = 0;  // metres, more or less
  FixedWeightedJunctionTypes WeightedJunctionTypes;

  bool OverrideJunctionContracts = false;  // the next seven
  Ref<TrackSegmentBlueprintContract> TwoWayJunctionBlueprintContract;  // shaped like a T
  Ref<TrackSegmentBlueprintContract> TwoWay90JunctionBlueprintContract;  // the same, taken with a swipe
  Ref<TrackSegmentBlueprintContract> TwoWayJunctionLShapeLeftBlueprintContract;  // one way goes straight on
  Ref<TrackSegmentBlueprintContract> TwoWayJunctionLShapeRightBlueprintContract;
  Ref<TrackSegmentBlueprintContract> ThreeWayJunctionBlueprintContract;
  Ref<TrackSegmentBlueprintContract> PerpendicularTurnLeftBlueprintContract;  // a bend, taken with a swipe
  Ref<TrackSegmentBlueprintContract> PerpendicularTurnRightBlueprintContract;

  bool OverrideThemeTransitionContracts = false;  // the next two
  Ref<TrackSegmentBlueprintContract> TransitionInBlueprintContract;  // first of a new land
  Ref<TrackSegmentBlueprintContract> TransitionOutBlueprintContract;  // last of an old one

  bool OverrideLaneCountTransitionContract = false;  // the next one
  Ref<TrackSegmentBlueprintContract> LaneCountTransitionContract;  // joins stretches of unequal width

  static void Describe(TypeBuilder<JunctionSettings>& type);
};

}  // namespace Ostrel::Nembra::RunnerMode
