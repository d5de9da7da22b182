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
Hooks& All() {
  static Hooks& hooks = *new Hooks;
  return hooks;
}
}  // namespace

void AtStart(Moment moment, void (*hook)()) { All().Starts.emplace_back(moment, hook); }
void AtReset(void (*hook)()) { All().Resets.push_back(hook); }

void RunStartHooks(Moment moment) {
  for (std::size_t i = 0; i < All().Starts.size(); ++i) {
    if (All().Starts[i].first == moment) All().Starts[i].second();
  }
}

void RunResetHooks() {
  for (std::size_t i = All().Resets.size(); i-- > 0;) All().Resets[i]();
}

}  // namespace engine
