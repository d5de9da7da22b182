#pragma once
#include <algorithm>
#include <utility>
#include <vector>

#include "framework/collections/index_iterator.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// The latest values of a stream, the oldest first. A full buffer replaces its oldest value.
template <class T>
class OrderedRingBuffer {
 public:
  explicit OrderedRingBuffer(int capacity) : capacity_(std::max(capacity, 1)) {}

  int Capacity() const { return capacity_; }
  int Count() const { return static_cast<int>(data_.size()); }
  bool IsFull() const { return Count() >= capacity_; }

  void Add(T value) {
    if (!IsFull()) return data_.push_back(std::move(value));
    data_[cursor_] = std::move(value);
    cursor_ = (cursor_ + 1) % capacity_;
  }
  void Clear() {
    data_.clear();
    cursor_ = 0;
  }

  // 0 is the oldest, -1 the newest; any other index wraps around. An empty buffer returns an empty value.
  T Get(int index) const { return data_.empty() ? T{} : data_[Wrap(index)]; }
  T operator[](int index) const { return Get(index); }
  T GetFirst() const { return Get(0); }
  T GetLast() const { return Get(-1); }

  // The values in order. The list is the buffer itself: later additions change it.
  const std::vector<T>& GetOrderedList() {
    std::rotate(data_.begin(), data_.begin() + cursor_, data_.end());
    cursor_ = 0;
    return data_;
  }
  const std::vector<T>& GetRaw() const { return data_; }  // in the order in which they are stored

  int Wrap(int index) const { return WrapLogic(index, cursor_, Count()); }
  static int WrapLogic(int index, int cursor, int size) {
    if (size == 0) return 0;
    const int place = (index + cursor) % size;
    return place < 0 ? place + size : place;
  }

  auto begin() const { return IndexIterator<OrderedRingBuffer, T>(*this, 0); }
  auto end() const { return IndexIterator<OrderedRingBuffer, T>(*this, Count()); }

 private:
  std::vector<T> data_;
  int capacity_, cursor_ = 0;  // cursor_: index of the oldest value
};

}  // namespace Ostrel::Nembra::Utilities
