#pragma once
#include <vector>

#include "engine/math/colour.h"

namespace engine {

class Copier;
class DataNode;
class DataWriter;
class Reader;

// Colours that run into each other, alpha included. Before the first and after the last they stay.
// In data: [[at, "#RRGGBBAA"], …], mostly from 0 to 1.
class Gradient {
 public:
  struct Key {
    float At;
    engine::Colour Colour;
    friend bool operator==(const Key&, const Key&) = default;
  };
  Gradient() = default;
  explicit Gradient(std::vector<Key> keys) : keys_(std::move(keys)) {}  // the keys must be in order

  Colour At(float place) const;  // white without keys
  bool Empty() const { return keys_.empty(); }
  const std::vector<Key>& Keys() const { return keys_; }
  friend bool operator==(const Gradient&, const Gradient&) = default;

 private:
  std::vector<Key> keys_;
};

template <class T>
struct Value;
template <>
struct Value<Gradient> {
  static void Read(Gradient& to, const DataNode& data, const Reader& reader);
  static void Copy(Gradient& to, const Gradient& from, const Copier&) { to = from; }
  static void Write(const Gradient& from, DataWriter& data);
};

}  // namespace engine
