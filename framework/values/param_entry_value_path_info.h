#pragma once
#include <string>
#include <vector>

namespace TalvikStudio {

// The values that a tool offers for a parameter.
struct ParamEntryValuePathInfo {
  std::string Name;
  std::vector<std::string> Values;
  std::string Path;  // where the values come from; empty: they are written by hand
  bool MultiplyBy100 = false;
  const std::string& ToString() const { return Name; }
};

}  // namespace TalvikStudio
