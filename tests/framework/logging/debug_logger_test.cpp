/*
 * Checks that a logger writes its channel, the category and the formatted message to stderr, and
 * that one switched off by its template argument stays silent even for errors.
 */
#include <gtest/gtest.h>

#include "framework/utilities/logging/debug_logger.h"

using namespace Ostrel::Nembra::Utilities;

TEST(DebugLogger, WritesItsChannelInFrontAndNothingWhenSwitchedOff) {
  testing::internal::CaptureStderr();
  ChannelLogger<true>("Road").Log(LogCategory::Track, "planned {0} nodes", 3);
  ChannelLogger<false>("Road").Error("unheard");
  const std::string written = testing::internal::GetCapturedStderr();
  EXPECT_NE(written.find("[Road][Track] planned 3 nodes"), std::string::npos) << written;
  EXPECT_EQ(written.find("unheard"), std::string::npos);
}
