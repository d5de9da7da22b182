/*
 * Gives the progress of one map cell its data fields, merges two such records and prints the
 * points of one. No state is kept here.
 */
#include "game/account/records/cell_progress.h"

#include "engine/text/format.h"

namespace Vantor::ExplorationScoutMode {

void CellProgress::Describe(TypeBuilder<CellProgress>& type) {
  type.Field("_TotalPointsAccrued", &CellProgress::TotalPointsAccrued, "TotalMetersRan")
      .Field("_MaxPointsInOneRun", &CellProgress::MaxPointsInOneRun, "MaxMetersRanInOneRun")
      .Field("_TotalCoins", &CellProgress::TotalCoins)
      .Field("_MaxCoinsInOneRun", &CellProgress::MaxCoinsInOneRun)
      .Field("_TotalEnemies", &CellProgress::TotalEnemies)
      .Field("_MaxEnemiesInOneRun", &CellProgress::MaxEnemiesInOneRun)
      .Field("_TotalRuns", &CellProgress::TotalRuns);
}

// Totals add up while maxima take the larger value: 800 points with a best run of 500, combined
// with 400 and 400, give 1200 and 500. The two must cover different runs, since a run counted in
// both doubles in the totals.
CellProgress CellProgress::Combine(const CellProgress& a, const CellProgress& b) {
  return {.TotalPointsAccrued = a.TotalPointsAccrued + b.TotalPointsAccrued,
          .MaxPointsInOneRun = std::max(a.MaxPointsInOneRun, b.MaxPointsInOneRun),
          .TotalCoins = a.TotalCoins + b.TotalCoins,
          .MaxCoinsInOneRun = std::max(a.MaxCoinsInOneRun, b.MaxCoinsInOneRun),
          .TotalEnemies = a.TotalEnemies + b.TotalEnemies,
          .MaxEnemiesInOneRun = std::max(a.MaxEnemiesInOneRun, b.MaxEnemiesInOneRun),
          .TotalRuns = a.TotalRuns + b.TotalRuns};
}

// Shows the points alone, so records that differ in coins, enemies or runs can print the same.
std::string CellProgress::ToString() const {
  return Format("{0}: {1}, {2}: {3}", "_TotalPointsAccrued", TotalPointsAccrued, "_MaxPointsInOneRun",
                MaxPointsInOneRun);
}

}  // namespace Vantor::ExplorationScoutMode
