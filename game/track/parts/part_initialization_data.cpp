/*
 * Exposes the fields of a piece's placement data to the type system, prints it for messages and
 * derives the data of a piece moved elsewhere.
 */
#include "game/track/parts/part_initialization_data.h"

#include "engine/text/format.h"

namespace Ostrel::Nembra::RunnerMode {

void PartInitializationData::Describe(TypeBuilder<PartInitializationData>& type) {
  using Data = PartInitializationData;
  type.Field("Part", &Data::Part)
      .Field("Position", &Data::Position)
      .Field("Rotation", &Data::Rotation)
      .Field("PartSpecificInitData", &Data::PartSpecificInitData)
      .Field("IsOnLastRow", &Data::IsOnLastRow)
      .Field("IsOnPenultimateRow", &Data::IsOnPenultimateRow)
      .Field("ShouldBeIgnoredAsVoxel", &Data::ShouldBeIgnoredAsVoxel)
      .Field("IsStartingSurfaceOverride", &Data::IsStartingSurfaceOverride)
      .Field("IsEndingSurfaceOverride", &Data::IsEndingSurfaceOverride);
}

std::string PartInitializationData::ToString() const {
  // A null Part is printed as "(null)", so data without a template can still be written to a log.
  return Format("Position={0} Part={1}", Position, Part ? Part->Name() : "(null)");
}

// The copy shares the PartSpecificInitData object with the original instead of cloning it. Both
// row flags and both surface overrides fall back to false, because they are not passed on.
PartInitializationData PartInitializationData::CopyWithNewLocation(Vec3 position, Quat rotation,
                                                                   bool shouldBeIgnored) const {
  return {.Part = Part,
          .Position = position,
          .Rotation = rotation,
          .PartSpecificInitData = PartSpecificInitData,
          .ShouldBeIgnoredAsVoxel = shouldBeIgnored};
}

}  // namespace Ostrel::Nembra::RunnerMode
