/*
 * Keeps a copy of the player's statistics and sends changes to them through the outbox. The copy
 * changes only when an answer arrives: from Refresh, which asks directly, or from the outbox,
 * whose answers to StatsCounted are observed from construction on. Both paths end in TakeOver,
 * which replaces both lists and then raises Changed. Update and Prepare build their arguments the
 * same way and leave the copy alone.
 */
#include "services/backend/stats_system.h"

#include <nlohmann/json.hpp>

#include "services/backend/answers.h"
#include "services/backend/connection.h"
#include "services/backend/nakama_system.h"
#include "services/backend/outbox.h"

namespace services {

StatsSystem::StatsSystem(NakamaSystem& server) : server_(&server) {
  // Observing the outbox, not the call of Update, also catches answers to updates that an earlier
  // game left behind.
  server.Outbox().Answered.Add(this, [this](const std::string& procedure, const std::string&, const Json& answer) {
    if (procedure == StatsCounted) TakeOver(answer);
  });
}
const std::string& StatsSystem::Name() const {
  static const std::string name = "Stats system";
  return name;
}

// The answer holds the complete lists, so they replace the old ones. Changed comes last, so that
// its observers see both lists new.
void StatsSystem::TakeOver(const Json& answer) {
  public_ = AmountsFrom(answer.at("public"));
  private_ = AmountsFrom(answer.at("private"));
  Changed();
}

// If the first Refresh throws, the system stays uninitialized.
engine::Task<> StatsSystem::Initialize() {
  co_await Refresh();
  initialized_ = true;
}
engine::Task<> StatsSystem::Refresh() { TakeOver(co_await server_->Ask("stats", Json::object())); }

static Json ArgumentsOf(const std::vector<StatUpdate>& publicStats, const std::vector<StatUpdate>& privateStats,
                        const std::string& request) {
  // Indexed by the value of StatOperator, so the order must match the enum: Delta is 1 and gives
  // "delta".
  static constexpr const char* operators[] = {"set", "delta", "max"};
  Json updates = Json::array();
  // Walks over pointers so that the address tells which list an update comes from; public updates
  // come first.
  for (const auto* const stats : {&publicStats, &privateStats}) {
    for (const StatUpdate& update : *stats)
      updates.push_back({{"public", stats == &publicStats},
                         {"name", update.Name},
                         {"value", update.Value},
                         {"operator", operators[static_cast<int>(update.Operator)]}});
  }
  return {{"request", request}, {"updates", std::move(updates)}};
}

engine::Task<> StatsSystem::Update(std::vector<StatUpdate> publicStats, std::vector<StatUpdate> privateStats,
                                   std::string request) {
  return server_->Outbox().Send(StatsCounted, ArgumentsOf(publicStats, privateStats, request));
}
Json StatsSystem::Prepare(const std::vector<StatUpdate>& publicStats, const std::string& request) const {
  return server_->Outbox().Prepare(StatsCounted, ArgumentsOf(publicStats, {}, request));
}

}  // namespace services
