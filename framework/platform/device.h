#pragma once
#include <string>

#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// What the device tells of itself, for people to read. Empty where it tells nothing.
struct Device {
  static std::string Name();  // as its owner calls it
  static std::string Model();
  static std::string OperatingSystem();
  static std::string Processor();
  static std::string Language();  // in English: "German"; of a rare one its code
};

}  // namespace Ostrel::Nembra::Utilities
