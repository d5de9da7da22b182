/*
 * Tracks balance changes that are on their way to the backend. Those from Send live in the outbox,
 * those from Apply in payments_, and AddTo puts both on top of given balances. A payment leaves
 * the list when its request is booked or when Apply fails.
 */
#include "game/account/purse/pending_changes.h"

#include "engine/text/guid.h"
#include "services/backend/outbox.h"

namespace Vantor {

const std::string& PendingChanges::Name() const {
  static const std::string name = "PendingChanges";
  return name;
}

// Booked comes before the observers of the wallet are called, so that they never count a change twice.
PendingChanges::PendingChanges(NakamaSystem& server) : server_(&server) {
  server.Booked.Add(this, [this](const NakamaSystem::Booking& booking) { Remove(booking.RequestId); });
  server.Outbox().WaitingChanged.Add(this, [this] { Changed(); });
}

// An id that is not in the list changes nothing, which matters because Booked may also name
// requests that Apply never sent.
void PendingChanges::Remove(const std::string& request) {
  std::erase_if(payments_, [&](const Payment& payment) { return payment.Request == request; });
}

// A balance of 500 with +50 in the outbox and a payment of -120 becomes 430.
void PendingChanges::AddTo(OrderedMap<std::string, std::int64_t>& balances) const {
  const auto add = [&](const Amounts& currencies) {
    for (const auto& [code, amount] : currencies) balances[code] += amount;
  };
  add(server_->Outbox().Currencies());
  for (const Payment& payment : payments_) add(payment.Currencies);
}

// Not added to payments_: AddTo already reads the outbox, and the change would count twice.
void PendingChanges::Send(const Change& change) { server_->ApplySurely(change); }

Task<ChangeResult> PendingChanges::Apply(Change change) {
  // The id is what ties a later Booking to its entry in payments_, so it must exist before the
  // entry does.
  if (change.RequestId.empty()) change.RequestId = Guid::Random().ToString();
  const std::string request = change.RequestId;
  // Stored before Changed is raised, because listeners call AddTo; the copies are needed as change
  // is moved away below.
  payments_.push_back({request, change.Currencies});
  Changed();
  try {
    co_return co_await server_->Apply(std::move(change));
  } catch (...) {
    // Again the list is updated before Changed, so that listeners see the payment gone.
    Remove(request);
    Changed();
    throw;
  }
}

}  // namespace Vantor
