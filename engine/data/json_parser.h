#pragma once
#include <functional>
#include <nlohmann/json.hpp>
#include <string>
#include <string_view>

#include "engine/data/json_text.h"

namespace engine {

// Parses all JSON text that others write. Both functions throw FormatError for text that cannot be parsed or nests
// deeper than DeepestJson. Included by sources only.

nlohmann::ordered_json ParseMessage(std::string_view text);

// A file under assets/, which may hold comments. Names that begin with "$" are kept for what the engine notes in such a
// text: they are left out and complained about.
nlohmann::ordered_json ParseAuthored(std::string_view text, const std::function<void(const std::string&)>& complain);

}  // namespace engine
