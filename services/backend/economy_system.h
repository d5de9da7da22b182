#pragma once
#include "services/backend/backend_system.h"
#include "services/backend/nakama_system.h"

namespace services {

// The player's balances, by currency code.
class EconomySystem final : public ObservedSystem<EconomySystem> {
 public:
  explicit EconomySystem(NakamaSystem& server);
  const std::string& Name() const override;

  const Amounts& Wallet() const { return wallet_; }  // all currencies, in the backend's order, also those at 0
  std::int64_t Balance(std::string_view code) const;
  // Settings of the places in the game that offer videos, by place. Empty before the first reload.
  const Entries<Entries<std::string>>& Placements() const { return placements_; }
  engine::Task<> ReloadPlacements();

  engine::Task<> Initialize() override;
  engine::Task<> Refresh() override;
  engine::Task<ChangeResult> Grant(Amounts currencies);  // negative amounts are paid; several calls may run at once

 private:
  void TakeOver(const NakamaSystem::Booking& booking);
  void RaiseChanged(const NakamaSystem::Booking& booking);

  engine::Ref<NakamaSystem> server_;
  Amounts wallet_;
  Entries<Entries<std::string>> placements_;
};

}  // namespace services
