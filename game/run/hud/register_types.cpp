#include "engine/data/register.h"
#include "game/run/hud/danger_level_hud.h"
#include "game/run/hud/health_view.h"
#include "game/run/hud/runner_pawn_hud.h"
#include "game/run/hud/runner_pawn_meters_hud.h"
#include "game/run/hud/ui_countdown_sequence.h"
#include "game/run/hud/ui_frame_events.h"
#include "game/run/hud/ui_timer_widget.h"

template <>
void engine::RegisterFolder<"game/run/hud">() {
  using namespace Vantor::UI;
  Register<DangerLevelHUD>("DangerLevelHUD");
  Register<HealthView>("HealthView");
  Register<HealthWidget>("HealthWidget");
  Register<RunnerPawnHUD>("RunnerPawnHUD");
  Register<RunnerPawnMetersHUD>("RunnerPawnMetersHUD");
  Register<UICountdownSequence>("UICountdownSequence");
  Register<UI_FrameEvents>("UI_FrameEvents");
  Register<UI_TimerWidget>("UI_TimerWidget");
}
