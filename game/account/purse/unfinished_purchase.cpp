/*
 * Remembers on disk which events a purchase will report, so that a later start can still count
 * them. NoteWhenSent writes the note just before sending, Count delivers the reported events and
 * removes the note, and HandIn picks up a note left behind. While Count runs, the static variable
 * counted lends the purchase's id to RequestFor.
 */
#include "game/account/purse/unfinished_purchase.h"

#include "engine/data/json_parser.h"
#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/text/format.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "services/backend/answers.h"
#include "services/backend/nakama_system.h"

namespace Vantor {

using services::Json;

static std::filesystem::path File() { return DataFolder() / "unfinished_purchase.json"; }
static NakamaSystem& Server() { return Services().Resolve<NakamaSystem>(); }

// A purchase must not fail because its note cannot be written.
static void Keep(const std::string& request, const Amounts& events) try {
  const Json note{{"user", Server().UserId()}, {"request", request}, {"events", services::ToJson(events)}};
  WriteFileOften(File(), note.dump());
} catch (const FileError& error) {
  LogWarning(error.what());
}

static void Forget() {
  // The overload with an error code does not throw, so forgetting is harmless when no note exists.
  std::error_code missing;
  std::filesystem::remove(File(), missing);
}

NoteWhenSent::NoteWhenSent(const Amounts& events, std::string& request) {
  // The events are copied, but request is held by reference and must outlive this object.
  // BeforeSending is a single slot, so a second NoteWhenSent would replace the first one's
  // callback.
  Server().BeforeSending = [events, &request](const std::string& sent) {
    request = sent;
    if (!events.empty()) Keep(sent, events);
  };
}
NoteWhenSent::~NoteWhenSent() { Server().BeforeSending = nullptr; }

static std::string counted;  // request id of the purchase whose events are being counted; empty at other times

// For request "a1", counter "stats" and event "win" this gives "a1 stats win": the same input
// leads to the same id.
std::string UnfinishedPurchase::RequestFor(std::string_view counter, std::string_view event) {
  return counted.empty() ? "" : Format("{0} {1} {2}", counted, counter, event);
}

void UnfinishedPurchase::Count(const std::string& request) {
  // Set only around EndFrame, so that events outside this purchase do not get its id.
  counted = request;
  GameEventSystem::Inst().EndFrame();
  counted.clear();
  Forget();
}

static Task<> CountIfBooked(Json note) {
  if (note.at("user") != Server().UserId()) co_return;
  const Json answer = co_await Server().Ask("isBooked", {{"id", note.at("request")}});
  if (!answer.value("booked", false)) co_return;
  Log("The last game ended in the middle of a purchase, which is counted now.");
  // These reports must precede Count, which delivers them under the noted request id.
  for (const auto& [event, change] : services::AmountsFrom(note.at("events")))
    GameEventSystem::Report(GameEventSystem::GetEventId(event), static_cast<float>(change), 0);
  UnfinishedPurchase::Count(note.at("request"));
}

Task<> UnfinishedPurchase::HandIn() {
  try {
    Json note;
    ReadOrSetAside(File(), [&note](const std::string& text) { note = ParseMessage(text); });
    // Still null if nothing was read, so there is nothing to count.
    if (note.is_null()) co_return;
    co_await CountIfBooked(std::move(note));
  } catch (const Cancelled&) {
    throw;
  } catch (...) {  // a missing count must not keep the game from starting
    LogException(std::current_exception(), "An unfinished purchase is not counted");
  }
  Forget();
}

}  // namespace Vantor
