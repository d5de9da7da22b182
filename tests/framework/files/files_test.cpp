/*
 * Checks path and file helpers against the real file system, with a TestGame lending its data
 * folder in the later tests. In the FileSystem test the steps build on the folders left by earlier
 * ones, so their order matters. The text loader is tried first on files with fixed ages, then
 * through a component whose routine needs game frames to deliver the text.
 */
#include "engine/storage/files.h"

#include <gmock/gmock.h>

#include "engine/errors/errors.h"
#include "engine/loop/test_game.h"
#include "framework/files/file_system.h"
#include "framework/files/load_text_file_helper.h"
#include "framework/files/path_utilities.h"

namespace Ostrel::Nembra::Utilities {
namespace {

using testing::ElementsAre;

TEST(PathUtilities, ShortenPathsInTheWorkingFolder) {
  const std::string here = std::filesystem::current_path();
  EXPECT_EQ(PathUtilities::ConvertFullOsPathToEngineAssetPath(here + "\\Assets/a.json"), "Assets/a.json");
  // The sibling folder starts with the same text as the working folder, so a plain prefix match
  // would wrongly shorten this path.
  EXPECT_EQ(PathUtilities::ConvertFullOsPathToEngineAssetPath(here + "2/a.json"), here + "2/a.json");
  // CombinePath drops the empty part and keeps the backslash. CombineOSPath below lets the rooted
  // "/b" discard the "a" before it and turns backslashes into slashes.
  EXPECT_EQ(PathUtilities::CombinePath({"a", "", "b\\c"}), "a/b\\c");
  EXPECT_EQ(PathUtilities::CombineOSPath({"a", "/b", "c\\d"}), "/b/c/d");
}

TEST(FileSystem, CopiesMovesAndEmptiesFolders) {
  const TestGame game;
  const std::string folder = game.DataFolder();
  FileSystem::WriteAllTextToFile(folder + "\\from\\a.txt", "a");
  FileSystem::WriteAllTextToFile(folder + "/from/deep/b.log", "b");
  FileSystem::CopyDirectoryRecursive(folder + "/from", folder + "/to");
  EXPECT_THAT(FileSystem::GetFilePaths(folder + "/to", "?.*", SearchOption::AllDirectories),
              ElementsAre(folder + "/to/a.txt", folder + "/to/deep/b.log"));
  FileSystem::CopyDirectoryRecursive(folder + "/to", folder + "/to/backup");  // the target lies inside the source
  // Finding "deep" alone proves that the copy did not descend into its own target, which would
  // have put another "backup" here.
  EXPECT_THAT(FileSystem::GetSubdirectoryNames(folder + "/to/backup"), ElementsAre("deep"));
  FileSystem::CopyDirectory(folder + "/from", folder + "/flat");
  EXPECT_THAT(FileSystem::GetSubdirectoryNames(folder), ElementsAre("flat", "from", "to"));
  EXPECT_THAT(FileSystem::GetFilePaths(folder + "/flat"), ElementsAre(folder + "/flat/a.txt"));
  FileSystem::MoveFile(folder + "/flat/a.txt", folder + "/new/c.txt");
  // /dev/shm is normally a separate file system on Linux. A rename cannot cross that border, so
  // the move has to copy the file and remove the source.
  const std::string otherDisk = "/dev/shm/" + std::filesystem::path(folder).filename().string();
  FileSystem::MoveFile(folder + "/new/c.txt", otherDisk);
  EXPECT_EQ(FileSystem::ReadAllTextFromFile(otherDisk), "a");
  EXPECT_FALSE(FileSystem::FileExists(folder + "/new/c.txt"));
  FileSystem::DeleteFile(otherDisk);
  FileSystem::DeleteAllContentsInDirectory(folder + "/to", true);
  EXPECT_TRUE(FileSystem::DirectoryExists(folder + "/to"));
  EXPECT_FALSE(FileSystem::DirectoryExists(folder + "/to/deep"));
  EXPECT_THROW(FileSystem::WriteAllTextToFile(" ", ""), InvalidArgument);
  EXPECT_THROW(FileSystem::ReadAllTextFromFile(folder + "/none"), FileError);
  EXPECT_TRUE(FileSystem::CheckFreeSpace(1));
  EXPECT_FALSE(FileSystem::CheckFreeSpace(~0ull));
}

struct FileReader : Component {
  std::string Text;
  void Read(const std::string& path) {
    StartRoutine(LoadTextFileHelper::LoadAllTextAsyncCoroutine(path, [this](const std::string& text) { Text = text; }));
  }
};

TEST(LoadTextFileHelper, FindsTheLatestFilesAndReadsThemBesideTheGame) {
  TestGame game;
  const std::filesystem::path logs = game.DataFolder() / "Logs";
  std::string told;
  const auto tell = [&](const std::string& text) { told = text; };
  EXPECT_FALSE(LoadTextFileHelper::TryGetMostRecentFileInDirectory(logs, tell));
  EXPECT_EQ(told, "[LoadFileTextHelper] Directory arg with value='" + logs.string() + "' was not found");
  const auto now = std::filesystem::file_time_type::clock::now();
  // The ages are in hours, so b is the latest and c the one before it. Setting them by hand avoids
  // ties between files written within the same instant.
  for (const auto& [name, age] : {std::pair("a", 3), std::pair("b", 1), std::pair("c", 2)}) {
    WriteFile(logs / name, name);
    std::filesystem::last_write_time(logs / name, now - std::chrono::hours(age));
  }
  EXPECT_EQ(LoadTextFileHelper::TryGetMostRecentFileInDirectory(logs), logs / "b");
  EXPECT_EQ(LoadTextFileHelper::TryGetPrevRecentFileInDirectory(logs), logs / "c");

  if (!FindType("FileReader")) Register<FileReader>("FileReader");
  auto& reader = game.Add<FileReader>();
  reader.Read(logs / "c");
  // Waits at most 1000 rounds of a millisecond and one frame. Non-empty text is the sign of
  // completion, so the file read here must not be empty.
  for (int i = 0; i < 1000 && reader.Text.empty(); ++i) {
    std::this_thread::sleep_for(std::chrono::milliseconds(1));
    game.Frames(1);
  }
  EXPECT_EQ(reader.Text, "c");
}

}  // namespace
}  // namespace Ostrel::Nembra::Utilities
