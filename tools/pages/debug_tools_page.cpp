/*
 * Builds a debug page with facts about the program and buttons that copy a log to the clipboard or
 * delete saved data. The handlers are coroutines, so reading a file or waiting for an answer does
 * not hold up the frame. Copying a log and deleting the save file tell their outcome through Say.
 */
#include <SDL_clipboard.h>

#include "engine/storage/paths.h"
#include "engine/text/format.h"
#include "framework/boot/application_lifetime.h"
#include "framework/files/load_text_file_helper.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/save_data.h"
#include "game/account/save_data_storage.h"
#include "game/account/session/new_account_util.h"
#include "game/platform/runtime_build_info.h"
#include "game/ui/popups/placeholder_popup.h"
#include "services/backend/nakama_system.h"
#include "tools/pages/debug_pages.h"
#include "tools/pages/debug_state_applier.h"

namespace Vantor::Tools {

static Task<> CopyLog(std::optional<std::string> file) {
  if (!file) {
    Say("Failed to copy logs: there is none.");
    co_return;
  }
  std::string text;
  // The routine writes into a local of this coroutine, so the wait below has to finish before the
  // text is read or goes out of scope.
  const RoutineHandle reading = ApplicationLifetime::Instance()->StartRoutine(
      LoadTextFileHelper::LoadAllTextAsyncCoroutine(*file, [&text](const std::string& read) { text = read; }));
  co_await Until([&reading] { return !reading.Running(); });
  // Only the text tells whether reading worked, so a log that exists but is empty is reported as a
  // failure too.
  if (text.empty()) {
    Say("Failed to copy logs: " + *file);
    co_return;
  }
  SDL_SetClipboardText(text.c_str());
  Say(Format("Copied {0} characters of {1}", text.size(), *file));
}

// Deletes the account first: if the backend refuses, nothing is deleted on the device.
static Task<> ClearSaveData() {
  const bool isMeant = co_await UI::ShowMessage(
      {.Text = "Delete this account and all that this device knows of it?", .Ok = "Delete", .Cancel = "Keep"});
  if (isMeant) co_await NewAccountUtil::RequestNewAccount(true);
}

static Task<> DeleteSaveFile() {
  auto& saves = Services().Resolve<ISaveDataStorage<SaveSystem::SaveData>>();
  saves.DeleteSaveFile([](bool isDone, const std::string& problem) { Say(isDone ? "Deleted" : problem); });
  // Replaces the data in memory as well; otherwise a later save would write the old values back.
  saves.SetData({});
  co_return;
}

static void ShowTools(DebugRows& rows) {
  // The handlers capture this by copy, so they do not depend on the local outliving the call. They
  // look for the file when they run, not when the page is built.
  const std::string logs = (DataFolder() / "Logs").string();
  rows.Fact("Version", "v " + RuntimeBuildInfo::ApplicationVersion());
  rows.Fact("Data", DataFolder().string());
  rows.Button("Copy this start's log",
              [logs] { return CopyLog(LoadTextFileHelper::TryGetMostRecentFileInDirectory(logs)); });
  rows.Button("Copy the log of the start before",
              [logs] { return CopyLog(LoadTextFileHelper::TryGetPrevRecentFileInDirectory(logs)); });
  rows.Button("Forget options, map and these switches", &DeleteSaveFile);
  rows.Button("Start over with a new account", &ClearSaveData);
}

const DebugPage DebugToolsPage{"Debugging Tools", &ShowTools};

}  // namespace Vantor::Tools
