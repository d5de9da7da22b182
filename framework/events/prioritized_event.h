#pragma once
#include <algorithm>
#include <array>
#include <bit>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/errors/errors.h"
#include "engine/objects/object.h"
#include "engine/objects/take_out.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// For arguments that let a listener stop those after it.
class PrioritizedEventCancellable {
 public:
  virtual ~PrioritizedEventCancellable() = default;
  virtual bool Cancelled() const = 0;
  virtual void SetCancelled(bool cancelled) = 0;
};

// Calls its listeners in order of falling precedence, and equal ones in the order in which they were added. Each may
// change the argument for the next: buffs add up that way whenever a buffed value is read.
template <class T>
class PrioritizedEvent {
 public:
  using Sender = const void*;

  // Two callbacks are equal if they have the same method and object; a lambda equals only its copies. The method of a
  // component or service is not called after that is destroyed.
  class Callback {
   public:
    Callback(std::nullptr_t = nullptr) {}
    template <class C, class M>
    Callback(C* object, void (M::*method)(Sender, T&))
        : Call([target = Held<C>(object), method](Sender sender, T& argument) {
            if (target) ((*target).*method)(sender, argument);
          }),
          Object(static_cast<M*>(object)),
          InstanceId(IdOf(object)),
          Method(std::bit_cast<MethodKey>(method)) {}
    template <class F>
    requires std::invocable<F&, Sender, T&> Callback(F function) : Callback(std::make_shared<F>(std::move(function))) {}

    explicit operator bool() const { return static_cast<bool>(Call); }
    friend bool operator==(const Callback& a, const Callback& b) {
      return a.Object == b.Object && a.InstanceId == b.InstanceId && a.Method == b.Method;
    }

   private:
    friend class PrioritizedEvent;
    using MethodKey = std::array<std::ptrdiff_t, 2>;
    template <class C>
    using Held = std::conditional_t<std::is_base_of_v<engine::Object, C>, Ref<C>, C*>;
    template <class C>
    static std::int32_t IdOf(const C* object) {
      if constexpr (std::is_base_of_v<engine::Object, C>) {
        return object->InstanceId();
      } else {
        return 0;
      }
    }
    template <class F>
    explicit Callback(std::shared_ptr<F> function)
        : Call([function](Sender sender, T& argument) { (*function)(sender, argument); }), Object(function.get()) {}
    std::function<void(Sender, T&)> Call;
    const void* Object = nullptr;
    std::int32_t InstanceId = 0;  // tells the object from a later one at the same address
    MethodKey Method{};
  };

  virtual ~PrioritizedEvent() = default;

  // The listener is removed once `memberCallbackInstance` is destroyed. If that is null, the listener stays until it is
  // removed.
  void AddNullCheckedListener(float precedence, Ref<Object> memberCallbackInstance, Callback eventHandler) {
    if (!eventHandler) throw NullArgument("No callback", "No callback");
    if (HasListener(eventHandler)) return;
    Insert(std::make_shared<Listener>(std::move(eventHandler), precedence, memberCallbackInstance,
                                      bool(memberCallbackInstance)));
  }
  void AddNotNullCheckedListener(float precedence, Callback callback) {
    AddNullCheckedListener(precedence, nullptr, std::move(callback));
  }
  void RemoveListener(const Callback& eventHandler) {
    const auto gone = engine::TakeOut(listeners_, [&](const auto& l) { return l->Callback == eventHandler; });
  }
  void RemoveListeners() { const auto gone = std::exchange(listeners_, {}); }
  bool HasListener() const { return !listeners_.empty(); }
  bool HasListener(const Callback& callback) const {
    return std::any_of(listeners_.begin(), listeners_.end(), [&](const auto& l) { return l->Callback == callback; });
  }
  void CopyFrom(const PrioritizedEvent& other) {
    for (const auto& l : other.listeners_) {
      if (!HasListener(l->Callback)) Insert(l);
    }
  }
  virtual void Clear() {
    RemoveListeners();
    debug_ = false;
  }

