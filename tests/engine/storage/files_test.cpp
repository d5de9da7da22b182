#include "engine/storage/files.h"

#include <gmock/gmock.h>
#include <sys/resource.h>

#include <csignal>

#include "engine/loop/test_game.h"
#include "said.h"

namespace engine {
namespace {

// Stands in for a full disk: a file cannot grow beyond so many bytes.
class FullDisk {
 public:
  explicit FullDisk(rlim_t bytes) : signal_(std::signal(SIGXFSZ, SIG_IGN)) {
    ::getrlimit(RLIMIT_FSIZE, &before_);
    const rlimit small{bytes, before_.rlim_max};
    ::setrlimit(RLIMIT_FSIZE, &small);
  }
  ~FullDisk() {
    ::setrlimit(RLIMIT_FSIZE, &before_);
    std::signal(SIGXFSZ, signal_);
  }

 private:
  rlimit before_{};
  void (*signal_)(int);
};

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

TEST(Files, ATornWriteOfAKilledProcessIsOverlooked) {
  const TestGame game;
  const auto file = game.DataFolder() / "progress.json";
  WriteFile(file, "old");
  WriteFile(game.DataFolder() / "progress.json.new", "ne");
  EXPECT_EQ(ReadFile(file), "old");
  WriteFile(file, std::string("n\0w", 3));
  EXPECT_EQ(ReadFile(file), std::string("n\0w", 3));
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

TEST(Files, NoNameLeadsOutOfTheAssets) {
  for (const char* name : {"", "/etc/passwd", "../README.md", "ui/../../README.md"})
    EXPECT_EQ(ReadAsset(name), std::nullopt) << name;
}

}  // namespace
}  // namespace engine
