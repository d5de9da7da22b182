/*
 * Tries whether the data folder has room and turns a FileError into a text for the player, with
 * the details in the log. An empty result means that no problem was found.
 */
#include "game/startup/session/saving_problem.h"

#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "game/names.h"

namespace Vantor {

std::string SavingProblem() {
  try {
    CheckRoom(DataFolder());
    return {};
  } catch (const FileError& error) {
    LogError(error.what());
    return error.NoRoom ? texts->Find("Saving_NoRoom") : Format(texts->Find("Saving_Refused"), DataFolder().string());
  }
}

}  // namespace Vantor
