#pragma once
#include "game/names.h"

namespace Vantor::Progression {

// Counts the consecutive days on which the player has played. A day starts at midnight UTC.
struct DailyLoginStreak {
  // Counts today, and reports the streak to the quests. Call it at each start, once the records are loaded, and, since
  // the game may be open since yesterday, after each run and when the player comes back to the hub's window.
  static void CheckLogin();
  static int CurrentStreak();
  static bool IsFirstDay();  // whether today is the first day on which the player has ever played
};

}  // namespace Vantor::Progression
