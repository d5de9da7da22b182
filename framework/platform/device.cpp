#include "framework/platform/device.h"

#include <sys/utsname.h>

#include <algorithm>
#include <cstdlib>

#include "engine/storage/files.h"
#include "engine/text/text.h"

namespace Ostrel::Nembra::Utilities {

static utsname AskSystem() {
  utsname system{};
  ::uname(&system);
  return system;
}

// The value after a key at the beginning of a line: "model name : …", "PRETTY_NAME=…".
static std::string ValueIn(const char* file, std::string_view key) {
  for (const std::string& line : Split(ReadFile(file).value_or(""), "\n")) {
    if (!line.starts_with(key)) continue;
    const std::string_view value = std::string_view(line).substr(line.find_first_of(":=") + 1);
    return Replace(Trim(value), "\"", "");
  }
  return "";
}

std::string Device::Name() { return AskSystem().nodename; }

std::string Device::Model() {
  const std::string name(Trim(ReadFile("/sys/class/dmi/id/product_name").value_or("")));
  return name.empty() ? AskSystem().machine : name;
}

std::string Device::OperatingSystem() {
  const utsname system = AskSystem();
  return ValueIn("/etc/os-release", "PRETTY_NAME") + " (" + system.sysname + " " + system.release + ")";
}

std::string Device::Language() {
  static constexpr std::pair<std::string_view, const char*> names[] = {
      {"ar", "Arabic"},    {"cs", "Czech"},   {"da", "Danish"},     {"de", "German"},    {"el", "Greek"},
      {"en", "English"},   {"es", "Spanish"}, {"fi", "Finnish"},    {"fr", "French"},    {"he", "Hebrew"},
      {"hu", "Hungarian"}, {"it", "Italian"}, {"ja", "Japanese"},   {"ko", "Korean"},    {"nb", "Norwegian"},
      {"nl", "Dutch"},     {"pl", "Polish"},  {"pt", "Portuguese"}, {"ro", "Romanian"},  {"ru", "Russian"},
      {"sv", "Swedish"},   {"th", "Thai"},    {"tr", "Turkish"},    {"uk", "Ukrainian"}, {"zh", "Chinese"}};
  std::string_view set;
  for (const char* const variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* const value = std::getenv(variable);
    if (set.empty() && value) set = value;
  }
  const std::string_view code = set.substr(0, set.find_first_of("_.@"));
  if (code.empty() || code == "C" || code == "POSIX") return "English";
  const auto* const known = std::ranges::find(names, code, &std::pair<std::string_view, const char*>::first);
  return known == std::end(names) ? std::string(code) : known->second;
}

std::string Device::Processor() { return ValueIn("/proc/cpuinfo", "model name"); }

}  // namespace Ostrel::Nembra::Utilities
