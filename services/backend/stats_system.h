#pragma once
#include <nlohmann/json_fwd.hpp>

#include "engine/data/event.h"
#include "services/backend/backend_system.h"
#include "services/backend/entries.h"

namespace services {

class NakamaSystem;

enum class StatOperator { Set, Delta, Max };
struct StatUpdate {
  std::string Name;
  std::int64_t Value = 0;
  StatOperator Operator = StatOperator::Set;
};

// The player's statistics on the backend: public ones that other players may see, and private ones.
class StatsSystem final : public BackendSystem {
 public:
  explicit StatsSystem(NakamaSystem& server);
  const std::string& Name() const override;

  const Amounts& PublicStats() const { return public_; }
  const Amounts& PrivateStats() const { return private_; }

  engine::Task<> Initialize() override;
  engine::Task<> Refresh() override;
  // The outbox keeps the update until the backend has answered, in this game or a later one. The backend books a
  // `request` id once; left empty, a random one is made.
  engine::Task<> Update(std::vector<StatUpdate> publicStats, std::vector<StatUpdate> privateStats = {},
                        std::string request = {});
  // The request of Update: see Outbox::Prepare.
  nlohmann::ordered_json Prepare(const std::vector<StatUpdate>& publicStats, const std::string& request) const;

  engine::Event<> Changed;

 private:
  void TakeOver(const nlohmann::ordered_json& answer);

  engine::Ref<NakamaSystem> server_;
  Amounts public_, private_;
};

}  // namespace services
