/*
 * Tests the channel loggers and the recorder that gathers log lines by frame. Whether a logger
 * writes is fixed by its template argument, and loggers of one channel are shared. The recorder
 * collects a frame's text and flushes it when a later frame logs.
 */
#include "framework/debug/debug_logger.h"

#include <gtest/gtest.h>

#include "engine/loop/test_game.h"
#include "framework/debug/tick_logging.h"
#include "said.h"

using namespace Ostrel::Nembra::Utilities;

TEST(DebugLogger, WritesItsChannelInFrontAndNothingWhenSwitchedOff) {
  const auto log = LogWatch::Start(true);
  ChannelLogger<true>("Road").Log(LogCategory::Track, "planned {0} nodes", 3);
  ChannelLogger<false>("Road").Error("unheard");
  EXPECT_EQ(log->Lines, (std::vector<std::string>{"[Road][Track] planned 3 nodes"}));
}

TEST(DebugLogger, HasNoLevelBeyondErrorsAndMessages) {
  DebugLogger logger("Road", engine::LogType::Assert);
  // A level that is not supported falls back to Log when constructing, while the setter below
  // ignores it and keeps the old one.
  EXPECT_EQ(logger.LogLevel(), engine::LogType::Log);
  logger.SetLogLevel(engine::LogType::Warning);
  logger.SetLogLevel(engine::LogType::Exception);
  EXPECT_EQ(logger.LogLevel(), engine::LogType::Warning);
}

TEST(DebugLogger, IsTheSameForAllWhoAskForAChannel) {
  using Logging = ChannelLogger<true>::LoggerContainer;
  ChannelLogger<true>* const road = Logging::GetLoggerCustomChannel("Road");
  EXPECT_EQ(Logging::GetLoggerCustomChannel("Road"), road);
  EXPECT_EQ(road->Channel, "Road");
  EXPECT_NE(Logging::GetLoggerCustomChannel("Runner"), road);
  // Switched-off logging has no logger to share and answers null.
  EXPECT_EQ(ChannelLogger<false>::LoggerContainer::GetLoggerCustomChannel("Road"), nullptr);
}

TEST(LogsRecorder, KeepsTheLinesOfEachFrameAndTheSilenceBetween) {
  engine::TestGame game;
  LogsRecorder recorder;
  int flushes = 0;
  recorder.WillFlushLogs.Add([&] { ++flushes; });
  recorder.Log(10, LogsRecorder::Camera, "turned ");
  recorder.Log(10, LogsRecorder::Camera, "left");
  EXPECT_EQ(flushes, 0);
  // Frame 14 closes frame 10, whose two texts become one entry, and adds an empty entry each for
  // the silent frames 11, 12 and 13.
  recorder.Log(14, LogsRecorder::Camera, "still");
  EXPECT_EQ(recorder.GetAllLogsOfCategorySorted(LogsRecorder::Camera),
            (std::vector<std::string>{"turned left\nlog#10", "", "", ""}));
  std::string flushed;
  recorder.WillFlushLogs.Add([&] { flushed += recorder.RawData(LogsRecorder::Camera); });
  recorder.Log(84, LogsRecorder::Camera, "later");
  EXPECT_EQ(flushed, "still\nlog#14");
  // After the long silence up to 84 the newest entry is still that of frame 14, so such a gap is
  // not filled with empty ones.
  EXPECT_EQ(recorder.GetLogEntry(LogsRecorder::Camera, -1), "still\nlog#14");
  EXPECT_EQ(recorder.GetLogEntry(LogsRecorder::Network, -1), "");
}
