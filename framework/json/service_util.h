/*
 * Converts messages to typed records and back through the engine's data descriptions.
 * ParseJsonMessage takes a message as a whole and reports a failure as one Error, whereas
 * ParseRows judges each row by itself, so that a bad row costs only that row.
 */
#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/json_text.h"
#include "engine/errors/errors.h"
#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/json/map_value.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Converts the JSON texts of the live-operations service to records and back.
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
  // Reads {"list": […]}. A row that cannot be read is left out and logged by its name.
  template <class T>
  static std::vector<T> ParseRows(std::string_view jsonString, std::string_view list, std::string T::*name) {
    // Bundles what the callback needs: it captures nothing and gets its state through the one
    // pointer.
    struct Rows {
      std::string_view List;
      std::string T::*Name;
      std::vector<T> All;
    } rows{list, name, {}};
    const auto read = [](void* to, const DataNode& message, const Reader&) {
      Rows& rows = *static_cast<Rows*>(to);
      const DataNode found = message.Member(rows.List);
      for (std::size_t i = 0; i < found.Size(); ++i) {
        // New for each row, so complaints about one do not count against the next.
        std::vector<std::string> complaints;
        Reader reader(complaints, Format("Row {0} of {1}", i, rows.List));
        reader.OfMessage = true;
        // Declared outside the try, so the log below can use the name even if reading threw
        // halfway.
        T row;
        try {
          engine::Value<T>::Read(row, found.At(i), reader);
        } catch (const std::exception& error) {
          // Turned into a complaint, so that both kinds of failure meet in the test below.
          reader.Complain(error.what());
        }
        if (complaints.empty())
          rows.All.push_back(std::move(row));
        else
          LogError(Format("'{0}' is left out. {1}", row.*rows.Name, complaints.front()));
      }
    };
    ParseJson(jsonString, read, &rows);
    return std::move(rows.All);
  }
  template <class T>
  static std::string SerializeObject(const T& object) {
    return ToJson(object);
  }
};

}  // namespace Ostrel::Nembra::Utilities
