#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/json_text.h"
#include "engine/errors/errors.h"
#include "framework/json/map_value.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Turns the JSON texts of the live-operations service into records, and back.
class ServiceUtil {
 public:
  template <class T>
  static T ParseJsonMessage(std::string_view jsonString) {
    try {
      return FromJson<T>(jsonString);
    } catch (const std::exception& error) {
      throw Error(std::string("Exception trying to parse ") + error.what());
    }
  }
  template <class T>
  static std::vector<T> ParseJsonMessageToList(std::string_view jsonString) {
    return ParseJsonMessage<std::vector<T>>(jsonString);
  }
  template <class T>
  static std::string SerializeObject(const T& object) {
    return ToJson(object);
  }
};

}  // namespace Ostrel::Nembra::Utilities
