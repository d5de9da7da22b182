#pragma once
#include <memory>
#include <string>

#include "engine/data/event.h"
#include "framework/json/parsable_element.h"

namespace Ostrel::Nembra::Utilities {

// Where the device is, and the player's language. Empty texts mean unknown.
struct LocaleInfo final : IParsableJsonListElement {
  std::string Country, Country_iso3, LanguageCode, TimeZone;

  LocaleInfo() = default;
  explicit LocaleInfo(std::string country, std::string countryIso3, std::string languageCode = "",
                      std::string timeZone = "")
      : Country(std::move(country)),
        Country_iso3(std::move(countryIso3)),
        LanguageCode(std::move(languageCode)),
        TimeZone(std::move(timeZone)) {}
  explicit LocaleInfo(std::string_view json) { IParsableJsonListElementMethods::FromJsonString(*this, json); }

  bool FromDict(const JsonDictionary& dict) override;
  std::optional<JsonDictionary> ToDict() const override;

  static bool StrictCompareValues(std::string_view source, std::string_view check);
  // `strict`: all four values must be equal. Otherwise unknown values are ignored, and null fits every device.
  bool IsValidForDevice(const LocaleInfo* checkInfo, bool strict) const;
};

// The device's locale on platforms that report one. Here GetCurrentLocale returns null.
class LocaleManager {
 public:
  static constexpr const char *ISO_639_1 = "to_iso_639_1", *ISO_639_2_B = "to_iso_639_2_b",
                              *ISO_639_2_T = "to_iso_639_2_t";

  LocaleManager();
  virtual ~LocaleManager() = default;
  static LocaleManager& GetInstance();  // created at the first call
  static void SetInstance(std::unique_ptr<LocaleManager> manager);  // for platforms that report a locale
  static void Forget();

  static const LocaleInfo* GetCurrentLocale(bool refresh = false) {
    return GetInstance().GetCurrentLocale_Internal(refresh);
  }
  // Converts a language code to this standard; empty when the language or its code is unknown.
  static std::string GetLanuageCodeForStandard(const std::string& standard);
  static std::string GetLanguageCodeForStandard_ISO_639_1() { return GetLanuageCodeForStandard(ISO_639_1); }
  static std::string GetLanguageCodeForStandard_ISO_639_2_B() { return GetLanuageCodeForStandard(ISO_639_2_B); }
  static std::string GetLanguageCodeForStandard_ISO_639_2_T() { return GetLanuageCodeForStandard(ISO_639_2_T); }

  // For each standard its language codes, by the codes that the device uses.
  using LanguageMap = OrderedMap<std::string, OrderedMap<std::string, std::string>>;
  const LanguageMap& GetLanguageMap() const { return languageMap_; }

  Event<> OnCurrentLocaleUpdated;
  virtual void CurrentLocaleUpdated() { OnCurrentLocaleUpdated(); }

 protected:
  virtual const LocaleInfo* GetCurrentLocale_Internal(bool /*refresh*/) { return nullptr; }

 private:
  inline static constinit LocaleManager* instance_ = nullptr;
  LanguageMap languageMap_;  // from the text asset "Config/LanguageMap"
};

}  // namespace Ostrel::Nembra::Utilities
