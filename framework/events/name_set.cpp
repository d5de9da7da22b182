/*
 * Numbers names by keeping two containers in step: a map from name to index and a vector from
 * index to name. Names are added at the end and not removed, so an index stays valid.
 */
#include "framework/events/name_set.h"

#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"

namespace Ostrel::Nembra::GameCore {

int NameSet::IndexOf(std::string_view keyword) const {
  const auto found = indices_.find(keyword);
  return found == indices_.end() ? -1 : found->second;
}

int NameSet::GetIndex(std::string_view keyword) {
  // Define throws for a known name, so the lookup must come first.
  const int known = IndexOf(keyword);
  return known >= 0 ? known : Define(keyword);
}

int NameSet::Define(std::string_view keyword) {
  std::string name = ToLower(keyword);
  if (HasBeenDefined(name))
    throw InvalidArgument(Format("[{0}] '{1}' has been defined before", title_, name), "keyword");
  // Taken before the name is added: with two names present, the third gets 2.
  const int index = GetNumKeywords();
  indices_.emplace(name, index);
  names_.push_back(std::move(name));
  return index;
}

bool NameSet::ValidateIndex(int index, bool logError) const {
  if (index >= 0 && index < GetNumKeywords()) return true;
  if (logError) {
    LogError(Format(index < 0 ? "[{0}] invalid index: '{1}'" : "[{0}] index '{1}' out of range 0-{2}", title_, index,
                    GetNumKeywords()));
  }
  return false;
}

}  // namespace Ostrel::Nembra::GameCore
