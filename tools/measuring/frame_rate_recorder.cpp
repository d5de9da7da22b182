/*
 * Measures the real time between updates and passes it, with marks for runs and scenes, to a
 * SessionFrameRateRecording that reports read later. Switching on makes the first recording
 * through Begin, and later switches continue the same one. The settings live in the preferences as
 * JSON: Begin takes capacity and overflow from them, each report takes the categories. While isOn_
 * is true, recording_ is not null; RecordEvent and OnUpdate rely on this and do not check it.
 */
#include "tools/measuring/frame_rate_recorder.h"

#include <algorithm>

#include "engine/data/json_text.h"
#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/scenes/scenes.h"
#include "engine/text/format.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/files/player_prefs_plus.h"
#include "framework/objects/service_locator.h"
#include "game/runner/run/i_runner_game_lifetime.h"

namespace Vantor::Tools {

static constexpr std::string_view PrefKey = "FrameRecordingConfig", EnabledKey = "FrameRecordingEnabled";
// Set from OnCreate to OnDestroy, so that the static RecordEvent can be called at other times too
// and then does nothing.
static constinit FrameRateRecorder* frameRateRecorder = nullptr;

// ---- what is kept ----

void FrameRecordingConfig::Describe(TypeBuilder<FrameRecordingConfig>& type) {
  type.Field("Categories", &FrameRecordingConfig::Categories)
      .Field("RecordingCapacity", &FrameRecordingConfig::RecordingCapacity)
      .Field("OverflowBehavior", &FrameRecordingConfig::OverflowBehavior);
}

std::vector<FrameCategory> FrameRecordingConfig::GetDefaultCategories() {
  // Bounds are the seconds of one frame, so the lowest rate has the highest bound: "D" reaches up
  // to 1 / 25 s = 40 ms.
  return {{"F", 1 / 15.f}, {"D", 1 / 25.f}, {"C", 1 / 30.f}, {"B", 1 / 40.f}, {"A", 1 / 60.f}, {"A+", 1 / 90.f}};
}

// Missing or empty text gives the default settings, and so does text that throws an Error while it
// is read; the caller gets a usable config in these cases.
FrameRecordingConfig FrameRecordingConfig::Load() {
  try {
    if (const auto text = PlayerPrefsPlus::GetString(PrefKey); text && !text->empty()) {
      return FromJson<FrameRecordingConfig>(*text);
    }
  } catch (const Error& error) {
    LogWarning(std::string("FrameRecordingConfig: the usual one, for the stored one does not read: ") + error.what());
  }
  return {};
}

void FrameRecordingConfig::Save() const {
  const std::string text = ToJson(*this);
  PlayerPrefsPlus::SetString(PrefKey, text);
  Log("Saved recording config: " + text);
}

// Takes a rate but stores a length: 50 frames per second become a bound of 0.02 s. The stable sort
// keeps equal bounds in the order they were added, which RemoveCategory needs to find the latest.
void FrameRecordingConfig::AddCategory(std::string name, float framesPerSecond) {
  Categories.push_back({std::move(name), 1 / framesPerSecond});
  std::ranges::stable_sort(Categories, std::greater<>(), &FrameCategory::UpperBoundsSeconds);
}

void FrameRecordingConfig::RemoveCategory(float upperBoundsSeconds) {
  // Searches from the back, for the latest of equal bounds stands last. The comparison is exact,
  // so pass the bound as it is stored, not a rounded one.
  const auto last =
      std::ranges::find(Categories.rbegin(), Categories.rend(), upperBoundsSeconds, &FrameCategory::UpperBoundsSeconds);
  // base() of a reverse iterator points one element behind it; std::next makes up for that, so the
  // element found is the one erased.
  if (last != Categories.rend()) Categories.erase(std::next(last).base());
}

// ---- recording ----

FrameRateRecorder* FrameRateRecorder::Instance() { return frameRateRecorder; }

void FrameRateRecorder::OnCreate() {
  frameRateRecorder = this;
  scenes->ActiveChanged.Add(this, [](Scene*, Scene* to) {
    if (to) RecordEvent(to->Name());
  });
  if (PlayerPrefsPlus::GetInt(EnabledKey) > 0) Switch(true);
}
void FrameRateRecorder::OnDestroy() { frameRateRecorder = nullptr; }

void FrameRateRecorder::Switch(bool on) {
  isOn_ = on;
  lastFrame_ = 0;  // the time while it was off is no frame
  // Only the first switch begins a recording; after a pause of the recorder the frames so far are
  // kept.
  if (on && !recording_) Begin();
  on ? PlayerPrefsPlus::SetInt(EnabledKey, 1) : PlayerPrefsPlus::DeleteKey(EnabledKey);
}

// Leaves isOn_ as it is. Settings saved during a recording count for capacity and overflow only
// from the next call on.
void FrameRateRecorder::Begin() {
  const FrameRecordingConfig config = FrameRecordingConfig::Load();
  recording_ = std::make_unique<SessionFrameRateRecording>(config.RecordingCapacity, config.OverflowBehavior);
  // A run that is already going thus gets its RunMarker again in the new recording, at the next
  // update.
  wasPlaying_ = false;
  lastFrame_ = 0;
  if (PlayerPrefsPlus::HasKey(PrefKey)) Log("Loaded recording config: " + ToJson(config));
  Log(Format("Frame Recording started with settings 'capacity:{0}' 'overflow:{1}'", config.RecordingCapacity,
             config.OverflowBehavior));
}

void FrameRateRecorder::RecordEvent(std::string_view name) {
  if (frameRateRecorder && frameRateRecorder->isOn_) frameRateRecorder->recording_->RecordEvent(name);
}

// Measured in real time: game time is scaled by slow motion, and limited after long frames.
void FrameRateRecorder::OnUpdate() {
  if (!isOn_) return;
  const double now = Time::Wall();
  // lastFrame_ moves on during pauses as well, so the first frame after a pause does not contain
  // the pause.
  const double seconds = now - std::exchange(lastFrame_, now);
  const auto* const time = ServiceLocator::Find<ITimeScaleManager>();
  const auto* const run = IRunnerGameLifetime::ActiveInstance();
  const bool isPaused = time && time->IsPaused();
  const bool plays = run && run->IsRunning() && !isPaused;
  // With lastFrame_ at 0 there is no earlier frame, and seconds equals now: at 12.5 s, 12.5 < 12.5
  // fails and nothing is recorded. An update at 12.52 s then records 0.02 s.
  if (!isPaused && seconds < now) recording_->RecordFrame(static_cast<float>(seconds));
  // Comes after RecordFrame, so the frame that has just ended lies before the marker. Only a
  // change of state writes one.
  if (plays != std::exchange(wasPlaying_, plays)) recording_->RecordEvent(plays ? RunMarker : RunPausedMarker);
}

// ---- reports ----

FrameRateComputedStatistics FrameRateRecorder::GetReport(std::string_view from, std::string_view to) const {
  std::vector<float> frames;
  // If no event is named like from, there are no ranges, and FilteredFrames then takes all frames.
  // This is how empty names select everything.
  if (recording_) frames = recording_->FilteredFrames(recording_->RangesBetween(from, to));
  // The categories are read now, so changed ones also apply to frames recorded earlier.
  return {FrameRecordingConfig::Load().Categories, frames};
}

std::string FrameRateRecorder::GetFullRecordString() const {
  std::string text;
  if (!recording_) return text;
  const auto ranges = recording_->RangesBetween(ReportFrom, ReportTo);
  auto event = recording_->Events().begin();
  for (int frame = recording_->FirstFrame(); frame < recording_->EndFrame(); ++frame) {
    std::string line = Format("{0:00.000000000},", recording_->SecondsOf(frame));
    // An event holds the number of the frame after it: one with Frame 8 goes on the line of frame
    // 7. This runs for frames outside the report too, or their events would pile up on the next
    // line that is written.
    for (; event != recording_->Events().end() && event->Frame <= frame + 1; ++event) line += event->EventName + " ";
    const auto holdsIt = [frame](const auto& range) { return range.Min <= frame && frame < range.Max; };
    if (ranges.empty() || std::ranges::any_of(ranges, holdsIt)) text += line + '\n';
  }
  return text;
}

}  // namespace Vantor::Tools
