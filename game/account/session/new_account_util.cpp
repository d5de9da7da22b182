#include "game/account/session/new_account_util.h"

#include <filesystem>
#include <functional>

#include "engine/loop/engine.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/storage/preferences.h"
#include "framework/files/player_prefs_plus.h"
#include "framework/objects/service_locator.h"
#include "game/account/purse/uncounted_events.h"
#include "game/account/records/save_data.h"
#include "game/account/records/unfinished_run.h"
#include "game/account/session/game_coordinator.h"
#include "game/analytics/analytics_service_manager.h"
#include "services/backend/backend_error.h"

namespace Vantor {

// The player may have chosen a data folder with other files in it, so only the game's own files are deleted. The
// backend's file stays, too: the backend has removed the account from it. unfinished_purchase.json and
// unanswered_videos.json come from older versions. DeleteSettings leaves the last two if it keeps the backend's
// address.
static constexpr const char* OwnFiles[] = {"DovuSave.json",
                                           "notification_config.json",
                                           "scheduled_notifications.json",
                                           "delivered_notifications.json",
                                           "unfinished_purchase.json",
                                           "unanswered_videos.json",
                                           "PlayerPrefsPlus.json.unreadable",
                                           "PlayerPrefsPlus.spare.json.unreadable"};

// Asks again if no answer comes. Then a refused session tells that the account is gone, or that the session has ended
// meanwhile, as while the device slept: Refresh finds out which, and renews it.
static Task<> DeleteAccount(services::NakamaSystem& server) {
  bool isRefused = false;
  for (int triesLeft = 5;; --triesLeft) {
    try {
      if (isRefused) co_await server.Refresh();
      isRefused = false;
      co_return co_await server.Client().DeleteAccount(*server.Session());
    } catch (const BackendError& refused) {
      if (server.IsAccountGone()) co_return;
      if (server.HasPlayerChanged() || triesLeft == 0 || refused.IsFinal()) throw;
      isRefused = refused.Status == 401;
    } catch (const Unreachable&) {
      if (triesLeft == 0) throw;
    }
    co_await server.Client().Connection().PauseBeforeRetry(1);
  }
}

Task<> NewAccountUtil::RequestNewAccount(bool deleteSaveData) {
  Log("Clear Save Data Requested");
  auto& coordinator = Services().Resolve<GameCoordinator>();
  services::NakamaSystem& server = coordinator.NakamaSystem();
  if (!server.Session()) throw InvalidOperation("Nobody is signed in.");
  co_await server.Refresh();  // renews a session that has ended while the game was open
  co_await DeleteAccount(server);
  server.ForgetAccount(server.UserId());
  if (deleteSaveData) coordinator.StartOver();
  QuitApplicationForReload();
}

void NewAccountUtil::DeleteSettings() {
  const auto backend = PlayerPrefsPlus::GetString("Backend", std::nullopt);  // other accounts may lie there
  backend ? PlayerPrefsPlus::WriteKeyValueStore({{{"Backend", *backend}}}) : PlayerPrefsPlus::DeleteAll();
}

// On a full disk the steps after this one follow all the same.
static void LogIfItFails(const std::function<void()>& step) {
  try {
    step();
  } catch (const FileError& error) {
    LogError(error.what());
  }
}

void NewAccountUtil::DeleteSaveData() {
  LogIfItFails([] { preferences->DeleteAll(); });
  LogIfItFails(&DeleteSettings);
  Analytics::AnalyticsServiceManager::Forget();
  // Screens save once more while they are unloaded.
  if (auto* const saves = ServiceLocator::Find<ISaveDataStorage<SaveSystem::SaveData>>()) {
    saves->SetData({});
    saves->DeleteSaveFile({});
  }
  const std::string user = Services().Resolve<GameCoordinator>().NakamaSystem().UserId();
  LogIfItFails([&user] { UnfinishedRun::DeleteOf(user); });
  UncountedEvents::ForgetAllOf(user);
  for (const char* own : OwnFiles) {
    const std::filesystem::path file = DataFolder() / own;
    Log("Deleting: " + file.string());
    LogIfItFails([&file] { DeleteFile(file); });
  }
}

void NewAccountUtil::QuitApplicationForReload() {
  Log("Account change complete. Game will quit now.");
  engine::Engine::Quit();
}

}  // namespace Vantor
