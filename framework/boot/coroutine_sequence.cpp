/*
 * Awaits steps strictly in order and stops at the first that throws. The error is logged with the
 * failed step and passed on as BootFailed, which nested sequences let through unchanged, so one
 * failure is logged once.
 */
#include "framework/boot/coroutine_sequence.h"

#include "engine/data/data_asset.h"
#include "engine/log/log.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {

// Logs the error here, where the failed step is known.
[[noreturn]] static void ThrowBootFailed(std::exception_ptr error, const IRunnable& step) {
  // The cast to a reference throws when it fails, so a step must also be an Object.
  const auto& object = dynamic_cast<const Object&>(step);
  const auto* asset = dynamic_cast<const DataAsset*>(&step);
  // A step named Loader that is no asset and throws "no disk" gives "Boot sequence failed at step
  // 'Loader': no disk"; an asset is named by its type instead.
  const std::string text = Format("Boot sequence failed at step '{0}'", asset ? asset->Type().Name : object.Name());
  std::string reason;
  try {
    std::rethrow_exception(error);
  } catch (const BootFailed&) {
    throw;  // thrown by an inner sequence, which has logged it
  } catch (const std::exception& e) {
    reason = e.what();
  }
  LogException(error, object.Name(), &object);
  LogError(text, &object);
  throw BootFailed(text + ": " + reason);
}

// Takes the list by value, so the routine owns its copy for as long as it runs.
static Routine RunInOrder(std::vector<Ref<IRunnable>> steps) {
  for (std::size_t i = 0; i < steps.size(); ++i) {
    if (!steps[i]) {
      LogError(Format("Boot step at index {0} was null, this should never happen", i));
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

Routine CoroutineSequence::Run() { return RunInOrder(runnableSequence_); }

}  // namespace Ostrel::Nembra::GameCore
