#include "game/account/records/cell_progress.h"

#include "engine/text/format.h"

namespace Vantor::ExplorationScoutMode {

std::string CellProgress::ToString() const {
  return Format("{0}: {1}, {2}: {3}", "_TotalPointsAccrued", TotalPointsAccrued, "_MaxPointsInOneRun",
                MaxPointsInOneRun);
}

}  // namespace Vantor::ExplorationScoutMode
