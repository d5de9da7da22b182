/*
 * Checks how alike two GPU names score, whatever their case, spaces or dashes.
 */
#include "game/platform/gpu_name_matcher.h"

#include <gtest/gtest.h>

namespace Vantor {
namespace {

TEST(GPUNames, AreTheSameHoweverADriverWritesThem) {
  EXPECT_EQ(GPUNameMatcher::GPUMatchScore("Mali-G78 MP14", "mali g78mp14"), 1);
  EXPECT_EQ(GPUNameMatcher::GPUMatchScore("Adreno (TM) 650", "Adreno 650"), 1);
  // One of three letters differs, so 1 - 1/3 leaves 2/3.
  EXPECT_FLOAT_EQ(GPUNameMatcher::Similarity("abc", "abd"), 2 / 3.0f);
  EXPECT_EQ(GPUNameMatcher::LevenshteinDistance("kitten", "sitting"), 3);
  EXPECT_EQ(GPUNameMatcher::GPUMatchScore("", "Adreno"), 0);
}

}  // namespace
}  // namespace Vantor
