#pragma once
#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor {

// Starts over: the next start of the game makes a new account.
struct NewAccountUtil {
  // Deletes the account on the game server, and quits the game, which then deletes the data on this device. If the
  // server cannot be reached, or refuses, the task throws, and nothing is deleted.
  static Task<> RequestNewAccount(bool deleteSaveData);
  // Deletes what belongs to the account on this device. The credentials, the backend's address and what other accounts
  // have left here stay.
  static void DeleteSaveData();
  static void QuitApplicationForReload();
};

}  // namespace Vantor
