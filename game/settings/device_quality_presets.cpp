/*
 * Turns text into presets and looks a chip up among them. The order of the lines is kept, so of
 * two names that fit, the earlier line decides.
 */
#include "game/settings/device_quality_presets.h"

#include "engine/errors/errors.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"

namespace Vantor {

std::vector<DeviceQualityPresets::Settings> DeviceQualityPresets::Parse(std::string_view lines) {
  std::vector<Settings> presets;
  for (const std::string& line : Split(lines, "\n")) {
    const std::vector<std::string> fields = Split(line, ",");
    // Skips blank lines, such as the one after a last line break.
    if (fields.size() < 3) continue;
    const auto level = ParseNumber<int>(Trim(fields[1])), rate = ParseNumber<int>(Trim(fields[2]));
    if (!level || !rate) throw FormatError("No quality preset: " + line);
    presets.push_back({fields[0], *level, *rate});
  }
  return presets;
}

std::optional<DeviceQualityPresets::Settings> DeviceQualityPresets::Find(const std::vector<Settings>& presets,
                                                                         std::string_view deviceName) {
  const std::string device = ToLower(deviceName);
  // An empty name would be part of the first known name, whatever that is.
  if (device.empty()) return std::nullopt;
  for (const Settings& preset : presets) {
    const std::string known = ToLower(preset.GPUName);
    // "Mali-G57" finds "ARM Mali-G57 MP1" this way.
    if (device.find(known) != std::string::npos || known.find(device) != std::string::npos) return preset;
  }
  return std::nullopt;
}

}  // namespace Vantor
