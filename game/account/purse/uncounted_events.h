#pragma once
#include <cstdint>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/data/event.h"
#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor {

// What statistics and quests will count for a purchase, a claimed reward or a watched video. It lies on the disk from
// before the purchase is sent until the outbox has it: if the game is killed meanwhile, the next one hands it in,
// provided that the backend has booked the purchase. `request`: the purchase's request id.
struct UncountedEvents {
  using Events = std::vector<std::pair<int, std::int64_t>>;  // ids of game events, and how much each reports

  static void Keep(const std::string& request, const Events& events);  // call it before the purchase is sent
  // The requests that Keep notes, for a reward that is stored in the outbox together with them.
  static nlohmann::ordered_json Prepare(const std::string& request, const Events& events);
  static void Forget(const std::string& request);
  static void ForgetAllOf(const std::string& user);  // for a deleted account
  static void Count(const std::string& request);  // makes statistics and quests count the reported events now
  static Task<> HandIn();  // for the start of the game, after the sign-in

  // While the events of a purchase are counted or prepared, returns the request id that belongs to this event: what is
  // sent under it is booked once. At other times returns an empty text.
  static std::string RequestFor(std::string_view event);

  // Raised by Keep and Prepare for each event. Listeners add the requests that the event will make them send.
  inline static Event<int /*event*/, std::int64_t /*change*/, nlohmann::ordered_json& /*requests*/> Preparing;
};

}  // namespace Vantor
