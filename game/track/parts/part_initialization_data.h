#pragma once
#include <memory>

#include "engine/data/shared_part.h"
#include "game/track/parts/auto_movement_action_traits.h"
#include "game/track/parts/part_template.h"

namespace Ostrel::Nembra::RunnerMode {

// What only one kind of piece needs to know: how high a column is, what a sign shows.
class PartSpecificInitializationData : public engine::Part {};

struct AutoMovementPartInitializationData final : PartSpecificInitializationData {  // of surfaces at bends and forks
  AutoMovementActionTraits Traits;

  static void Describe(TypeBuilder<AutoMovementPartInitializationData>& type) {
    type.Field("Traits", &AutoMovementPartInitializationData::Traits);
  }
};

struct ColumnPartSpecificInitializationData final : PartSpecificInitializationData {
  int BodySegmentCount = 1;  // between foot and head

  static void Describe(TypeBuilder<ColumnPartSpecificInitializationData>& type) {
    type.Field("BodySegmentCount", &ColumnPartSpecificInitializationData::BodySegmentCount);
  }
};

struct SignPostPartInitializationData final : PartSpecificInitializationData {
  Ref<Tag> SpecificStyleTag;  // null: the road decides what it shows
  bool HasSpecificStyle() const { return static_cast<bool>(SpecificStyleTag); }

  static void Describe(TypeBuilder<SignPostPartInitializationData>& type) {
    type.Field("SpecificStyleTag", &SignPostPartInitializationData::SpecificStyleTag);
  }
};

// Where a piece stands in a stretch.
struct PartInitializationData {
  static void Describe(TypeBuilder<PartInitializationData>& type);

  Ref<PartTemplate> Part;
  Vec3 Position{0};  // metres, in the stretch
  Quat Rotation{1, 0, 0, 0};
  std::shared_ptr<const PartSpecificInitializationData> PartSpecificInitData;  // or null
  bool IsOnLastRow = false, IsOnPenultimateRow = false;  // of the stretch: the next one must fit it
  bool ShouldBeIgnoredAsVoxel = false;

  template <class T>
  const T* GetPartSpecificInitDataAs() const {
    return dynamic_cast<const T*>(PartSpecificInitData.get());
  }
};

}  // namespace Ostrel::Nembra::RunnerMode
