#include "engine/storage/files.h"

#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include "engine/loop/test_game.h"
#include "said.h"
#include "trouble.h"

namespace engine {
namespace {

TEST(Files, AWriteThatFailsHalfWayLeavesTheOldContent) {
  const TestGame game;
  const auto file = game.DataFolder() / "saves/progress.json";
  WriteFile(file, "old");
  {
    const FullDisk disk(4);
    EXPECT_THROW(WriteFile(file, "much longer than that"), FileError);
  }
  EXPECT_EQ(ReadFile(file), "old");
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(file.parent_path()), {}), 1);
}

TEST(Files, ATornWriteOfAKilledProcessIsOverlookedAndRemoved) {
  const TestGame game;
  const auto file = game.DataFolder() / "progress.json";
  WriteFile(file, "old");
  const pid_t killed = ::fork();
  if (killed == 0) ::_exit(0);
  ::waitpid(killed, nullptr, 0);
  const auto unfinished = [&](pid_t process) { return file.string() + "." + std::to_string(process) + ".new"; };
  WriteFile(unfinished(killed), "ne");
  WriteFile(unfinished(::getppid()), "another game writes this now");
  EXPECT_TRUE(ReadOrSetAside(file, [](const std::string& text) { EXPECT_EQ(text, "old"); }));
  EXPECT_FALSE(std::filesystem::exists(unfinished(killed)));
  WriteFile(file, std::string("n\0w", 3));
  EXPECT_EQ(ReadFile(file), std::string("n\0w", 3));
  EXPECT_TRUE(std::filesystem::exists(unfinished(::getppid())));
}

TEST(Files, TwoGamesOnOneFolderLeaveOneWholeFile) {
  const TestGame game;
  const auto file = game.DataFolder() / "progress.json";
  const auto write = [&](char letter) {
    for (int i = 0; i < 300; ++i) WriteFileOften(file, std::string(5000, letter));
  };
  const pid_t other = ::fork();
  if (other == 0) {
    try {
      write('b');
    } catch (const FileError&) {
      ::_exit(1);
    }
    ::_exit(0);
  }
  EXPECT_NO_THROW(write('a'));
  int refused = 1;
  ::waitpid(other, &refused, 0);
  EXPECT_EQ(refused, 0);
  const std::string content = *ReadFile(file);
  EXPECT_EQ(content, std::string(5000, content.front()));
}

TEST(Files, SecretsAreReadableByTheirOwnerOnly) {
  const TestGame game;
  WriteFile(game.DataFolder() / "secret", "s", Readers::OwnerOnly);
  using enum std::filesystem::perms;
  EXPECT_EQ(std::filesystem::status(game.DataFolder() / "secret").permissions(), owner_read | owner_write);
}

TEST(Files, AnUnreadableFileIsKeptAsideAndTheGameStartsWithoutIt) {
  const TestGame game;
  const auto file = game.DataFolder() / "progress.json";
  WriteFile(file, "rubbish");
  const auto log = LogWatch::Start();
  const auto refuse = [](const std::string&) { throw FormatError("not a save"); };
  EXPECT_FALSE(ReadOrSetAside(file, refuse));
  EXPECT_THAT(log->Last(), testing::HasSubstr("progress.json, it is kept as progress.json.unreadable: not a save"));
  EXPECT_EQ(ReadFile(file), std::nullopt);
  EXPECT_EQ(ReadFile(game.DataFolder() / "progress.json.unreadable"), "rubbish");
  EXPECT_FALSE(ReadOrSetAside(file, refuse));
}

TEST(Files, AFileThatCannotBeOpenedNowStaysWhereItIs) {
  const TestGame game;
  const auto file = game.DataFolder() / "progress.json";
  WriteFile(file, "all stars");
  const auto read = [](const std::string&) {};
  {
    const Unopenable refused(file);
    EXPECT_THROW(ReadOrSetAside(file, read), FileError);
  }
  EXPECT_TRUE(ReadOrSetAside(file, read));
}

TEST(Files, NoNameLeadsOutOfTheAssets) {
  for (const char* name : {"", "/etc/passwd", "../README.md", "ui/../../README.md"})
    EXPECT_EQ(ReadAsset(name), std::nullopt) << name;
}

}  // namespace
}  // namespace engine
