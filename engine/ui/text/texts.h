#pragma once
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/data/data_asset.h"
#include "engine/data/event.h"

namespace engine {

// Texts of one language by their keys. Several files may add to one table; each needs the label "texts".
class StringTable final : public DataAsset {
 public:
  static void Describe(TypeBuilder<StringTable>& type);
  struct Entries {
    std::vector<std::pair<std::string, std::string>> All;
  };
  std::string Table = "StringTableCollectionDefault";
  std::string Language = "en";  // as in ISO 639
  Entries Texts;  // {"Misc_Days": "days"}
};
template <>
struct Value<StringTable::Entries> : PlainValue<StringTable::Entries> {
  static void Read(StringTable::Entries& to, const DataNode& data, const Reader& reader);
  static void Write(const StringTable::Entries& from, DataWriter& data);
};

// The game's texts in the player's language, or in English where that has no translation.
class Texts {
 public:
  static constexpr std::string_view DefaultTable = "StringTableCollectionDefault";

  // An unknown key gives a text with the words "no translation" and the key.
  std::string Find(std::string_view key, std::string_view table = DefaultTable);

  const std::string& Language() const { return language_; }
  void SetLanguage(std::string language);  // all labels on the screen change at once
  std::vector<std::string> Languages();  // the languages that have texts, sorted
  Event<> LanguageChanged;

 private:
  using Entries = std::unordered_map<std::string, std::string>;
  void Load();
  std::unordered_map<std::string, Entries> languages_;  // by language; keys begin with their table's name
  std::string language_ = "en";
};
inline constinit Texts* texts = nullptr;

}  // namespace engine
