#pragma once
#include "game/names.h"

namespace Vantor::Progression {

// Counts the days in a row on which the game was started. A day ends at midnight UTC.
struct DailyLoginStreak {
  static void CheckLogin();  // once at every start, when the records are there; tells quests of it
  static int CurrentStreak();
  static bool IsFirstDay();  // on which this player plays at all
};

}  // namespace Vantor::Progression
