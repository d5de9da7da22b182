#pragma once
#include <exception>
#include <string>
#include <string_view>

namespace engine {

// The log line for an error: `where`, a colon and its message.
std::string TextOf(const std::exception_ptr& error, std::string_view where);

}  // namespace engine
