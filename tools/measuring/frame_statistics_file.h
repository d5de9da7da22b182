#pragma once
#include <filesystem>
#include <string>
#include <utility>
#include <vector>

#include "game/names.h"

namespace Vantor::Tools {

// One measurement: the columns of the file in their order, each with its value.
using FrameStatisticsDefinition = std::vector<std::pair<std::string, std::string>>;

// Comma-separated lines under a line of names. What holds a comma, a quote or a line end stands in quotes.
std::vector<std::vector<std::string>> ReadCsv(std::string_view text);
std::string WriteCsv(const std::vector<std::vector<std::string>>& lines);

// Adds a line and keeps all others. A column that is new in the file comes last, empty in the older lines.
void AppendToCsvFile(const std::filesystem::path& file, const FrameStatisticsDefinition& measurement);

}  // namespace Vantor::Tools
