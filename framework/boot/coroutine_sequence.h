#pragma once
#include <vector>

#include "engine/errors/errors.h"
#include "engine/objects/object.h"
#include "framework/boot/runnable.h"

namespace Ostrel::Nembra::GameCore {

// Why the game cannot start, naming the step. It is logged already where it is thrown.
struct BootFailed final : Error {
  using Error::Error;
};

// Runs engine objects, such as boot steps, one after the other.
class CoroutineSequence final : public IRunnable {
 public:
  explicit CoroutineSequence(std::vector<Ref<IRunnable>> runnables) : runnableSequence_(std::move(runnables)) {}
  Routine Run() override;  // throws BootFailed; what follows the failed one does not run

 private:
  std::vector<Ref<IRunnable>> runnableSequence_;
};

}  // namespace Ostrel::Nembra::GameCore
