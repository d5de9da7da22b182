#pragma once
#include <string>

#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Translates texts for code below the interface layer, which sets LocalizeFunc when it starts.
class LocalizationBridge {
 public:
  inline static constinit std::string (*LocalizeFunc)(const std::string& key) = nullptr;
  static std::string Localize(const std::string& key) { return LocalizeFunc ? LocalizeFunc(key) : key; }
};

}  // namespace Ostrel::Nembra::Utilities
