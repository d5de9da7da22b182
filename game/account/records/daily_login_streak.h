#pragma once
#include "game/names.h"

namespace Vantor::Progression {

// Counts the consecutive days on which the player has played. A day starts at midnight UTC.
struct DailyLoginStreak {
  // Counts today, and reports the streak to the quests. Call it at each start, once the records are loaded. Later,
  // since the game may be open since yesterday, use Quests::CountLogin, which waits for the quests of a new season.
  static void CheckLogin();
  static bool HasCountedToday();
  static int CurrentStreak();
  static bool IsFirstDay();  // whether today is the first day on which the player has ever played
};

}  // namespace Vantor::Progression
