/*
 * Gives the data layer the texts for the two enums and the field names of SegmentExperience.
 */
#include "game/track/experiences/segment_experience.h"

namespace Ostrel::Nembra::RunnerMode {

// Only the argument's type matters: it picks the overload, and the value is ignored.
EnumNames<TrackSegmentShape> NamesOf(TrackSegmentShape) {
  using enum TrackSegmentShape;
  // Each value stands next to its text, because None is -1 and so could not serve as a position in
  // the table.
  static constexpr std::pair<std::string_view, TrackSegmentShape> names[] = {
      {"None", None},
      {"Straight", Straight},
      {"Junction", Junction},
      {"PerpendicularTurn", PerpendicularTurn},
      {"PerpendicularJunction", PerpendicularJunction}};
  return names;
}

EnumNames<SubJunctionType> NamesOf(SubJunctionType) {
  using enum SubJunctionType;
  static constexpr std::pair<std::string_view, SubJunctionType> names[] = {
      {"TShaped", TShaped}, {"LShaped", LShaped}, {"PerpendicularTShaped", PerpendicularTShaped}};
  return names;
}

void SegmentExperience::Describe(TypeBuilder<SegmentExperience>& type) {
  type.Field("Length", &SegmentExperience::Length_)
      .Field("Shape", &SegmentExperience::Shape_)
      .Field("SegmentTags", &SegmentExperience::SegmentTags_);
}

}  // namespace Ostrel::Nembra::RunnerMode
