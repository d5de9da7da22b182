#pragma once
#include <optional>

#include "engine/objects/component.h"
#include "engine/routines/task.h"
#include "game/names.h"
#include "services/backend/backend_error.h"

namespace Vantor::UI {

class UIView;

// While a ViewWaits exists, no button of the component's view can be pressed. If that takes long, a spinner appears,
// unless `showsWheel` is false.
class ViewWaits {
 public:
  explicit ViewWaits(const Component& part, bool showsWheel = true);
  ~ViewWaits();
  ViewWaits(const ViewWaits&) = delete;

 private:
  Ref<UIView> view_;
};

// A refusal that has words of its own for the player, by their ids.
struct ExplainedRefusal final : services::BackendError {
  ExplainedRefusal(const BackendError& refusal, const char* title, const char* text)
      : BackendError(refusal), Title(title), Text(text) {}
  const char *Title, *Text;
};

// Logs the error and shows the player a message that he understands. If his account is gone, or another player
// has signed in, the game then closes.
void ShowProblem(std::exception_ptr problem, const Component& part);

// Says why the game cannot go on after NakamaSystem::HasPlayerChanged, and closes it.
Task<> ShowPlayerHasChanged();

const Component& ScreenOf(const Component& part);  // the view that the part is on; the part itself if it is on none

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
  ShowProblem(problem, screen);
  co_return std::nullopt;
}

// For buttons that send a request to the backend. `part` is the button's screen or a component on it. Gives nothing if
// the request failed; the player was told by then. The request is bound to the screen, not to the button, because its
// answer may replace the button.
//   if (!co_await Try(*this, GearHelper::SetEquippedGear(runner, slot, gear))) co_return;
//   const auto gift = co_await Try(*this, store.Buy("valley_chest"));
template <class T>
Task<std::optional<ValueOf<T>>> Try(const Component& part, Task<T> work) {
  return TryOn(ScreenOf(part), std::move(work));
}

}  // namespace Vantor::UI
