#include "game/account/saving_problem.h"

#include <filesystem>

#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "game/names.h"

namespace Vantor {

namespace fs = std::filesystem;

std::string SavingProblem() {
  // A folder that was copied or restored may hold others that belong to somebody else.
  for (const fs::path& folder : {DataFolder(), DataFolder() / "service", DataFolder() / "SaveData"}) {
    try {
      CheckRoom(folder);
    } catch (const FileError& error) {
      LogError(error.what());
      return error.NoRoom ? texts->Find("Saving_NoRoom") : Format(texts->Find("Saving_Refused"), folder.string());
    }
  }
  return {};
}

}  // namespace Vantor
