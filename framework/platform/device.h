#pragma once
#include <string>

#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Facts about the device, for people to read. Empty when unknown.
struct Device {
  static std::string Name();  // the name that its owner has given it
  static std::string Model();
  static std::string OperatingSystem();
  static std::string Processor();
  static std::string Language();  // in English, such as "German"; for rare languages the code
};

}  // namespace Ostrel::Nembra::Utilities
