#pragma once
#include <string>
#include <vector>

#include "engine/data/event.h"
#include "engine/routines/task.h"
#include "framework/json/map_value.h"
#include "game/names.h"
#include "services/backend/nakama_system.h"

namespace Vantor {

// What is on its way into or out of the purse and not confirmed yet. What was earned or spent in passing lies on the
// disk meanwhile: it is booked, and once, whatever ends the game or the connection.
class PendingChanges final : public Object {
 public:
  explicit PendingChanges(NakamaSystem& server);  // sends what an earlier game has left
  const std::string& Name() const override;

  void Send(const Amounts& currencies);  // until the backend answers, in this game or a later one
  // A change that nobody sends again: its currencies count from now until it is booked or fails.
  Task<ChangeResult> Apply(Change change);

  void AddTo(OrderedMap<std::string, std::int64_t>& balances) const;  // as if all of it were booked
  Event<> Changed;  // except by what is booked, which the backend tells

 private:
  struct Pending {
    std::string User, Request;
    OrderedMap<std::string, std::int64_t> Currencies;
    bool Kept = true;  // on the disk

    static void Describe(TypeBuilder<Pending>& type);
  };
  Task<> SendUntilAnswered(std::string request);
  Pending* Find(const std::string& request);
  void Remove(const std::string& request);
  void OnBooked(const NakamaSystem::Booking& booking);
  void Save() const;

  Ref<NakamaSystem> server_;
  std::vector<Pending> all_;  // oldest first; also those of others who play on this device
};

}  // namespace Vantor
