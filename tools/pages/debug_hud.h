#pragma once
#include <array>
#include <memory>
#include <string>
#include <vector>

#include "engine/ui/label.h"
#include "framework/debug/smooth_fps_calculator.h"
#include "game/account/records/debug_menu_state_data.h"
#include "game/run/hud/meter_widgets.h"
#include "game/runner/runner_pawn_extension.h"
#include "tools/pages/runner_input_visual_overlay.h"

namespace Vantor {
class RunnerGameLifetime;
}

namespace Vantor::Tools {

// Frames a second: now, and lowest, highest and average of this run.
struct Rates {
  SmoothFpsCalculator Now{2};
  float Low = 0, High = 0;
  double Sum = 0;
  int Count = 0;

  void Update();  // once a frame
  std::string Text() const;
};

// The readouts over a run. A part that is switched off costs no time.
class DebugHud final : public Component {
 public:
  static void Describe(TypeBuilder<DebugHud>& type);
  inline static constinit bool LandmarksCounters = false;  // the other parts are switched by DebugMenuStateData
  static bool ShowsAnything(const DebugMenuStateData& state);
  void OnCreate() override;
  void OnUpdate() override;

 private:
  static constexpr std::size_t MostPowers = 8;

  void Listen(RunnerPawnExtension& runner);
  void ReadInput();
  void ShowReadouts(const RunnerGameLifetime& run);
  static void UpdateRunReport(const RunnerGameLifetime& run);
  void ShowTombstone(const RunnerGameLifetime& run);
  void ShowText(Label& label, std::string text);
  void ShowPowers(const RunnerGameLifetime& run);

  Ref<Label> Readouts_;
  Ref<Label> Tombstone_;  // under the purses, where the result has room
  Ref<SceneObject> PowersContent_, PowerDurationBar_;  // PowerDurationBar_ is copied for each power
  Ref<SceneObject> Touches_;

  Rates rates_;
  DebugRunnerInputListener listener_;
  RunnerInputVisualOverlay input_{6};
  Ref<RunnerPawnExtension> runner_;  // the runner whose actions are shown
  std::vector<Ref<UI::DurationBarWidget>> bars_;
  std::vector<std::shared_ptr<Power>> powers_;  // reused in each frame
  double nextTextAt_ = 0;  // real time
  bool wasPaused_ = false;
};

}  // namespace Vantor::Tools
