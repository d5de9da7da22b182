/*
 * Keeps a copy of the nest, which has slots with unlockables, a queue of waiting ones and a count
 * of videos, and asks the backend for every change to it. Most changes go through ChangeNest,
 * which adds a request id, reads the new nest from the answer and passes the rest to the server.
 * Shorter waits go through the outbox instead, and their answers come back to the observer added
 * in the constructor. Read replaces the copy as a whole, and changed_ follows it.
 */
#include "services/backend/unlockables_system.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/guid.h"
#include "services/backend/answers.h"
#include "services/backend/backend_error.h"
#include "services/backend/outbox.h"

namespace services {

// Scales the full cost by the time that is left and rounds up. With a wait of 3600 seconds, 1801
// left and a cost of 100, it is (180100 + 3599) / 3600 = 51. At least one second counts as left,
// so a positive amount never falls to 0.
Amounts Unlockable::CostAt(std::int64_t now) const {
  // A wait of at least 1 prevents a division by zero and keeps the lower bound of the clamp from
  // exceeding the upper one.
  const std::int64_t wait = std::max<std::int64_t>(WaitTime, 1),
                     left = std::clamp<std::int64_t>(CompleteTime - now, 1, wait);
  Amounts cost = Cost;
  for (auto& [currency, amount] : cost) amount = (amount * left + wait - 1) / wait;
  return cost;
}

UnlockablesSystem::UnlockablesSystem(NakamaSystem& server) : server_(&server) {
  server.LoadedAnew.Add(this, [this] { RefreshIfReachable(); });
  server.Outbox().Answered.Add(this, [this](const std::string& procedure, const std::string&, const Json& answer) {
    // An answer without a nest has nothing to read, and the present copy stays.
    if (procedure != WaitsShortened || !answer.contains("nest")) return;
    Read(answer["nest"]);
    changed_(*this);
  });
}
const std::string& UnlockablesSystem::Name() const {
  static const std::string name = "Unlockables system";
  return name;
}

void UnlockablesSystem::Read(const Json& nest) {
  slots_.clear();
  for (const Json& slot : nest.at("slots")) slots_.push_back(UnlockableFrom(slot));
  waiting_ = nest.at("waiting").get<std::vector<std::string>>();
  // Never more than the slots that came, since LayEggs uses it as an offset into slots_: 5 active
  // places with 3 slots become 3.
  active_ = static_cast<int>(std::clamp<std::int64_t>(nest.at("active"), 0, std::ssize(slots_)));
  max_ = nest.at("max");
  slotCost_ = AmountsFrom(nest.at("cost"));
  videosLeft_ = nest.at("videos").at("left");
  videosReset_ = nest.at("videos").at("resets");
}

engine::Task<> UnlockablesSystem::Initialize() {
  co_await Refresh();
  initialized_ = true;
}
engine::Task<> UnlockablesSystem::Refresh() {
  Read(co_await server_->Ask("nest", Json::object()));
  changed_(*this);
}

engine::Task<> UnlockablesSystem::BeginVideos() {
  Read(co_await server_->Ask("beginUnlockableVideos", Json::object()));
  changed_(*this);
}

// The common path of changes that carry a request id. Returns the whole answer, from which Finish
// and Claim take the reward.
engine::Task<Json> UnlockablesSystem::ChangeNest(std::string procedure, Json arguments, std::string request) {
  if (request.empty()) request = engine::Guid::Random().ToString();
  arguments["request"] = request;
  Json answer;
  try {
    answer = co_await server_->Ask(std::move(procedure), std::move(arguments));
  } catch (const BackendError&) {
    // Not awaited, as a catch block allows no co_await; the refusal goes on to the caller at once.
    RefreshIfReachable();  // a refusal means that this copy of the nest is out of date
    throw;
  }
  Read(answer.at("nest"));  // before the observers of the wallet are called
  server_->TakeOver(answer, request);
  changed_(*this);
  co_return answer;
}

engine::Task<int> UnlockablesSystem::LayEggs() {
  co_await Refresh();  // new eggs may lie in the bag
  int laid = 0;
  // Only the first active_ slots count: an empty one behind them is no room.
  const auto hasRoom = [this] {
    return std::any_of(slots_.begin(), slots_.begin() + active_,
                       [](const Unlockable& slot) { return slot.Id.empty(); });
  };
  // ChangeNest reads the nest anew each time, so both conditions and the front of the queue are
  // current in each round. With one free place and three waiting, one is laid if the answer shows
  // that place taken. A refusal ends the loop with its exception, and the eggs laid before it
  // stay.
  for (; hasRoom() && !waiting_.empty(); ++laid)
    co_await ChangeNest("custom_rpc_id_unlockables_create", {{"unlockable_id", waiting_.front()}});
  co_return laid;
}

engine::Task<> UnlockablesSystem::Start(std::string instance, std::string request) {
  co_await ChangeNest("startUnlockable", {{"instance", std::move(instance)}}, std::move(request));
}
engine::Task<GrantedReward> UnlockablesSystem::Finish(std::string instance, std::string request) {
  co_return GrantedFrom(
      co_await ChangeNest("finishUnlockable", {{"instance", std::move(instance)}}, std::move(request)));
}
engine::Task<GrantedReward> UnlockablesSystem::Claim(std::string instance, std::string request) {
  co_return GrantedFrom(
      co_await ChangeNest("claimUnlockable", {{"instance", std::move(instance)}}, std::move(request)));
}
engine::Task<> UnlockablesSystem::BuySlot(std::string request) {
  co_await ChangeNest("buyUnlockableSlot", {{"places", active_}}, std::move(request));
}

// Takes off the videos whose requests are still in the outbox, as videosLeft_ does not know them
// yet: 5 left and 2 waiting give 3. It stops at 0.
int UnlockablesSystem::VideosLeft() const {
  int waiting = 0;
  server_->Outbox().EachWaiting(WaitsShortened, [&](const Json&) { ++waiting; });
  return std::max(0, videosLeft_ - waiting);
}

// Gives each running slot its share of the wait, by instance id. Slots that have no end time or
// can be claimed are left out. The outbox only prepares the request here, and the copy of the nest
// stays as it is.
Json UnlockablesSystem::PrepareShorterWaits(double share) const {
  Json advances = Json::object();
  for (const Unlockable& slot : slots_) {
    if (slot.CompleteTime == 0 || slot.CanClaim) continue;
    // Raises small shares for short waits. If the quotient is 0.2, a share of 0.1 becomes 0.2, 0.5
    // stays, and 1.5 is cut to 1. A slot without a wait gets 1, which also avoids dividing by
    // zero.
    const double least = slot.WaitTime > 0 ? LeastAdvance / static_cast<double>(slot.WaitTime) : 1;
    advances[slot.InstanceId] = std::min(1.0, std::max(share, least));
  }
  Json arguments{{"advances", std::move(advances)}, {"request", ""}};
  engine::Log(arguments.dump());
  return server_->Outbox().Prepare(WaitsShortened, std::move(arguments));
}

}  // namespace services
