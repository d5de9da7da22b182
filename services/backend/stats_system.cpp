#include "services/backend/stats_system.h"

#include <nlohmann/json.hpp>

#include "engine/text/guid.h"
#include "services/backend/answers.h"
#include "services/backend/nakama_system.h"
#include "services/backend/outbox.h"

namespace services {

StatsSystem::StatsSystem(NakamaSystem& server) : server_(&server) {
  server.Outbox().Answered.Add(this, [this](const std::string& procedure, const std::string&, const Json& answer) {
    if (procedure == "updateStats") TakeOver(answer);
  });
}
const std::string& StatsSystem::Name() const {
  static const std::string name = "Stats system";
  return name;
}

void StatsSystem::TakeOver(const Json& answer) {
  public_ = AmountsFrom(answer.at("public"));
  private_ = AmountsFrom(answer.at("private"));
  Changed();
}

engine::Task<> StatsSystem::Initialize() {
  co_await Refresh();
  initialized_ = true;
}
engine::Task<> StatsSystem::Refresh() { TakeOver(co_await server_->Ask("stats", Json::object())); }

static void Write(Json& to, const std::vector<StatUpdate>& updates, bool isPublic) {
  static constexpr const char* operators[] = {"set", "delta", "max"};
  for (const StatUpdate& update : updates)
    to.push_back({{"public", isPublic},
                  {"name", update.Name},
                  {"value", update.Value},
                  {"operator", operators[static_cast<int>(update.Operator)]}});
}

engine::Task<> StatsSystem::Update(std::vector<StatUpdate> publicStats, std::vector<StatUpdate> privateStats) {
  Json updates = Json::array();
  Write(updates, publicStats, true);
  Write(updates, privateStats, false);
  Json request = {{"request", engine::Guid::Random().ToString()}, {"updates", std::move(updates)}};
  return server_->Outbox().Send("updateStats", std::move(request));
}

}  // namespace services
