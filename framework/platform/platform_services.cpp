#include "framework/platform/platform_services.h"

#include <SDL_cpuinfo.h>
#include <unistd.h>

#include "engine/storage/files.h"
#include "engine/storage/preferences.h"
#include "engine/text/guid.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"

namespace Ostrel::Nembra::Utilities {

void OSAlertManager::DismissAlert(const std::string& message) {
  const std::vector<std::string> parts = Split(message, "<!--!>");
  const std::optional<int> index = ParseNumber<int>(parts[0]);
  if (!index) return;
  const std::string text = parts.size() > 1 ? parts[1] : "";
  AlertButtonPressedEvent(*index, text);
  if (*index == 0) AlertButton0PressedEvent(text);
  if (*index == 1) AlertButton1PressedEvent(text);
  if (*index == 2) AlertButton2PressedEvent(text);
}

bool SystemUtilities::IsValidForOSVersion(const SemanticVersion& min, const SemanticVersion& max) {
  const std::optional<SemanticVersion> version = GetOSVersionNumber();
  return version && min <= *version && *version <= max;
}

int SystemUtilities::GetHardwareMemorySize() { return RoundUp(SDL_GetSystemRAM(), 256); }

int SystemUtilities::GetUsedMemorySize() {
  const std::vector<std::string> pages = Split(ReadFile("/proc/self/statm").value_or("0 0"), " ");
  return static_cast<int>(ParseNumber<std::int64_t>(pages[1]).value_or(0) * ::sysconf(_SC_PAGESIZE) >> 20);
}

int SystemUtilities::RoundUp(int numToRound, int multiple) {
  const int rest = multiple == 0 ? 0 : numToRound % multiple;
  return rest == 0 ? numToRound : numToRound + multiple - rest;
}

std::string SystemUtilities::GetVendorID() {
  if (!preferences->Has("VendorID")) preferences->SetText("VendorID", Guid::Random().ToString());
  return preferences->GetText("VendorID");
}

}  // namespace Ostrel::Nembra::Utilities
