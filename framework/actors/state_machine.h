#pragma once
#include <string>
#include <string_view>

#include "engine/data/event.h"
#include "engine/errors/errors.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

class IReadOnlyState {
 public:
  virtual ~IReadOnlyState() = default;
  virtual std::string_view DisplayName() const = 0;
};

// What a user (a runner, an effect, an obstacle) does while it is in one state.
template <class T>
class IState : public IReadOnlyState {
 public:
  virtual void Enter(T& user) = 0;
  virtual void Exit(T& user) = 0;
  virtual void Update(T& user, float deltaTime) = 0;
};

template <class T>
class State : public IState<T> {
 public:
  std::string_view DisplayName() const final { return displayName_; }
  void Enter(T&) override {}
  void Exit(T&) override {}
  void Update(T&, float) override {}

 protected:
  explicit State(std::string_view displayName) : displayName_(displayName) {}  // the class's name

 private:
  std::string displayName_;
};

// Holds one state at a time. The owner creates the states once and keeps them.
template <class T>
class StateMachine final {
 public:
  StateMachine(T* user, IState<T>* initialState) : user_(user) {
    if (!user) throw NullArgument("Trying to create a StateMachine with a null user.", "user");
    if (!initialState) throw NullArgument("Tried to create a StateMachine with a null initial state.", "initialState");
    EnterState(*initialState);
  }
  StateMachine(const StateMachine&) = delete;

  // A change that Enter or Exit asks for is complete before OnStateChange tells of the outer one.
  void ChangeState(IState<T>* newState) {
    if (!newState) throw NullArgument("Tried to ChangeState to a null state.", "newState");
    EnterState(*newState);
    OnStateChange(newState);
  }
  void Update(float deltaTime) { currentState_->Update(*user_, deltaTime); }

  const IReadOnlyState* CurrentState() const { return currentState_; }
  T& User() const { return *user_; }

  Event<IState<T>*> OnStateChange;  // also called when the state was the current one already

 private:
  void EnterState(IState<T>& newState) {
    if (currentState_ == &newState) return;
    if (currentState_) currentState_->Exit(*user_);
    currentState_ = &newState;
    newState.Enter(*user_);
  }

  T* user_;
  IState<T>* currentState_ = nullptr;
};

}  // namespace Ostrel::Nembra::GameCore
