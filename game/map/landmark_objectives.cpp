/*
 * Ties the objectives of a cell to the texts that stand for them in data: one name for each kind,
 * one key for each described field. It computes nothing; the rules for progress lie with the code
 * that reads these values.
 */
#include "game/map/landmark_objectives.h"

namespace Vantor {

EnumNames<LandmarkObjectives::ObjectiveEnum> NamesOf(LandmarkObjectives::ObjectiveEnum) {
  using Kind = LandmarkObjectives::ObjectiveEnum;
  // Static, so that the table outlives the call that returns it.
  static constexpr std::pair<std::string_view, Kind> names[] = {{"Meters", Kind::Meters},
                                                                {"Coins", Kind::Coins},
                                                                {"Enemies", Kind::Enemies},
                                                                {"FTUX", Kind::FTUX},
                                                                {"TotalAmountRuns", Kind::TotalAmountRuns}};
  return names;
}

void LandmarkObjectives::Describe(TypeBuilder<LandmarkObjectives>& type) {
  type.Field("ObjectiveEnums", &LandmarkObjectives::ObjectiveEnums)
      .Field("NeededPoints", &LandmarkObjectives::NeededPoints)
      .Field("CompleteInOneRun", &LandmarkObjectives::CompleteInOneRun);
}

void LandmarkObjectivesScriptable::Describe(TypeBuilder<LandmarkObjectivesScriptable>& type) {
  // The keys are separate strings: renaming a member leaves its key, and so the data that uses it,
  // as it was.
  type.Field("Objectives", &LandmarkObjectivesScriptable::Objectives)
      .Field("CanCompleteMultipleOjectives", &LandmarkObjectivesScriptable::CanCompleteMultipleOjectives);
}

}  // namespace Vantor
