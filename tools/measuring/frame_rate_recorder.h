#pragma once
#include <memory>

#include "engine/objects/component.h"
#include "tools/measuring/frame_rate_recording.h"

namespace Vantor::Tools {

// What is kept on this device.
struct FrameRecordingConfig {
  std::vector<FrameCategory> Categories = GetDefaultCategories();
  int RecordingCapacity = 65536;  // frames
  Tools::OverflowBehavior OverflowBehavior = Tools::OverflowBehavior::GrowRecordingIndefinitely;

  static void Describe(TypeBuilder<FrameRecordingConfig>& type);
  static std::vector<FrameCategory> GetDefaultCategories();
  static FrameRecordingConfig Load();
  void Save() const;
  void AddCategory(std::string name, float framesPerSecond);
};

// Records how long each frame takes, for as long as the game runs and is not paused. It marks where runs begin and end,
// and each new scene; whatever else is worth a mark comes by RecordEvent.
class FrameRateRecorder final : public Component {
 public:
  static constexpr std::string_view RunMarker = "GameplayBeginMarker", RunPausedMarker = "GameplayStopMarker";
  static FrameRateRecorder* Instance();  // null where nobody is a developer

  bool IsOn() const { return recording_ != nullptr; }
  void Switch(bool on);  // for this device; a new recording begins
  const SessionFrameRateRecording* Recording() const { return recording_.get(); }
  static void RecordEvent(std::string_view name);

  // Between which events the frames of a report lie: at first, those of runs. Empty: all.
  std::string ReportFrom{RunMarker}, ReportTo{RunPausedMarker};
  FrameRateComputedStatistics GetReport() const;
  std::string GetFullRecordString() const;  // a line for each of these frames: seconds, and what happened before

  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override;

 private:
  void Begin();

  std::unique_ptr<SessionFrameRateRecording> recording_;
  double lastFrame_ = 0;  // when it began, by the clock on the wall
  bool wasPlaying_ = false;
};

}  // namespace Vantor::Tools
