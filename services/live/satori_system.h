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

// Something that goes on for a while, as the live operations describe it.
struct LiveEvent {
  std::string Name, Value;  // the value is JSON
  std::int64_t Begins = 0, Ends = 0;  // Unix seconds
};

// Live operations: flags, and what they may depend on for one player.
class SatoriSystem final : public BackendSystem {
 public:
  // `anew`: a kept session is not known any more.
  using Authorizer = std::function<engine::Task<Session>(SatoriSystem& system, bool anew)>;

  SatoriSystem(NakamaSystem& server, CustomDiskStorage& storage, Authorizer authorizer);
  ~SatoriSystem() override;
  const std::string& Name() const override;
  static SatoriSystem* Current();  // null without a backend

  const services::Session* Session() const { return session_ ? &*session_ : nullptr; }  // null before the sign-in
  const Texts& Flags() const { return flags_; }  // those fetched last, maybe by an earlier start of the game

  engine::Task<> Initialize() override;
  engine::Task<> Refresh() override { return FetchFlags(asked_); }  // the same flags again
  engine::Task<services::Session> Authenticate(std::string identityId, Texts defaults, Texts custom);
  engine::Task<> FetchFlags(std::vector<std::string> names);  // when it fails, the former ones stay
  engine::Task<std::optional<std::string>> GetFlag(std::string name);  // from the service; none when it has no such
  engine::Task<std::vector<LiveEvent>> GetLiveEvents();  // those of now
  // Which variant this player gets of something that is tried out; none when it is not.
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
