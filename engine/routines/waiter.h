#pragma once
#include <coroutine>
#include <cstddef>
#include <cstdint>
#include <exception>
#include <functional>
#include <utility>

#include "engine/objects/object.h"

namespace engine {

// A routine or task that waits. It is linked into exactly one ring: that of the sleepers, of a task, of a routine, or
// of those that are ready. So a wait allocates nothing, and Unlink stops it.
struct Waiter : Link {
  enum Kind : std::uint8_t { Outside, Frame, Time, RealTime, Question };

  Kind For = Outside;
  std::uint64_t SinceFrame = 0;
  double Due = 0;
  bool (*Ask)(void* asked) = nullptr;
  void* Asked = nullptr;
  std::exception_ptr Thrown;  // rethrown by co_await
  bool Stopped = false;  // the routine that it awaited was stopped before its end
  bool ByHand = false;  // stepped by Routine::Step: sleeps, but the scheduler does not wake it

  virtual void Go() = 0;
  virtual bool Ending() const = 0;  // was stopped from inside: ends at its next co_await
  virtual void Suspended() {}

  void Sleep(Kind kind, double seconds = 0);
  void SleepToEndOfFrame();
};

void ReleaseRoutines(Link& waiters, std::exception_ptr error, bool stopped);
void ReleaseTasks(Link& waiters);

// Keeps all waiting coroutines, and resumes them at their moments in the frame.
class Scheduler {
 public:
  ~Scheduler();
  void ContinueTasks();  // repeats until none is ready
  void ContinueRoutines();  // resumes the routines whose wait is over, and those that await them
  void ContinueAtEndOfFrame();
  void EndEverything();  // every coroutine left ends with Cancelled

  // May be called from any thread: `call` runs on the main thread, before tasks continue the next time.
  void Post(std::function<void()> call);

 private:
  friend struct Waiter;
  friend struct Run;
  friend struct TaskBody;
  friend class CancelToken;
  friend void ReleaseRoutines(Link&, std::exception_ptr, bool);
  friend void ReleaseTasks(Link&);
  void Drain(Link& ready);
  void Wake(Link& sleepers);
  void RunPosted();

  Link sleepers_, frameEnd_, byHand_, tasks_, released_, wakeEnd_, wakeHere_;
  Link allRuns_, allTasks_;
};
inline constinit Scheduler* scheduler = nullptr;

// Anything with Done, Wait and Result can be awaited, by routines and by tasks.
template <class S>
struct Awaiting {
  S Source;
  Waiter& Who;

  bool await_ready() { return !Who.Ending() && Source.Done(); }
  void await_suspend(std::coroutine_handle<>) {
    Who.Thrown = nullptr;
    Who.Stopped = false;
    if (!Who.Ending()) Source.Wait(Who);
    Who.Suspended();  // may destroy this object
  }
  decltype(auto) await_resume() {
    if (Who.Thrown) std::rethrow_exception(std::exchange(Who.Thrown, nullptr));
    if constexpr (requires { Source.Result(Who); }) {
      return Source.Result(Who);
    } else {
      return Source.Result();
    }
  }
};

// ---- what every coroutine may wait for ----

struct Pause {
  bool Done() const { return false; }
  void Result() const {}
};
struct NextFrame : Pause {
  void Wait(Waiter& w) const { w.Sleep(Waiter::Frame); }
};
struct EndOfFrame : Pause {  // after drawing, also in a pause
  void Wait(Waiter& w) const { w.SleepToEndOfFrame(); }
};
struct Seconds : Pause {  // seconds of game time; the wait lasts at least until the next frame
  explicit constexpr Seconds(double value) : Value(value) {}
  void Wait(Waiter& w) const { w.Sleep(Waiter::Time, Value); }
  double Value;
};
struct RealSeconds : Pause {  // seconds that also pass in a pause
  explicit constexpr RealSeconds(double value) : Value(value) {}
  void Wait(Waiter& w) const { w.Sleep(Waiter::RealTime, Value); }
  double Value;
};

// Waits until `ask` returns true. It is called at once, and then once a frame.
template <class F>
struct Until {
  explicit Until(F ask) : Ask(std::move(ask)) {}
  bool Done() { return Ask(); }
  void Wait(Waiter& w) {
    w.Ask = [](void* self) { return static_cast<Until*>(self)->Ask(); };
    w.Asked = this;
    w.Sleep(Waiter::Question);
  }
  void Result() const {}
  F Ask;
};

// ---- coroutines and what they may borrow ----

// Coroutine frames come from a free list, except under the address sanitizer, where reuse would hide errors.
struct FramePool {
  static void* Take(std::size_t size);
  static void Give(void* frame, std::size_t size);
};

void TakesObject(const Object& object);
template <class Self>
concept EngineObject = requires(Self& self) {
  TakesObject(self);
};
template <class T>
concept IsComplete = requires { sizeof(T); };  // the type of a lambda is not complete inside that lambda
template <class T>
concept Lasts =
    !std::is_reference_v<T> || EngineObject<std::remove_reference_t<T>> || !IsComplete<std::remove_reference_t<T>>;

// The closure of a coroutine lambda is destroyed at the coroutine's first wait, with its captures.
template <class Self>
constexpr bool Captures() {
  using S = std::remove_cvref_t<Self>;
  if constexpr (std::is_class_v<S> && !EngineObject<S>) {
    return !std::is_empty_v<S> && requires { &S::operator(); };
  } else {
    return false;
  }
}

// Refuses coroutines that would keep dangling references: only engine objects have member coroutines, and arguments
// come by value.
template <class Promise, class First, class... Rest>
struct Checked {
  static_assert(Lasts<First>, "only engine objects have member coroutines, and arguments are taken by value");
  static_assert((!std::is_reference_v<Rest> && ...), "a coroutine takes its arguments by value");
  using promise_type = Promise;
};

}  // namespace engine
