#pragma once
#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor {

// Starts over: the next start of the game makes a new account.
struct NewAccountUtil {
  // Deletes the account on the game server, and quits the game, which then deletes the data on this device. If the
  // server cannot be reached, or refuses, the task throws, and nothing is deleted.
  static Task<> RequestNewAccount(bool deleteSaveData);
  // Deletes the account's data on this device, and the map and options, which all its accounts share. Credentials, the
  // backend's address and what other accounts still have to send stay.
  static void DeleteSaveData();
  static void DeleteSettings();  // all but the backend's address
  static void QuitApplicationForReload();
};

}  // namespace Vantor
