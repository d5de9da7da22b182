#include "framework/platform/runtime_command_line.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/text/text.h"

namespace Ostrel::Nembra::Utilities {

namespace {

// On a phone the process has only the app's name as its argument, which is no command line.
std::vector<std::string> ArgumentsOfProcess() {
#ifdef __ANDROID__
  return {""};
#else
  std::string all = ReadFile("/proc/self/cmdline").value_or("");
  if (all.ends_with('\0')) all.pop_back();
  return Split(all, std::string_view("\0", 1));
#endif
}

// Restores the quotes that the shell has removed. Without them each hyphen inside would begin an option of its own.
std::string InQuotes(const std::string& argument) {
  return argument.starts_with('-') || argument.find_first_of(" -") == argument.npos ? argument : '"' + argument + '"';
}

}  // namespace

std::string RuntimeCommandLine::ReadCommandLineFromFile() {
  const std::string path = DataFolder() / "NembraCommandLine.txt";
  const std::optional<std::string> text = ReadText(path);
  if (!text) {
    Log("[RuntimeCommandLine] No file found at " + path);
    return "";
  }
  for (const std::string& line : Split(*text, "\n")) {
    const std::string_view command = Trim(std::string_view(line).substr(0, line.find("//")));
    if (command.empty()) continue;
    Log("[RuntimeCommandLine] Returning command line " + std::string(command) + " from " + path);
    return std::string(command);
  }
  Log("[RuntimeCommandLine] Returning empty command line from " + path);
  return "";
}

std::string RuntimeCommandLine::CommandLine() {
  std::string line = ReadCommandLineFromFile();
  if (!line.empty()) return line;
  std::vector<std::string> arguments = ArgumentsOfProcess();
  std::ranges::transform(arguments, arguments.begin(), InQuotes);
  return Join(arguments, " ");
}

std::vector<std::string> RuntimeCommandLine::GetCommandLineArgs() {
  const std::string line = ReadCommandLineFromFile();
  if (line.empty()) return ArgumentsOfProcess();
  std::vector<std::string> arguments{"", ""};
  const auto quotes = std::ranges::count(line, '"');
  bool quoted = quotes % 2 != 0;  // with an odd number of quotes nothing is split
  for (const char c : line) {
    if (c == '"' && quotes % 2 == 0) quoted = !quoted;
    if (c == ' ' && !quoted) {
      arguments.emplace_back();
    } else {
      arguments.back() += c;
    }
  }
  return arguments;
}

std::string RuntimeCommandLine::ValueOf(const std::vector<std::string>& arguments, std::string_view option) {
  for (std::size_t i = 0; i + 1 < arguments.size(); ++i) {
    if (EqualsIgnoringCase(arguments[i], option)) return arguments[i + 1];
  }
  return "";
}

}  // namespace Ostrel::Nembra::Utilities
