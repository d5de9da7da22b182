#include "engine/storage/paths.h"

#include <gtest/gtest.h>
#include <stdlib.h>
#include <unistd.h>

namespace engine {
namespace {

namespace fs = std::filesystem;

TEST(DataFolder, WithoutAHomeIsAFolderThatNobodyElseCanUse) {
  GTEST_FLAG_SET(death_test_style, "threadsafe");  // runs in a new process, because the folder is chosen only once
  std::string temporary = "/tmp/vantor-home-XXXXXX";
  ::mkdtemp(temporary.data());
  const fs::path usual = fs::path(temporary) / ("vantor-" + std::to_string(::getuid()));
  const auto choose = [&] {
    for (const char* home : {"HOME", "XDG_DATA_HOME"}) ::unsetenv(home);
    ::setenv("TMPDIR", temporary.c_str(), 1);
    const fs::perms others = fs::status(DataFolder()).permissions() & (fs::perms::group_all | fs::perms::others_all);
    ::_exit(!DataFolderIsTemporary() || others != fs::perms::none ? 2 : DataFolder() == usual ? 0 : 1);
  };
  EXPECT_EXIT(choose(), testing::ExitedWithCode(0), "");
  fs::create_directory(usual);
  fs::permissions(usual, fs::perms::all);  // another user has made the folder first
  EXPECT_EXIT(choose(), testing::ExitedWithCode(1), "");
  fs::remove_all(temporary);
}

}  // namespace
}  // namespace engine
