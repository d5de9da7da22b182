/*
 * Describes the junction settings to the type system and draws kinds of junctions by weight. A
 * junction is drawn in two independent steps, its type from WeightedJunctions and the form of a
 * two-way junction from WeightedTwoWayJunctions. The weight queries search the same lists without
 * using random numbers.
 */
#include "game/track/planning/junction_settings.h"

#include <algorithm>

#include "game/track/blueprints/track_segment_blueprint_contract.h"

namespace Ostrel::Nembra::RunnerMode {

EnumNames<JunctionType> NamesOf(JunctionType) {
  using enum JunctionType;
  // Static storage keeps the table alive after the return, in case the result only refers to it.
  static constexpr std::pair<std::string_view, JunctionType> names[] = {
      {"NotSet", NotSet}, {"TwoWay", TwoWay}, {"ThreeWay", ThreeWay}, {"PerpendicularTurn", PerpendicularTurn}};
  return names;
}

void WeightedJunctionType::Describe(TypeBuilder<WeightedJunctionType>& type) {
  type.Base<WeightedListElement>().Field("Transition", &WeightedJunctionType::Transition);
}
void WeightedSubJunctionType::Describe(TypeBuilder<WeightedSubJunctionType>& type) {
  // Weight is inherited, so this expression is a pointer to a member of the base class. Naming
  // float states the field's type instead of leaving it to be deduced from that pointer.
  type.Field<float>("Weight", &WeightedSubJunctionType::Weight, "SubWeight")
      .Field("SubTransitionType", &WeightedSubJunctionType::SubTransitionType);
}
// Searches by the member that typeOf points to, and the first match counts if a type is listed
// twice. With TwoWay at 3 and ThreeWay at 1, ThreeWay gives 1 and PerpendicularTurn gives 0. A
// result of 0 can also mean that the type is listed with that weight.
static float WeightOf(const auto& type, const auto& types, auto typeOf) {  // 0 if the list lacks the type
  const auto found = std::ranges::find(types, type, typeOf);
  return found == types.end() ? 0 : found->Weight;
}
float GetWeightForSubJunctionType(const WeightedList<WeightedSubJunctionType>& types, SubJunctionType type) {
  return WeightOf(type, types, &WeightedSubJunctionType::SubTransitionType);
}

void FixedWeightedJunctionTypes::Describe(TypeBuilder<FixedWeightedJunctionTypes>& type) {
  type.Field("WeightedJunctions", &FixedWeightedJunctionTypes::WeightedJunctions)
      .Field("WeightedTwoWayJunctions", &FixedWeightedJunctionTypes::WeightedTwoWayJunctions);
}
JunctionType FixedWeightedJunctionTypes::GetTransitionType(IRandomNumberGenerator& random) const {
  const WeightedJunctionType* drawn = WeightedJunctions.Get(random);
  // The fallback covers a null draw, so NotSet comes out only if a drawn entry holds it.
  return drawn ? drawn->Transition : JunctionType::TwoWay;
}
// Does not check which type GetTransitionType gave, so the result only has a meaning for the
// caller after TwoWay was drawn.
SubJunctionType FixedWeightedJunctionTypes::GetSubTransitionType(IRandomNumberGenerator& random) const {
  const WeightedSubJunctionType* drawn = WeightedTwoWayJunctions.Get(random);
  return drawn ? drawn->SubTransitionType : SubJunctionType::TShaped;
}

float FixedWeightedJunctionTypes::GetTransitionTypeWeight(JunctionType type) const {
  return WeightOf(type, WeightedJunctions, &WeightedJunctionType::Transition);
}
// Weights of 2, 1 and 1 give 4, so the first type has a share of 2 / 4. The sum is 0 for an empty
// list, which matters to a caller that divides by it. Duplicates count here each time, unlike in
// GetTransitionTypeWeight.
float FixedWeightedJunctionTypes::GetTotalWeight() const {
  float total = 0;
  for (const WeightedJunctionType& type : WeightedJunctions) total += type.Weight;
  return total;
}

// The names are separate strings, so renaming a member does not change the name it is described
// by. The contracts for perpendicular turns pass further names that begin with a digit, which a
// C++ member could not have. The Override flags are plain fields here: whoever uses the settings
// has to test them before reading the fields they enable.
void JunctionSettings::Describe(TypeBuilder<JunctionSettings>& type) {
  using S = JunctionSettings;
  type.Field("OverrideNonChoiceJunction", &S::OverrideNonChoiceJunction)
      .Field("NonChoiceJunctionFrequency", &S::NonChoiceJunctionFrequency)
      .Field("NonChoiceJunctionFrequencyVariation", &S::NonChoiceJunctionFrequencyVariation)
      .Field("WeightedJunctionTypes", &S::WeightedJunctionTypes)
      .Field("OverrideJunctionContracts", &S::OverrideJunctionContracts)
      .Field("TwoWayJunctionBlueprintContract", &S::TwoWayJunctionBlueprintContract)
      .Field("TwoWay90JunctionBlueprintContract", &S::TwoWay90JunctionBlueprintContract)
      .Field("TwoWayJunctionLShapeLeftBlueprintContract", &S::TwoWayJunctionLShapeLeftBlueprintContract)
      .Field("TwoWayJunctionLShapeRightBlueprintContract", &S::TwoWayJunctionLShapeRightBlueprintContract)
      .Field("ThreeWayJunctionBlueprintContract", &S::ThreeWayJunctionBlueprintContract)
      .Field("PerpendicularTurnLeftBlueprintContract", &S::PerpendicularTurnLeftBlueprintContract,
             "90TurnLeftBlueprintContract", "90TurnBlueprintContract")
      .Field("PerpendicularTurnRightBlueprintContract", &S::PerpendicularTurnRightBlueprintContract,
             "90TurnRightBlueprintContract")
      .Field("OverrideThemeTransitionContracts", &S::OverrideThemeTransitionContracts)
      .Field("TransitionInBlueprintContract", &S::TransitionInBlueprintContract)
      .Field("TransitionOutBlueprintContract", &S::TransitionOutBlueprintContract)
      .Field("OverrideLaneCountTransitionContract", &S::OverrideLaneCountTransitionContract)
      .Field("LaneCountTransitionContract", &S::LaneCountTransitionContract);
}

}  // namespace Ostrel::Nembra::RunnerMode
