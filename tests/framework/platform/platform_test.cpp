/*
 * Feeds small platform helpers fixed inputs and compares the answers: version ordering, locale
 * matching and language codes, the forced update prompt, ordinal endings, alert answers, address
 * building, status conversion and a checksum. Tests that need engine globals such as assets, the
 * browser or the scenes first create a TestGame. The longest path runs from JSON assets through an
 * instantiated gate to a prompt, whose button opens the browser and quits.
 */
#include <gmock/gmock.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/system/browser.h"
#include "framework/files/cryptography.h"
#include "framework/platform/force_update.h"
#include "framework/platform/locale.h"
#include "framework/platform/platform_services.h"
#include "framework/platform/urls.h"
#include "framework/values/string_helper.h"

namespace Ostrel::Nembra::Utilities {
namespace {

TEST(SemanticVersion, SortsAsReleasesFollowEachOther) {
  // Strictly rising, so comparing neighbours proves the whole order. Numeric parts compare as
  // numbers: beta.2 comes before beta.11 and 1.2.0 before 1.10.0. A numeric pre-release part sorts
  // below a word, and a pre-release sorts below its release.
  const char* rising[] = {"1.0.0-1",      "1.0.0-alpha",   "1.0.0-alpha.1", "1.0.0-alpha.beta",
                          "1.0.0-beta.2", "1.0.0-beta.11", "1.0.0",         "1.2.0",
                          "1.10.0"};
  for (int i = 1; i < 9; ++i)
    EXPECT_LT(*SemanticVersion::Parse(rising[i - 1]), *SemanticVersion::Parse(rising[i])) << rising[i];
  // Build metadata takes no part in equality.
  EXPECT_EQ(SemanticVersion::Parse("1.2.0+build"), SemanticVersion::Parse("1.2.0"));
  // Three numeric parts are required, with no leading letter, and a hyphen must be followed by a
  // pre-release.
  for (const char* text : {"", "1.2", "1.2.x", "1.2.0-", "1.-2.0", "v1.2.0"})
    EXPECT_FALSE(SemanticVersion::Parse(text)) << text;
}

TEST(Locale, FitsDevicesThatSayNothingElse) {
  const LocaleInfo full("NZ", "NZL", "en", "Pacific/Auckland"), country("nz", "");
  // The device gives just a country, in lower case, and still fits a locale with more fields. With
  // the flag set, the same pair no longer fits.
  EXPECT_TRUE(full.IsValidForDevice(&country, false));
  EXPECT_FALSE(full.IsValidForDevice(&country, true));
  EXPECT_TRUE(full.IsValidForDevice(nullptr, false));
  EXPECT_TRUE(LocaleInfo().IsValidForDevice(&country, false));
  const LocaleInfo empty;
  EXPECT_TRUE(LocaleInfo().IsValidForDevice(&empty, true));
  // Empty fields are left out of the JSON, and the constructor reads that short form back.
  EXPECT_EQ(IParsableJsonListElementMethods::ToJsonString(LocaleInfo("", "", "en")), R"({"La":"en"})");
  EXPECT_EQ(LocaleInfo(R"({"La":"en"})").LanguageCode, "en");
  const TestGame game;
  EXPECT_EQ(LocaleManager::GetLanguageCodeForStandard_ISO_639_1(), "");
}

TEST(Locale, TranslatesTheCodeOfTheDevicesLanguage) {
  struct GermanDevice final : LocaleManager {
    // Returns the address of a member, so the pointer is good as long as this manager lives.
    const LocaleInfo* GetCurrentLocale_Internal(bool) override { return &locale; }
    const LocaleInfo locale{"DE", "DEU", "de"};
  };
  const TestGame game;
  LocaleManager::SetInstance(std::make_unique<GermanDevice>());
  EXPECT_EQ(LocaleManager::GetLanguageCodeForStandard_ISO_639_1(), "de");
  // German tells the two ISO 639-2 sets apart: the bibliographic code is "ger", the terminological
  // one "deu".
  EXPECT_EQ(LocaleManager::GetLanguageCodeForStandard_ISO_639_2_B(), "ger");
  EXPECT_EQ(LocaleManager::GetLanguageCodeForStandard_ISO_639_2_T(), "deu");
}

TEST(ForceUpdate, StopsVersionsThatAreTooOld) {
  TestGame game;
  assets->AddText("update/data", R"({"type": "ForceUpdateData", "Version": "1.2.0"})");
  // "#:Label" and "#:Button" point at components on the prompt's own object.
  assets->AddText("update/prompt", R"({"type": "Template", "root": {"name": "Prompt", "components": [
      {"type": "Label"}, {"type": "Button"},
      {"type": "UIForceUpdate_EngineUI", "TitleText": "#:Label", "UpdateButton": "#:Button"}]}})");
  assets->AddText("update/gate", R"({"type": "Template", "root": {"name": "Gate", "components": [
      {"type": "ForceUpdate", "Data": "update/data", "UIPrefab": "update/prompt"}]}})");
  std::string opened;
  // The comma expression stores the address and then returns true as the result of the start.
  browser->Start = [&](const std::string& address) { return opened = address, true; };
  auto& gate = *Instantiate(*assets->Find<SceneObject>("update/gate")).Find<ForceUpdate>();
  gate.ConfigureFromJSON(R"({"URL": "https://store.example/vantor"})");
  // The minimum itself passes, with or without build metadata, so no prompt may exist yet.
  for (const char* version : {"1.2.0", "1.2.0+7", "2.0.0"}) gate.CheckVersion(*SemanticVersion::Parse(version));
  EXPECT_FALSE(scenes->FindByName("Prompt(Clone)"));
  // 1.2.0-beta sorts below 1.2.0, so this pre-release is stopped although its three numbers are
  // equal.
  gate.CheckVersion(*SemanticVersion::Parse("1.2.0-beta"));
  SceneObject* prompt = scenes->FindByName("Prompt(Clone)");
  ASSERT_TRUE(prompt);
  EXPECT_EQ(prompt->Find<Label>()->Text(), "Quit and Update");
  prompt->Find<Button>()->Click();
  EXPECT_EQ(opened, "https://store.example/vantor");
  EXPECT_TRUE(Engine::Quitting());
}

