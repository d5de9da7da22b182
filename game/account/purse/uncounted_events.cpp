#include "game/account/purse/uncounted_events.h"

#include <chrono>
#include <filesystem>

#include "engine/data/json_parser.h"
#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/text/format.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "services/backend/backend_error.h"
#include "services/backend/connection.h"
#include "services/backend/nakama_system.h"
#include "services/backend/outbox.h"

namespace Vantor {

using services::Json;

// One file for each purchase: several games may use the same folder at once.
static std::filesystem::path Folder() { return DataFolder() / "unfinished_purchases"; }
static std::filesystem::path NoteOf(const std::string& request) { return Folder() / (request + ".json"); }

static std::string counted;  // request id of the purchase that RequestFor is asked about; empty at other times
namespace {
struct Counting {
  explicit Counting(const std::string& request) { counted = request; }
  ~Counting() { counted.clear(); }
  Counting(const Counting&) = delete;
};
}  // namespace

std::string UncountedEvents::RequestFor(std::string_view event) {
  return counted.empty() ? "" : Format("{0} {1}", counted, event);
}

void UncountedEvents::Keep(const std::string& request, const Events& events) {
  Json requests = Prepare(request, events);
  if (requests.empty()) return;
  const Json note = {{"user", Services().Resolve<NakamaSystem>().UserId()}, {"requests", std::move(requests)}};
  try {
    WriteFileOften(NoteOf(request), note.dump());
  } catch (const FileError& error) {  // the purchase can be made all the same
    LogWarning(error.what());
  }
}
Json UncountedEvents::Prepare(const std::string& request, const Events& events) {
  const Counting counting(request);
  Json requests = Json::array();
  for (const auto& [event, change] : events) Preparing(event, change, requests);
  return requests;
}
void UncountedEvents::Forget(const std::string& request) {
  std::error_code ignored;  // if the note stays, the next game sends the same requests, which the backend books once
  std::filesystem::remove(NoteOf(request), ignored);
}

static std::vector<std::string> NotedRequests() {
  std::vector<std::string> requests;
  std::error_code none;
  for (std::filesystem::directory_iterator file(Folder(), none), end; file != end; file.increment(none))
    if (file->path().extension() == ".json") requests.push_back(file->path().stem());
  return requests;
}

void UncountedEvents::ForgetAllOf(const std::string& user) {
  for (const std::string& request : NotedRequests()) {
    try {
      if (ReadFile(NoteOf(request)).value_or("").find(user) != std::string::npos) Forget(request);
    } catch (const FileError& error) {
      LogError(error.what());
    }
  }
}

void UncountedEvents::Count(const std::string& request) {
  {
    const Counting counting(request);
    GameEventSystem::Inst().EndFrame();
  }
  GameEventSystem::Inst().DeliverAll();  // these events may have finished quests, which is counted, too
  Forget(request);
}

static bool IsNew(const std::filesystem::path& note) {
  std::error_code unknown;
  const auto written = std::filesystem::last_write_time(note, unknown);
  return !unknown && std::filesystem::file_time_type::clock::now() - written < std::chrono::minutes(2);
}

static Task<> HandInNote(NakamaSystem& server, std::string request) {
  Json note;
  const bool isRead = ReadOrSetAside(NoteOf(request), [&](const std::string& text) {
    note = ParseMessage(text);
    note.at("user").get_ref<const std::string&>();
    note.at("requests").get_ref<const Json::array_t&>();
  });
  if (!isRead || note["user"] != server.UserId()) co_return;  // stays until that account plays again
  const Json answer = co_await server.Ask("isBooked", {{"id", request}});
  if (answer.value("booked", false)) {
    Log("The last game ended in the middle of a purchase or a claim, which is counted now.");
    server.Outbox().SendPrepared(note["requests"]);
  } else if (IsNew(NoteOf(request))) {
    co_return;  // another game on this folder may be asking for the purchase right now
  }
  UncountedEvents::Forget(request);
}

static Task<> HandInAll(NakamaSystem& server) {
  for (const std::string& request : NotedRequests()) {
    try {
      co_await HandInNote(server, request);
    } catch (const Cancelled&) {
      throw;
    } catch (const services::Unreachable&) {
      co_return;  // the notes stay for the next start
    } catch (const std::exception& error) {  // this note stays, too
      LogWarning(error.what());
    }
  }
}
Task<> UncountedEvents::HandIn() { return HandInAll(Services().Resolve<NakamaSystem>()); }

}  // namespace Vantor
