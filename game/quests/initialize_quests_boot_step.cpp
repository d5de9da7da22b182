#include "game/quests/initialize_quests_boot_step.h"

#include "framework/objects/service_locator.h"
#include "game/account/purse/unfinished_purchase.h"
#include "game/quests/backend_daily_quests_service.h"

namespace Vantor::Quests {

Routine InitializeQuestsBootStep::Run() {
  const std::shared_ptr<BackendDailyQuestsService> quests = MakeOwned<BackendDailyQuestsService>();
  Services().Register<DailyQuestsService>(quests);
  quests->FollowTheDays();
  co_await UnfinishedPurchase::HandIn();
}

}  // namespace Vantor::Quests
