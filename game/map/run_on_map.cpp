/*
 * Feeds the events of a run into an explorer of the board and tells listeners what follows from
 * them. Begin has to come first, because it creates the explorer that the other methods use. Coins
 * and kills only add to the explorer's counts, while each change of distance also checks for
 * completed cells, another road and a new objective. Finish closes the run, stores its results and
 * destroys the component, so it has to be the last call.
 */
#include "game/map/run_on_map.h"

#include <cmath>

#include "engine/data/assets.h"
#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/save_data.h"
#include "game/game_events.h"
#include "game/map/journey.h"
#include "game/map/objective_texts.h"

namespace Vantor::ExplorationScoutMode {

void RunOnMap::Begin(std::shared_ptr<GameBoard> board) {
  explorer_ = std::make_unique<GameBoardExplorer>(std::move(board), *assets->Get<MapOfRegions>("map/map").Explorer);
  road_ = explorer_->CellRoad();
  GameEvents::Listen(
      GameEvents::RunDistanceChanged, [this](float metres) { OnDistanceChanged(metres); }, this);
  // A kill raises no event of its own here; a new objective is noticed at the next change of
  // distance.
  GameEvents::Listen(
      GameEvents::EnemyKilled, [this](float) { explorer_->EnemiesAmountChange(); }, this);
  // Raises ObjectiveProgressed at once, so a listener has to be attached before Begin to get the
  // first line.
  ShowObjective();
}

void RunOnMap::OnCoinPickUp(int coins) { explorer_->CoinsAmountChange(coins); }

// The goal is tested first, so it keeps its own text even if it is also a landmark.
static std::string TextOfEnd(const GameBoardCell& cell) {
  if (cell.IsGrandVorhold) return texts->Find("Map_GoalDone");
  return cell.HasLandmark ? Format(texts->Find("Map_LandmarkDone"), texts->Find(cell.CellTitle))
                          : texts->Find("Map_StretchDone");
}

void RunOnMap::OnDistanceChanged(float metres) {
  // Whole metres, as the run's result shows them.
  const GameBoardExplorer::MoveResults results = explorer_->UpdateProgress(std::floor(metres));
  // Returns at once, so that no further road or objective is announced after the end.
  if (results.ShouldEndRun) return CellCompleted(TextOfEnd(*results.Completed));
  if (results.Completed) {
    // doneBefore_ still belongs to the completed objective here; ShowObjective below overwrites it
    // for the next one.
    reached_ = {.Text = TextOfEnd(*results.Completed), .DoneBefore = doneBefore_, .Done = 1};
    ObjectiveProgressed(reached_->Text, 1);
  }
  if (results.MovedToNewCell) TakeRoadOfCell();
  if (explorer_->CurrentObjective() != shown_) ShowObjective();
}

void RunOnMap::TakeRoadOfCell() {
  const auto& next = explorer_->CellRoad();
  // Without a road of its own, a cell keeps the present one. The same road raises no event either.
  if (!next || next == road_) return;
  road_ = next;
  RoadChanged(*next.LoadNow());
}

void RunOnMap::ShowObjective() {
  shown_ = explorer_->CurrentObjective();
  if (!shown_) return;
  doneBefore_ = ShareDone(*shown_, explorer_->ObjectiveProgress());
  ObjectiveProgressed(TaskText(*shown_, explorer_->ObjectiveProgress()), doneBefore_);
}

// Progress of earlier runs, also of another game in the same folder, may still be in the save file, so this run's is
// added to it.
std::optional<TaskOfRun> RunOnMap::Finish(int score, const std::string& runId) {
  const LandmarkObjectives* const last = explorer_->CurrentObjective();
  const float atLast = explorer_->ObjectiveProgress();  // CompleteRun resets tasks for a single run
  explorer_->CompleteRun();
  std::optional<TaskOfRun> task = reached_;
  if (const auto* const objective = task ? nullptr : explorer_->CurrentObjective()) {
    // Example: 600 of 1000 m in a single-run task. CompleteRun sets the progress back, so the 600
    // saved above is used, and the count reads 600/1,000. If the objective has changed, the
    // explorer's own value holds.
    const float done = objective == last && objective->CompleteInOneRun ? atLast : explorer_->ObjectiveProgress();
    // Passing 0 makes the text name the whole task, since the count beside it already shows the
    // progress. An objective that was not the last one shown starts its bar at 0.
    task = {TaskText(*objective, 0), CountText(*objective, done), objective == shown_ ? doneBefore_ : 0,
            ShareDone(*objective, done)};
  }
  auto& saves = Services().Resolve<ISaveDataStorage<SaveSystem::SaveData>>();
  saves.Save({});
  saves.Data()->LastScoutRunResults.Add({.ProgressAtSelections = explorer_->GetAllCellProgress(),
                                         .ScoutedCells = explorer_->ScoutedCells(),
                                         .ExplorationPointsGained = explorer_->CurrentRunPointsEarned(),
                                         .Score = static_cast<float>(score),
                                         .GrandVorholdCompleted = explorer_->GrandVorholdCompleted()});
  // Set before the save, so that the id is stored together with the results it belongs to.
  saves.Data()->ExplorationScoutSaveData.LastRunId = runId;
  saves.Save({});
  Destroy(this);  // behind the goal the runner runs on, but not over the map
  return task;
}

}  // namespace Vantor::ExplorationScoutMode
