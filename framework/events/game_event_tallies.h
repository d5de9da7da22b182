#pragma once
#include <vector>

#include "framework/names.h"
#include "framework/objects/singleton.h"

namespace Ostrel::Nembra::GameCore {

// How often each game event was delivered since the run began, and the sum of its value changes.
class GameEventTallies final : public Singleton<GameEventTallies> {
 public:
  static void AddToLifetimeOccurrences(int gameEventID);
  static void AddToLifetimeValue(int gameEventID, float value);
  static int GetLifetimeCount(int gameEventID);
  static float GetLifetimeValue(int gameEventID);
  static void ResetTallies();

  static void DropInstance() { Singleton::DropInstance(); }

 private:
  std::vector<int> lifetimeEventCounts_;  // by event id
  std::vector<float> gameEventValueTotals_;  // by event id
};

}  // namespace Ostrel::Nembra::GameCore
