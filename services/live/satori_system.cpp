/*
 * The client for live operations: flags, events, experiments and the player's properties.
 * Initialize loads the flags of the last start from the disk and gets a session from the
 * authorizer; the calls that go through Ask need that session. Ask uses the server's connection
 * with this session's own token and renews it once if it is refused. FetchFlags replaces the flags
 * in memory and on the disk, while GetFlag leaves both alone.
 */
#include "services/live/satori_system.h"

#include <nlohmann/json.hpp>

#include "engine/log/log.h"
#include "services/backend/answers.h"
#include "services/backend/backend_error.h"
#include "services/backend/connection.h"
#include "services/backend/disk_storage.h"
#include "services/backend/nakama_system.h"

namespace services {

static const std::string StoredFlags = "satori.flags";
// The system constructed last, for callers that have no reference to one.
static SatoriSystem* current = nullptr;
SatoriSystem* SatoriSystem::Current() { return current; }

SatoriSystem::SatoriSystem(NakamaSystem& server, CustomDiskStorage& storage, Authorizer authorizer)
    : server_(server), storage_(storage), authorizer_(std::move(authorizer)) {
  current = this;
}
SatoriSystem::~SatoriSystem() {
  // A newer system may have taken the place already, and must not be removed by the end of an
  // older one.
  if (current == this) current = nullptr;
}
const std::string& SatoriSystem::Name() const {
  static const std::string name = "Live operations system";
  return name;
}

engine::Task<> SatoriSystem::Initialize() {
  // Unreadable flags are logged and do not stop the start. A failed sign-in does: its exception
  // leaves initialized_ as it was.
  try {
    flags_ = EntriesFrom<std::string>(storage_.Read<Json>(StoredFlags));
  } catch (const std::exception& error) {
    engine::LogError(std::string("The flags of the last start cannot be read: ") + error.what());
  }
  session_ = co_await authorizer_(*this, false);
  initialized_ = true;
}

// Tries again once after status 401, with a new session. Other refusals, and a second 401, go to
// the caller.
engine::Task<Json> SatoriSystem::Ask(std::string procedure, Json arguments) {
  if (!session_) throw engine::InvalidOperation("The live-operations client is not initialised.");
  Connection& connection = server_.Client().Connection();
  // Carries the result out of the catch block, where the co_await for a new session would not be
  // allowed.
  bool signedOut = false;
  try {
    // Procedure and arguments are not moved, because the second try needs them again.
    co_return co_await connection.Ask(procedure, arguments, session_->AuthToken);
  } catch (const BackendError& refused) {
    signedOut = refused.Status == 401;
    if (!signedOut) throw;
  }
  session_ = co_await authorizer_(*this, true);
  co_return co_await connection.Ask(procedure, arguments, session_->AuthToken);
}

engine::Task<Session> SatoriSystem::Authenticate(std::string identityId, Texts defaults, Texts custom) {
  Json who = {{"identity", identityId}, {"defaults", ToJson(defaults)}, {"custom", ToJson(custom)}};
  // Goes through the server, not through Ask, which throws while there is no session.
  co_return SessionFrom(co_await server_.Ask("liveSignIn", std::move(who)));
}

engine::Task<Texts> SatoriSystem::Fetch(std::vector<std::string> names) {
  const Json answer = co_await Ask("flags", {{"names", std::move(names)}});
  co_return EntriesFrom<std::string>(Checked("flags", answer));
}

engine::Task<> SatoriSystem::FetchFlags(std::vector<std::string> names) {
  // Copied before the names are moved away; the check below needs to know whether any were asked
  // for.
  asked_ = names;
  Texts found = co_await Fetch(std::move(names));
  // Thrown before anything is replaced, so an empty answer does not wipe the flags in memory and
  // on the disk. If only some flags came, they replace the whole old set.
  if (found.empty() && !asked_.empty()) throw BackendError(500, "None of the flags came.");
  flags_ = std::move(found);
  storage_.Write(StoredFlags, ToJson(flags_));
}

// Asks for this one name, so the first entry found is the answer. The flag is not added to flags_,
// and the next call asks again.
engine::Task<std::optional<std::string>> SatoriSystem::GetFlag(std::string name) {
  const Texts found = co_await Fetch({name});
  co_return found.empty() ? std::nullopt : std::optional(found.front().second);
}

engine::Task<std::vector<LiveEvent>> SatoriSystem::GetLiveEvents() {
  if (!session_) throw engine::InvalidOperation("The live-operations client is not initialised.");
  const Json answer = Checked("liveEvents", co_await Ask("liveEvents", Json::object()));
  std::vector<LiveEvent> events;
  for (const Json& event : answer)
    events.push_back({event.at("name"), event.at("value"), event.at("begins"), event.at("ends")});
  co_return events;
}

engine::Task<std::optional<std::string>> SatoriSystem::GetExperiment(std::string name) {
  // The answer brings the variants of the experiments by name, and the wanted one is picked here.
  // An experiment that is not among them gives none.
  const Texts variants = EntriesFrom<std::string>(Checked("experiments", co_await Ask("experiments", Json::object())));
  const std::string* const variant = Lookup(variants, name);
  co_return variant ? std::optional(*variant) : std::nullopt;
}

engine::Task<> SatoriSystem::UpdateProperties(Texts defaults, Texts custom) {
  // The answer is not used; a refusal still reaches the caller as an exception.
  co_await Ask("liveProperties", {{"defaults", ToJson(defaults)}, {"custom", ToJson(custom)}});
}

}  // namespace services
