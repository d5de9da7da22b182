#include "services/remote/remote_service.h"

#include <nlohmann/json.hpp>

#include "engine/data/json_parser.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/text/guid.h"
#include "engine/web/web.h"
#include "services/backend/backend_error.h"

namespace services {

static constexpr double LongestPauseOffline = 5;  // seconds between two checks whether the service is back
static constexpr double LatestTime = 253'402'300'799;  // Unix seconds; the end of the year 9999
static constexpr std::size_t LongestAnswer = 16 << 20;  // bytes; enough for the items of a player of many years

RemoteService::RemoteService(std::string address) : address_(std::move(address)) {
  while (address_.ends_with('/')) address_.pop_back();
}

const std::string& RemoteService::Name() const {
  static const std::string name = "Remote service";
  return name;
}

// Requests go one after the other. Tries again at once after a short break of the connection, which need not disturb
// the player. After a long wait, only a change of purse or bag is worth another try. Requests that have waited
// meanwhile go first, and so do those of the next three seconds: a start asks one question after the other. The service
// books all tries as one, by their id.
engine::Task<Json> RemoteService::Ask(std::string procedure, Json arguments, std::string token) {
  struct Turn {
    std::set<std::int64_t>& All;
    std::int64_t Number;
    ~Turn() { All.erase(Number); }
  };
  Turn turn{open_, ++last_};
  open_.insert(turn.Number);
  const auto isNext = [&] { return *open_.begin() == turn.Number; };
  const std::uint64_t askedIn = engine::Time::Frame();
  co_await engine::Until([&] { return isNext() && engine::Time::Frame() != askedIn; });
  if (!online_) throw Unreachable("The service is out of reach");

  constexpr int MostTries = 3;
  constexpr double ShortBreak = 5, OthersFirst = 3;  // seconds
  const bool mayChangeBag = MayChangeBag(procedure, arguments);
  const std::string id = engine::Guid::Random().ToString();
  const std::string body = Json{{"procedure", procedure}, {"arguments", std::move(arguments)}, {"id", id}}.dump();
  std::exception_ptr lost;
  for (int tries = 1;; ++tries) {
    const double since = engine::Time::Real();
    try {
      co_return co_await Send(procedure, body, token);
    } catch (const Unreachable& error) {
      engine::Log("No answer to " + procedure + ": " + error.what());
      lost = std::current_exception();
    } catch (const BackendError& fault) {  // does not tell whether an earlier try was booked
      if (tries == 1 || fault.Status < 500) throw;
    }
    if (tries == 1 && engine::Time::Real() - since < ShortBreak) continue;
    if (!co_await IsThere()) GoOffline();  // a service that only fails this request is not away for the others
    if (online_ && mayChangeBag && tries < MostTries) {
      open_.erase(turn.Number);
      co_await engine::RealSeconds(OthersFirst);
      turn.Number = ++last_;
      open_.insert(turn.Number);
      co_await engine::Until(isNext);
      if (online_) continue;
    }
    std::rethrow_exception(lost);
  }
}

engine::Task<Json> RemoteService::Send(std::string procedure, std::string body, std::string token) {
  engine::WebRequest request{.Address = address_ + "/ask",
                             .Body = std::move(body),
                             .Headers = {"Content-Type: application/json"},
                             .MostBytes = LongestAnswer};
  if (!token.empty()) request.Headers.push_back("Authorization: Bearer " + token);
  const engine::WebAnswer answer = co_await engine::AskWeb(std::move(request));
  if (answer.Status == 0) throw Unreachable(answer.Trouble);
  Json said;
  try {
    said = engine::ParseMessage(answer.Body);
    ReadTime(said);
  } catch (const std::exception&) {  // a proxy or another server has answered
    throw Unreachable("No service is there: " + std::to_string(answer.Status));
  }
  if (answer.Status == 200 && said.contains("answer")) co_return std::move(said["answer"]);
  const std::string refusal = said.value("error", "");
  if (answer.Status == 503) throw Unreachable(refusal);
  throw BackendError(answer.Status, refusal);
}

void RemoteService::ReadTime(const Json& answer) {
  const double time = answer.at("time").get<double>();
  if (time < 0 || time > LatestTime) throw engine::FormatError("This is no time");
  TimeTold(engine::DateTime::FromUnixSeconds(time));
}

engine::Task<> RemoteService::GoOffline() {
  if (!std::exchange(online_, false)) co_return;
  OnlineChanged(false);
  for (double pause = 1; !online_; pause = std::min(2 * pause, LongestPauseOffline)) {
    co_await PauseBeforeRetry(pause);
    co_await CheckConnection();
  }
}

engine::Task<bool> RemoteService::IsThere() {
  const engine::WebAnswer answer = co_await engine::AskWeb({.Address = address_ + "/time", .Seconds = 5});
  try {
    ReadTime(engine::ParseMessage(answer.Body));
    co_return true;
  } catch (const std::exception&) {
    co_return false;
  }
}

engine::Task<> RemoteService::CheckConnection() {
  if (online_ || !co_await IsThere() || std::exchange(online_, true)) co_return;
  OnlineChanged(true);
  co_await engine::NextFrame();  // requests that waited for the service go first, so that the caller sees what they did
}

}  // namespace services
