#pragma once
#include "game/names.h"
#include "game/powers/modifiable_operations.h"

namespace Vantor::ExplorationScoutMode {

// How much of the map a metre is worth. Powers may change each of the three.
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
