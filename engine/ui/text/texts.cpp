/*
 * Finds texts by language, table and key. The first lookup gathers the string tables labelled
 * "texts" into one map per language, and later lookups use those maps. A key missing in the
 * current language is sought in English, and after that a message stands in for the text. Changing
 * the language reloads nothing: it retranslates the labels, then raises LanguageChanged.
 */
#include "engine/ui/text/texts.h"

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "engine/ui/label.h"

namespace engine {

void Value<StringTable::Entries>::Read(StringTable::Entries& to, const DataNode& data, const Reader&) {
  // Reading replaces the old entries instead of adding to them.
  to.All.clear();
  for (const auto& [key, text] : data.Members()) to.All.emplace_back(key, text.Text());
}
void Value<StringTable::Entries>::Write(const StringTable::Entries& from, DataWriter& data) {
  data.SetRecord();
  for (const auto& [key, text] : from.All) data.Member(key).SetText(text);
}

void StringTable::Describe(TypeBuilder<StringTable>& type) {
  type.Field("Table", &StringTable::Table)
      .Field("Language", &StringTable::Language)
      .Field("Texts", &StringTable::Texts);
}

static std::string KeyIn(std::string_view table, std::string_view key) {
  return std::string(table) + '/' + std::string(key);
}

void Texts::Load() {
  if (!languages_.empty()) return;
  // Makes the map non-empty even if there are no tables, so the test above lets loading happen
  // once. English is therefore listed by Languages in any case.
  languages_["en"];
  for (const std::string& address : assets->WithLabel("texts")) {
    const auto* table = assets->Find<StringTable>(address);
    if (!table) continue;
    Entries& entries = languages_[table->Language];
    // emplace keeps the text that is already there, so the first table loaded wins when two give
    // the same key.
    for (const auto& [key, text] : table->Texts.All) entries.emplace(KeyIn(table->Table, key), text);
  }
}

std::string Texts::Find(std::string_view key, std::string_view table) {
  Load();
  const std::string full = KeyIn(table, key);
  for (const std::string& language : {language_, std::string("en")}) {
    const auto known = languages_.find(language);
    if (known == languages_.end()) continue;
    if (const auto text = known->second.find(full); text != known->second.end()) return text->second;
  }
  return Format("There is no translation for '{0}' in {1}", key, table);
}

void Texts::SetLanguage(std::string language) {
  if (language == language_) return;
  // Set before the calls below, so that a lookup made from them uses the new language. A language
  // without tables is accepted, and Find then falls back to English.
  language_ = std::move(language);
  for (Label* label : scenes->FindAll<Label>()) label->Translate();  // inactive labels follow when they are enabled
  LanguageChanged();
}

std::vector<std::string> Texts::Languages() {
  Load();
  std::vector<std::string> all;
  for (const auto& [language, entries] : languages_) all.push_back(language);
  std::sort(all.begin(), all.end());
  return all;
}

}  // namespace engine
