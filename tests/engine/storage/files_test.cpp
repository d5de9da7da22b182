/*
 * Checks that a file holds either its old or its new content in full, whatever interrupts a write
 * or races with it, and that reading copes with leftovers, damage and refusal. Each test that
 * writes has a TestGame with a data folder to work in. Faults come from FullDisk and Unopenable,
 * which last until the end of their block, so what follows the block shows the state after
 * recovery.
 */
#include "engine/storage/files.h"

#include <fcntl.h>
#include <gmock/gmock.h>
#include <sys/file.h>
#include <unistd.h>

#include <atomic>
#include <chrono>
#include <thread>

#include "engine/loop/test_game.h"
#include "engine/storage/late_file.h"
#include "said.h"
#include "trouble.h"

namespace engine {
namespace {

TEST(Files, AWriteThatFailsHalfWayLeavesTheOldContent) {
  const TestGame game;
  const auto file = game.DataFolder() / "saves/progress.json";
  WriteFile(file, "old");
  {
    // Only 4 bytes fit, so the longer text breaks off partway through.
    const FullDisk disk(4);
    EXPECT_THROW(WriteFile(file, "much longer than that"), FileError);
  }
  EXPECT_EQ(ReadFile(file), "old");
  // A single entry in the folder means that the failed attempt left no partial file beside the old
  // one.
  EXPECT_EQ(std::distance(std::filesystem::directory_iterator(file.parent_path()), {}), 1);
}

TEST(Files, ATornWriteOfAKilledProcessIsOverlookedAndRemoved) {
  const TestGame game;
  const auto file = game.DataFolder() / "progress.json";
  WriteFile(file, "old");
  const std::string torn = file.string() + ".1.new", begun = file.string() + ".2.new";
  WriteFile(torn, "ne");
  // The lock tells a file in use from a leftover: reading removes the unlocked .1.new and spares
  // the locked .2.new. A flock belongs to the opened file and not to the process, so it also holds
  // against this same process.
  const int other = ::open(begun.c_str(), O_CREAT | O_WRONLY, 0600);  // another process is still writing this file
  ::flock(other, LOCK_EX);
  EXPECT_TRUE(ReadOrSetAside(file, [](const std::string& text) { EXPECT_EQ(text, "old"); }));
  EXPECT_FALSE(std::filesystem::exists(torn));
  EXPECT_TRUE(std::filesystem::exists(begun));
  ::close(other);
  // The length is given because a plain literal would end at the zero byte.
  WriteFile(file, std::string("n\0w", 3));
  EXPECT_EQ(ReadFile(file), std::string("n\0w", 3));
}

TEST(Files, ALateWriteNeverReplacesANewerText) {
  const TestGame game;
  const auto file = game.DataFolder() / "progress.json";
  const Reserve reserve(game.DataFolder() / "progress.reserve");
  for (int i = 0; i < 50; ++i) {
    {
      LateFile late(file);
      late.Write("old");
      // Even rounds wait 20 * i microseconds, up to 960 at i = 48, and odd ones not at all, so
      // WriteNow meets the earlier write at different stages.
      if (i % 2 == 0) std::this_thread::sleep_for(std::chrono::microseconds(20 * i));
      late.WriteNow("new", reserve);
      EXPECT_EQ(ReadFile(file), "new");
    }
    // Read again after late is destroyed, since a write still pending then could bring back the
    // old text.
    EXPECT_EQ(ReadFile(file), "new");
  }
}

// Threads stand for processes. Some of them start and remove leftovers, which must not hit files that others write.
TEST(Files, SeveralWritersLeaveOneWholeFile) {
  const TestGame game;
  const auto file = game.DataFolder() / "progress.json";
  WriteFileOften(file, std::string(5000, 'a'));
  std::atomic<int> refused = 0, torn = 0;
  const auto write = [&](char letter) {
    for (int i = 0; i < 500; ++i) {
      try {
        WriteFileOften(file, std::string(5000, letter));
        // A whole file repeats one letter 5000 times, so a mixture of both writers or a shortened
        // text differs from its first letter repeated.
        ReadOrSetAside(file, [&](const std::string& now) { torn += now != std::string(5000, now.front()); });
      } catch (const FileError&) {
        ++refused;
      }
    }
  };
  std::thread other([&] { write('b'); });
  write('a');
  other.join();
  EXPECT_EQ(refused, 0);
  EXPECT_EQ(torn, 0);
}

TEST(Files, AreNewOnlyToTheFirstOfTwoThreads) {
  const TestGame game;
  for (int round = 0; round < 50; ++round) {
    const auto file = game.DataFolder() / std::to_string(round);
    bool first = false;
    std::thread other([&] { first = WriteNewFile(file, "a"); });
    const bool second = WriteNewFile(file, "b");
    other.join();
    // Exactly one thread may win, and the content must be the winner's. The variable first is read
    // only after the join, when its thread has finished writing it.
    EXPECT_NE(first, second);
    EXPECT_EQ(ReadFile(file), first ? "a" : "b");
  }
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
  // The file has been moved aside by now, so there is nothing left to read, which gives false as
  // well.
  EXPECT_FALSE(ReadOrSetAside(file, refuse));
}

TEST(Files, AFileThatCannotBeOpenedNowStaysWhereItIs) {
  const TestGame game;
  const auto file = game.DataFolder() / "progress.json";
  WriteFile(file, "all stars");
  const auto read = [](const std::string&) {};
  {
    const Unopenable refused(file);
    // Failing to open says nothing about the content, so this throws instead of setting the file
    // aside, and the same file reads normally once the block ends.
    EXPECT_THROW(ReadOrSetAside(file, read), FileError);
  }
  EXPECT_TRUE(ReadOrSetAside(file, read));
}

TEST(Files, NoNameLeadsOutOfTheAssets) {
  // The last name goes down one folder and up two, so it ends one above the assets although it
  // starts inside them.
  for (const char* name : {"", "/etc/passwd", "../README.md", "ui/../../README.md"})
    EXPECT_EQ(ReadAsset(name), std::nullopt) << name;
}

}  // namespace
}  // namespace engine
