#pragma once
#include <string>
#include <string_view>

namespace engine {

// Every class that data may name, with its fields, their defaults and its operations, for whoever writes the files.
// With a word, only those in whose name or fields it stands. Needs a game that runs: defaults are those of real objects.
std::string TextOfTypes(std::string_view word);

}  // namespace engine
