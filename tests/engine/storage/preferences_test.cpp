/*
 * Checks that preferences outlast restarts, crashes, damaged files, a full disk and a second user
 * of the same folder. Tests change values through the global preferences and read them back after
 * a restart or from a fresh Preferences object, which loads from the disk and so shows what was
 * really saved. Besides preferences.json there is a spare, which steps in when the main file is
 * damaged or missing.
 */
#include "engine/storage/preferences.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "engine/storage/files.h"
#include "said.h"
#include "trouble.h"

namespace engine {
namespace {

TEST(Preferences, SurviveARestart) {
  TestGame game;
  preferences->SetInt("SetAge", 1);
  preferences->SetFloat("SavedTimeValue", 1);  // whole numbers keep their type
  preferences->SetText("Name", "Zoë \"\n");
  preferences->SetFloat("Nothing", 0.f / 0.f);  // cannot be written as JSON; the other values must survive
  preferences->SetInt("Gone", 3);
  preferences->Delete("Gone");
  game.Restart();
  EXPECT_EQ(preferences->GetInt("SetAge"), 1);
  EXPECT_EQ(preferences->GetFloat("SavedTimeValue", 7), 1);
  EXPECT_EQ(preferences->GetText("Name"), "Zoë \"\n");
  EXPECT_FALSE(preferences->Has("Gone"));
  // A value of another type counts as absent, so asking for the text as a whole number gives the
  // default.
  EXPECT_EQ(preferences->GetInt("Name", 5), 5);

  preferences->DeleteAll();
  game.Restart();
  EXPECT_FALSE(preferences->Has("SetAge"));
}

TEST(Preferences, TakeAWholeNumberThatSomebodyWroteForAFloat) {
  TestGame game;
  WriteFile(game.DataFolder() / "preferences.json", R"({"SavedTimeValue": 30})");
  game.Restart();
  EXPECT_EQ(preferences->GetFloat("SavedTimeValue"), 30);
}

TEST(Preferences, AreOnDiskAfterTheFrameThatChangedThem) {
  TestGame game;
  preferences->SetInt("SetAge", 1);
  game.Frames(1);
  EXPECT_EQ(Preferences().GetInt("SetAge"), 1);  // read from the disk, as after a crash
}

TEST(Preferences, StartEmptyFromAFileThatDoesNotRead) {
  const auto log = LogWatch::Start();
  // In turn: nothing, a text cut short, a list instead of an object, a value that is itself an
  // object, and nesting so deep that a parser recursing without a limit would run out of stack.
  for (const std::string& content : {std::string(), std::string("{\"SetAge\": 1"), std::string("[1]"),
                                     std::string("{\"SetAge\": 1, \"x\": {}}"), std::string(100'000, '[')}) {
    TestGame game;
    WriteFile(game.DataFolder() / "preferences.json", content);
    game.Restart();
    EXPECT_FALSE(preferences->Has("SetAge")) << content;
    EXPECT_EQ(ReadFile(game.DataFolder() / "preferences.json.unreadable"), content);
  }
}

TEST(Preferences, OutliveADamagedFile) {
  const auto log = LogWatch::Start();
  TestGame game;
  const auto file = game.DataFolder() / "preferences.json";
  int runs = 7;
  WriteFile(file, R"({"Runs": 7})");  // by an older game, which keeps no spare
  game.Restart();
  // Each round damages the file, expects the last saved value from the spare, and then saves a
  // higher one. The count goes 7, 8, 9 and ends at 10, so a spare that was not renewed would show
  // an older number.
  for (const std::string& damaged : {std::string("{\"Ru"), std::string(), std::string(11, '\0')}) {
    WriteFile(file, damaged);
    game.Restart();
    EXPECT_EQ(preferences->GetInt("Runs"), runs) << damaged;
    // The second restart shows that recovering did not use up the spare.
    game.Restart();
    EXPECT_EQ(preferences->GetInt("Runs"), runs) << "only once after " << damaged;
    preferences->SetInt("Runs", ++runs);
    game.Frames(1);
  }
  std::filesystem::remove(file);
  game.Restart();
  EXPECT_EQ(preferences->GetInt("Runs"), runs) << "without the file";
}

TEST(Preferences, ComeThroughWhenTheFileCannotBeOpenedForAMoment) {
  const auto log = LogWatch::Start();
  TestGame game;
  preferences->SetInt("SetAge", 1);
  preferences->SetInt("Runs", 7);
  preferences->SetText("Name", "Zoë");
  preferences->Save();
  // The file is out of reach only while the object is constructed and is back when the lambda
  // returns. Later changes must join what the file holds: SetAge stays 1 while Runs becomes 8.
  const auto read = [&] {
    const Unopenable refused(game.DataFolder() / "preferences.json");
    return std::make_unique<Preferences>();
  }();
  read->SetInt("Runs", 8);
  read->Delete("Name");
  EXPECT_EQ(read->GetInt("SetAge"), 1);
  EXPECT_FALSE(read->Has("Name"));
  EXPECT_EQ(Preferences().GetInt("SetAge"), 1);
  EXPECT_EQ(Preferences().GetInt("Runs"), 8);
}

TEST(Preferences, OfAnotherGameOnTheFolderAreKept) {
  const TestGame game;
  // This object loads before Stars is saved and does not know of it, so its own Save must merge
  // with the file instead of overwriting it.
  Preferences other;
  preferences->SetInt("Stars", 7);
  preferences->Save();
  other.SetInt("Volume", 3);
  other.Save();
  EXPECT_EQ(Preferences().GetInt("Stars"), 7);
  EXPECT_EQ(Preferences().GetInt("Volume"), 3);
}

TEST(Preferences, SetOnAFullDiskAreKeptOnceThereIsSpace) {
  const auto log = LogWatch::Start();
  TestGame game;
  WriteFile(game.DataFolder() / "preferences.json", R"({"Runs": 7})");
  {
    const FullDisk disk(4);
    preferences->SetText("Name", "Zoë");
    // Saving keeps failing while this runs, but each of the two files is reported just once.
    game.Run(5);
  }
  EXPECT_EQ(log->Lines.size(), 2u) << "for the file and its spare";
  // Nothing is set again here; the unsaved name is written by a later attempt.
  game.Run(6);
  EXPECT_EQ(Preferences().GetText("Name"), "Zoë");
}

TEST(Preferences, OfAFormerPlayerAreGoneAfterDeleteAll) {
  const auto log = LogWatch::Start();
  TestGame game;
  WriteFile(game.DataFolder() / "preferences.json", "{\"Name\": \"Zo");
  // The restart sets the damaged file aside with part of the name still in it, so DeleteAll must
  // remove that copy too.
  game.Restart();
  preferences->DeleteAll();
  game.Frames(1);
  EXPECT_TRUE(std::filesystem::is_empty(game.DataFolder()));
}

}  // namespace
}  // namespace engine
