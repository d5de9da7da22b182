#pragma once
#include <vector>

#include "framework/boot/coroutine_sequence.h"
#include "framework/boot/scriptable_coroutine.h"

namespace Ostrel::Nembra::GameCore {

// Runs its steps one after the other. A step may itself be a sequence, and may appear several times.
class BootSequence final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<BootSequence>& type);
  static Owned<BootSequence> CreateInstance(std::vector<Ref<ScriptableCoroutine>> bootSteps);

  Routine Run() override;  // throws BootFailed; the steps after the failed one do not run

 private:
  bool Holds(const BootSequence& wanted, std::vector<const BootSequence*>& seen) const;

  std::vector<Ref<ScriptableCoroutine>> BootSteps_;  // run in this order
};

}  // namespace Ostrel::Nembra::GameCore
