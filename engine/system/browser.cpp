/*
 * Passes an address to the device's browser only after checking its scheme and characters, and
 * logs each one that does not open.
 */
#include "engine/system/browser.h"

#include <SDL_misc.h>

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/text.h"

namespace engine {

static bool IsWebAddress(const std::string& address) {
  // Unsigned, so the bytes of UTF-8 above 127 pass; as negative chars they would count as below a
  // space.
  if (std::ranges::any_of(address, [](unsigned char c) { return c <= ' ' || c == 127; })) return false;
  for (const std::string_view scheme : {"https://", "http://"}) {
    if (StartsWithIgnoringCase(address, scheme)) return address.size() > scheme.size();
  }
  return false;
}

// The library starts the browser with a list of arguments, never through a shell.
Browser::Browser() : Start([](const std::string& address) { return SDL_OpenURL(address.c_str()) == 0; }) {}

bool Browser::Open(const std::string& address) const {
  const bool opened = IsWebAddress(address) && Start(address);
  if (!opened) LogWarning("Cannot open \"" + address + "\" in a browser");
  return opened;
}

}  // namespace engine
