#include "engine/storage/preferences.h"

#include <gtest/gtest.h>

#include <optional>

#include "engine/storage/files.h"
#include "storage/data_folder.h"

namespace engine {
namespace {

TEST(Preferences, SurviveARestart) {
  const TestDataFolder folder;
  {
    Preferences preferences;
    preferences.SetInt("SetAge", 1);
    preferences.SetFloat("SavedTimeValue", 1);  // a whole number stays a float
    preferences.SetText("Name", "Zoë \"\n");
    preferences.SetInt("Gone", 3);
    preferences.Delete("Gone");
  }
  const Preferences preferences;
  EXPECT_EQ(preferences.GetInt("SetAge"), 1);
  EXPECT_EQ(preferences.GetFloat("SavedTimeValue", 7), 1);
  EXPECT_EQ(preferences.GetText("Name"), "Zoë \"\n");
  EXPECT_FALSE(preferences.Has("Gone"));
  EXPECT_EQ(preferences.GetInt("Name", 5), 5);
}

TEST(Preferences, StartEmptyFromAFileThatDoesNotRead) {
  for (const char* content : {"", "{\"SetAge\": 1", "[1]", "{\"SetAge\": 1, \"x\": {}}"}) {
    const TestDataFolder folder;
    WriteFile(folder / "preferences.json", content);
    Preferences preferences;
    EXPECT_FALSE(preferences.Has("SetAge")) << content;
    EXPECT_EQ(ReadFile(folder / "preferences.json.unreadable"), content);
  }
}

TEST(Preferences, AllCanBeDeletedForGood) {
  const TestDataFolder folder;
  Preferences().SetInt("SetAge", 1);
  Preferences().DeleteAll();
  EXPECT_FALSE(Preferences().Has("SetAge"));
}

}  // namespace
}  // namespace engine
