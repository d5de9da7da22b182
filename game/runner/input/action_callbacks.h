#pragma once
#include <map>
#include <string>
#include <vector>

#include "engine/input/action.h"
#include "framework/names.h"

namespace Ostrel::Nembra::RunnerMode {

// Calls one method of each receiver whenever its action is started, performed or canceled.
template <class Receiver>
class ActionCallbacks {
 public:
  struct Callback {
    InputAction& Action;
    void (Receiver::*Method)(const ActionReading&);
  };
  ActionCallbacks(std::initializer_list<Callback> callbacks) : callbacks_(callbacks) {}

  void AddCallbacks(Receiver* instance) {  // ignores null, and a receiver that was added before
    if (!instance || subscriptions_.contains(instance)) return;
    Subscription& subscription = *(subscriptions_[instance] = MakeOwned<Subscription>());
    for (const Callback& callback : callbacks_) {
      const auto call = [instance, method = callback.Method](const ActionReading& reading) {
        (instance->*method)(reading);
      };
      for (auto* const event : {&callback.Action.Started, &callback.Action.Performed, &callback.Action.Canceled}) {
        event->Add(&subscription, call);
      }
    }
  }
  void RemoveCallbacks(Receiver* instance) { subscriptions_.erase(instance); }
  void SetCallbacks(Receiver* instance) {  // removes all others
    subscriptions_.clear();
    AddCallbacks(instance);
  }

 private:
  struct Subscription final : Object {  // listeners end with their owner
    const std::string& Name() const override { return name; }
    std::string name = "Subscription";
  };

  std::vector<Callback> callbacks_;
  std::map<Receiver*, Owned<Subscription>> subscriptions_;
};

}  // namespace Ostrel::Nembra::RunnerMode
