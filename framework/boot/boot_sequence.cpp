/*
 * Builds and runs lists of boot steps that may nest. Before running, a sequence searches its
 * nested sequences for itself, since such a cycle would never end; the steps are then handed to
 * CoroutineSequence.
 */
#include "framework/boot/boot_sequence.h"

#include <algorithm>

namespace Ostrel::Nembra::GameCore {

void BootSequence::Describe(TypeBuilder<BootSequence>& type) { type.Field("BootSteps", &BootSequence::BootSteps_); }

Owned<BootSequence> BootSequence::CreateInstance(std::vector<Ref<ScriptableCoroutine>> bootSteps) {
  auto sequence = Make<BootSequence>("BootSequence");
  sequence->BootSteps_ = std::move(bootSteps);
  return sequence;
}

// Searches depth first; `seen` stops it from circling in a loop that does not include `wanted`.
// With A holding B and B holding A, the search from A visits B, then meets A and returns true. A
// holding B twice is no cycle: the second B is skipped.
bool BootSequence::Holds(const BootSequence& wanted, std::vector<const BootSequence*>& seen) const {
  for (const auto& step : BootSteps_) {
    const auto* inner = dynamic_cast<const BootSequence*>(step.Get());
    if (!inner || std::ranges::find(seen, inner) != seen.end()) continue;
    seen.push_back(inner);
    if (inner == &wanted || inner->Holds(wanted, seen)) return true;
  }
  return false;
}

Routine BootSequence::Run() {
  std::vector<const BootSequence*> seen;
  if (Holds(*this, seen)) throw InvalidOperation(Name() + " contains itself");
  co_await CoroutineSequence({BootSteps_.begin(), BootSteps_.end()}).Run();  // a copy, since steps may change the list
}

}  // namespace Ostrel::Nembra::GameCore
