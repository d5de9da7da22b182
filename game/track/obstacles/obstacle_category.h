/*
 * Defines the obstacle categories, their names in text form and a list element that joins a
 * category to the data of WeightedListElement. NamesOf uses its argument only to select the
 * overload by type.
 */
#pragma once
#include "framework/collections/weighted_list.h"

namespace Ostrel::Nembra::RunnerMode {

// The moves by which a runner gets past an obstacle.
enum class ObstacleCategory {
  JumpOver,
  SlideUnder,
  LaneBlocker,
  JumpOrSlide,
  JumpMedium,
  SlideFloating,
  JumpSlideFloating,
  JumpOverGap,
  Gharrow,
  Column
};
// A new enumerator needs its pair here too; the compiler does not report a missing one.
inline constexpr std::pair<std::string_view, ObstacleCategory> ObstacleCategoryNames[] = {
    {"JumpOver", ObstacleCategory::JumpOver},
    {"SlideUnder", ObstacleCategory::SlideUnder},
    {"LaneBlocker", ObstacleCategory::LaneBlocker},
    {"JumpOrSlide", ObstacleCategory::JumpOrSlide},
    {"JumpMedium", ObstacleCategory::JumpMedium},
    {"SlideFloating", ObstacleCategory::SlideFloating},
    {"JumpSlideFloating", ObstacleCategory::JumpSlideFloating},
    {"JumpOverGap", ObstacleCategory::JumpOverGap},
    {"Gharrow", ObstacleCategory::Gharrow},
    {"Column", ObstacleCategory::Column}};
constexpr EnumNames<ObstacleCategory> NamesOf(ObstacleCategory) { return ObstacleCategoryNames; }

struct ObstacleCategoryWeightedListElement : WeightedListElement {
  ObstacleCategory Category = ObstacleCategory::JumpOver;

  static void Describe(TypeBuilder<ObstacleCategoryWeightedListElement>& type) {
    type.Base<WeightedListElement>().Field("Category", &ObstacleCategoryWeightedListElement::Category);
  }
  // The defaulted comparison includes the WeightedListElement base, so two elements of the same
  // category are unequal if their base parts differ.
  friend bool operator==(const ObstacleCategoryWeightedListElement&,
                         const ObstacleCategoryWeightedListElement&) = default;
};

}  // namespace Ostrel::Nembra::RunnerMode
