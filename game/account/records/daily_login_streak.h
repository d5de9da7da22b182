#pragma once
#include "game/names.h"

namespace Vantor::Progression {

// Counts the days in a row on which somebody played. A day ends at midnight UTC.
struct DailyLoginStreak {
  // At every start, when the records are there, and after every run: the game may be open since yesterday. Tells
  // quests.
  static void CheckLogin();
  static int CurrentStreak();
  static bool IsFirstDay();  // on which this player plays at all
};

}  // namespace Vantor::Progression
