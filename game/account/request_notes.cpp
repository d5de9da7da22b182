#include "game/account/request_notes.h"

#include "engine/data/json_parser.h"
#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "framework/objects/service_locator.h"
#include "services/backend/answers.h"
#include "services/backend/backend_error.h"
#include "services/backend/nakama_system.h"

namespace Vantor {

using services::Json;

static NakamaSystem& Server() { return Services().Resolve<NakamaSystem>(); }

Json RequestNotes::Read() const {  // by request id, each with the "user" who sent it
  Json notes = Json::object();
  ReadOrSetAside(DataFolder() / file_,
                 [&notes](const std::string& text) { notes = ParseMessage(text).get_ref<Json::object_t&>(); });
  return notes;
}

// A request must not fail because its note cannot be written.
void RequestNotes::Change(const std::function<void(Json& notes)>& change) const try {
  const Json before = Read();
  Json notes = before;
  change(notes);
  if (notes != before) WriteFileOften(DataFolder() / file_, notes.dump());
} catch (const std::exception& error) {
  LogWarning(error.what());
}

void RequestNotes::Keep(const std::string& request, Json note) const {
  note["user"] = Server().UserId();
  Change([&](Json& notes) { notes[request] = std::move(note); });
}
void RequestNotes::Forget(const std::string& request) const {
  Change([&](Json& notes) { notes.erase(request); });
}

Task<> RequestNotes::SettleAll(Object&, RequestNotes all, Settle settle) {
  Json notes;
  try {
    notes = all.Read();
  } catch (const engine::FileError& error) {  // the notes stay for the next start
    LogWarning(error.what());
    co_return;
  }
  for (const auto& [request, note] : notes.items()) {
    try {
      if (note.at("user") != Server().UserId()) continue;  // stays until that account plays again
      const Json answer = co_await Server().Ask("isBooked", {{"id", request}});
      settle(request, note, answer.value("booked", false));
    } catch (const Cancelled&) {
      throw;
    } catch (const services::Unreachable&) {
      co_return;  // the notes stay for the next start
    } catch (const services::BackendError& refused) {
      LogWarning(refused.what());  // this note stays, too
    } catch (...) {  // a note that cannot be read must not keep the game from starting
      LogException(std::current_exception(), "The note about an earlier request is of no use");
      all.Forget(request);
    }
  }
}

}  // namespace Vantor
