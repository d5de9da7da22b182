#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"

namespace {

TEST(Content, IsWhole) {
  engine::TestGame game;
  std::string wrong;
  for (const std::string& complaint : engine::assets->Check()) wrong += complaint + "\n";
  EXPECT_EQ(wrong, "");
}

}  // namespace
