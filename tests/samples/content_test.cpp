#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"

namespace {

// The examples of docs/content.md, each under the address that stands before it.
int AddExamples(const std::string& page) {
  int count = 0;
  for (std::size_t at = 0; (at = page.find("\n```json\n", at)) != page.npos; ++count) {
    const std::size_t path = page.rfind("`assets/", at) + 8, begin = at + 9, end = page.find("\n```", begin);
    engine::assets->AddText(page.substr(path, page.find(".json`", path) - path), page.substr(begin, end - begin));
    at = end;
  }
  return count;
}

TEST(Content, IsWholeAndSoAreItsExamples) {
  engine::TestGame game;
  EXPECT_GT(AddExamples(engine::ReadFile(engine::AssetsFolder().parent_path() / "docs/content.md").value_or("")), 5);
  std::string wrong;
  for (const std::string& complaint : engine::assets->Check()) wrong += complaint + "\n";
  EXPECT_EQ(wrong, "");
}

}  // namespace
