#pragma once
#include "engine/data/describe.h"

namespace engine {

// A record that all copies share: nothing changes it once it is read.
template <class T>
struct Value<std::shared_ptr<const T>> : PlainValue<std::shared_ptr<const T>> {
  static void Read(std::shared_ptr<const T>& to, const DataNode& data, const Reader& reader) {
    const auto made = std::make_shared<T>();
    to = made;
    Value<T>::Read(*made, data, reader);
  }
  static void Write(const std::shared_ptr<const T>& from, DataWriter& data) { Value<T>::Write(*from, data); }
};
template <class T>
struct DataKind<std::shared_ptr<const T>> : DataKind<T> {};

// A shared value of one of several classes, see Part.
template <class I>
requires std::derived_from<I, Part>
struct Value<std::shared_ptr<const I>> : PlainValue<std::shared_ptr<const I>> {
  static void Read(std::shared_ptr<const I>& to, const DataNode& data, const Reader& reader) {
    std::unique_ptr<I> made;
    Value<std::unique_ptr<I>>::Read(made, data, reader);
    to = std::move(made);
  }
  static void Write(const std::shared_ptr<const I>& from, DataWriter& data) { WritePart(from.get(), data); }
};

template <class I>
requires std::derived_from<I, Part>
struct DataKind<std::shared_ptr<const I>> : DataKind<std::unique_ptr<I>> {
};

// Owners of such a list call each of its parts, so those that could not be read are dropped.
template <class I>
requires std::derived_from<I, Part>
struct Value<std::vector<std::shared_ptr<const I>>> : ListValue<std::vector<std::shared_ptr<const I>>> {
  using List = std::vector<std::shared_ptr<const I>>;
  static void Read(List& to, const DataNode& data, const Reader& reader) {
    to.assign(data.Size(), nullptr);
    for (std::size_t i = 0; i < to.size(); ++i) ListValue<List>::ReadElement(to[i], data, i, reader);
    std::erase(to, nullptr);
  }
};

}  // namespace engine
