#pragma once
#include <string>

#include "engine/routines/task.h"
#include "game/names.h"
#include "services/backend/entries.h"

namespace Vantor {

// The latest purchase and the events that it will report. They lie on the disk until statistics and quests have counted
// them: if the game is killed before, its next start reports the events, provided that the backend has booked the
// purchase.
struct UnfinishedPurchase {
  static void Keep(const std::string& request, const Amounts& events);  // the purchase's request id; changes by event
  static void Forget();  // call it once the events are counted
  static Task<> HandIn();  // call it when the game starts, once quests and statistics are loaded
};

}  // namespace Vantor
