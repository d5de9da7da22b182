#pragma once
#include "engine/routines/waiter.h"

namespace engine {

struct Run;

// The coroutine of a routine that was not started yet, or that another coroutine awaits.
//   engine::Routine HudMeter::SlideOut() {
//     co_await engine::Seconds(5);
//     if (!co_await FadeOut()) co_return;  // false: it was stopped before its end
//   }
class [[nodiscard]] Routine {
 public:
  struct promise_type;
  Routine(Routine&& other) noexcept;
  ~Routine() { Drop(); }
  void Drop();
  bool Step();  // for tests and tools: runs to the next wait, whatever that waits for; false once the routine has ended

 private:
  friend struct Run;
  friend struct promise_type;
  friend struct Nested;
  explicit Routine(promise_type* body = nullptr);
  void Destroy();
  promise_type* body_ = nullptr;
};

// Handle of a started routine. It may be kept for ever: Running is false after the end.
class RoutineHandle {
 public:
  bool Running() const { return life_.Alive(); }
  void Stop();  // also ends routines nested in it

  // co_await gives true when the routine came to its end, false when it was stopped.
  bool Done() const { return !Running(); }
  void Wait(Waiter& waiter) const;
  bool Result(const Waiter& waiter) const { return !waiter.Stopped; }

 private:
  friend struct Run;
  Run* run_ = nullptr;
  Life life_;
};

// One started routine with all those nested in it: a stack of coroutine bodies, of which the innermost is resumed.
struct Run final : Waiter {
  using Body = Routine::promise_type;

  static void Start(Routine routine, Object& starter, Link& itsRuns, RoutineHandle& handle);
  explicit Run(Body* body);

  void Go() override { ByHand ? Sleep(Frame) : Advance(); }
  bool Ending() const override { return cut != nullptr; }
  void Cut(Body& body);  // ends `body` and all that it awaits; the body that awaits it goes on
  void Advance();
  void Finish();

  Routine root;  // holds the outermost body, unless it is stepped by hand
  Body *outer, *inner;
  Body* cut = nullptr;  // the outermost body that Cut has marked
  bool running = false;
  std::exception_ptr* caller = nullptr;  // where Step wants the exception
  Ref<Object> starter;  // named in messages; null when the routine is stepped by hand
  Bond ofOwner, ofScheduler;
  Link waiters;
  Life life = Life::Begin();
};

struct Nested {
  Routine child;
  Run& run;
  Routine::promise_type& parent;
  bool await_ready() const { return false; }
  void await_suspend(std::coroutine_handle<>);
  bool await_resume();
};

struct Routine::promise_type {
  Run* run = nullptr;
  promise_type* parent = nullptr;
  Routine* holder = nullptr;
  std::exception_ptr error;
  Bond ofSelf;  // ends the body with the object whose fields it uses

  promise_type() = default;
  template <EngineObject Self, class... A>
  explicit promise_type(Self& self, const A&...) {
    BindTo(self);
  }
  template <class Self, class... A>
  explicit promise_type(Self&, const A&...) {
    static_assert(!Captures<Self>(), "pass what the coroutine lambda needs as arguments");
  }
  ~promise_type() {
    if (run && run->cut == this) run->cut = nullptr;
  }
  void BindTo(const Object& self);

  Routine get_return_object() { return Routine(this); }
  std::suspend_always initial_suspend() const noexcept { return {}; }
  struct Final {
    bool await_ready() const noexcept { return false; }
    void await_suspend(std::coroutine_handle<promise_type> body) const noexcept {
      promise_type& p = body.promise();
      if (p.run->cut == &p) p.run->cut = nullptr;
      p.run->inner = p.parent;
    }
    void await_resume() const noexcept {}
  };
  Final final_suspend() const noexcept { return {}; }
  void return_void() const {}
  void unhandled_exception() { error = std::current_exception(); }

  Nested await_transform(Routine child) { return {std::move(child), *run, *this}; }
  template <class S>
  Awaiting<S> await_transform(S source) {
    return {std::move(source), *run};
  }
  static void* operator new(std::size_t size) { return FramePool::Take(size); }
  static void operator delete(void* frame, std::size_t size) { FramePool::Give(frame, size); }
};

}  // namespace engine

template <class... A>
requires(sizeof...(A) > 0) struct std::coroutine_traits<engine::Routine, A...>
    : engine::Checked<engine::Routine::promise_type, A...> {
};
