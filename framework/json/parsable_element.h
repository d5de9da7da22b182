#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/storage/files.h"
#include "framework/files/path_utilities.h"
#include "framework/json/dictionary_helper.h"
#include "framework/json/mini_json.h"

namespace Ostrel::Nembra::Utilities {

// A record that can be converted to a JSON dictionary and back.
class IParsableJsonListElement {
 public:
  virtual ~IParsableJsonListElement() = default;
  virtual bool FromDict(const JsonDictionary& dict) = 0;
  virtual std::optional<JsonDictionary> ToDict() const = 0;
};

// Converts records to JSON text, and lists of records to a dictionary: {"Count": 2, "Entry0": {…}, "Entry1": {…}}.
struct IParsableJsonListElementMethods {
  static bool FromJsonString(IParsableJsonListElement& element, std::string_view jsonString) {
    const auto dict = jsonString.empty() ? std::nullopt : dictionaryFromJson(jsonString);
    return dict && element.FromDict(*dict);
  }
  static std::string ToJsonString(const IParsableJsonListElement& element) {
    const auto dict = element.ToDict();
    return dict ? toJson(*dict) : "";
  }

  template <class T>
  static JsonDictionary ListToDict(const std::vector<T>& list) {
    JsonDictionary dict{{"Count", static_cast<int>(list.size())}};
    for (std::size_t i = 0; i < list.size(); ++i) dict.Set("Entry" + std::to_string(i), JsonValueOf(list[i]));
    return dict;
  }
  // None when Count is -1 or an entry is no dictionary. Throws NotFound when an entry is missing.
  template <class T>
  static std::optional<std::vector<T>> ListFromDict(const JsonDictionary& dict) {
    const int count = DictionaryHelper::ReadInt(dict, "Count");
    if (count == -1) return {};
    if (count < 0) throw InvalidArgument("A list cannot have " + std::to_string(count) + " entries.", "Count");
    std::vector<T> list;
    bool good = true;
    for (int i = 0; i < count; ++i) {  // a wrong count ends at the first missing entry, which throws
      if (const auto* entry = dict.At("Entry" + std::to_string(i)).template As<JsonDictionary>()) {
        list.emplace_back().FromDict(*entry);
      } else {
        good = false;
      }
    }
    return good ? std::optional(std::move(list)) : std::nullopt;
  }
  template <class T>
  static std::string ListToJsonString(const std::vector<T>& list) {
    return toJson(ListToDict(list));
  }
  template <class T>
  static std::optional<std::vector<T>> ListFromJsonString(std::string_view jsonString) {
    const auto dict = dictionaryFromJson(jsonString);
    return dict ? ListFromDict<T>(*dict) : std::nullopt;
  }

  static JsonValue JsonValueOf(const IParsableJsonListElement& element) {
    auto dict = element.ToDict();
    return dict ? JsonValue(std::move(*dict)) : JsonValue();
  }
};

// A record that is stored in a text file.
class JsonFileHandler : public IParsableJsonListElement {
 public:
  std::optional<JsonDictionary> ToDict() const override { return {}; }
  bool FromDict(const JsonDictionary&) override { return false; }
  virtual std::string GetAssetName() const { return ""; }
  virtual std::string GetExtension() const { return "txt"; }
  virtual std::string GetFolder() const { return "Resources"; }
  virtual std::string GetAssetFilename() const {
    return PathUtilities::CombinePath({GetFolder(), GetAssetName() + "." + GetExtension()});
  }
  virtual std::string GetAssetPathName() const { return PathUtilities::CombinePath({"Assets", GetAssetFilename()}); }
  virtual std::string GetAssetFullPath() const;
  virtual std::string GetJSONString() const { return ""; }

  bool LoadFromFile();  // false when the file does not exist
};

}  // namespace Ostrel::Nembra::Utilities
