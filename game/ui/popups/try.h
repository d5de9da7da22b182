#pragma once
#include <optional>

#include "engine/objects/component.h"
#include "engine/routines/task.h"
#include "game/names.h"

namespace Vantor::UI {

class UIView;

// Nothing on the view of that component can be pressed while this is there. When it takes long, a wheel turns.
class ViewWaits {
 public:
  explicit ViewWaits(const Component& part);
  ~ViewWaits();
  ViewWaits(const ViewWaits&) = delete;

 private:
  Ref<UIView> view_;
};

void TellProblem(std::exception_ptr problem, const Component& part);  // in the log, and to the player in his words

const Component& ScreenOf(const Component& part);  // itself, where it is on none

template <class T>
Task<std::optional<ValueOf<T>>> TryOn(const Component& screen, Task<T> work) {
  std::exception_ptr problem;
  try {
    const ViewWaits waits(screen);
    if constexpr (std::is_void_v<T>) {
      co_await work;
      co_return Nothing();
    } else {
      co_return co_await work;
    }
  } catch (const Cancelled&) {
    throw;
  } catch (...) {
    problem = std::current_exception();
  }
  TellProblem(problem, screen);
  co_return std::nullopt;
}

// For buttons that ask the backend. `part` is the button's screen, or anything on it. None when it has failed: the
// player knows it already. It lasts as long as the screen: the answer may build the button anew.
//   if (!co_await Try(*this, GearHelper::SetEquippedGear(runner, slot, gear))) co_return;
//   const auto gift = co_await Try(*this, store.Buy("valley_chest"));
template <class T>
Task<std::optional<ValueOf<T>>> Try(const Component& part, Task<T> work) {
  return TryOn(ScreenOf(part), std::move(work));
}

}  // namespace Vantor::UI
