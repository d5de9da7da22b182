/*
 * A command that records the frames of a run for a given time, judges their rates against demands
 * and appends the result to FrameStatistics.csv. Run reads the demands and resets the state,
 * Update collects frames until the time is used up, and Finish builds one row from the device, the
 * settings and the verdict of Judge. The row goes to lastMeasurement_, to the log and to the file.
 * Text for the user and missing arguments both use the defaults of Demands.
 */
#include "tools/measuring/record_frame_statistics.h"

#include <SDL_cpuinfo.h>
#include <SDL_power.h>

#include <algorithm>
#include <cmath>
#include <numeric>

#include "engine/loop/time.h"
#include "engine/rendering/quality.h"
#include "engine/rendering/renderer.h"
#include "engine/rendering/screen.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/text/date_time.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "framework/platform/device.h"
#include "framework/platform/platform_services.h"
#include "game/platform/developer.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"

namespace Vantor::Tools {

// Clears the flag as Finish does, for a measurement that is cut short because the command goes
// away.
CommandRecordFrameStatistics::~CommandRecordFrameStatistics() { isAutomatedTesting = false; }

std::string CommandRecordFrameStatistics::GetHelp() const {
  const Demands usual;
  return Format("RecordFrameStatistics <seconds to record, {0}> <least median FPS, {1}> <least average FPS, {2}>",
                usual.Seconds, usual.MinMedianFPS, usual.MinAverageFPS);
}

std::vector<std::string> CommandRecordFrameStatistics::Arguments() const {
  const Demands usual;
  return {Format("{0} {1} {2}", usual.Seconds, usual.MinMedianFPS, usual.MinAverageFPS)};
}

// Numbers fill the demands in the order of places, and those not given keep their defaults: "30
// 55" sets Seconds and MinMedianFPS only. They are collected in a local copy, so a wrong argument
// returns without touching a measurement in progress.
void CommandRecordFrameStatistics::Run(std::string_view arguments) {
  Demands demands;
  float* const places[] = {&demands.Seconds, &demands.MinMedianFPS, &demands.MinAverageFPS};
  const std::vector<std::string> words = Split(arguments, " ");
  std::size_t count = 0;
  for (std::size_t i = 0; i < words.size(); ++i) {
    // Several spaces in a row give empty words. They are no arguments, but they do count in the
    // index that the message below shows.
    if (words[i].empty()) continue;
    const auto number = ParseNumber<float>(words[i]);
    if (!number || !std::isfinite(*number)) {
      return Say(
          Format("{0} Cannot parse number at index {1} with value {2}. {3}", Name(), i + 1, words[i], GetHelp()));
    }
    // Checked before writing, for a fourth number would land behind the array.
    if (count == std::size(places)) return Say(Name() + ": " + GetHelp());
    *places[count++] = *number;
  }
  demands_ = demands;
  secondsToRun_ = demands.Seconds;
  // A measurement that was in progress is dropped and starts anew with these demands.
  frames_.clear();
  isAutomatedTesting = ShouldRecord();
  Confirm(arguments);
}

// Counts frames of a run only, without pauses and menus.
void CommandRecordFrameStatistics::Update() {
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  // Frames in which game time stands still are left out, but the others count with their unscaled
  // length, so slow motion does not make them look longer.
  if (!ShouldRecord() || Time::Delta() <= 0 || !run || !run->IsRunning() || !run->ActivePawn()) return;
  if (frames_.empty()) Log("[RecordFrameStatistics] Started recording.");
  frames_.push_back(Time::UnscaledDelta());
  secondsToRun_ -= Time::UnscaledDelta();
  // Comes after push_back, so Finish has at least one frame here; Judge and the use of
  // frames_.back() need it.
  if (secondsToRun_ <= 0) Finish();
}

// ---- what is written ----

FrameStatisticsDefinition CommandRecordFrameStatistics::Judge(std::vector<float> frames, const Demands& demands) {
  // Shortest first, so the middle is the median and the back the worst frame. The parameter is a
  // copy; the caller's frames keep their order. There must be at least one frame, for the median
  // is read and the mean divided without a check.
  std::ranges::sort(frames);
  const auto count = static_cast<float>(frames.size());
  const float mean = std::accumulate(frames.begin(), frames.end(), 0.f) / count;
  float squares = 0;
  for (const float seconds : frames) squares += (seconds - mean) * (seconds - mean);
  // Both rates come from lengths. For 10, 20, 30 and 40 ms the median is element 2, 30 ms or 33.3
  // FPS: with an even count, the longer of the two in the middle. The mean is 25 ms, or 40 FPS.
  const float median = 1 / frames[frames.size() / 2], average = 1 / mean;
  // A rate that exactly equals its demand passes.
  const bool isMedianLow = median < demands.MinMedianFPS, isAverageLow = average < demands.MinAverageFPS;

  const auto says = [](std::string_view what, float rate, char sign, float least) {
    return Format("{0} FPS {1:0.00}{2}{3}", what, rate, sign, least);
  };
  std::string reason;
  if (isMedianLow) reason = says("Median", median, '<', demands.MinMedianFPS);
  // Programs that read the file expect no separator here.
  if (isAverageLow) reason += says("Average", average, '<', demands.MinAverageFPS);
  if (reason.empty()) {
    reason =
        says("Median", median, '>', demands.MinMedianFPS) + ". " + says("Average", average, '>', demands.MinAverageFPS);
  }

  FrameStatisticsDefinition row{{"RESULT", isMedianLow || isAverageLow ? "FAIL" : "PASS"},
                                {"SECONDS_RAN", Format("{0}", demands.Seconds)},
                                {"MEDIAN_FPS", Format("{0}", median)},
                                {"AVERAGE_FPS", Format("{0}", average)},
                                {"FPS_STANDARD_DEVIATION", Format("{0}", 1 / std::sqrt(squares / count))},
                                {"FRAMES_RECORDED", Format("{0}", frames.size())},
                                {"WORST_FRAME_FPS", Format("{0}", frames.back() > 0 ? 1 / frames.back() : 9999)}};
  // GTE_90P counts the frames that reach 90 % of the least median but not all of it, and so on.
  constexpr std::pair<const char*, float> steps[] = {{"GTE_100P", 1},   {"GTE_90P", 0.9f}, {"GTE_80P", 0.8f},
                                                     {"GTE_70P", 0.7f}, {"GTE_60P", 0.6f}, {"LT60P", 0}};
  // Frames that reached the steps so far. Subtracting them leaves each frame in one step only:
  // with a least median of 60, rates of 70, 58, 50 and 20 reach 60, 54 and 48 in counts of 1, 2
  // and 3, so the first three steps get 1 each. The next two get 0, and the last, whose limit is
  // 0, gets the frame at 20.
  std::ptrdiff_t better = 0;
  for (const auto& [name, share] : steps) {
    const float least = demands.MinMedianFPS * share;
    const auto reach = std::ranges::count_if(frames, [least](float seconds) { return 1 / seconds >= least; });
    row.emplace_back(Format("{0}_FRAMES", name), Format("{0}", reach - better));
    row.emplace_back(Format("{0}_PERCENTAGE", name), Format("{0}", static_cast<float>(reach - better) * 100 / count));
    better = reach;
  }
  // Has to stay the last entry, for Finish takes it from the back.
  row.emplace_back("REASON", reason);
  return row;
}

static FrameStatisticsDefinition AboutDevice() {
  // Indexed by SDL_PowerState, so the order must follow that enum: SDL's "no battery" is 2 and
  // becomes NotCharging, "charged" is 4 and becomes Full.
  constexpr const char* power[] = {"Unknown", "Discharging", "NotCharging", "Charging", "Full"};
  int percent = -1;
  const SDL_PowerState battery = SDL_GetPowerInfo(nullptr, &percent);
  const GraphicsDevice graphics = renderer->Device();
  return {{"PRODUCT_NAME", "Vantor"},
          {"DEVICE_NAME", Device::Name()},
          {"DEVICE_MODEL", Device::Model()},
          {"DEVICE_TYPE", "Desktop"},
          {"BATTERY_LEVEL", Format("{0}", percent < 0 ? 1 : percent / 100.f)},
          {"BATTERY_STATUS", power[battery]},
          {"OPERATING_SYSTEM", Device::OperatingSystem()},
          {"OPERATING_SYSTEM_FAMILY", "Linux"},
          {"GRAPHICS_DEVICE_NAME", graphics.Name},
          {"PROCESSOR_TYPE", Device::Processor()},
          {"SYSTEM_MEMORY_SIZE", Format("{0}", SDL_GetSystemRAM())},
          {"GRAPHICS_MEMORY_SIZE", "0"},  // no driver tells the memory or the ids below
          {"GRAPHICS_DEVICE_VENDOR", graphics.Vendor},
          {"GRAPHICS_DEVICE_ID", "0"},
          {"GRAPHICS_DEVICE_VENDOR_ID", "0"},
          {"GRAPHICS_DEVICE_TYPE", "OpenGL ES 3"},
          {"GRAPHICS_DEVICE_VERSION", graphics.Version}};
}

void CommandRecordFrameStatistics::Finish() {
  isAutomatedTesting = false;
  // The order of the entries decides the columns of a new file only; in an existing one
  // AppendToCsv goes by name.
  FrameStatisticsDefinition row = AboutDevice();
  const auto add = [&row](const char* name, const auto& value) { row.emplace_back(name, Format("{0}", value)); };
  add("USER_MIN_MEDIAN_FPS", demands_.MinMedianFPS);
  add("USER_MIN_AVERAGE_FPS", demands_.MinAverageFPS);
  add("GRAPHICS_SHADER_LEVEL", 30);
  add("V_SYNC_COUNT", Time::VerticalSync() ? 1 : 0);
  add("TARGET_FRAME_RATE", Time::TargetFrameRate());
  add("QUALITY_LEVEL", quality->Level());
  std::ranges::move(Judge(frames_, demands_), std::back_inserter(row));
  // Copied before pop_back destroys the entry.
  const std::string reason = row.back().second;
  row.pop_back();  // REASON is added again as the last column
  const auto* const runner = IRunnerGameLifetime::ActiveInstancePawn();
  // Without a pawn the column still gets a value, 0.
  add("LOAD_TO_RUN", runner ? runner->LoadToAwake() : 0);
  add("TEXTURE_MEMORY", 0);
  add("MESH_MEMORY", 0);
  add("SYSTEM_USED_MEMORY", SystemUtilities::GetUsedMemorySize());
  add("MAIN_THREAD_MEMORY", static_cast<std::int64_t>(frames_.back() * 1e9) / 1048576);
  add("DATE", DateTime::UtcNow().ToLocal().ToString("MM/dd/yyyy HH:mm:ss"));
  add("REASON", reason);
  // Not earlier, for Judge and a column above still read the frames.
  frames_.clear();
  // Stored before the file is touched, so the result is kept even if reading or writing fails.
  lastMeasurement_ = row;

  std::string text;
  for (const auto& [name, value] : row) text += Format("{0}: {1}. ", name, value);
  // Cuts the separator after the last entry, together with any dots and spaces that end the reason
  // itself.
  text.erase(text.find_last_not_of(". ") + 1);
  Log("[RecordFrameStatistics] Stopped Recording. Result: " + text);
  const std::filesystem::path file = DataFolder() / "FrameStatistics.csv";
  std::string former;
  try {
    // Without former text AppendToCsv starts a new table, names included.
    former = ReadFile(file).value_or("");
  } catch (const Error& error) {  // nothing is written, so that the measurements before stay
    return LogError(Format("[RecordFrameStatistics] Error reading from {0}. {1}", file.string(), error.what()));
  }
  Log(Format("[RecordFrameStatistics] Opening {0}.", file.string()));
  try {
    // Replaces the whole file, not just its end, because new columns alter the lines before.
    WriteFile(file, AppendToCsv(former, row));
    Log(Format("[RecordFrameStatistics] Wrote to {0}.", file.string()));
  } catch (const Error& error) {
    LogError(Format("[RecordFrameStatistics] Error writing to {0}. {1}", file.string(), error.what()));
  }
}

}  // namespace Vantor::Tools
