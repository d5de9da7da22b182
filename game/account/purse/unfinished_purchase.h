#pragma once
#include <string>
#include <string_view>

#include "engine/routines/task.h"
#include "game/names.h"
#include "services/backend/entries.h"

namespace Vantor {

// The latest purchase and the events that it will report. They lie on the disk from before the purchase is sent until
// statistics and quests have counted them: if the game is killed meanwhile, the next one reports the events, provided
// that the backend has booked the purchase.
struct UnfinishedPurchase {
  // Makes statistics and quests count the reported events now. `request`: the purchase's request id.
  static void Count(const std::string& request);
  static Task<> HandIn();  // for the start of the game, once quests and statistics are there

  // While the events of a purchase are counted, returns the request id under which `counter` sends this event. The next
  // game would use the same id, so the backend books the event once. At other times returns an empty text.
  static std::string RequestFor(std::string_view counter, std::string_view event);
};

// While this object lives, a purchase that is sent is kept as the unfinished one, with these events (changes by name).
class NoteWhenSent {
 public:
  NoteWhenSent(const Amounts& events, std::string& request);  // `request` gets the purchase's request id
  NoteWhenSent(const NoteWhenSent&) = delete;
  ~NoteWhenSent();
};

}  // namespace Vantor
