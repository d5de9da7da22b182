/*
 * Keeps what a run would hand in as one JSON text on the disk, and at the next start turns it into
 * requests for the outbox, results for the map and an analytics event. Keep replaces the text
 * during a run, and Forget replaces it by an empty object or by coins that are still to be told.
 * Such coins travel along in coinsOfLastGame_ until they are taken. Without the folder's lock, a
 * game neither hands in the file nor changes it.
 */
#include "game/account/records/unfinished_run.h"

#include <utility>

#include "engine/data/json_parser.h"
#include "engine/data/json_text.h"
#include "engine/log/log.h"
#include "engine/storage/paths.h"
#include "engine/text/numbers.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/save_data.h"
#include "game/analytics/run_events.h"
#include "services/backend/nakama_system.h"
#include "services/backend/outbox.h"

namespace Vantor {

using ExplorationScoutMode::ExplorationScoutRunnerResults;
using SaveSystem::SaveData;

static constexpr const char* NoRun = "{}";
static std::filesystem::path RunFile() { return DataFolder() / "unfinished_run.json"; }

// The text starts as NoRun even if the file holds a run: a Forget without coins before HandIn then
// equals it, and leaves the file alone.
UnfinishedRun::UnfinishedRun()
    : lock_(DataFolder(), FolderLock::IfTaken::GiveUp),
      text_(NoRun),
      file_(RunFile()),
      reserve_(DataFolder() / "unfinished_run.reserve") {}

void UnfinishedRun::Write(std::string text) {
  if (!lock_.IsHeld() || text == text_) return;  // in a pause nothing changes
  text_ = text;
  file_.Write(std::move(text));
}

void UnfinishedRun::Keep(const std::string& runId, const nlohmann::ordered_json& requests,
                         const ExplorationScoutRunnerResults& results, bool isFinal) {
  // The coins here are only those of earlier runs; this run's own are counted from its requests by
  // CoinsIn.
  const nlohmann::ordered_json run = {
      {"run", runId}, {"requests", requests}, {"map", ToJson(results)}, {"coins", coinsOfLastGame_}};
  std::string text = run.dump();
  if (!isFinal) return Write(std::move(text));
  if (!lock_.IsHeld()) return;
  // Does not compare with the latest text as Write does: an equal one may still be waiting for its
  // late write, and the end of a run must be on the disk on return.
  text_ = std::move(text);
  file_.WriteNow(text_, reserve_);
}

// While the disk is full, the run's last state there is better than none.
void UnfinishedRun::Forget(int coins) {
  // Coins that are not told yet are kept, too: 40 of an earlier run and 25 of this one leave 65 in
  // the file.
  coins += coinsOfLastGame_;
  const auto* const server = ServiceLocator::Find<NakamaSystem>();
  const auto* const saves = ServiceLocator::Find<ISaveDataStorage<SaveData>>();
  if ((server && !server->Outbox().IsKept()) || (saves && !saves->IsKept())) return;
  Write(coins > 0 ? nlohmann::ordered_json{{"coins", coins}}.dump() : NoRun);
  reserve_.Keep();
}

void UnfinishedRun::DeleteOf(const std::string& user) {
  const bool isLocked = Instance().lock_.IsHeld();  // else the file belongs to another game in this folder
  DropInstance();  // waits for its last write, which would bring the file back
  const std::string run = ReadFile(RunFile()).value_or("");
  // A plain search needs no valid JSON. A file without this key, such as one that holds only
  // coins, is deleted as well.
  const bool namesPlayer = run.find("\"user\"") != std::string::npos;
  if (isLocked && (!namesPlayer || run.find(user) != std::string::npos)) DeleteFile(RunFile());
}

int UnfinishedRun::TakeCoinsOfLastGame() {
  // Set to 0 before Forget, which would otherwise write the same coins into the file again.
  const int coins = std::exchange(coinsOfLastGame_, 0);
  if (coins > 0) Forget();
  return coins;
}

static void AddToMap(const std::string& runId, const ExplorationScoutRunnerResults& run) {
  auto* const saves = ServiceLocator::Find<ISaveDataStorage<SaveData>>();
  if (!saves || run.ProgressAtSelections.empty()) return;
  // The id is saved together with the results, so a run that is handed in again is not added
  // twice. Runs that did not select anything on the map have returned above.
  if (std::exchange(saves->Data()->ExplorationScoutSaveData.LastRunId, runId) == runId) return;
  saves->Data()->LastScoutRunResults.Add(run);
  saves->Save({});
}

static void ReportEnd(const std::string& runId, int coins, const ExplorationScoutRunnerResults& run) {
  Analytics::RunEndEvent event;
  event.RunId = runId;
  event.Reason = "Game went to background";
  event.Score = ToInt32(run.Score);
  event.TotalDistanceRan = run.ExplorationPointsGained;
  event.CollectedCoins = coins;
  event.LogEvent();
}

// Requests without a number at this path count as 0: two with 30 and 12 coins and one without give
// 42.
static int CoinsIn(const nlohmann::ordered_json& requests) {
  static const nlohmann::ordered_json::json_pointer Coins("/arguments/currencies/coins");
  int sum = 0;
  for (const auto& request : requests)
    if (request.contains(Coins) && request.at(Coins).is_number()) sum += request.at(Coins).get<int>();
  return sum;
}

// Leaves the file as it is. If this game is killed before the next write, the following one hands
// in the same run again, which the requests' ids and LastRunId make harmless.
void UnfinishedRun::HandIn() {
  // Without the lock the run may still be under way in another game.
  if (!lock_.IsHeld() || hasHandedIn_) return;
  ReadOrSetAside(RunFile(), [this](const std::string& text) {
    const auto left = ParseMessage(text);
    // From here on Write compares with what the file really holds; with NoRun still in place,
    // Forget would take the file for empty and leave the old run there.
    text_ = text;
    if (left.contains("run") || left.contains("requests")) {
      Log("The last game ended in the middle of a run, which is handed in now.");
      // All else is read later: if it is damaged, what the run has brought is safe already.
      Services().Resolve<NakamaSystem>().Outbox().SendPrepared(left.at("requests"));
      coinsOfLastGame_ = CoinsIn(left.at("requests"));
      ExplorationScoutRunnerResults results;
      OverwriteFromJson(left.at("map").get<std::string>(), results);
      AddToMap(left.at("run"), results);
      ReportEnd(left.at("run"), coinsOfLastGame_, results);
    }
    // Added after ReportEnd, so that the event names only this run's coins: with 30 from the run
    // and 40 from earlier ones, it reports 30, and 70 remain to be told.
    coinsOfLastGame_ += left.value("coins", 0);
  });
  hasHandedIn_ = true;
}

}  // namespace Vantor
