#pragma once
#include <string>
#include <string_view>

namespace engine {

// Every class that data may name, with its fields, their defaults and its operations, for authors of data files. A word
// narrows the list to classes in whose name or fields it occurs. The game must be running: defaults are those of real
// objects.
std::string TextOfTypes(std::string_view word);

}  // namespace engine
