#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// The names in a list separated by commas: "Hearts, Kites," has two.
std::vector<std::string> NamesIn(std::string_view list);

}  // namespace engine
