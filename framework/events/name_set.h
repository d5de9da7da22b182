#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/text/text.h"
#include "framework/names.h"

namespace Ostrel::Nembra::GameCore {

// Numbers names 0, 1, 2 … in the order of their first use. Letter case does not matter.
class NameSet {
 public:
  explicit NameSet(std::string title = "NameSet") : title_(std::move(title)) {}

  int GetIndex(std::string_view keyword);  // adds a new name
  int Define(std::string_view keyword);  // throws InvalidArgument for a known name
  bool HasBeenDefined(std::string_view keyword) const { return IndexOf(keyword) >= 0; }
  int IndexOf(std::string_view keyword) const;  // -1 when unknown
  bool ValidateIndex(int index, bool logError) const;
  const std::string& GetKeywordAtIndex(int index) const { return names_.at(index); }  // in lower case
  int GetNumKeywords() const { return static_cast<int>(names_.size()); }

 private:
  std::string title_;  // for messages
  std::unordered_map<std::string, int, HashIgnoringCase, SameIgnoringCase> indices_;
  std::vector<std::string> names_;
};

}  // namespace Ostrel::Nembra::GameCore
