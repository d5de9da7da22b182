#pragma once
#include "game/names.h"
#include "game/powers/modifiable_operations.h"

namespace Vantor::ExplorationScoutMode {

// Points on the map for each metre run: the product of three multipliers, each of which powers can change.
class ScoutGameBoardExplorerSettings final : public ModifiableOperationsProvider {
 public:
  static void Describe(TypeBuilder<ScoutGameBoardExplorerSettings>& type) {
    type.Base<ModifiableOperationsProvider>()
        .Field("GlobalMultiplier", &ScoutGameBoardExplorerSettings::StartingGlobalMultiplier)
        .Field("PlayerMultiplier", &ScoutGameBoardExplorerSettings::StartingPlayerMultiplier)
        .Field("DistanceMetricMultiplier", &ScoutGameBoardExplorerSettings::StartingDistanceMetricMultiplier);
  }
  ModifiableAttributeConfiguration StartingGlobalMultiplier, StartingPlayerMultiplier, StartingDistanceMetricMultiplier;
};

}  // namespace Vantor::ExplorationScoutMode
