#pragma once
#include <nlohmann/json_fwd.hpp>

#include "engine/data/event.h"
#include "engine/routines/task.h"
#include "engine/text/date_time.h"

namespace services {

using Json = nlohmann::ordered_json;

// The way to the backend. Only the parts of the backend use it: the game asks them.
class Connection : public engine::Object {
 public:
  // The answer comes on a later frame, answers come in the order of the requests. BackendError when the backend
  // refuses, Unreachable when there is no answer: then it may have been done all the same. `token`: who asks.
  virtual engine::Task<Json> Ask(std::string procedure, Json arguments, std::string token) = 0;

  virtual bool Online() const = 0;
  virtual bool IsShared() const { return false; }  // by several devices, and so by several players
  virtual engine::Task<> LookAgain();  // at once whether the backend is back: the player waits for it
  engine::Task<> PauseBeforeRetry(double seconds) const;  // sooner over when the device is online again
  engine::Event<bool> OnlineChanged;
  engine::Event<engine::DateTime> TimeTold;  // the backend's own: it comes with each answer, and never goes back
};

// The backend at a web address; without one that on this device.
engine::Owned<Connection> ConnectToBackend(const std::string& address = {});

}  // namespace services
