#pragma once
#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <optional>

#include "services/backend/backend_system.h"
#include "services/backend/entries.h"
#include "services/backend/session.h"

namespace services {

class Connection;
class CustomDiskStorage;
class NakamaSystem;
using Texts = Entries<std::string>;

// An event of limited time, such as a season.
struct LiveEvent {
  std::string Name, Value;  // the value is JSON
  std::int64_t Begins = 0, Ends = 0;  // Unix seconds
};

// Live operations: flags, events and experiments, which change without a new version of the game.
class SatoriSystem final : public BackendSystem {
 public:
  // `anew`: the service has refused the stored session.
  using Authorizer = std::function<engine::Task<Session>(SatoriSystem& system, bool anew)>;

  SatoriSystem(NakamaSystem& server, CustomDiskStorage& storage, Authorizer authorizer);
  ~SatoriSystem() override;
  const std::string& Name() const override;
  static SatoriSystem* Current();  // null without a backend

  const services::Session* Session() const { return session_ ? &*session_ : nullptr; }  // null before the sign-in
  // Flags from the last fetch, which may have happened in an earlier game.
  const Texts& Flags() const { return flags_; }

  engine::Task<> Initialize() override;
  engine::Task<> Refresh() override { return FetchFlags(asked_); }  // fetches the same flags again
  engine::Task<services::Session> Authenticate(std::string identityId, Texts defaults, Texts custom);
  engine::Task<> FetchFlags(std::vector<std::string> names);  // if it fails, the flags stay as they were
  // Asks the service; returns nothing if the flag does not exist.
  engine::Task<std::optional<std::string>> GetFlag(std::string name);
  engine::Task<std::vector<LiveEvent>> GetLiveEvents();  // returns the current events
  // The player's variant of an experiment. None if the player takes part in none of that name.
  engine::Task<std::optional<std::string>> GetExperiment(std::string name);
  engine::Task<> UpdateProperties(Texts defaults, Texts custom);

 private:
  engine::Task<nlohmann::ordered_json> Ask(std::string procedure, nlohmann::ordered_json arguments);
  engine::Task<Texts> Fetch(std::vector<std::string> names);

  NakamaSystem& server_;
  CustomDiskStorage& storage_;
  Authorizer authorizer_;
  std::optional<services::Session> session_;
  std::vector<std::string> asked_;
  Texts flags_;
};

}  // namespace services
