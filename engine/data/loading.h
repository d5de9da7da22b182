#pragma once
#include <exception>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/data/assets.h"
#include "engine/routines/task.h"

namespace engine {

enum class LoadState { None, Loading, Succeeded, Failed };

// One request to load something. It finishes after exactly two frames, also when the asset is in memory already, so
// that equal seeds see equal frames.
struct LoadRequest {
  std::string Reference;
  std::uint64_t DueFrame = 0;
  LoadState State = LoadState::Loading;
  Ref<Object> Found;
  bool (*Fits)(Object& object) = nullptr;
  bool Released = false;
  TaskSource<> Finished;
  std::vector<std::function<void()>> WhenDone;

  void Finish();
};

// The requests that are not finished yet. Report finishes those that are due, once a frame.
class Loads {
 public:
  ~Loads();
  std::shared_ptr<LoadRequest> Begin(std::string reference, bool (*fits)(Object&));
  void Report();

 private:
  std::vector<std::shared_ptr<LoadRequest>> pending_;
};
inline constinit Loads* loads = nullptr;

// A loaded asset stays in memory until the process resets; releasing a handle only ends that handle.
template <class T>
class Handle {
 public:
  Handle() = default;
  explicit Handle(std::shared_ptr<LoadRequest> request) : request_(std::move(request)) {}

  bool Valid() const { return request_ && !request_->Released; }
  LoadState State() const { return Valid() ? request_->State : LoadState::None; }
  bool Done() const { return State() == LoadState::Succeeded || State() == LoadState::Failed; }
  std::exception_ptr Error() const { return State() == LoadState::Failed ? request_->Finished.Get().Error() : nullptr; }
  T* Result() const {  // null until it has succeeded
    if (State() != LoadState::Succeeded || !request_->Found) return nullptr;
    return static_cast<T*>(FindAs(*request_->Found, [](Object& o) -> void* { return dynamic_cast<T*>(&o); }));
  }

  // Calls `call` with this handle once the load is done; at once when it is done already. Never after a release.
  void WhenDone(std::function<void(Handle)> call) const {
    if (!Valid()) return;
    if (Done()) return call(*this);
    request_->WhenDone.push_back([call = std::move(call), handle = *this] { call(handle); });
  }
  void Wait() const {  // finishes the load inside the call
    if (State() == LoadState::Loading) request_->Finish();
  }
  Task<> Finished() const {  // fails with the load's error, or with Cancelled when the handle is released before
    if (request_) return request_->Finished.Get();
    const TaskSource<> none;
    none.Cancel();
    return none.Get();
  }
  void Release() {
    if (request_) request_->Released = true;
    request_ = nullptr;
  }
  friend bool operator==(const Handle&, const Handle&) = default;

 private:
  std::shared_ptr<LoadRequest> request_;
};

// By address, alias or GUID.
template <class T>
Handle<T> Load(std::string reference) {
  return Handle<T>(loads->Begin(std::move(reference), [](Object& object) {
    return FindAs(object, [](Object& o) -> void* { return dynamic_cast<T*>(&o); }) != nullptr;
  }));
}

}  // namespace engine