  // There is no debug output, so neither switch has an effect.
  bool Debug() const { return debug_; }
  void SetDebug(bool on) { debug_ = on; }
  static constexpr bool ShouldDebug() { return false; }
  static void SetShouldDebug(bool) {}

  // Calls the listeners of this moment: one that is added or removed meanwhile is noticed at the next call.
  void Invoke(Sender sender, T& argument) {
    const std::size_t before = listeners_.size();
    const auto gone = engine::TakeOut(listeners_, [](const auto& l) { return l->OwnerCounts && !l->Owner; });
    auto* cancellable = dynamic_cast<PrioritizedEventCancellable*>(AsPolymorphic(argument));
    // With one listener, or one left of two, Cancelled stays as the caller has set it.
    if (cancellable && (before > 2 || listeners_.size() == 2)) cancellable->SetCancelled(false);

    struct Snapshot {  // a copy whose memory is used again; a nested call makes its own
      explicit Snapshot(PrioritizedEvent& event) : Event(event), Listeners(std::exchange(event.snapshot_, {})) {
        Listeners = event.listeners_;
      }
      ~Snapshot() {
        Listeners.clear();
        Event.snapshot_ = std::move(Listeners);
      }
      PrioritizedEvent& Event;
      std::vector<std::shared_ptr<const Listener>> Listeners;
    } now(*this);
    for (const auto& l : now.Listeners) {
      l->Callback.Call(sender, argument);
      if (cancellable && cancellable->Cancelled()) return;
    }
  }

 private:
  struct Listener {
    PrioritizedEvent::Callback Callback;
    float Precedence;
    Ref<Object> Owner;
    bool OwnerCounts;
  };
  void Insert(std::shared_ptr<const Listener> listener) {
    const auto lower = std::find_if(listeners_.begin(), listeners_.end(),
                                    [&](const auto& l) { return l->Precedence < listener->Precedence; });
    listeners_.insert(lower, std::move(listener));
  }
  static auto* AsPolymorphic(T& argument) {
    if constexpr (std::is_polymorphic_v<T>) {
      return &argument;
    } else {
      return static_cast<PrioritizedEventCancellable*>(nullptr);
    }
  }

  std::vector<std::shared_ptr<const Listener>> listeners_, snapshot_;
  bool debug_ = false;
};

// An argument from a pool.
class PooledPrioritizedEventArgs : public PrioritizedEventCancellable {
 public:
  bool Cancelled() const override { return cancelled_; }
  void SetCancelled(bool cancelled) override { cancelled_ = cancelled; }
  void Break() { SetCancelled(true); }  // the listeners after the caller are not called
  virtual void Reset() {}  // back to its first state, for the next use

 private:
  bool cancelled_ = false;
};

template <class T>
class PooledPrioritizedEvent final : public PrioritizedEvent<T> {
 public:
  static constexpr std::size_t MaxSpare = 64;
  struct GiveBack {
    void operator()(T* argument) const {
      if (Event->pool_.size() < MaxSpare) {
        Event->pool_.emplace_back(argument);
      } else {
        delete argument;
      }
    }
    PooledPrioritizedEvent* Event;
  };
  using Item = std::unique_ptr<T, GiveBack>;  // returns to the pool by itself; it must not outlive the event

  Item GetPooledItem() {
    std::unique_ptr<T> argument;
    if (pool_.empty()) {
      argument = std::make_unique<T>();
    } else {
      argument = std::move(pool_.back());
      pool_.pop_back();
    }
    argument->SetCancelled(false);
    argument->Reset();
    return Item(argument.release(), GiveBack{this});
  }
  void Clear() override {
    PrioritizedEvent<T>::Clear();
    pool_.clear();
  }
  int CountInactive() const { return static_cast<int>(pool_.size()); }

 private:
  std::vector<std::unique_ptr<T>> pool_;
};

}  // namespace Ostrel::Nembra::Utilities
