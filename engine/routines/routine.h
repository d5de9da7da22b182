#pragma once
#include "engine/routines/waiter.h"

namespace engine {

struct Run;

// The body of a routine that has not been started, or that somebody awaits.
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
  bool Step();  // by hand: on to its next wait, whatever it waits for; false once it has ended

 private:
  friend struct Run;
  friend struct promise_type;
  friend struct Nested;
  explicit Routine(promise_type* body = nullptr);
  void Destroy();
  promise_type* body_ = nullptr;
};

// A started routine. May be kept for ever: what has ended is not running.
class RoutineHandle {
 public:
  bool Running() const { return life_.Alive(); }
  void Stop();  // also what is nested in it

  // co_await gives true when it came to its end, false when it was stopped meanwhile.
  bool Done() const { return !Running(); }
  void Wait(Waiter& waiter) const;
  bool Result(const Waiter& waiter) const { return !waiter.Stopped; }

 private:
  friend struct Run;
  Run* run_ = nullptr;
  Life life_;
};

// One started routine with everything nested in it: a stack of bodies, the innermost being the one to resume.
struct Run final : Waiter {
  using Body = Routine::promise_type;

  static void Start(Routine routine, Object& starter, Link& itsRuns, RoutineHandle& handle);
  explicit Run(Body* body);

  void Go() override { ByHand ? Sleep(Frame) : Advance(); }
  bool Ending() const override { return cut != nullptr; }
  void Cut(Body& body);  // ends it and what it awaits; who awaits it goes on
  void Advance();
  void Finish();

  Routine root;  // holds the outermost body, unless it is stepped by hand
  Body *outer, *inner;
  Body* cut = nullptr;  // outermost body that has to go
  bool running = false;
  std::exception_ptr* caller = nullptr;  // of Step
  Ref<Object> starter;  // for messages; null when it is stepped by hand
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
  Bond ofSelf;  // ends when the object goes whose fields the body uses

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
