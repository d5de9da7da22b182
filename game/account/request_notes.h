#pragma once
#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <string>
#include <string_view>
#include <utility>

#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor {

// Notes about requests whose answer may not come before the game ends. They lie in a file, and the next game asks the
// backend whether each request was booked.
class RequestNotes {
 public:
  explicit constexpr RequestNotes(std::string_view file) : file_(file) {}  // its name in the data folder

  void Keep(const std::string& request, nlohmann::ordered_json note) const;  // call it before the request is sent
  void Forget(const std::string& request) const;

  using Settle = std::function<void(const std::string& request, const nlohmann::ordered_json& note, bool isBooked)>;
  // For the start of the game, after the sign-in: calls `settle` for each note of this player. It has to forget the
  // note, unless it sends the request again. Ends with `owner`.
  Task<> SettleAll(Object& owner, Settle settle) const { return SettleAll(owner, *this, std::move(settle)); }

 private:
  static Task<> SettleAll(Object& owner, RequestNotes all, Settle settle);
  nlohmann::ordered_json Read() const;
  void Change(const std::function<void(nlohmann::ordered_json& notes)>& change) const;

  std::string_view file_;
};

}  // namespace Vantor
