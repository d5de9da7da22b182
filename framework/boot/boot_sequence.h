#pragma once
#include <vector>

#include "engine/errors/errors.h"
#include "framework/boot/scriptable_coroutine.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Why the game cannot start. Names the step and its reason; whoever catches it need not log it again.
struct BootFailed final : Error {
  using Error::Error;
};

// Runs its steps one after the other. A step may be a sequence itself, and may stand in several places.
class BootSequence final : public ScriptableCoroutine {
 public:
  static void Describe(TypeBuilder<BootSequence>& type);
  static Owned<BootSequence> CreateInstance(std::vector<Ref<ScriptableCoroutine>> bootSteps);

  Routine Run() override;  // fails with BootFailed; the steps behind the failed one do not run

 private:
  bool Holds(const BootSequence& wanted, std::vector<const BootSequence*>& seen) const;

  std::vector<Ref<ScriptableCoroutine>> BootSteps_;  // in the order in which they run
};

}  // namespace Ostrel::Nembra::GameCore
