/*
 * Holds a copy of the store, its wares and the counters of its progressions, and buys wares from
 * the backend. Read replaces the whole copy, either after Refresh or from the store that comes
 * with the answer to Buy. Observers are told through changed_ after the copy is complete. A
 * refused purchase asks for a new copy, and so does the server's LoadedAnew.
 */
#include "services/backend/store_system.h"

#include <algorithm>

#include "engine/text/guid.h"
#include "services/backend/answers.h"
#include "services/backend/backend_error.h"

namespace services {

StoreSystem::StoreSystem(NakamaSystem& server) : server_(&server) {
  server.LoadedAnew.Add(this, [this] { RefreshIfReachable(); });
}
const std::string& StoreSystem::Name() const {
  static const std::string name = "Store system";
  return name;
}

// Searches by id and returns null if there is no such ware. The pointer leads into wares_, so the
// next Read makes it invalid: don't keep it across a co_await.
const Ware* StoreSystem::Find(std::string_view id) const {
  const auto found = std::ranges::find(wares_, id, &Ware::Id);
  return found == wares_.end() ? nullptr : &*found;
}
// An unknown progression gives a default Counter, not an error.
StoreSystem::Counter StoreSystem::CounterOf(std::string_view progression) const {
  const Counter* const counter = Lookup(counters_, progression);
  return counter ? *counter : Counter();
}

void StoreSystem::Read(const Json& store) {
  wares_.clear();
  for (const Json& ware : store.at("wares")) wares_.push_back(WareFrom(ware));
  counters_.clear();
  // The targets decide which counters exist: a progression that is counted but has no target gets
  // no entry.
  for (const auto& [name, target] : AmountsFrom(store.at("targets")))
    counters_.emplace_back(name, Counter{AmountFrom(store.at("counters"), name.c_str()), target});
}

engine::Task<> StoreSystem::Initialize() {
  co_await Refresh();
  initialized_ = true;
}
engine::Task<> StoreSystem::Refresh() {
  Read(co_await server_->Ask("store", Json::object()));
  changed_(*this);
}

engine::Task<GrantedReward> StoreSystem::Buy(std::string wareId, Change change) {
  // The id is fixed before sending, because the same one must go to TakeOver with the answer.
  if (change.RequestId.empty()) change.RequestId = engine::Guid::Random().ToString();
  Json request = ToJson(change);
  request["ware"] = std::move(wareId);
  Json answer;
  try {
    answer = co_await server_->Ask("buy", std::move(request));
  } catch (const BackendError&) {
    // Started but not awaited, since a co_await may not stand in a catch block. The caller gets
    // the refusal without waiting for the new copy.
    RefreshIfReachable();  // a refusal means that this copy of the shelves is out of date
    throw;
  }
  // An observer of the wallet may look at the store at once, and would find the shelves from
  // before the purchase if TakeOver ran first.
  Read(answer.at("store"));  // before the observers of the wallet are called
  server_->TakeOver(answer, change.RequestId);
  changed_(*this);
  co_return GrantedFrom(answer);
}

}  // namespace services
