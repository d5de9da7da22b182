#pragma once
#include <memory>

#include "engine/log/log.h"
#include "engine/objects/component.h"
#include "tools/measuring/frame_rate_recording.h"

namespace Vantor::Tools {

// Settings that the device's preferences keep.
struct FrameRecordingConfig {
  std::vector<FrameCategory> Categories = GetDefaultCategories();
  int RecordingCapacity = 65536;  // frames
  Tools::OverflowBehavior OverflowBehavior = Tools::OverflowBehavior::GrowRecordingIndefinitely;

  static void Describe(TypeBuilder<FrameRecordingConfig>& type);
  static std::vector<FrameCategory> GetDefaultCategories();
  static FrameRecordingConfig Load();
  void Save() const;
  void AddCategory(std::string name, float framesPerSecond);
  void RemoveCategory(float upperBoundsSeconds);  // of several with this bound, the one added last
};

// Records how long each frame takes while the game runs and is not paused. Marks where runs and scenes begin and end;
// RecordEvent adds further marks.
class FrameRateRecorder final : public Component {
 public:
  static constexpr std::string_view RunMarker = "GameplayBeginMarker", RunPausedMarker = "GameplayStopMarker";
  static FrameRateRecorder* Instance();  // null unless the player is a developer

  bool IsOn() const { return isOn_; }
  void Switch(bool on);  // stops and continues the recording; kept on this device
  void Begin();  // drops what was recorded
  const SessionFrameRateRecording* Recording() const { return recording_.get(); }
  static void RecordEvent(std::string_view name);

  // Reports count the frames between these two events, at first those of runs. Empty names: all frames.
  std::string ReportFrom{RunMarker}, ReportTo{RunPausedMarker};
  FrameRateComputedStatistics GetReport() const { return GetReport(ReportFrom, ReportTo); }
  FrameRateComputedStatistics GetReport(std::string_view from, std::string_view to) const;
  std::string GetFullRecordString() const;  // a line for each frame of the report: seconds, and the events after it
  // Write a report to the log: of all frames, and of those in runs.
  void PrintReport() const { Log(GetReport({}, {}).GetReportString()); }
  void PrintGameplayReport() const { Log(GetReport(RunMarker, RunPausedMarker).GetReportString()); }

  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;

 private:
  std::unique_ptr<SessionFrameRateRecording> recording_;
  bool isOn_ = false;
  double lastFrame_ = 0;  // real time at which the last frame began
  bool wasPlaying_ = false;
};

}  // namespace Vantor::Tools
