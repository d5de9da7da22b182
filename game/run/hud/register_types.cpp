/*
 * Makes the components of the run's display known to the engine by name, in one function for the
 * whole folder. The names equal the class names without their namespace. Some headers bring two
 * types, such as the one with the hearts and the one with the bars, so there are more entries than
 * headers.
 */
#include "engine/data/register.h"
#include "game/run/hud/chase_danger_ui_controller.h"
#include "game/run/hud/chaser_cooldown_ui_widget.h"
#include "game/run/hud/danger_level_hud.h"
#include "game/run/hud/enemy_star_icon_behaviour.h"
#include "game/run/hud/health_view.h"
#include "game/run/hud/meter_widgets.h"
#include "game/run/hud/poison_meter_controller.h"
#include "game/run/hud/runner_hud_notifications_queue.h"
#include "game/run/hud/runner_hud_powers_tray.h"
#include "game/run/hud/runner_pawn_hud.h"
#include "game/run/hud/runner_pawn_meters_hud.h"
#include "game/run/hud/ui_countdown_sequence.h"
#include "game/run/hud/ui_frame_events.h"
#include "game/run/hud/ui_frame_manager.h"
#include "game/run/hud/ui_timer_widget.h"

// A specialization for exactly this path. The popups in the folder below have their own, so their
// types don't belong here.
template <>
void engine::RegisterFolder<"game/run/hud">() {
  using namespace Vantor::UI;
  // Written out in full because this class lies in Projectiles, which the using directive doesn't
  // cover.
  Register<Vantor::Projectiles::ChaseDangerUIController>("ChaseDangerUIController");
  Register<ChaserCooldownUIWidget>("ChaserCooldownUIWidget");
  Register<DangerLevelHUD>("DangerLevelHUD");
  Register<DurationBarWidget>("DurationBarWidget");
  Register<EnemyStarIconBehaviour>("EnemyStarIconBehaviour");
  Register<HealthView>("HealthView");
  Register<HealthWidget>("HealthWidget");
  Register<MeterWidget>("MeterWidget");
  Register<PoisonMeterController>("PoisonMeterController");
  Register<PowersTrayIcon>("PowersTrayIcon");
  Register<RunnerHUDNotificationsQueue>("RunnerHUDNotificationsQueue");
  Register<RunnerHUDPowersTray>("RunnerHUDPowersTray");
  Register<RunnerPawnHUD>("RunnerPawnHUD");
  Register<RunnerPawnMetersHUD>("RunnerPawnMetersHUD");
  Register<UICountdownSequence>("UICountdownSequence");
  Register<UI_FrameData>("UI_FrameData");
  Register<UI_FrameEvents>("UI_FrameEvents");
  Register<UI_FrameManager>("UI_FrameManager");
  Register<UI_TimerWidget>("UI_TimerWidget");
}
