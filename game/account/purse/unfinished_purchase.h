#pragma once
#include <string>
#include <string_view>

#include "engine/routines/task.h"
#include "game/names.h"
#include "services/backend/entries.h"

namespace Vantor {

// The events that a purchase will report. They lie on the disk from before the purchase is sent until statistics and
// quests have counted them: if the game is killed meanwhile, the next one reports the events, provided that the backend
// has booked the purchase. `request`: the purchase's request id.
struct UnfinishedPurchase {
  static void Keep(const std::string& request, const Amounts& events);  // call it before the purchase is sent
  static void Forget(const std::string& request);
  static void Count(const std::string& request);  // makes statistics and quests count the reported events now
  static Task<> HandIn();  // for the start of the game, once quests and statistics are there

  // While the events of a purchase are counted, returns the request id under which `counter` sends this event. The next
  // game would use the same id, so the backend books the event once. At other times returns an empty text.
  static std::string RequestFor(std::string_view counter, std::string_view event);
};

}  // namespace Vantor
