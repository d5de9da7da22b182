#pragma once
#include <cstdint>
#include <map>
#include <string>
#include <utility>

#include "engine/objects/object.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities::RemoteConfig {

// Marks a value that remote configuration may set, by its object and its name in data:
//   RemoteConfigValueAttribute::Mark(*this, "Speed");
class RemoteConfigValueAttribute {
 public:
  struct Metadata {};  // what is known of one value; nothing yet

  static void Mark(const Object& target, std::string member) {
    All().try_emplace({target.InstanceId(), std::move(member)});
  }
  static const Metadata* Find(const Object& target, const std::string& member) {  // null when it is not marked
    const auto found = All().find({target.InstanceId(), member});
    return found == All().end() ? nullptr : &found->second;
  }
  static void ResetStatics() { All().clear(); }

 private:
  static std::map<std::pair<std::int32_t, std::string>, Metadata>& All() {
    static std::map<std::pair<std::int32_t, std::string>, Metadata> all;
    return all;
  }
};

}  // namespace Ostrel::Nembra::Utilities::RemoteConfig
