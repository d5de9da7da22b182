#pragma once
#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor {

// Lets the player start over: the next start of the game makes a new account.
struct NewAccountUtil {
  // Deletes the account at the game server, then what this device remembers of it, and quits. When the server cannot be
  // reached or refuses, the task fails and all stays as it is.
  static Task<> RequestNewAccount(bool deleteSaveData);
  static void DeleteSaveData();  // all that the game keeps on this device
  static void QuitApplicationForReload();
};

}  // namespace Vantor
