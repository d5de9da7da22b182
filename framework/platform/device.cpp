#include "framework/platform/device.h"

#include <sys/utsname.h>

#include "engine/storage/files.h"
#include "engine/text/text.h"

namespace Ostrel::Nembra::Utilities {

static utsname AskSystem() {
  utsname system{};
  ::uname(&system);
  return system;
}

// What stands behind a key at the beginning of a line: "model name : …", "PRETTY_NAME=…".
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

std::string Device::Processor() { return ValueIn("/proc/cpuinfo", "model name"); }

}  // namespace Ostrel::Nembra::Utilities
