#pragma once
#include <cstddef>
#include <iterator>

namespace Ostrel::Nembra::Utilities {

// Iterates over a container by index, where the order of its values is not that of their memory.
template <class Container, class T>
class IndexIterator {
 public:
  using value_type = T;
  using difference_type = std::ptrdiff_t;
  using pointer = const T*;
  using reference = T;
  using iterator_category = std::input_iterator_tag;

  IndexIterator(const Container& container, int index) : container_(&container), index_(index) {}
  decltype(auto) operator*() const { return (*container_)[index_]; }
  IndexIterator& operator++() { return ++index_, *this; }
  IndexIterator operator++(int) { return IndexIterator(*container_, index_++); }
  friend bool operator==(const IndexIterator& a, const IndexIterator& b) { return a.index_ == b.index_; }

 private:
  const Container* container_;
  int index_;
};

}  // namespace Ostrel::Nembra::Utilities
