#include "game/account/purse/pending_changes.h"

#include <algorithm>

#include "engine/data/json_text.h"
#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/text/guid.h"
#include "services/backend/backend_error.h"

namespace Vantor {

static constexpr double FirstPause = 1, LongestPause = 60;  // seconds between two tries
static std::filesystem::path File() { return DataFolder() / "purse.json"; }

void PendingChanges::Pending::Describe(TypeBuilder<Pending>& type) {
  type.Field("User", &Pending::User).Field("Request", &Pending::Request).Field("Currencies", &Pending::Currencies);
}

const std::string& PendingChanges::Name() const {
  static const std::string name = "PendingChanges";
  return name;
}

PendingChanges::PendingChanges(NakamaSystem& server) : server_(&server) {
  ReadOrSetAside(File(), [&](const std::string& text) { all_ = FromJson<std::vector<Pending>>(text); });
  server.Booked.Add(this, &PendingChanges::OnBooked);
  for (const Pending& left : std::vector(all_)) {
    if (left.User == server.UserId()) SendUntilAnswered(left.Request);
  }
}

void PendingChanges::Save() const {
  std::vector<Pending> kept;
  std::ranges::copy_if(all_, std::back_inserter(kept), &Pending::Kept);
  try {
    WriteFile(File(), ToJson(kept));
  } catch (const std::exception& error) {
    LogError(std::string("What the purse is waiting for cannot be kept. ") + error.what());
  }
}

PendingChanges::Pending* PendingChanges::Find(const std::string& request) {
  const auto found = std::ranges::find(all_, request, &Pending::Request);
  return found == all_.end() ? nullptr : &*found;
}

void PendingChanges::Remove(const std::string& request) {
  const Pending* const pending = Find(request);
  if (!pending) return;
  const bool kept = pending->Kept;
  all_.erase(all_.begin() + (pending - all_.data()));
  if (kept) Save();
}

// Whoever observes the wallet hears of it after this.
void PendingChanges::OnBooked(const NakamaSystem::Booking& booking) { Remove(booking.RequestId); }

void PendingChanges::AddTo(OrderedMap<std::string, std::int64_t>& balances) const {
  for (const Pending& pending : all_) {
    if (pending.User != server_->UserId()) continue;
    for (const auto& [code, amount] : pending.Currencies) balances[code] += amount;
  }
}

static OrderedMap<std::string, std::int64_t> MapOf(const Amounts& amounts) {
  OrderedMap<std::string, std::int64_t> map;
  for (const auto& [code, amount] : amounts) map[code] += amount;
  return map;
}

void PendingChanges::Send(const Amounts& currencies) {
  all_.push_back({server_->UserId(), Guid::Random().ToString(), MapOf(currencies)});
  Save();
  SendUntilAnswered(all_.back().Request);
  Changed();
}

Task<> PendingChanges::SendUntilAnswered(std::string request) {
  for (double pause = FirstPause;; pause = std::min(2 * pause, LongestPause)) {
    const Pending* const pending = Find(request);
    if (!pending) co_return;
    Change change{.RequestId = request};
    for (const auto& [code, amount] : pending->Currencies) change.Currencies.emplace_back(code, amount);
    try {
      co_await server_->Apply(std::move(change));
      Remove(request);  // booked by an earlier try
      co_return;
    } catch (const BackendError& refused) {
      LogError(std::string("The backend refuses a change of the purse. ") + refused.what());
      Remove(request);
      Changed();
      co_return;
    } catch (const Unreachable&) {
    }
    co_await RealSeconds(pause);
  }
}

Task<ChangeResult> PendingChanges::Apply(Change change) {
  if (change.RequestId.empty()) change.RequestId = Guid::Random().ToString();
  const std::string request = change.RequestId;
  all_.push_back({server_->UserId(), request, MapOf(change.Currencies), false});
  Changed();
  try {
    co_return co_await server_->Apply(std::move(change));
  } catch (...) {
    Remove(request);
    Changed();
    throw;
  }
}

}  // namespace Vantor
