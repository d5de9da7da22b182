#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace services {

// Values by name, in the backend's order, which several screens show.
template <class T>
using Entries = std::vector<std::pair<std::string, T>>;
using Amounts = Entries<std::int64_t>;

template <class T>
const T* Lookup(const Entries<T>& entries, std::string_view name) {  // null if the name is unknown
  for (const auto& [key, value] : entries)
    if (key == name) return &value;
  return nullptr;
}

template <class T>
void Put(Entries<T>& entries, std::string_view name, T value) {  // replaces the value of that name, or appends it
  for (auto& [key, old] : entries) {
    if (key != name) continue;
    old = std::move(value);
    return;
  }
  entries.emplace_back(name, std::move(value));
}

inline std::int64_t AmountOf(const Amounts& amounts, std::string_view id) {  // 0 if the id is not listed
  const std::int64_t* const amount = Lookup(amounts, id);
  return amount ? *amount : 0;
}
inline void Increase(Amounts& amounts, std::string_view id, std::int64_t by) {
  Put(amounts, id, AmountOf(amounts, id) + by);
}

}  // namespace services
