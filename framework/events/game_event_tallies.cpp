/*
 * Keeps a running count and a running value sum per event id in two vectors of the single
 * instance. Writing grows them when needed, while reading leaves them as they are and gives zero
 * for an id they do not hold.
 */
#include "framework/events/game_event_tallies.h"

namespace Ostrel::Nembra::GameCore {

template <class T>
static void AddAt(std::vector<T>& sums, int id, T value) {
  if (id < 0) return;
  // Id 5 on an empty vector makes six elements. The new ones are zero, so skipped ids read as
  // never counted.
  if (id >= static_cast<int>(sums.size())) sums.resize(id + 1);
  sums[id] += value;
}
template <class T>
static T At(const std::vector<T>& sums, int id) {
  return id >= 0 && id < static_cast<int>(sums.size()) ? sums[id] : T{};
}

void GameEventTallies::AddToLifetimeOccurrences(int gameEventID) {
  AddAt(Instance().lifetimeEventCounts_, gameEventID, 1);
}
void GameEventTallies::AddToLifetimeValue(int gameEventID, float value) {
  AddAt(Instance().gameEventValueTotals_, gameEventID, value);
}
int GameEventTallies::GetLifetimeCount(int gameEventID) { return At(Instance().lifetimeEventCounts_, gameEventID); }
float GameEventTallies::GetLifetimeValue(int gameEventID) { return At(Instance().gameEventValueTotals_, gameEventID); }

void GameEventTallies::ResetTallies() {
  Instance().lifetimeEventCounts_.clear();
  Instance().gameEventValueTotals_.clear();
}

}  // namespace Ostrel::Nembra::GameCore
