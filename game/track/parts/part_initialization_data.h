#pragma once
#include <memory>

#include "engine/data/shared_part.h"
#include "game/track/parts/auto_movement_action_traits.h"
#include "game/track/parts/part_template.h"

namespace Ostrel::Nembra::RunnerMode {

// Settings that only one kind of piece has, such as the height of a column.
class PartSpecificInitializationData : public engine::Part {};

struct AutoMovementPartInitializationData final : PartSpecificInitializationData {  // for surfaces at bends and forks
  AutoMovementActionTraits Traits;

  static void Describe(TypeBuilder<AutoMovementPartInitializationData>& type) {
    type.Field("Traits", &AutoMovementPartInitializationData::Traits);
  }
};

struct ColumnPartSpecificInitializationData final : PartSpecificInitializationData {
  int BodySegmentCount = 1;  // number of pieces between base and cap

  static void Describe(TypeBuilder<ColumnPartSpecificInitializationData>& type) {
    type.Field("BodySegmentCount", &ColumnPartSpecificInitializationData::BodySegmentCount);
  }
};

struct SignPostPartInitializationData final : PartSpecificInitializationData {
  Ref<Tag> SpecificStyleTag;  // null: the sign shows where its way out of a fork leads
  bool HasSpecificStyle() const { return static_cast<bool>(SpecificStyleTag); }

  static void Describe(TypeBuilder<SignPostPartInitializationData>& type) {
    type.Field("SpecificStyleTag", &SignPostPartInitializationData::SpecificStyleTag);
  }
};

// The place of a piece in a stretch, and its settings.
struct PartInitializationData {
  static void Describe(TypeBuilder<PartInitializationData>& type);

  Ref<PartTemplate> Part;
  Vec3 Position{0};  // metres, in the stretch
  Quat Rotation{1, 0, 0, 0};
  std::shared_ptr<const PartSpecificInitializationData> PartSpecificInitData;  // may be null
  // The last two rows are copied into the ground grid of the next stretch.
  bool IsOnLastRow = false, IsOnPenultimateRow = false;
  bool ShouldBeIgnoredAsVoxel = false;
  bool IsStartingSurfaceOverride = false, IsEndingSurfaceOverride = false;  // not used

  std::string ToString() const;
  // The same piece with the same settings at another place, outside the last two rows.
  PartInitializationData CopyWithNewLocation(Vec3 position, Quat rotation, bool shouldBeIgnored) const;

  template <class T>
  const T* GetPartSpecificInitDataAs() const {
    return dynamic_cast<const T*>(PartSpecificInitData.get());
  }
  template <class T>
  T SpecificDataOrDefaults() const {
    const T* const own = GetPartSpecificInitDataAs<T>();
    return own ? *own : T();
  }
};

}  // namespace Ostrel::Nembra::RunnerMode
