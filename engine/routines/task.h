#pragma once
#include <memory>
#include <optional>
#include <type_traits>
#include <vector>

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/routines/waiter.h"

namespace engine {

struct Nothing {};
template <class T>
using ValueOf = std::conditional_t<std::is_void_v<T>, Nothing, T>;

// The result of a task. It outlives the coroutine, whose parameters and locals are freed as soon as the work is done.
template <class T>
struct Outcome {
  std::optional<ValueOf<T>> value;
  std::exception_ptr error;
  bool seen = false;
  Link waiters;

  bool Done() const { return value || error; }
  void Set(ValueOf<T> v) {
    if (Done()) return;
    value.emplace(std::move(v));
    ReleaseTasks(waiters);
  }
  void Fail(std::exception_ptr e) {
    if (Done()) return;
    error = e;
    ReleaseTasks(waiters);
  }
  ~Outcome() {
    if (error && !seen) LogException(error, "A task that nobody awaited");
  }
};

// Work that starts at once and may be awaited by several coroutines. Each gets its value or its exception.
template <class T = void>
class Task {
 public:
  struct promise_type;
  explicit Task(std::shared_ptr<Outcome<T>> outcome) : outcome_(std::move(outcome)) {}

  bool Done() const { return outcome_->Done(); }
  bool Failed() const { return outcome_->error != nullptr; }
  // Null when there is none. Asking marks the error as seen, so that it is not logged.
  std::exception_ptr Error() const {
    outcome_->seen = true;
    return outcome_->error;
  }

  void Wait(Waiter& w) const {
    outcome_->seen = true;
    w.For = Waiter::Outside;
    w.JoinEndOf(outcome_->waiters);
  }
  T Result() const {
    outcome_->seen = true;
    if (outcome_->error) std::rethrow_exception(outcome_->error);
    if constexpr (!std::is_void_v<T>) return *outcome_->value;
  }

 private:
  std::shared_ptr<Outcome<T>> outcome_;
};

// A task that is completed by a call, such as a button's or a service's answer. The first Set, Fail or Cancel counts.
template <class T = void>
class TaskSource {
 public:
  Task<T> Get() const { return Task<T>(outcome_); }
  bool Done() const { return outcome_->Done(); }
  void Set(ValueOf<T> value = {}) const { outcome_->Set(std::move(value)); }
  void Fail(std::exception_ptr error) const { outcome_->Fail(error); }
  void Cancel() const {
    outcome_->seen = true;
    outcome_->Fail(std::make_exception_ptr(Cancelled()));
  }

 private:
  std::shared_ptr<Outcome<T>> outcome_ = std::make_shared<Outcome<T>>();
};

struct TaskBody : Waiter {
  TaskBody();
  void Go() final {
    running = true;
    self.resume();  // the last statement: the body may have destroyed itself
  }
  bool Ending() const final { return ending; }
  void Suspended() final {
    running = false;
    if (ending) self.destroy();
  }
  void BindTo(const Object& object);

  std::coroutine_handle<> self;
  bool running = true, ending = false;
  Bond ofSelf, ofScheduler;
};

template <class T>
struct TaskPromise : TaskBody {
  void return_value(T value) { result.emplace(std::move(value)); }
  void Deliver() { outcome->Set(std::move(*result)); }
  std::shared_ptr<Outcome<T>> outcome = std::make_shared<Outcome<T>>();
  std::optional<T> result;
};
template <>
struct TaskPromise<void> : TaskBody {
  void return_void() const {}
  void Deliver() { outcome->Set({}); }
  std::shared_ptr<Outcome<void>> outcome = std::make_shared<Outcome<void>>();
};

template <class T>
struct Task<T>::promise_type : TaskPromise<T> {
  promise_type() { this->self = std::coroutine_handle<promise_type>::from_promise(*this); }
  template <EngineObject Self, class... A>
  explicit promise_type(Self& self, const A&...) : promise_type() {
    this->BindTo(self);
  }
  template <class Self, class... A>
  explicit promise_type(Self&, const A&...) : promise_type() {
    static_assert(!Captures<Self>(), "pass what the coroutine lambda needs as arguments");
  }
  ~promise_type() {
    if (this->outcome->Done()) return;
    this->outcome->seen = true;  // cancelled, which is no fault and not logged
    this->outcome->Fail(std::make_exception_ptr(Cancelled()));
  }
  Task get_return_object() { return Task(this->outcome); }
  std::suspend_never initial_suspend() const noexcept { return {}; }
  std::suspend_never final_suspend() noexcept {
    if (!this->outcome->Done()) this->Deliver();
    return {};
  }
  void unhandled_exception() { this->outcome->Fail(std::current_exception()); }
  template <class S>
  Awaiting<S> await_transform(S source) {
    return {std::move(source), *this};
  }
  static void* operator new(std::size_t size) { return FramePool::Take(size); }
  static void operator delete(void* frame, std::size_t size) { FramePool::Give(frame, size); }
};

// Ends when all tasks have ended. Fails with the first error, if any.
template <class T>
Task<> WhenAll(std::vector<Task<T>> tasks) {
  std::exception_ptr error;
  for (const Task<T>& task : tasks) {
    try {
      co_await task;
    } catch (...) {
      if (!error) error = std::current_exception();
    }
  }
  if (error) std::rethrow_exception(error);
}

// ---- cancelling: ends the wait, while the work goes on ----

class CancelToken {
 public:
  void Cancel() const;
  bool IsCancelled() const { return state_->cancelled; }

 private:
  template <class>
  friend struct Cancellable;
  struct State {
    bool cancelled = false;
    Link waits;
  };
  std::shared_ptr<State> state_ = std::make_shared<State>();
};

// co_await Cancellable(work, token) throws Cancelled as soon as the token is cancelled.
template <class S>
struct Cancellable {
  Cancellable(S source, CancelToken token) : source(std::move(source)), token(std::move(token)) {}
  bool Done() { return token.IsCancelled() || source.Done(); }
  void Wait(Waiter& w) {
    source.Wait(w);
    bond->What = &w;
    bond->JoinEndOf(token.state_->waits);
  }
  decltype(auto) Result() {
    bond->Unlink();
    if (token.IsCancelled()) throw Cancelled();
    return source.Result();
  }

  S source;
  CancelToken token;
  std::unique_ptr<Bond> bond = std::make_unique<Bond>();
};

}  // namespace engine

template <class T, class... A>
requires(sizeof...(A) > 0) struct std::coroutine_traits<engine::Task<T>, A...>
    : engine::Checked<typename engine::Task<T>::promise_type, A...> {
};
