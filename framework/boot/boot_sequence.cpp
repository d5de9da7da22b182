#include "framework/boot/boot_sequence.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {

void BootSequence::Describe(TypeBuilder<BootSequence>& type) { type.Field("BootSteps", &BootSequence::BootSteps_); }

Owned<BootSequence> BootSequence::CreateInstance(std::vector<Ref<ScriptableCoroutine>> bootSteps) {
  auto sequence = Make<BootSequence>("BootSequence");
  sequence->BootSteps_ = std::move(bootSteps);
  return sequence;
}

// Logs the error here, where the failed step is known.
[[noreturn]] static void ThrowBootFailed(std::exception_ptr error, const ScriptableCoroutine& step) {
  const std::string text = Format("Boot sequence failed at step '{0}'", step.Type().Name);
  std::string reason;
  try {
    std::rethrow_exception(error);
  } catch (const BootFailed&) {
    throw;  // thrown by an inner sequence, which has logged it
  } catch (const std::exception& e) {
    reason = e.what();
  }
  LogException(error, step.Name(), &step);
  LogError(text, &step);
  throw BootFailed(text + ": " + reason);
}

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
  const auto steps = BootSteps_;  // a copy, since steps may change the list
  for (std::size_t i = 0; i < steps.size(); ++i) {
    if (!steps[i]) {
      LogError(Format("Boot step at index {0} was null, this should never happen", i), this);
      continue;
    }
    std::exception_ptr error;
    try {
      co_await steps[i]->Run();
    } catch (...) {
      error = std::current_exception();
    }
    if (error) ThrowBootFailed(error, *steps[i]);
  }
}

}  // namespace Ostrel::Nembra::GameCore
