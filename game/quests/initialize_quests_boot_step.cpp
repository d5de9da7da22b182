#include "game/quests/initialize_quests_boot_step.h"

#include "framework/objects/service_locator.h"
#include "game/account/purse/uncounted_events.h"
#include "game/quests/backend_daily_quests_service.h"

namespace Vantor::Quests {

Routine InitializeQuestsBootStep::Run() {
  co_await UncountedEvents::HandIn();  // before former days are paid, to which a purchase may belong
  const std::shared_ptr<BackendDailyQuestsService> quests = MakeOwned<BackendDailyQuestsService>();
  Services().Register<DailyQuestsService>(quests);
  quests->FollowTheDays();
}

}  // namespace Vantor::Quests
