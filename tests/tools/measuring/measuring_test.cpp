/*
 * Feeds hand-made frame times to the frame-rate and profile tools and compares their counts,
 * ranges, reports and CSV text with results worked out beforehand. Frame times are in seconds, so
 * a smaller number is a faster frame. The recording cases mix frames with named events, ask for
 * the ranges between two events and then for the frames inside those ranges. The last case runs a
 * small game with a component that sleeps and looks for its name in the file that the profiler
 * leaves.
 */
#include <gmock/gmock.h>
#include <malloc.h>

#include <chrono>
#include <map>
#include <thread>

#include "engine/loop/test_game.h"
#include "engine/storage/files.h"
#include "tools/measuring/frame_rate_recorder.h"
#include "tools/measuring/frame_statistics_file.h"
#include "tools/measuring/profile_recorder.h"
#include "tools/measuring/record_frame_statistics.h"

namespace Vantor::Tools {
namespace {

using testing::ElementsAre, testing::HasSubstr;

TEST(FrameRate, CountsEachFrameInTheBestCategoryThatItFits) {
  const FrameRateComputedStatistics found(FrameRecordingConfig::GetDefaultCategories(),
                                          {0.011f, 0.012f, 1 / 60.f, 0.05f, 0.07f});
  // The frames run at 90.9, 83.3, 60, 20 and 14.3 fps and land in A+, A, A, F and nowhere: 0.07 s
  // is longer than the 66.7 ms of the slowest category. That frame still counts among the five of
  // which the report gives percentages.
  EXPECT_THAT(found.FrameCategoryCounts, ElementsAre(1, 0, 0, 0, 2, 1)) << "F, D, C, B, A, A+";
  EXPECT_EQ(found.UncategorizedFrameCount, 1);
  // The average is frames divided by total time, 5 / 0.1597 s = 31.3 fps. The mean of the five
  // single rates would be 53.7 and hide the slow frames.
  EXPECT_NEAR(found.AverageMeanFPS, 5 / (0.011f + 0.012f + 1 / 60.f + 0.05f + 0.07f), 0.001f);
  EXPECT_THAT(found.GetReportString("a run"), HasSubstr("11.1ms (=90.0fps,'A+'): 20.00% (1/5)\n"));
  EXPECT_THAT(found.GetReportString("a run"), HasSubstr("66.7ms (15.0fps): 20.00% (1/5)\nFilter: 'a run'\n"));
}

TEST(FrameRate, FindsTheFramesBetweenTwoEvents) {
  SessionFrameRateRecording recording(100, OverflowBehavior::GrowRecordingIndefinitely);
  const auto frames = [&](std::initializer_list<float> all) {
    for (const float seconds : all) recording.RecordFrame(seconds);
  };
  frames({1});
  recording.RecordEvent("begin");
  frames({2, 3, 0});
  recording.RecordEvent("end");
  frames({4});
  recording.RecordEvent("begin");
  frames({5, 6});
  // The second "begin" has no "end", so its range runs to the end of the recording and gives 5 and
  // 6. The frame of 0 seconds is left out here, although it keeps its place in the count: "end"
  // stands at 3 below.
  EXPECT_THAT(recording.FilteredFrames(recording.RangesBetween("begin", "end")), ElementsAre(2, 3, 5, 6));
  // A first event that never happened selects the whole recording, not nothing.
  EXPECT_THAT(recording.FilteredFrames(recording.RangesBetween("never", "end")), ElementsAre(1, 2, 3, 4, 5, 6));
  EXPECT_EQ(recording.GetRecordedEventsString(2), "----- Events -----\n00000: begin\n00003: end\n...\n");
}

TEST(FrameRate, KeepsAnHourInLittleMemoryAndNoFrameTooMany) {
  // Bytes in use on the heap, read before the recording exists so that its first buffer counts
  // too.
  const std::size_t before = mallinfo2().uordblks;
  SessionFrameRateRecording hour(65536, OverflowBehavior::GrowRecordingIndefinitely);
  for (int frame = 0; frame < 216'000; ++frame) {
    hour.RecordFrame(1 / 60.f);
    if (frame % 600 == 0) hour.RecordEvent(FrameRateRecorder::RunMarker);
  }
  EXPECT_EQ(hour.EndFrame(), 216'000);
  // 20 MiB for 216,000 frames (60 fps for 3,600 s) leaves about 97 bytes for each, events
  // included.
  EXPECT_LT(mallinfo2().uordblks - before, 20u << 20);

  SessionFrameRateRecording latest(3, OverflowBehavior::DiscardOldestFrames);
  SessionFrameRateRecording first(3, OverflowBehavior::DiscardNewFrames);
  for (const float seconds : {1.f, 2.f, 3.f, 4.f, 5.f}) {
    latest.RecordEvent("before " + std::to_string(static_cast<int>(seconds)));
    latest.RecordFrame(seconds);
    first.RecordFrame(seconds);
  }
  EXPECT_THAT(latest.FilteredFrames({}), ElementsAre(3, 4, 5));
  // Discarding old frames must not shift the events: "before 4" still points at the frame of 4 s,
  // though two frames are gone by then.
  EXPECT_THAT(latest.FilteredFrames(latest.RangesBetween("before 4", "before 5")), ElementsAre(4));
  EXPECT_THAT(first.FilteredFrames({}), ElementsAre(1, 2, 3));
}

TEST(FrameRate, LosesOnlyTheCategoryThatIsTakenAway) {
  FrameRecordingConfig config{.Categories = {}};
  for (const auto& [name, rate] : {std::pair("good", 50.f), {"good", 40.f}, {"fair", 40.f}})
    config.AddCategory(name, rate);
  // Categories are added by rate but removed by frame time. Two of them share 40 fps, and only
  // "fair" may go.
  config.RemoveCategory(1 / 40.f);
  ASSERT_EQ(config.Categories.size(), 2u);
  EXPECT_EQ(config.Categories[0].CategoryName + config.Categories[1].CategoryName, "goodgood");
}

TEST(FrameStatistics, PassWhenMedianAndAverageDo) {
  const auto judge = [](std::vector<float> frames) {
    const FrameStatisticsDefinition row = CommandRecordFrameStatistics::Judge(std::move(frames), {1, 50, 40});
    std::map<std::string, std::string> found(row.begin(), row.end());
    return found["RESULT"] + " " + found["GTE_100P_FRAMES"] + " " + found["GTE_90P_FRAMES"] + " " +
           found["LT60P_FRAMES"] + " " + found["REASON"];
  };
  // With a target of 50 fps, 90% is 45 and 60% is 30. The rates 64, 50 and 46 therefore give two
  // frames at 100% or more and one between 90% and 100%. A median exactly on the target passes.
  EXPECT_EQ(judge({1 / 64.f, 1 / 50.f, 1 / 46.f}), "PASS 2 1 0 Median FPS 50.00>50. Average FPS 52.30>40");
  EXPECT_EQ(judge({1 / 64.f, 1 / 10.f, 1 / 10.f}), "FAIL 1 0 2 Median FPS 10.00<50Average FPS 13.91<40");
}

TEST(FrameStatistics, AddALineToTheFileAndKeepTheOthers) {
  const std::string first = AppendToCsv("", {{"DEVICE", "Ada's \"box\", old"}, {"FPS", "60"}});
  // A column that first appears in a later line is added to the header, and the older line gets an
  // empty cell for it. Quotes and commas inside a value must survive writing and reading.
  EXPECT_THAT(ReadCsv(AppendToCsv(first, {{"DEVICE", ""}, {"FPS", "30"}, {"NEW", "x"}})),
              ElementsAre(ElementsAre("DEVICE", "FPS", "NEW"), ElementsAre("Ada's \"box\", old", "60", ""),
                          ElementsAre("", "30", "x")));
}

class Sleeper final : public Component {
 public:
  void OnUpdate() override { std::this_thread::sleep_for(std::chrono::milliseconds(30)); }
};

TEST(Profile, NamesTheComponentThatMadeAFrameSlow) {
  TestGame game;
  Register<Sleeper>("Sleeper");
  auto& profile = game.Add<RecordProfileToFileBehaviour>();
  game.Frames(3);
  auto& sleeper = game.Add<Sleeper>();
  game.Frames(3);
  sleeper.SetEnabled(false);
  // The file is read after the recorder is switched off. If it can't be read, the text is empty
  // and the expectations fail.
  profile.SetEnabled(false);
  const std::string text = ReadFile(profile.GetCurrentSavePath()).value_or("");
  EXPECT_THAT(text, HasSubstr(" ms, Sleeper "));
  EXPECT_THAT(text, HasSubstr("\nThe slowest: " + profile.Slowest() + "\n"));
  EXPECT_THAT(text, HasSubstr("Average of "));
}

}  // namespace
}  // namespace Vantor::Tools
