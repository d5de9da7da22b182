/*
 * Records messages by category and frame, and supplies the count of physics steps that marks them.
 * TickLogging::Log picks the recorder. The first message of a new frame makes LogsRecorder::Log
 * move the previous frame's text into the histories, so a frame stays open until a later one
 * speaks.
 */
#include "framework/debug/tick_logging.h"

#include "engine/loop/time.h"
#include "engine/scenes/scenes.h"
#include "engine/storage/preferences.h"

namespace Ostrel::Nembra::Utilities {

int LogsRecorder::HistoryCapacity() {
  constexpr std::string_view Name = "PollingHistoryCapacity";
  const int wanted = preferences ? preferences->GetInt(Name) : 0;
  if (wanted > 0) return wanted;
  // Stores the default, so that the preference exists from then on.
  if (preferences) preferences->SetInt(Name, 128);
  return 128;
}

void LogsRecorder::SaveLogs() {
  WillFlushLogs();
  for (const auto& [category, entry] : categories_) {
    auto& changing = *categories_.Find(category);
    // Leaves ThisFrame empty for the next frame. Silent categories get an empty entry, so one
    // index means the same frame in the histories of categories recorded since then.
    changing.History.Add(std::exchange(changing.ThisFrame, {}));
  }
}

void LogsRecorder::Log(std::uint64_t frame, int category, std::string_view text) {
  if (frame != frame_ && categories_.Count() > 0) {
    if (Entry* speaking = categories_.Find(category)) speaking->ThisFrame += "\nlog#" + std::to_string(frame_);
    SaveLogs();
    // From frame 7 to 10, the call above saves 7 and the loop adds empty entries for 8 and 9. If
    // the frame number went back, the subtraction wraps to a huge value and the loop adds nothing.
    const std::uint64_t missed = frame - frame_ - 1;
    for (std::uint64_t i = 0; missed < MaxMissedFrames && i < missed; ++i) SaveLogs();
  }
  frame_ = frame;
  categories_[category].ThisFrame += text;
}

std::vector<std::string> LogsRecorder::GetAllLogsOfCategorySorted(int category) const {
  const Entry* found = categories_.Find(category);
  if (!found) return {};
  return {found->History.begin(), found->History.end()};
}

std::string LogsRecorder::GetLogEntry(int category, int negativeFrameIndex) const {
  const Entry* found = categories_.Find(category);
  return found ? found->History.Get(negativeFrameIndex) : "";
}

std::string LogsRecorder::RawData(int category) const {
  const Entry* found = categories_.Find(category);
  return found ? found->ThisFrame : "";
}

std::vector<int> LogsRecorder::Categories() const {
  std::vector<int> all;
  for (const auto& [category, entry] : categories_) all.push_back(category);
  return all;
}

#ifdef PER_FRAME_LOGGING
void TickLogging::Log(int category, std::string_view message) { Log(category, message, Time::InPhysicsStep()); }
void TickLogging::Log(int category, std::string_view message, bool isFixedStep) {
  if (isFixedStep) {
    // Instance() creates the publisher if needed, so steps are counted only from its first use.
    fixedStepLogs->Log(ComponentUpdatePublisher::Instance().Steps(), category, message);
  } else {
    updateLogs->Log(Time::Frame(), category, message);
  }
}
#endif

ComponentUpdatePublisher& ComponentUpdatePublisher::Instance() {
  if (!instance_) {
    SceneObject& object = world->Create("ComponentUpdatePublisher");
    // Without this the step count would end with the scene.
    scenes->KeepAcrossScenes(object);
    instance_ = &object.Add<ComponentUpdatePublisher>();
  }
  return *instance_;
}

void ComponentUpdatePublisher::OnPhysicsStep() {
  // Counted before the event, so that messages from its listeners belong to the new step.
  ++steps_;
  FixedStepEvent();
}

}  // namespace Ostrel::Nembra::Utilities
