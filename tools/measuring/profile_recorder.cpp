/*
 * Sums up the costs that CostOf reports for parts of the game and writes a line to a text file for
 * each slow frame. OnEnable opens the file and installs the callback, which fills ofFrame_;
 * OnUpdate judges the frame that has ended and moves its costs to ofAll_; OnDisable removes the
 * callback and writes the summary. The maps keep views of the part names, so these texts must live
 * as long as the entries.
 */
#include "tools/measuring/profile_recorder.h"

#include <algorithm>
#include <vector>

#include "engine/data/assets.h"
#include "engine/input/touchscreen.h"
#include "engine/log/log.h"
#include "engine/loop/cost_of.h"
#include "engine/objects/scene_object.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/text/date_time.h"
#include "engine/text/format.h"
#include "engine/ui/label.h"
#include "framework/objects/part_of.h"

namespace Vantor::Tools {

// The callback captures nothing and finds the costs of the enabled recorder through this pointer.
static constinit std::unordered_map<std::string_view, double>* costsOfFrame = nullptr;

void RecordProfileToFileBehaviour::OnEnable() {
  const std::string started = DateTime::UtcNow().ToString("yyyyMMddTHHmmssZ");
  fullPath_ = Format("{0}/{1}_Profile.txt", DataFolder().string(), started);
  file_.open(fullPath_);
  // Thrown before the callback is installed, so after a failure no costs are collected.
  if (!file_) throw FileError("The system does not let me write " + fullPath_);
  file_ << Format("Frames that took longer than {0} ms, with the milliseconds of their parts\n", SlowFrame * 1000);
  // The component can be enabled repeatedly; each file starts from nothing.
  ofFrame_.clear();
  ofAll_.clear();
  frames_ = 0;
  slowest_ = {};
  frameBegan_ = Time::Wall();
  processorThen_ = ProcessorSeconds();
  // Must be set before the callback, which dereferences it.
  costsOfFrame = &ofFrame_;
  CostOf::tell = [](std::string_view part, double seconds) { (*costsOfFrame)[part] += seconds; };
}

void RecordProfileToFileBehaviour::OnDisable() {
  CostOf::tell = nullptr;
  double total = 0;
  for (const auto& [part, seconds] : ofAll_) total += seconds;
  if (!slowest_.second.empty()) file_ << "The slowest: " << slowest_.second << '\n';
  // The time given here is the sum of the parts, not the measured length of the frames. Parts that
  // took 1.2 s over 600 frames show 2 ms.
  if (frames_ > 0) file_ << LineOf(Format("Average of {0} frames", frames_), total / frames_, ofAll_, 1.0 / frames_);
  file_.close();
}

// A frame counts from one update of this component to the next.
void RecordProfileToFileBehaviour::OnUpdate() {
  const double now = Time::Wall(), seconds = now - std::exchange(frameBegan_, now);
  const double processor = ProcessorSeconds(), worked = processor - std::exchange(processorThen_, processor);
  if (seconds > SlowFrame) {  // little work in a slow frame: the game waited for the screen, the disk or other programs
    // The frame before the current one is the one that has just been measured.
    std::string line =
        LineOf(Format("Frame {0}, {1:0.0} ms of work", Time::Frame() - 1, worked * 1000), seconds, ofFrame_, 1);
    // std::endl flushes, so the line does not wait in the stream's buffer if the game ends
    // abruptly.
    file_ << line << std::endl;
    if (seconds > slowest_.first) slowest_ = {seconds, std::move(line)};
  }
  // Has to follow LineOf, which still needs the costs. They go back to 0 but the entries stay, to
  // be filled again in the next frame.
  for (auto& [part, cost] : ofFrame_) ofAll_[part] += std::exchange(cost, 0);
  ++frames_;
  if (touchscreen->Fingers().size() <= 3) return;
  SetEnabled(false);
  ShowNotice("The profile lies in " + fullPath_, 3);
}

std::string RecordProfileToFileBehaviour::LineOf(std::string_view title, double seconds, const Costs& costs,
                                                 double share) {
  constexpr std::size_t Most = 12;
  // Compared after scaling by share; anything less would be printed as 0.0 ms.
  constexpr double Least = 0.00005;  // seconds; cheaper parts are left out
  // A copy, because the map has no order to sort.
  std::vector<std::pair<std::string_view, double>> dearest(costs.begin(), costs.end());
  std::ranges::sort(dearest, std::greater<>(), &std::pair<std::string_view, double>::second);
  dearest.resize(std::min(dearest.size(), Most));
  std::string line = Format("{0}: {1:0.0} ms", title, seconds * 1000);
  for (const auto& [part, cost] : dearest) {
    if (cost * share >= Least) line += Format(", {0} {1:0.0}", part, cost * share * 1000);
  }
  return line;
}

// The routine holds a reference, so the notice has to exist until the wait is over.
static Routine TakeAway(SceneObject& notice, float seconds) {
  co_await RealSeconds(seconds);
  Destroy(&notice);
}

void ShowNotice(std::string_view message, float seconds) {
  SceneObject& notice = Instantiate(assets->Get<SceneObject>("tools/notice"));
  // The notice asset needs a child "Text" that has a Label; the routine below runs on this label.
  Label& text = PartOf<Label>(*notice.Child("Text"));
  text.SetText("<size=125%>" + std::string(message));
  text.StartRoutine(TakeAway(notice, seconds));
}

}  // namespace Vantor::Tools
