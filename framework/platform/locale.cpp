#include "framework/platform/locale.h"

#include <utility>

#include "engine/log/log.h"
#include "engine/text/text.h"
#include "framework/files/resource_helper.h"

namespace Ostrel::Nembra::Utilities {

// ---- LocaleInfo ----

static constexpr std::pair<const char*, std::string LocaleInfo::*> Fields[] = {{"Cc", &LocaleInfo::Country},
                                                                               {"Cc3", &LocaleInfo::Country_iso3},
                                                                               {"La", &LocaleInfo::LanguageCode},
                                                                               {"TZ", &LocaleInfo::TimeZone}};

bool LocaleInfo::FromDict(const JsonDictionary& dict) {
  for (const auto& [key, field] : Fields) this->*field = DictionaryHelper::ReadString(dict, key, "").value_or("");
  return true;
}

std::optional<JsonDictionary> LocaleInfo::ToDict() const {
  JsonDictionary dict;
  for (const auto& [key, field] : Fields) DictionaryHelper::AddString(dict, key, this->*field);
  return dict;
}

bool LocaleInfo::StrictCompareValues(std::string_view source, std::string_view check) {
  return EqualsIgnoringCase(source, check);
}

bool LocaleInfo::IsValidForDevice(const LocaleInfo* checkInfo, bool strict) const {
  if (!checkInfo) return !strict;
  for (const auto& [key, field] : Fields) {
    const std::string &own = this->*field, &other = checkInfo->*field;
    const bool compared = strict || (!own.empty() && !other.empty());
    if (compared && !StrictCompareValues(own, other)) return false;
  }
  return true;
}

// ---- LocaleManager ----

LocaleManager& LocaleManager::GetInstance() {
  if (!instance_) instance_ = new LocaleManager;
  return *instance_;
}

void LocaleManager::SetInstance(std::unique_ptr<LocaleManager> manager) {
  delete std::exchange(instance_, manager.release());
}

void LocaleManager::Forget() { delete std::exchange(instance_, nullptr); }

LocaleManager::LocaleManager() {
  const std::optional<std::string> text = ResourceHelper::LoadText("Config/LanguageMap");
  if (!text) return;
  try {
    const JsonDictionary standards = dictionaryFromJson(*text).value_or(JsonDictionary());
    for (const auto& [standard, codes] : standards) {
      DictionaryHelper::ReadDictionaryStringString(standards, standard, languageMap_[standard]);
    }
  } catch (const Error& error) {
    LogError(std::string("Config/LanguageMap: ") + error.what());
  }
}

std::string LocaleManager::GetLanuageCodeForStandard(const std::string& standard) {
  const LocaleInfo* locale = GetCurrentLocale();
  const auto* codes = GetInstance().GetLanguageMap().Find(standard);
  const std::string* code = locale && codes ? codes->Find(locale->LanguageCode) : nullptr;
  return code ? *code : "";
}

}  // namespace Ostrel::Nembra::Utilities
