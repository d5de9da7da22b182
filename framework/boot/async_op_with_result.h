#pragma once
#include <exception>
#include <functional>
#include <memory>
#include <utility>

#include "engine/errors/errors.h"
#include "engine/objects/component.h"
#include "framework/boot/runnable.h"

namespace Ostrel::Nembra::GameCore {

enum class AsyncOpStatus { Pending, Failed, Succeeded };

// A result that comes some frames later. Call IsDone() once a frame, and read Status when it is true.
template <class TResult>
class AsyncOpWithResult {
 public:
  virtual ~AsyncOpWithResult() = default;
  virtual bool IsDone() { return Status != AsyncOpStatus::Pending; }

  TResult Result{};
  std::exception_ptr Exception;
  AsyncOpStatus Status = AsyncOpStatus::Pending;
};

template <class T>
class IRunnableWithResult : public IRunnable {
 public:
  virtual T Result() const = 0;  // valid once Run has ended
};

template <class T>
class IRunnableAsyncOpWithResult {
 public:
  virtual ~IRunnableAsyncOpWithResult() = default;
  virtual std::shared_ptr<AsyncOpWithResult<T>> RunAsync() = 0;
};

// A component that creates something for its caller in several frames. Each call runs it again.
template <class T>
class BootableComponentWithResult : public Component, public IRunnableAsyncOpWithResult<T> {
 public:
  std::shared_ptr<AsyncOpWithResult<T>> RunAsync() override {
    auto operation = std::make_shared<AsyncOpWithResult<T>>();
    StartRoutine(RunAction(Answer(operation)));
    return operation;
  }

 protected:
  virtual IRunnableWithResult<T>& Action() = 0;  // the work itself; it belongs to this component

 private:
  // Completes the operation in any case, also when the routine is stopped or the object is inactive: the caller would
  // otherwise wait for ever.
  class Answer {
   public:
    explicit Answer(std::shared_ptr<AsyncOpWithResult<T>> operation) : operation_(std::move(operation)) {}
    Answer(Answer&&) = default;
    ~Answer() {
      if (operation_) Fail(std::make_exception_ptr(InvalidOperation("The step was stopped before it had a result.")));
    }
    void Succeed(T result) {
      operation_->Result = std::move(result);
      End(AsyncOpStatus::Succeeded);
    }
    void Fail(std::exception_ptr error) {
      operation_->Exception = error;
      End(AsyncOpStatus::Failed);
    }

   private:
    void End(AsyncOpStatus status) { std::exchange(operation_, nullptr)->Status = status; }
    std::shared_ptr<AsyncOpWithResult<T>> operation_;
  };

  Routine RunAction(Answer answer) {
    try {
      IRunnableWithResult<T>& runnable = Action();
      if (co_await runnable.Run()) answer.Succeed(runnable.Result());
    } catch (...) {
      answer.Fail(std::current_exception());
      throw;  // the routine's error is logged, too
    }
  }
};

// Converts the result of another operation with a function.
template <class TResult, class TTransformed>
class ConvertResultAsyncOp final : public AsyncOpWithResult<TTransformed> {
 public:
  ConvertResultAsyncOp(std::function<TTransformed(const TResult&)> transformer,
                       std::shared_ptr<AsyncOpWithResult<TResult>> otherAsyncOp)
      : transformer_(std::move(transformer)), otherAsyncOp_(std::move(otherAsyncOp)) {}

  bool IsDone() override {
    if (otherAsyncOp_->Status != AsyncOpStatus::Pending) ConvertData();
    return this->Status != AsyncOpStatus::Pending;
  }
  void ConvertData() {
    try {
      this->Status = otherAsyncOp_->Status;
      this->Exception = otherAsyncOp_->Exception;
      if constexpr (requires { otherAsyncOp_->Result == nullptr; }) {
        if (otherAsyncOp_->Result == nullptr) return;
      }
      this->Result = transformer_(otherAsyncOp_->Result);
    } catch (...) {
      this->Status = AsyncOpStatus::Failed;
      this->Exception = std::current_exception();
    }
  }

 private:
  std::function<TTransformed(const TResult&)> transformer_;
  std::shared_ptr<AsyncOpWithResult<TResult>> otherAsyncOp_;
};

}  // namespace Ostrel::Nembra::GameCore
