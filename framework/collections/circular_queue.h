/*
 * Stores values in a fixed array used as a ring: head_ marks the oldest slot and count_ the number
 * in use. InternalIndex turns a position counted from the oldest into a slot, and adding, indexing
 * and iterating rely on it.
 */
#pragma once
#include <algorithm>
#include <vector>

#include "engine/errors/errors.h"
#include "framework/collections/index_iterator.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// First in, first out. A full queue drops its oldest value for a new one.
template <class T>
class CircularQueue {
 public:
  // All slots are created here, so T needs a default constructor. A capacity below 1 becomes 1,
  // which keeps the modulo valid.
  explicit CircularQueue(int capacity) : array_(std::max(capacity, 1)) {}

  int Capacity() const { return static_cast<int>(array_.size()); }
  int Count() const { return count_; }

  void Enqueue(T item) {
    // When full, this is the oldest slot: with capacity 3, head_ 1 and count_ 3, (3 + 1) % 3 is 1.
    // It is overwritten and head_ moves to 2.
    array_[InternalIndex(count_)] = std::move(item);
    if (count_ < Capacity()) {
      ++count_;
    } else {
      head_ = InternalIndex(1);
    }
  }
  T Dequeue() {
    if (count_ == 0) throw InvalidOperation("Tried to dequeue from empty CircularQueue");
    T item = std::move(array_[head_]);
    head_ = InternalIndex(1);
    --count_;
    return item;
  }
  const T& Peek() const {
    if (count_ == 0) throw InvalidOperation("Tried to peek from empty CircularQueue");
    return array_[head_];
  }
  // The old values stay in their slots until new ones overwrite them.
  void Clear() { head_ = count_ = 0; }

  const T& operator[](int index) const { return array_[InternalIndex(index)]; }  // 0 is the oldest
  auto begin() const { return IndexIterator<CircularQueue, T>(*this, 0); }
  auto end() const { return IndexIterator<CircularQueue, T>(*this, count_); }

 private:
  int InternalIndex(int index) const { return (index + head_) % Capacity(); }

  std::vector<T> array_;
  int head_ = 0, count_ = 0;
};

}  // namespace Ostrel::Nembra::Utilities
