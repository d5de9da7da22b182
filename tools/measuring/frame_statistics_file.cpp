/*
 * Reads and writes comma-separated text as lines of cells, and adds a measurement to such a table.
 * AppendToCsv parses the whole text, matches values to columns by name in the first line, and
 * writes everything anew, because a new column changes the older lines too.
 */
#include "tools/measuring/frame_statistics_file.h"

#include <algorithm>

#include "engine/text/text.h"

namespace Vantor::Tools {

std::vector<std::vector<std::string>> ReadCsv(std::string_view text) {
  std::vector<std::vector<std::string>> lines;
  bool isQuoted = false, isNewLine = true;
  for (std::size_t i = 0; i < text.size(); ++i) {
    // A line begins only when a letter follows, so the line end that closes the text adds no empty
    // line, and empty text gives no lines at all.
    if (std::exchange(isNewLine, false)) lines.push_back({""});
    std::string& cell = lines.back().back();
    const char letter = text[i];
    if (letter == '"') {
      // Inside quotes, two quotes stand for one: "a""b" reads as a"b.
      if (isQuoted && text.substr(i + 1).starts_with('"')) {
        cell += text[++i];
      } else {
        isQuoted = !isQuoted;
      }
    } else if (isQuoted) {
      cell += letter;
    } else if (letter == ',') {
      lines.back().emplace_back();
    } else if (letter == '\n') {
      isNewLine = true;
    } else if (letter != '\r') {
      cell += letter;
    }
  }
  return lines;
}

std::string WriteCsv(const std::vector<std::vector<std::string>>& lines) {
  std::string text;
  for (const auto& line : lines) {
    std::vector<std::string> cells = line;
    for (std::string& cell : cells) {
      // ReadCsv turns the quoted form back into the same cell.
      if (cell.empty() || cell.find_first_of(",\"\n") != cell.npos) cell = '"' + Replace(cell, "\"", "\"\"") + '"';
    }
    text += Join(cells, ",") + "\n";
  }
  return text;
}

std::string AppendToCsv(std::string_view text, const FrameStatisticsDefinition& measurement) {
  auto lines = ReadCsv(text);
  // The first measurement fills this empty line with its column names.
  if (lines.empty()) lines.emplace_back();
  std::vector<std::string> cells(lines[0].size());
  for (const auto& [name, value] : measurement) {
    const auto column = std::ranges::find(lines[0], name);
    if (column != lines[0].end()) {
      cells[column - lines[0].begin()] = value;
    } else {
      // Names and cells grow together, so a column's index fits both.
      lines[0].push_back(name);
      cells.push_back(value);
    }
  }
  lines.push_back(std::move(cells));
  // Only lengthens: a line with more cells than there are names keeps them.
  for (auto& line : lines) line.resize(std::max(line.size(), lines[0].size()));
  return WriteCsv(lines);
}

}  // namespace Vantor::Tools
