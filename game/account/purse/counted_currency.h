#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/routines/task.h"
#include "game/names.h"
#include "services/backend/economy_system.h"

namespace Vantor {

// A currency that is counted, not spent: experience lifts levels, light lifts a season. It comes into the purse, where
// it is safe whatever ends the game, and goes on from there in one step, so that it counts once. What fails stays in
// the purse until the next change there.
class CountedCurrency final : public Object {
 public:
  // `takes` says whether there is something to lift now; `goesOn` pays the amount out of the purse.
  CountedCurrency(std::string id, std::function<bool()> takes, std::function<Task<>(std::int64_t amount)> goesOn);
  const std::string& Name() const override { return id_; }
  Task<> Count();  // also by itself, after each change of the purse

 private:
  void OnPurseChanged(EconomySystem&) { Count(); }

  std::string id_;
  std::function<bool()> takes_;
  std::function<Task<>(std::int64_t)> goesOn_;
  bool isCounting_ = false;
};

}  // namespace Vantor
