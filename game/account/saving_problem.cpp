/*
 * Finds out whether the game can write its files, and repeats writes that failed. SavingProblem
 * probes the folders and words the first failure for the player; RetrySaving works on the two
 * stores themselves and reports whether both are kept now.
 */
#include "game/account/saving_problem.h"

#include <filesystem>

#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"
#include "game/account/records/save_data.h"
#include "services/backend/nakama_system.h"
#include "services/backend/outbox.h"

namespace Vantor {

namespace fs = std::filesystem;

std::string SavingProblem() {
  // In copied or restored folders, subfolders may belong to another user.
  for (const fs::path& folder : {DataFolder(), DataFolder() / "service", DataFolder() / "SaveData"}) {
    // The first folder that fails ends the search, so the player gets one message even if several
    // folders refuse.
    try {
      CheckRoom(folder);
    } catch (const FileError& error) {
      LogError(error.what());
      // A full disk needs no folder in its text, while a refusal names the folder that has to be
      // repaired.
      return error.NoRoom ? texts->Find("Saving_NoRoom") : Format(texts->Find("Saving_Refused"), folder.string());
    }
  }
  return {};
}

bool RetrySaving() {
  Outbox& outbox = Services().Resolve<NakamaSystem>().Outbox();
  auto& saves = Services().Resolve<ISaveDataStorage<SaveSystem::SaveData>>();
  // Both stores save before either is asked, so a refused outbox does not keep the save file from
  // its attempt.
  outbox.Save();
  saves.Save({});
  return outbox.IsKept() && saves.IsKept();
}

}  // namespace Vantor
