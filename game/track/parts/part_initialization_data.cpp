#include "game/track/parts/part_initialization_data.h"

namespace Ostrel::Nembra::RunnerMode {

void PartInitializationData::Describe(TypeBuilder<PartInitializationData>& type) {
  using Data = PartInitializationData;
  type.Field("Part", &Data::Part)
      .Field("Position", &Data::Position)
      .Field("Rotation", &Data::Rotation)
      .Field("PartSpecificInitData", &Data::PartSpecificInitData)
      .Field("IsOnLastRow", &Data::IsOnLastRow)
      .Field("IsOnPenultimateRow", &Data::IsOnPenultimateRow)
      .Field("ShouldBeIgnoredAsVoxel", &Data::ShouldBeIgnoredAsVoxel);
}

}  // namespace Ostrel::Nembra::RunnerMode
