/*
 * Keeps two process-wide lists of functions: start hooks run in the order of adding, reset hooks
 * in reverse.
 */
#include "engine/loop/start_hooks.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/data/register.h"

namespace engine {

namespace {
struct Hooks {
  std::vector<std::pair<Moment, void (*)()>> Starts;
  std::vector<void (*)()> Resets;
};
Hooks& AllHooks() {
  // Made on first use and never deleted, so static initialisers and destructors can reach it in
  // any order.
  static Hooks& hooks = *new Hooks;
  return hooks;
}
}  // namespace

void AtStart(Moment moment, void (*hook)()) { AllHooks().Starts.emplace_back(moment, hook); }
void AtReset(void (*hook)()) { AllHooks().Resets.push_back(hook); }

void RunStartHooks(Moment moment) {
  // An index survives a hook that adds another and so moves the vector's storage.
  for (std::size_t i = 0; i < AllHooks().Starts.size(); ++i) {
    if (AllHooks().Starts[i].first == moment) AllHooks().Starts[i].second();
  }
}

void RunResetHooks() {
  for (std::size_t i = AllHooks().Resets.size(); i-- > 0;) AllHooks().Resets[i]();
}

}  // namespace engine
