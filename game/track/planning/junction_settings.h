#pragma once
#include "framework/collections/weighted_list.h"
#include "game/track/experiences/segment_experience.h"

namespace Ostrel::Nembra::RunnerMode {

class TrackSegmentBlueprintContract;

// Forks and bends between the transitions: no way out of them leads to another sequence.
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
// 0 if the list lacks the type.
float GetWeightForSubJunctionType(const WeightedList<WeightedSubJunctionType>& types, SubJunctionType type);

// The weights with which kinds of junctions are drawn. Each draw takes one random number.
struct FixedWeightedJunctionTypes {
  WeightedList<WeightedJunctionType> WeightedJunctions{
      {{}, JunctionType::TwoWay}, {{}, JunctionType::ThreeWay}, {{}, JunctionType::PerpendicularTurn}};
  WeightedList<WeightedSubJunctionType> WeightedTwoWayJunctions{
      {{}, SubJunctionType::TShaped}, {{}, SubJunctionType::LShaped}, {{}, SubJunctionType::PerpendicularTShaped}};

  static void Describe(TypeBuilder<FixedWeightedJunctionTypes>& type);
  JunctionType GetTransitionType(IRandomNumberGenerator& random) const;  // TwoWay if the list is empty
  SubJunctionType GetSubTransitionType(IRandomNumberGenerator& random) const;  // TShaped if the list is empty
  float GetTransitionTypeWeight(JunctionType type) const;  // 0 if the list lacks the type
  float GetTotalWeight() const;  // of WeightedJunctions
};

// How the road forks, bends and changes its theme. A road's configuration has these settings, and so may a sequence and
// an experience, whose settings replace those of the road while they last, where an Override flag is set.
struct JunctionSettings {
  bool OverrideNonChoiceJunction = false;  // enables the next three fields
  float NonChoiceJunctionFrequency = 32;  // metres between two junctions
  float NonChoiceJunctionFrequencyVariation = 0;  // metres by which the distance varies in both directions
  FixedWeightedJunctionTypes WeightedJunctionTypes;

  bool OverrideJunctionContracts = false;  // enables the next seven fields
  Ref<TrackSegmentBlueprintContract> TwoWayJunctionBlueprintContract;  // T-shaped
  Ref<TrackSegmentBlueprintContract> TwoWay90JunctionBlueprintContract;  // T-shaped, turned with a swipe
  Ref<TrackSegmentBlueprintContract> TwoWayJunctionLShapeLeftBlueprintContract;  // one way out leads straight on
  Ref<TrackSegmentBlueprintContract> TwoWayJunctionLShapeRightBlueprintContract;
  Ref<TrackSegmentBlueprintContract> ThreeWayJunctionBlueprintContract;
  Ref<TrackSegmentBlueprintContract> PerpendicularTurnLeftBlueprintContract;  // a bend, turned with a swipe
  Ref<TrackSegmentBlueprintContract> PerpendicularTurnRightBlueprintContract;

  bool OverrideThemeTransitionContracts = false;  // enables the next two fields
  Ref<TrackSegmentBlueprintContract> TransitionInBlueprintContract;  // first stretch with the new theme
  Ref<TrackSegmentBlueprintContract> TransitionOutBlueprintContract;  // last stretch with the old theme

  bool OverrideLaneCountTransitionContract = false;  // enables the next field
  Ref<TrackSegmentBlueprintContract> LaneCountTransitionContract;  // joins stretches with different numbers of lanes

  static void Describe(TypeBuilder<JunctionSettings>& type);
};

}  // namespace Ostrel::Nembra::RunnerMode
