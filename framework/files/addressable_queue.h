#pragma once
#include <algorithm>
#include <queue>
#include <string>

#include "engine/data/loading.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Keeps the handles of the latest `size` loads. A new load releases the oldest one.
template <class T>
class AddressableQueue {
 public:
  explicit AddressableQueue(int size) : size_(std::max(size, 1)) {}
  ~AddressableQueue() { ReleaseAll(); }
  AddressableQueue(const AddressableQueue&) = delete;

  Handle<T> LoadAddressableAssetAsync(std::string reference) {
    if (queue_.size() >= size_) ReleaseOldest();
    queue_.push(Load<T>(std::move(reference)));
    return queue_.back();
  }
  void ReleaseOldest() {
    queue_.front().Release();
    queue_.pop();
  }
  void ReleaseAll() {
    while (!queue_.empty()) ReleaseOldest();
  }

 private:
  std::size_t size_;
  std::queue<Handle<T>> queue_;
};

}  // namespace Ostrel::Nembra::GameCore
