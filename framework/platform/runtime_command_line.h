#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// A command line for devices that have none: the first line with text in "NembraCommandLine.txt" in the data folder.
// Text after "//" is a comment, even between quotes. Each call reads the file again.
class RuntimeCommandLine {
 public:
  static std::string ReadCommandLineFromFile();  // empty when there is no such file or line
  static std::string CommandLine();  // if that line is empty, a desktop uses the command line of the process

  // The first argument is the program's path. Blanks between double quotes do not split, and the quotes are kept.
  static std::vector<std::string> GetCommandLineArgs();

  // The argument after the first one named `option`, in any letter case; empty when there is none.
  static std::string ValueOf(const std::vector<std::string>& arguments, std::string_view option);
};

}  // namespace Ostrel::Nembra::Utilities
