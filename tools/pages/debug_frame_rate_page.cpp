/*
 * Shows the frame statistics of the FrameRateRecorder and edits the settings for recording. A
 * report covers the frames between two named events, held in the recorder, and can be copied to
 * the clipboard along with the events. Edits to categories, capacity and overflow go through
 * Change, which loads, alters and saves the stored FrameRecordingConfig. RecordProfile switches a
 * separate recorder of slow frames, and the experiments page calls it as well.
 */
#include <SDL_clipboard.h>

#include <algorithm>
#include <set>

#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/text/text.h"
#include "tools/measuring/frame_rate_recorder.h"
#include "tools/measuring/profile_recorder.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {

// Each edit starts from a freshly loaded config, so that a change made by another row is not
// overwritten with old values.
template <class F>
static void Change(F change) {
  FrameRecordingConfig config = FrameRecordingConfig::Load();
  change(config);
  config.Save();
}

static void ShowReport(DebugRows& rows, const FrameRateComputedStatistics& report) {
  rows.Fact("Avg FPS", Format("{0:00.00} ± {1:00.00}", report.AverageMeanFPS, report.FPSStandardDeviation));
  const auto share = [&report](int count) {
    // 25 of 200 frames give 12.5 %. The lower limit of 1 keeps an empty recording from dividing by
    // zero.
    return Format("{0}  ({1:0.0}%)", count, count * 100.0 / std::max(report.TotalRecordedFrames, 1));
  };
  // Runs from the last category to the first. The index is unsigned, hence the test before the
  // decrement: three categories give 2, 1, 0, and none gives no row.
  for (std::size_t i = report.FrameCategories.size(); i-- > 0;) {
    const auto& [name, seconds] = report.FrameCategories[i];
    rows.Fact(Format("{0}  up to {1:0.0} ms", name, seconds * 1000), share(report.FrameCategoryCounts[i]));
  }
  rows.Fact("longer", share(report.UncategorizedFrameCount));
}

static void ShowRecording(DebugRows& rows, FrameRateRecorder& recorder) {
  rows.Section("Frames between two events; without names, all");
  const auto entry = [&rows](const char* text, std::string& event) {
    // Both lambdas refer to the recorder's own string, not to the parameter, so they stay valid
    // after entry returns.
    rows.Entry(
        text, [&event] { return event; }, [&event](const std::string& name) { event = name; });
  };
  entry("From", recorder.ReportFrom);
  entry("To", recorder.ReportTo);
  ShowReport(rows, recorder.GetReport());
  std::set<std::string> events;
  for (const auto& event : recorder.Recording()->Events()) events.insert(event.EventName);
  rows.Fact("There are", Join(events, ", "));
  rows.Button("Copy the report", [&recorder] {
    const std::string filter = recorder.ReportFrom.empty() ? "" : recorder.ReportFrom + "-" + recorder.ReportTo;
    const std::string report = recorder.GetReport().GetReportString(filter);
    SDL_SetClipboardText((report + recorder.Recording()->GetRecordedEventsString()).c_str());
  });
  rows.Button("Copy these frames", [&recorder] {
    const std::string frames = recorder.GetFullRecordString();
    SDL_SetClipboardText(frames.c_str());
    Say(Format("{0} frames copied to clipboard", std::ranges::count(frames, '\n')));
  });
  rows.Button("Begin anew", [&recorder] {
    recorder.Begin();
    Say("Stats Cleared");
  });
}

static void ShowCategories(DebugRows& rows) {
  rows.Section("Categories");
  for (const FrameCategory& category : FrameRecordingConfig::Load().Categories) {
    const float bound = category.UpperBoundsSeconds;
    // A bound of 0.02 s is shown as 50.0 fps; the bound, not the name, tells RemoveCategory which
    // one to drop.
    rows.Button(Format("Remove {0} (>{1:00.0}fps)", category.CategoryName, 1 / bound),
                [bound] { Change([bound](FrameRecordingConfig& config) { config.RemoveCategory(bound); }); });
  }
  rows.Entry(
      "Add one: name and fps", [] { return std::string(); },
      [](const std::string& text) {
        // Splits at the last blank, so a name may contain blanks itself: very good 50 becomes very
        // good and 50. Without a blank there is no number and the hint appears.
        const std::size_t blank = text.rfind(' ');
        const auto rate = ParseNumber<float>(blank == text.npos ? "" : text.substr(blank + 1));
        if (!rate || *rate <= 0) return Say("Like this: good 50");
        Change([&](FrameRecordingConfig& config) { config.AddCategory(text.substr(0, blank), *rate); });
      });
  rows.Button("The usual ones", [] {
    Change([](FrameRecordingConfig& config) { config.Categories = FrameRecordingConfig::GetDefaultCategories(); });
  });
}

static void ShowNextRecording(DebugRows& rows) {
  rows.Section("The next recording");
  rows.Entry(
      "Frames it has room for", [] { return std::to_string(FrameRecordingConfig::Load().RecordingCapacity); },
      [](const std::string& text) {
        Change([&](FrameRecordingConfig& config) {
          // Unreadable text keeps the old capacity; 0 or less becomes 1.
          config.RecordingCapacity = std::max(ParseNumber<int>(text).value_or(config.RecordingCapacity), 1);
        });
      });
  // The entries have to follow the order of OverflowBehavior, since the index is cast to it.
  rows.Choice(
      "When it is full", {"it grows", "the oldest go", "the newest go"},
      [] { return static_cast<int>(FrameRecordingConfig::Load().OverflowBehavior); },
      [](int choice) {
        Change([&](FrameRecordingConfig& config) { config.OverflowBehavior = static_cast<OverflowBehavior>(choice); });
      });
}

static RecordProfileToFileBehaviour& Profile() { return *scenes->FindAny<RecordProfileToFileBehaviour>(); }

void RecordProfile(bool on) {
  auto& profile = Profile();
  // Asking for the present state changes nothing: on repeats the path, off stays silent.
  if (profile.Enabled() == on) {
    if (on) Say("Profile is already running, will save at " + profile.GetCurrentSavePath());
    return;
  }
  profile.SetEnabled(on);
  Say((on ? "Started Local Profile, will save at " : "Stopped Local Profile, will save at ") +
      profile.GetCurrentSavePath());
  if (!on) Say(profile.Slowest().empty() ? "No frame was slow." : "The slowest: " + profile.Slowest());
}

static void ShowFrameRate(DebugRows& rows) {
  // Non-null here, because the page is offered only while an Instance exists.
  FrameRateRecorder& recorder = *FrameRateRecorder::Instance();
  rows.Switch(
      "Write what slow frames do", [] { return Profile().Enabled(); }, &RecordProfile);
  rows.Switch(
      "Record frame times", [&recorder] { return recorder.IsOn(); }, [&recorder](bool on) { recorder.Switch(on); });
  if (recorder.IsOn()) ShowRecording(rows, recorder);
  ShowCategories(rows);
  ShowNextRecording(rows);
}

const DebugPage DebugFrameRatePage{"Frame Rate", &ShowFrameRate,
                                   [] { return FrameRateRecorder::Instance() != nullptr; }};

}  // namespace Vantor::Tools
