/*
 * Splits a list at its commas, trims the pieces and drops those left blank.
 */
#include "engine/text/names_in.h"

#include "engine/text/text.h"

namespace engine {

std::vector<std::string> NamesIn(std::string_view list) {
  std::vector<std::string> names;
  for (const std::string& name : Split(list, ","))
    if (!Trim(name).empty()) names.emplace_back(Trim(name));
  return names;
}

}  // namespace engine
