#include "game/account/purse/uncounted_events.h"

#include <functional>

#include "engine/data/json_parser.h"
#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/text/format.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "services/backend/answers.h"
#include "services/backend/backend_error.h"
#include "services/backend/nakama_system.h"
#include "services/backend/outbox.h"

namespace Vantor {

using services::Json;

static std::filesystem::path File() { return DataFolder() / "unfinished_purchase.json"; }
static NakamaSystem& Server() { return Services().Resolve<NakamaSystem>(); }

static Json ReadNotes() {  // {"user", "requests"} by request id
  Json notes = Json::object();
  ReadOrSetAside(File(), [&notes](const std::string& text) { notes = ParseMessage(text).get_ref<Json::object_t&>(); });
  return notes;
}

// A purchase must not fail because its note cannot be written.
static void ChangeNotes(const std::function<void(Json& notes)>& change) try {
  const Json before = ReadNotes();
  Json notes = before;
  change(notes);
  if (notes != before) WriteFileOften(File(), notes.dump());
} catch (const std::exception& error) {
  LogWarning(error.what());
}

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
  if (events.empty()) return;
  Json requests = Prepare(request, events);
  if (requests.empty()) return;
  ChangeNotes([&](Json& notes) { notes[request] = {{"user", Server().UserId()}, {"requests", std::move(requests)}}; });
}
Json UncountedEvents::Prepare(const std::string& request, const Events& events) {
  const Counting counting(request);
  Json requests = Json::array();
  for (const auto& [event, change] : events) Preparing(event, change, requests);
  return requests;
}
void UncountedEvents::Forget(const std::string& request) {
  ChangeNotes([&](Json& notes) { notes.erase(request); });
}

void UncountedEvents::Count(const std::string& request) {
  {
    const Counting counting(request);
    GameEventSystem::Inst().EndFrame();
  }
  GameEventSystem::Inst().DeliverAll();  // these events may have finished quests, which is counted, too
  Forget(request);
}

static Task<> CountIfBooked(std::string request, Json note) {
  if (note.at("user") != Server().UserId()) co_return;  // stays until that account plays again
  const Json answer = co_await Server().Ask("isBooked", {{"id", request}});
  if (answer.value("booked", false)) {
    Log("The last game ended in the middle of a purchase or a claim, which is counted now.");
    Server().Outbox().TakeOver(note.at("requests"));
  }
  UncountedEvents::Forget(request);
}

Task<> UncountedEvents::HandIn() {
  const Json notes = ReadNotes();
  for (const auto& [request, note] : notes.items()) {
    try {
      co_await CountIfBooked(request, note);
    } catch (const Cancelled&) {
      throw;
    } catch (const services::Unreachable&) {
      co_return;  // the notes stay for the next start
    } catch (const services::BackendError& refused) {
      LogWarning(refused.what());  // this note stays, too
    } catch (...) {  // a note that cannot be read must not keep the game from starting
      LogException(std::current_exception(), "An unfinished purchase is not counted");
      Forget(request);
    }
  }
}

}  // namespace Vantor
