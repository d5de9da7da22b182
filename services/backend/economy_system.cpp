/*
 * Keeps a copy of the wallet, which Refresh or a booking replaces as a whole. A booking is handled
 * in two steps: Booked stores the new balances silently, and Settled tells the observers.
 */
#include "services/backend/economy_system.h"

#include <nlohmann/json.hpp>

#include "services/backend/answers.h"
#include "services/backend/nakama_system.h"

namespace services {

EconomySystem::EconomySystem(NakamaSystem& server) : server_(&server) {
  server.Booked.Add(this, &EconomySystem::TakeOver);
  server.Settled.Add(this, &EconomySystem::RaiseChanged);
}
const std::string& EconomySystem::Name() const {
  static const std::string name = "Economy system";
  return name;
}

std::int64_t EconomySystem::Balance(std::string_view code) const { return AmountOf(wallet_, code); }

engine::Task<> EconomySystem::Initialize() {
  co_await Refresh();
  // Stays false if Refresh throws; observers called during the first Refresh still see it as
  // false.
  initialized_ = true;
}
engine::Task<> EconomySystem::Refresh() {
  const Json answer = co_await server_->Ask("wallet", Json::object());
  wallet_ = AmountsFrom(answer.at("wallet"));
  changed_(*this);
}
engine::Task<> EconomySystem::ReloadPlacements() {
  placements_ = PlacementsFrom(co_await server_->Ask("placements", Json::object()));
}
engine::Task<ChangeResult> EconomySystem::Grant(Amounts currencies) {
  // The wallet is not touched here; it changes only through TakeOver or Refresh.
  return server_->Apply({.Currencies = std::move(currencies)});
}

void EconomySystem::TakeOver(const NakamaSystem::Booking& booking) {
  if (booking.Wallet) wallet_ = *booking.Wallet;
}
void EconomySystem::RaiseChanged(const NakamaSystem::Booking& booking) {
  if (booking.Wallet) changed_(*this);
}

}  // namespace services
