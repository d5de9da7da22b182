#pragma once
#include <string>

#include "engine/data/event.h"
#include "framework/json/parsable_element.h"

namespace Ostrel::Nembra::Utilities {

// Where a device is and what its player speaks. Empty means unknown.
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
  // Strictly, all four agree; otherwise only what both of them know, and no locale at all fits every device.
  bool IsValidForDevice(const LocaleInfo* checkInfo, bool strict) const;
};

// The device's locale, as far as the platform tells it. This one does not: there is no current locale.
class LocaleManager {
 public:
  static constexpr const char *ISO_639_1 = "to_iso_639_1", *ISO_639_2_B = "to_iso_639_2_b",
                              *ISO_639_2_T = "to_iso_639_2_t";

  LocaleManager();
  virtual ~LocaleManager() = default;
  static LocaleManager& GetInstance();  // made on first use
  static void Forget();

  static const LocaleInfo* GetCurrentLocale(bool refresh = false) {
    return GetInstance().GetCurrentLocale_Internal(refresh);
  }
  // The language's code in that standard; empty when the language or its code is unknown.
  static std::string GetLanuageCodeForStandard(const std::string& standard);
  static std::string GetLanguageCodeForStandard_ISO_639_1() { return GetLanuageCodeForStandard(ISO_639_1); }
  static std::string GetLanguageCodeForStandard_ISO_639_2_B() { return GetLanuageCodeForStandard(ISO_639_2_B); }
  static std::string GetLanguageCodeForStandard_ISO_639_2_T() { return GetLanuageCodeForStandard(ISO_639_2_T); }

  using LanguageMap =
      OrderedMap<std::string, OrderedMap<std::string, std::string>>;  // by standard, then by the device's code
  const LanguageMap& GetLanguageMap() const { return languageMap_; }

  Event<> OnCurrentLocaleUpdated;
  virtual void CurrentLocaleUpdated() { OnCurrentLocaleUpdated(); }

 protected:
  virtual const LocaleInfo* GetCurrentLocale_Internal(bool /*refresh*/) { return nullptr; }

 private:
  inline static constinit LocaleManager* instance_ = nullptr;
  LanguageMap languageMap_;  // of the authored text "Config/LanguageMap"
};

}  // namespace Ostrel::Nembra::Utilities
