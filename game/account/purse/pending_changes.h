#pragma once
#include <vector>

#include "engine/data/event.h"
#include "engine/routines/task.h"
#include "framework/collections/ordered_map.h"
#include "game/names.h"
#include "services/backend/nakama_system.h"

namespace Vantor {

// Changes of the balances that the backend has not confirmed yet.
class PendingChanges final : public Object {
 public:
  explicit PendingChanges(NakamaSystem& server);
  const std::string& Name() const override;

  void Send(const Change& change);  // the outbox repeats it until the backend answers, even in a later game
  // Sends the change once. The balances count as changed until the backend answers; an error takes that back.
  Task<ChangeResult> Apply(Change change);

  // Changes the balances as if all pending changes were booked.
  void AddTo(OrderedMap<std::string, std::int64_t>& balances) const;
  Event<> Changed;  // not raised for booked changes: the wallet hears of those from the backend

 private:
  struct Payment {
    std::string Request;
    Amounts Currencies;
  };
  void Remove(const std::string& request);

  Ref<NakamaSystem> server_;
  std::vector<Payment> payments_;  // payments that Apply has sent
};

}  // namespace Vantor
