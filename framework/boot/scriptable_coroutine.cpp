/*
 * Runs a boot step by awaiting the routine of its Action, so that the step ends with it; a step
 * that overrides neither Run nor Action throws NotImplemented.
 */
#include "framework/boot/scriptable_coroutine.h"

#include "engine/errors/errors.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {

Routine ScriptableCoroutine::Run() {
  IRunnable* const action = Action();
  if (!action) {
    throw NotImplemented(
        Format("ScriptableCoroutine expects child class to return a non-null IRunnable for property Action on "
               "Object name:{0}, but it is null.",
               Name()));
  }
  co_await action->Run();
}

}  // namespace Ostrel::Nembra::GameCore
