#pragma once
#include <vector>

#include "engine/data/event.h"
#include "engine/routines/task.h"
#include "framework/collections/ordered_map.h"
#include "game/names.h"
#include "services/backend/nakama_system.h"

namespace Vantor {

// What is on its way into or out of the purse and not confirmed yet.
class PendingChanges final : public Object {
 public:
  explicit PendingChanges(NakamaSystem& server);
  const std::string& Name() const override;

  void Send(Amounts currencies);  // until the backend answers, in this game or a later one
  // A change that nobody sends again: its currencies count from now until it is booked or fails.
  Task<ChangeResult> Apply(Change change);

  void AddTo(OrderedMap<std::string, std::int64_t>& balances) const;  // as if all of it were booked
  Event<> Changed;  // except by what is booked, which the backend tells

 private:
  struct Payment {
    std::string Request;
    Amounts Currencies;
  };
  void Remove(const std::string& request);

  Ref<NakamaSystem> server_;
  std::vector<Payment> payments_;  // under way
};

}  // namespace Vantor
