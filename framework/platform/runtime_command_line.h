#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// A command line for devices that have none: the first line with text in "NembraCommandLine.txt" of the data folder.
// What follows "//" is a comment, also between quotes. The file is read anew by every call.
class RuntimeCommandLine {
 public:
  static std::string ReadCommandLineFromFile();  // empty when there is none
  static std::string CommandLine();  // on a desktop, the process's own in place of an empty one

  // Starts with the program's place. Blanks between double quotes do not split, and the quotes stay.
  static std::vector<std::string> GetCommandLineArgs();

  // What follows the first argument of that name, in any letter case; empty without one.
  static std::string ValueOf(const std::vector<std::string>& arguments, std::string_view option);
};

}  // namespace Ostrel::Nembra::Utilities
