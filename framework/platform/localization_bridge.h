#pragma once
#include <string>

#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Lets code below the interface speak the player's language: the interface puts its own look-up in here when it starts.
class LocalizationBridge {
 public:
  inline static constinit std::string (*LocalizeFunc)(const std::string& key) = nullptr;
  static std::string Localize(const std::string& key) { return LocalizeFunc ? LocalizeFunc(key) : key; }
};

}  // namespace Ostrel::Nembra::Utilities
