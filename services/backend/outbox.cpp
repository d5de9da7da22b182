#include "services/backend/outbox.h"

#include <algorithm>
#include <nlohmann/json.hpp>
#include <optional>
#include <utility>

#include "engine/data/json_parser.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/storage/files.h"
#include "engine/storage/late_file.h"
#include "engine/storage/paths.h"
#include "engine/text/guid.h"
#include "services/backend/backend_error.h"
#include "services/backend/connection.h"
#include "services/backend/nakama_system.h"
#include "services/backend/sending_order.h"

namespace services {

static constexpr double FirstPause = 1, LongestPause = 15;  // seconds between two tries of a request
static std::filesystem::path File() { return engine::DataFolder() / "outbox.json"; }
static std::filesystem::path NewerFile() { return engine::DataFolder() / "outbox.newer.json"; }

// Reads both files, since a power cut may have damaged either. The backend ignores requests that it has booked already.
Outbox::Outbox(NakamaSystem& server)
    : server_(&server),
      reserve_(engine::DataFolder() / "outbox.reserve"),
      disk_(std::make_unique<engine::LateFile>(File())),
      order_(SendingOrder::For(server.Client().Connection(), waiting_)) {
  for (const std::filesystem::path& file : {File(), NewerFile()}) {
    engine::ReadOrSetAside(file, [&](const std::string& text) {
      const std::string problem = WaitingRequest::Each(engine::ParseMessage(text), [this](WaitingRequest waiting) {
        if (Find(waiting.Id) == waiting_.end()) waiting_.push_back(std::move(waiting));
      });
      if (!problem.empty()) engine::CopyAside(file, problem);
    });
  }
}
Outbox::~Outbox() = default;
const std::string& Outbox::Name() const {
  static const std::string name = "Outbox";
  return name;
}

void Outbox::DropRequestsOf(const std::string& user) {
  for (const WaitingRequest& waiting : std::vector(waiting_))
    if (waiting.User == user) Remove(waiting.Id);
}

// Requests of another game in the same data folder stay in the file until that game, or a later one, has sent them.
Json Outbox::RequestsOfOtherGames() {
  Json others = Json::array();
  try {
    const std::optional<std::string> text = engine::ReadFile(NewerFile());
    WaitingRequest::Each(text ? engine::ParseMessage(*text) : others, [&](const WaitingRequest& waiting) {
      if (!Knows(waiting.Id)) others.push_back(waiting.Stored());
    });
  } catch (const std::exception&) {  // the file is damaged: this game's requests replace it
  }
  return others;
}

void Outbox::Save() {
  Json json = RequestsOfOtherGames();
  for (const WaitingRequest& waiting : waiting_) json.push_back(waiting.Stored());
  // The newer file is written at once without a flush: it survives the end of the game, but not always a power cut. The
  // other file gets the same, flushed, without making a frame wait for the disk.
  std::string text = json.dump();
  try {
    reserve_.WriteFileOften(NewerFile(), text);
    disk_->Write(std::move(text));
    isSaved_ = true;
    if (waiting_.empty()) reserve_.Keep();  // the disk may have been full, and may fill up again
  } catch (const std::exception& error) {
    isSaved_ = false;
    engine::LogError(std::string("What the backend has not answered yet cannot be kept. ") + error.what());
  }
}

std::vector<WaitingRequest>::iterator Outbox::Find(const std::string& request) {
  return std::ranges::find(waiting_, request, &WaitingRequest::Id);
}
std::vector<WaitingRequest>::const_iterator Outbox::Find(const std::string& request) const {
  return std::ranges::find(waiting_, request, &WaitingRequest::Id);
}
void Outbox::Remove(const std::string& request) {
  // The request may have been dropped already.
  std::erase_if(waiting_, [&](const WaitingRequest& waiting) { return waiting.Id == request; });
  answered_.insert(request);
  Save();
}

bool Outbox::IsEmpty() const {
  return std::ranges::find(waiting_, server_->UserId(), &WaitingRequest::User) == waiting_.end();
}

engine::Task<> Outbox::WaitHalfAMinute(double since, std::function<bool()> isOver) const {
  co_await engine::Until([this, isOver, since] {
    return isOver() || engine::Time::Real() >= since + 30 || !server_->Client().Connection().Online();
  });
}
bool Outbox::IsBooked() const {
  return std::ranges::none_of(waiting_, [this](const WaitingRequest& waiting) {
    return waiting.User == server_->UserId() && waiting.ChangesBag();
  });
}
engine::Task<> Outbox::WaitUntilBooked() const {
  return WaitHalfAMinute(engine::Time::Real(), [this] { return IsBooked(); });
}
engine::Task<> Outbox::WaitForLastGame() const {
  return WaitHalfAMinute(signedInAt_, [this] { return IsBooked(); });
}
engine::Task<> Outbox::WaitForTurn(Json arguments) const {
  co_await WaitHalfAMinute(engine::Time::Real(),
                           [this, arguments] { return order_->MayGo(server_->UserId(), arguments); });
  const bool isOvertaking = std::ranges::any_of(waiting_, [&](const WaitingRequest& waiting) {
    return waiting.User == server_->UserId() && waiting.ChangesBag() &&
           UpdatesAny(arguments, UpdatedPropertiesOf(waiting.Arguments));
  });
  if (isOvertaking) throw Unreachable("An older update of the same property is not booked yet");
}

Amounts Outbox::Currencies() const {
  Amounts sums;
  for (const WaitingRequest& waiting : waiting_) {
    if (waiting.User != server_->UserId() || !waiting.Arguments.contains("currencies")) continue;
    for (const auto& [code, amount] : waiting.Arguments["currencies"].items())
      Increase(sums, code, amount.get<std::int64_t>());
  }
  return sums;
}

void Outbox::EachWaiting(std::string_view procedure, const std::function<void(const Json&)>& call) const {
  for (const WaitingRequest& waiting : waiting_) {
    if (waiting.User != server_->UserId() || waiting.Procedure != procedure) continue;
    try {
      call(waiting.Arguments);
    } catch (const std::exception& error) {  // the request is damaged
      engine::LogError("The waiting request " + waiting.Id + " cannot be read: " + error.what());
    }
  }
}

void Outbox::SendWaitingRequests() {
  signedInAt_ = engine::Time::Real();
  for (const WaitingRequest& waiting : std::vector(waiting_))
    if (waiting.User == server_->UserId()) SendAlone(waiting.Id);
}

// No caller awaits the answer, so a refusal is logged, unless newer data have replaced what the request is based on.
engine::Task<> Outbox::SendAlone(std::string request) {
  try {
    co_await SendUntilAnswered(request);
  } catch (const BackendError& refused) {
    if (refused.Status != BackendError::Outdated) throw;
  }
}

static std::string IdIn(Json& arguments) {  // gives them one if they have none
  Json& id = arguments.at("request");
  if (id == "") id = engine::Guid::Random().ToString();
  return id;
}

engine::Task<> Outbox::Send(std::string procedure, Json arguments) {
  const std::string request = IdIn(arguments);
  if (Knows(request)) return WaitForAnswer(request);
  waiting_.push_back({server_->UserId(), std::move(procedure), request, std::move(arguments)});
  Save();
  engine::Task<> sent = SendUntilAnswered(request);
  WaitingChanged();
  return sent;
}

engine::Task<> Outbox::WaitForAnswer(std::string request) {
  co_await engine::Until([this, request] { return Find(request) == waiting_.end(); });
}

Json Outbox::Prepare(std::string procedure, Json arguments) const {
  IdIn(arguments);
  return WaitingRequest{server_->UserId(), std::move(procedure), {}, std::move(arguments)}.Stored();
}

bool Outbox::Knows(const std::string& request) const {
  return answered_.contains(request) || Find(request) != waiting_.end();
}

void Outbox::SendPrepared(const Json& prepared) {
  std::vector<WaitingRequest> news;
  const std::string problem = WaitingRequest::Each(prepared, [&](WaitingRequest request) {
    if (!Knows(request.Id)) news.push_back(std::move(request));
  });
  if (!problem.empty()) engine::LogError("A prepared request cannot be read: " + problem);
  waiting_.insert(waiting_.end(), news.begin(), news.end());
  Save();
  for (const WaitingRequest& request : news)
    if (request.User == server_->UserId()) SendAlone(request.Id);
  WaitingChanged();
}

// A request that stays as it is was refused for another reason.
bool Outbox::TryToBaseAnew(Json& arguments, const Json& items) const {
  try {
    Json changed = arguments;
    const bool isBasedAnew = BaseAnew(changed, items) && changed != arguments;
    if (isBasedAnew) arguments = std::move(changed);
    return isBasedAnew;
  } catch (const std::exception& error) {  // the request is damaged
    engine::LogError(std::string("A request cannot be based on newer data: ") + error.what());
    return false;
  }
}

engine::Task<> Outbox::SendUntilAnswered(std::string request) {
  WaitingRequest waiting = *Find(request);  // the saved request keeps its old base; the next game bases it anew again
  bool wasBasedAnew = false, hasFailedOnline = false;
  for (double pause = FirstPause;; pause = std::min(2 * pause, LongestPause)) {
    Json answer;
    std::exception_ptr refusal;
    bool isOutdated = false;
    co_await engine::Until([&] {
      const auto place = Find(request);
      return place == waiting_.end() || order_->MayGo(*place);  // it may have been dropped meanwhile
    });
    try {
      answer = co_await server_->Ask(waiting.Procedure, waiting.Arguments);
    } catch (const BackendError& refused) {
      if (order_->IsFinal(refused, waiting) || server_->IsAccountGone()) refusal = std::current_exception();
      isOutdated = refusal && refused.Status == BackendError::Outdated && BaseAnew;
    } catch (const Unreachable&) {
    }
    if (isOutdated) {  // NakamaSystem::LoadAnew would wait for this request
      const engine::Task<Json> items = server_->Ask("items", Json::object());
      co_await engine::Until([&items] { return items.Done(); });
      const bool isBasedAnew = !items.Error() && TryToBaseAnew(waiting.Arguments, items.Result());
      if (items.Error() || isBasedAnew) refusal = nullptr;
      if (isBasedAnew && !std::exchange(wasBasedAnew, true)) continue;  // the first time without a pause
    }
    if (refusal) {
      Remove(request);
      WaitingChanged();
      std::rethrow_exception(refusal);
    }
    if (!answer.is_null()) {
      Remove(request);
      co_return Answered(waiting.Procedure, request, answer);
    }
    // A try only counts as failed while the backend is in reach: until then all requests keep their order. Statistics
    // are never stuck, so they always keep it.
    const bool isOnline = server_->Client().Connection().Online();
    if (const auto place = Find(request); place != waiting_.end())
      place->IsStuck = hasFailedOnline && isOnline && waiting.ChangesBag();
    if (isOnline && !hasFailedOnline) pause = FirstPause;  // the backend has just come back
    hasFailedOnline = isOnline;
    co_await server_->Client().Connection().PauseBeforeRetry(pause);
    if (!isSaved_) Save();
  }
}

}  // namespace services
