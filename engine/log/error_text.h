#pragma once
#include <exception>
#include <string>
#include <string_view>

namespace engine {

// What an error says, after where it ended: for whoever writes logs.
std::string TextOf(const std::exception_ptr& error, std::string_view where);

}  // namespace engine
