/*
 * Checks a key-value store that keeps its settings as JSON text in one file and writes changes
 * through at once. The fixture reads that file directly, so the tests can compare what is on disk
 * with what the getters return. Restarting the game forces the settings to be read again. The
 * later tests make writes fail or damage the file and its spare, to see what survives.
 */
#include "framework/files/player_prefs_plus.h"

#include <gtest/gtest.h>

#include "engine/errors/errors.h"
#include "engine/loop/test_game.h"
#include "engine/storage/files.h"
#include "storage/trouble.h"

namespace Ostrel::Nembra::Utilities {
namespace {

struct Settings : testing::Test {
  std::optional<std::string> File() const { return ReadFile(path); }
  TestGame game;
  const std::filesystem::path path = game.DataFolder() / "PlayerPrefsPlus.json";
};

TEST_F(Settings, AreOnDiskWithEveryChange) {
  EXPECT_EQ(PlayerPrefsPlus::GetInt("Runs", 7), 7);
  // Deleting a missing key must not create a file.
  PlayerPrefsPlus::DeleteKey("Runs");
  EXPECT_EQ(File(), std::nullopt);
  PlayerPrefsPlus::SetInt("Runs", 5);
  EXPECT_EQ(File(), R"({"Runs":"5"})");
  PlayerPrefsPlus::DeleteAll();
  // Clearing the store removes the file instead of leaving an empty object behind.
  EXPECT_EQ(File(), std::nullopt);
  EXPECT_FALSE(PlayerPrefsPlus::HasKey("Runs"));
}

TEST_F(Settings, SurviveARestart) {
  PlayerPrefsPlus::SetFloat("Volume", 1 / 3.f);
  PlayerPrefsPlus::SetInt("Score", -12);
  PlayerPrefsPlus::SetString("Theme", "Mossvale \"é\"");
  PlayerPrefsPlus::SetString("Nothing", std::nullopt);
  game.Restart();
  // The value comes back from seven digits, which is the float just below 1 / 3.f, so the
  // comparison uses the shortened number.
  EXPECT_EQ(PlayerPrefsPlus::GetFloat("Volume"), 0.3333333f);
  EXPECT_EQ(PlayerPrefsPlus::GetInt("Score"), -12);
  EXPECT_EQ(PlayerPrefsPlus::GetString("Theme"), "Mossvale \"é\"");
  // A stored null stays distinct from a missing key, which gives an empty string.
  EXPECT_EQ(PlayerPrefsPlus::GetString("Nothing"), std::nullopt);
  EXPECT_EQ(PlayerPrefsPlus::GetString("Missing"), "");
}

TEST_F(Settings, ReadNumbersFromBeforeTheyAlwaysHadAPoint) {
  // A lone comma is read as the decimal point, so "0,75" is 0.75, while the commas in
  // "1,234,567.5" separate thousands. Surrounding spaces are ignored.
  WriteFile(path, R"({"Volume": "0,75", "Small": " -1E-05 ", "Great": "1,234,567.5", "Word": "abc"})");
  EXPECT_EQ(PlayerPrefsPlus::GetFloat("Volume"), 0.75f);
  EXPECT_EQ(PlayerPrefsPlus::GetFloat("Small"), -1e-5f);
  EXPECT_EQ(PlayerPrefsPlus::GetFloat("Great"), 1234567.5f);
  try {
    PlayerPrefsPlus::GetInt("Word");
    FAIL();
  } catch (const FormatError& error) {
    EXPECT_STREQ(error.what(), "Failed to parse json value to desired type for key Word");
  }
}

TEST_F(Settings, ThatTheDiskRefusesFollowAMomentLater) {
  PlayerPrefsPlus::SetString("Theme", "Mossvale");
  {
    const FullDisk disk(4);
    // The call throws, but the new value is kept in memory and reaches the disk by itself within
    // the next 1.1 seconds.
    EXPECT_THROW(PlayerPrefsPlus::SetString("Theme", "Sands"), FileError);
  }
  game.Run(1.1);
  EXPECT_EQ(File(), R"({"Theme":"Sands"})");

  game.Restart();
  {
    const Unopenable refused(path);
    EXPECT_THROW(PlayerPrefsPlus::SetInt("Runs", 5), FileError);
  }
  // Here the restart itself has to bring the refused value to disk, since no time passes in
  // between.
  game.Restart();
  EXPECT_EQ(File(), R"({"Runs":"5","Theme":"Sands"})");
}

TEST_F(Settings, OutliveADamagedFile) {
  PlayerPrefsPlus::SetFloat("Volume", 0.25f);
  const std::string whole = *File();
  // Half a file, an empty one and one of zero bytes stand for interrupted writes. The value must
  // return and the main file must be whole again.
  for (const std::string& damaged : {whole.substr(0, whole.size() / 2), std::string(), std::string(whole.size(), 0)}) {
    WriteFile(path, damaged);
    game.Restart();
    EXPECT_EQ(PlayerPrefsPlus::GetFloat("Volume"), 0.25f) << damaged;
    EXPECT_EQ(File(), whole);
  }
}

TEST_F(Settings, StartEmptyFromTornFilesAndAreUsableAgain) {
  for (const char* torn : {"", "{\"Volume\": \"0.", "[1, 2]", "{\"Volume\": {}}"}) {
    // Both files are damaged, since an intact spare would restore the value.
    for (const auto& each : {path, SpareOf(path)}) WriteFile(each, torn);
    game.Restart();
    EXPECT_EQ(PlayerPrefsPlus::GetFloat("Volume", 1), 1) << torn;
    EXPECT_EQ(ReadFile(path.string() + ".unreadable"), torn);
    PlayerPrefsPlus::SetFloat("Volume", 0.5f);
    game.Restart();
    EXPECT_EQ(PlayerPrefsPlus::GetFloat("Volume"), 0.5f);
  }
  PlayerPrefsPlus::DeleteAll();
  // The spare and the ".unreadable" copy hold settings as well, so clearing must remove them too.
  EXPECT_TRUE(std::filesystem::is_empty(game.DataFolder())) << "the next player could read it";
}

}  // namespace
}  // namespace Ostrel::Nembra::Utilities
