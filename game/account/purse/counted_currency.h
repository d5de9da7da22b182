#pragma once
#include <cstdint>
#include <functional>
#include <string>

#include "engine/routines/task.h"
#include "game/names.h"
#include "services/backend/economy_system.h"

namespace Vantor {

// A currency that is turned into progress at once: experience into account levels, light into the season. It first
// comes into the purse, where it is safe if the game ends, and one change then takes it out and adds the progress.
// After an error it stays there until the purse changes again.
class CountedCurrency final : public Object {
 public:
  // `canCount` returns whether progress can be added now. `convert` pays the amount and adds the progress.
  CountedCurrency(std::string id, std::function<bool()> canCount, std::function<Task<>(std::int64_t amount)> convert);
  const std::string& Name() const override { return id_; }
  Task<> Count();  // also called after each change of the purse

 private:
  void OnPurseChanged(EconomySystem&) { Count(); }

  std::string id_;
  std::function<bool()> canCount_;
  std::function<Task<>(std::int64_t)> convert_;
  bool isCounting_ = false;
};

}  // namespace Vantor