TEST(StringHelper, KnowsOrdinals) {
  // 11, 12 and 13 take "th" despite their last digit, while 22 goes by it. The sign is ignored, so
  // -3 ends like 3.
  const std::pair<int, const char*> cases[] = {{1, "st"},  {2, "nd"},  {3, "rd"},  {4, "th"},  {11, "th"},
                                               {12, "th"}, {13, "th"}, {22, "nd"}, {-3, "rd"}, {0, "th"}};
  for (const auto& [number, suffix] : cases) EXPECT_EQ(StringHelper::GetOrdinalSuffix(number), suffix) << number;
}

TEST(PlatformServices, DecodeTheDevicesAnswers) {
  const TestGame game;
  std::string told;
  platformServices->Alert->AlertButtonPressedEvent.Add(
      [&](int button, const std::string& text) { told += std::to_string(button) + text; });
  platformServices->Alert->AlertButton1PressedEvent.Add([&](const std::string& text) { told += "!" + text; });
  // An answer is a button number, the separator and a text. "1<!--!>OK" raises the general event
  // and then the one for button 1, giving "1OK!OK". "x" is no number and raises nothing, while a
  // bare "0" counts as button 0 with empty text.
  for (const char* answer : {"1<!--!>OK", "3<!--!>Later", "x<!--!>Later", "0"})
    platformServices->Alert->DismissAlert(answer);
  EXPECT_EQ(told, "1OK!OK3Later0");
  EXPECT_EQ(SystemUtilities::RoundUp(10, 4), 12);
  // A step of 0 returns the number unchanged instead of dividing by it.
  EXPECT_EQ(SystemUtilities::RoundUp(7, 0), 7);
  EXPECT_EQ(SystemUtilities::GetVendorID(), SystemUtilities::GetVendorID());
  EXPECT_GT(SystemUtilities::GetUsedMemorySize(), 0);
}

TEST(Urls, JoinTheValuesOfOneName) {
  UrlBuilder url("B");
  url.AddGETParameter("x", "1");
  url.AddGETParameter("y", "2");
  url.AddGETParameter("x", "3");
  // A repeated name is joined with a comma at the place where it first appeared, so x stays ahead
  // of y.
  EXPECT_EQ(url.ToString(), "B?x=1,3&y=2");
  // Some negative codes turn into HTTP statuses. A real status such as 503 passes through, and so
  // does -998.
  const std::pair<int, int> codes[] = {{-1001, 408}, {-1, 400}, {-1017, 400}, {503, 503}, {-998, -998}};
  for (const auto& [code, status] : codes) EXPECT_EQ(WebRequestErrorConverter::Convert(code), status) << code;
}

TEST(Crc32, GivesThePublishedCheckValue) {
  const std::string digits = "123456789";
  EXPECT_EQ(Crc32::Calculate({reinterpret_cast<const std::uint8_t*>(digits.data()), digits.size()}), 0xCBF43926);
}

}  // namespace
}  // namespace Ostrel::Nembra::Utilities
