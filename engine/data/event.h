#pragma once
#include <functional>
#include <memory>
#include <vector>

#include "engine/data/describe.h"
#include "engine/objects/take_out.h"

namespace engine {

// Listeners that a file wires to an event: {"target": "#Menu", "call": "Close", "with": 1}.
struct WiredCall {
  Ref<Object> Target;
  const Operation* Method = nullptr;
  std::shared_ptr<void> Fixed;  // the argument that the file gives, instead of the event's own
};
WiredCall ReadWiredCall(const DataNode& data, const std::type_info& arguments, const Reader& reader);

// Calls its listeners in the order they were added. One removed meanwhile is not called any more, one added meanwhile
// is called the next time. Listeners of an object end with that object.
template <class... A>
class Event {
 public:
  using Token = std::uint32_t;

  Token Add(std::function<void(A...)> call) { return Insert({.Call = std::move(call)}); }
  Token Add(Ref<Object> owner, std::function<void(A...)> call) {
    return Insert({.Call = std::move(call), .Owner = owner, .Owned = true});
  }
  // The same method of the same object can be found and removed again. It may return a Task, which runs unawaited: its
  // error is logged.
  template <class T, class C, class R>
  Token Add(T* object, R (C::*method)(A...)) {
    return Insert({.Call = [object, method](A... a) { (object->*method)(a...); },
                   .Owner = static_cast<Object*>(object),
                   .Owned = true,
                   .Method = Key(method)});
  }
  template <class T, class C, class R>
  bool Has(T* object, R (C::*method)(A...)) const {
    return Find(object, Key(method)) >= 0;
  }
  template <class T, class C, class R>
  void Remove(T* object, R (C::*method)(A...)) {  // removes the latest listener with this object and method
    const int found = Find(object, Key(method));
    if (found >= 0) RemoveIf([&, latest = (*listeners_)[found].get()](const Listener& l) { return &l == latest; });
  }

  void Remove(Token token) {
    RemoveIf([=](const Listener& l) { return l.Token == token; });
  }
  void RemoveOwner(Ref<Object> owner) {
    RemoveIf([=](const Listener& l) { return l.Owned && l.Owner == owner; });
  }
  void RemoveAll() {  // listeners wired in a file stay
    RemoveIf([](const Listener& l) { return !l.Wired.Method; });
  }
  bool Empty() const { return !listeners_ || listeners_->empty(); }

  void operator()(A... arguments) const {
    const auto now = listeners_;  // keeps the list that is being called; changes go to a new one
    if (!now) return;
    for (const auto& l : *now) {
      if (l->Removed || (l->Owned && !l->Owner)) continue;
      if (l->Call) {
        l->Call(arguments...);
        continue;
      }
      void* list[] = {const_cast<void*>(static_cast<const void*>(&arguments))..., nullptr};
      if (l->Wired.Fixed) list[0] = l->Wired.Fixed.get();
      l->Wired.Method->Call(l->Wired.Method->Method.get(), *l->Owner, list);
    }
  }

 private:
  friend struct Value<Event>;
  using MethodKey = std::array<std::ptrdiff_t, 2>;
  struct Listener {
    std::function<void(A...)> Call;
    Ref<Object> Owner;
    bool Owned = false, Removed = false;
    MethodKey Method{};
    WiredCall Wired;
    Event::Token Token = 0;
  };
  using List = std::vector<std::shared_ptr<Listener>>;

  template <class M>
  static MethodKey Key(M method) {
    return std::bit_cast<MethodKey>(method);
  }
  int Find(const Object* object, MethodKey method) const {
    const Ref<const Object> owner = object;
    for (int i = listeners_ ? static_cast<int>(listeners_->size()) - 1 : -1; i >= 0; --i) {
      const Listener& l = *(*listeners_)[i];
      if (l.Owned && l.Method == method && l.Owner.InstanceId() == owner.InstanceId()) return i;
    }
    return -1;
  }
  List& Own() {
    if (!listeners_) listeners_ = std::make_shared<List>();
    if (listeners_.use_count() > 1) listeners_ = std::make_shared<List>(*listeners_);
    return *listeners_;
  }
  Token Insert(Listener l) {
    l.Token = ++last_;
    // Before the list grows, those whose owner is destroyed are dropped: few listeners remove themselves.
    if (listeners_ && listeners_->size() == listeners_->capacity())
      RemoveIf([](const Listener& other) { return other.Owned && !other.Owner; });
    Own().push_back(std::make_shared<Listener>(std::move(l)));
    return last_;
  }
  template <class F>
  void RemoveIf(F goes) {
    if (!listeners_) return;
    const auto gone = TakeOut(Own(), [&](const auto& l) { return goes(*l) && (l->Removed = true); });
  }

  std::shared_ptr<List> listeners_;
  Token last_ = 0;
};

template <class... A>
struct Value<Event<A...>> {
  static void Read(Event<A...>& to, const DataNode& data, const Reader& reader) {
    to.RemoveIf([](const auto& l) { return l.Wired.Method != nullptr; });
    for (std::size_t i = 0; i < data.Size(); ++i) {
      const WiredCall call =
          ReadWiredCall(data.At(i), typeid(void(std::decay_t<A>...)), reader.Inside(std::to_string(i)));
      if (call.Target) to.Insert({.Owner = call.Target, .Owned = true, .Wired = call});
    }
  }
  // Copies only the listeners wired in a file.
  static void Copy(Event<A...>& to, const Event<A...>& from, const Copier& copier) {
    if (!from.listeners_) return;
    for (const auto& l : *from.listeners_) {
      if (!l->Wired.Method) continue;
      WiredCall call = l->Wired;
      if (call.Fixed) call.Fixed = call.Method->CopyArgument(call.Fixed.get(), copier);
      to.Insert({.Owner = copier.Map(l->Owner), .Owned = true, .Wired = std::move(call)});
    }
  }
  static void Write(const Event<A...>&, DataWriter& data) { data.SetList(); }
};
template <class... A>
struct DataKind<Event<A...>> {
  static std::string Text() { return "list of {target, call, with}"; }
};

}  // namespace engine
