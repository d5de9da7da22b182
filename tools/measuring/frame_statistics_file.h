#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "game/names.h"

namespace Vantor::Tools {

// One line of the file: names and values of its columns, in order.
using FrameStatisticsDefinition = std::vector<std::pair<std::string, std::string>>;

// Comma-separated lines, the first of which holds the names. Cells with a comma, a quote or a line end are quoted.
std::vector<std::vector<std::string>> ReadCsv(std::string_view text);
std::string WriteCsv(const std::vector<std::vector<std::string>>& lines);

// Returns the text with one more line. A column that it lacks is added at the end, empty in older lines.
std::string AppendToCsv(std::string_view text, const FrameStatisticsDefinition& measurement);

}  // namespace Vantor::Tools
