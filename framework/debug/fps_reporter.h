#pragma once
#include <vector>

#include "engine/data/event.h"
#include "engine/objects/scene_object.h"
#include "engine/text/date_time.h"
#include "engine/ui/label.h"
#include "framework/names.h"

namespace Ostrel::Nembra::Utilities {

// Shows the frame rate: green while it is near the target, else red with the time for which it has been too low.
class FPSReporter final : public Component {
 public:
  static void Describe(TypeBuilder<FPSReporter>& type);

  void CapFPS(float fps);  // above 60: no cap until the next call
  void ToggleFPSCapSlider();
  bool IsBelowProblemThreshold(float averageFPS) const;
  TimeSpan GetProblemTime() const;  // zero while there is no problem

  void OnStart() override;
  void OnUpdate() override;

 private:
  Routine CollectHistory();
  Routine ShowReadings();

  Ref<Label> FpsText_;
  Ref<Label> SliderValueText_;  // beside the slider that sets the cap
  Ref<SceneObject> FPSCapSlider_;
  bool CollectAverageFPSOverTime_ = true;  // keeps a history and looks for problems
  int AverageSampleSize_ = 50;  // frames
  Event<float> OnFPSHistoryCleared_;  // raised with the mean of the history's last 51 entries, before it begins anew
  float AddToHistoryInterval_ = 5;  // seconds
  int DefaultFPSCap_ = 60;  // frames a second
  bool UncappedFPS_ = false;  // true: starts without a cap
  float UIUpdateInterval_ = 0.1f;  // seconds
  float ProblemThreshold_ = 0.1f;  // share of the target by which the frame rate may be too low

  std::vector<float> deltaList_;  // frames a second, one for each frame
  std::vector<int> fpsHistory_;
  float average_ = 0;
  int currentTargetFPS_ = 0, currentFrame_ = 0;
  double problemStartTime_ = -1;  // unscaled seconds; below 0 while there is no problem
};

}  // namespace Ostrel::Nembra::Utilities
