/*
 * Asks the backend to reset achievements, waits for the answer and then refreshes the achievements
 * system. The order matters: a refresh before the reset is done could bring back the old progress.
 */
#include "tools/pages/forget_progress.h"

#include <nlohmann/json.hpp>

#include "framework/objects/service_locator.h"
#include "game/names.h"
#include "services/backend/achievements_system.h"
#include "services/backend/nakama_system.h"

namespace Vantor::Tools {

Task<> ForgetProgress(std::string category) {
  co_await Services().Resolve<NakamaSystem>().Ask("custom_rpc_id_progression_achievements_reset",
                                                  {{"category", std::move(category)}});
  co_await Services().Resolve<AchievementsSystem>().Refresh();
}

}  // namespace Vantor::Tools
