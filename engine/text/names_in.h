#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// What stands between commas: "Hearts, Kites," has two names.
std::vector<std::string> NamesIn(std::string_view list);

}  // namespace engine
