#pragma once
#include <nlohmann/json_fwd.hpp>
#include <string_view>

#include "engine/data/event.h"
#include "engine/routines/task.h"
#include "engine/text/date_time.h"

namespace services {

using Json = nlohmann::ordered_json;

// Carries requests to the backend. Only the parts of the backend use it; the game calls those parts.
class Connection : public engine::Object {
 public:
  // Answers come on a later frame, in the order of the requests; only a change of purse or bag that is tried again may
  // come later. Throws BackendError when the backend refuses, and Unreachable when no answer comes; the backend may
  // have booked the request even then. `token` proves who asks.
  virtual engine::Task<Json> Ask(std::string procedure, Json arguments, std::string token) = 0;

  virtual bool Online() const = 0;
  virtual bool IsShared() const { return false; }  // several devices use this backend, and may play the same account
  // Checks at once whether the backend is back, because the player waits for the answer.
  virtual engine::Task<> CheckConnection();
  engine::Task<> PauseBeforeRetry(double seconds) const;  // ends early when the device is online again
  engine::Event<bool> OnlineChanged;
  engine::Event<engine::DateTime> TimeTold;  // the backend's clock; it comes with each answer and never goes back
};

inline constexpr const char* StatsCounted = "updateStats";  // the procedure that counts statistics

// Whether the request may change the player's purse or bag. Questions and statistics don't.
bool MayChangeBag(std::string_view procedure, const Json& arguments);

// Connects to the backend at a web address, or without an address to the one inside the game.
engine::Owned<Connection> ConnectToBackend(const std::string& address = {});

}  // namespace services
