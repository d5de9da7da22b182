#pragma once
#include "game/track/themes/tag_collection_asset.h"

namespace Ostrel::Nembra::RunnerMode {

// Perpendicular bends and forks need a swipe to turn.
enum class TrackSegmentShape { None = -1, Straight, Junction, PerpendicularTurn, PerpendicularJunction };
inline bool IsFork(TrackSegmentShape shape) {
  return shape == TrackSegmentShape::Junction || shape == TrackSegmentShape::PerpendicularJunction;
}
enum class SubJunctionType { TShaped, LShaped, PerpendicularTShaped };
EnumNames<TrackSegmentShape> NamesOf(TrackSegmentShape);
EnumNames<SubJunctionType> NamesOf(SubJunctionType);

// The properties of a stretch by which contracts choose it.
class SegmentExperience {
 public:
  SegmentExperience() = default;
  SegmentExperience(float length, TrackSegmentShape shape, std::vector<Ref<Tag>> tags)
      : Length_(length), Shape_(shape), SegmentTags_(std::move(tags)) {}
  static void Describe(TypeBuilder<SegmentExperience>& type);

  float Length() const { return Length_; }  // metres
  TrackSegmentShape Shape() const { return Shape_; }
  bool IsJunction() const { return IsFork(Shape_); }
  const std::vector<Ref<Tag>>& Tags() const { return SegmentTags_.Tags(); }
  const GameCore::TagBitfield& TagBitfield() const { return SegmentTags_.TagBitfield(); }
  bool TagsContains(const Ref<Tag>& tag) const {  // for null: whether an entry of the list is null
    return tag ? TagBitfield().GetBit(tag->SerialInteger()) : TagBitfield().SegmentTagsHasNull;
  }

 private:
  float Length_ = 0;
  TrackSegmentShape Shape_ = TrackSegmentShape::Straight;
  TagCollectionAsset SegmentTags_;  // difficulty, theme and purpose
};

}  // namespace Ostrel::Nembra::RunnerMode
