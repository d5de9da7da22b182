#include "game/perks/on_the_road/enable_ui_collider.h"

#include "engine/loop/time.h"
#include "engine/physics/collider.h"
#include "framework/objects/service_locator.h"
#include "game/runner/run/i_runner_game_lifetime.h"
#include "game/runner/runner_pawn_extension.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::UI {

void EnableUICollider::OnTriggerEnter(Collider& other) {
  if (other.Owner().Tag() != "Player" || showing_.Running()) return;
  if (Services().Contains<UIManager>()) showing_ = StartRoutine(ShowForAMoment());
}

Routine EnableUICollider::ShowForAMoment() {
  const Ref<UIManager> views = &Services().Resolve<UIManager>();
  co_await views->LoadView(ViewId::PerkPreview);
  const double end = Time::Now() + 2;
  // The preview also ends during a pause, and while the runner flies high, because it would cover the gifts.
  co_await Until([=] {
    const auto* const runner = IRunnerGameLifetime::ActiveInstancePawn();
    return Time::Now() > end || Time::Scale() == 0 || (runner && runner->FliesHigh());
  });
  if (views) views->PopDownTo(ViewId::PerkPreview, true);
}

}  // namespace Vantor::UI
