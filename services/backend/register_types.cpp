/*
 * Ties the backend connection and the systems that work on it to names the engine can look up,
 * through a specialization of RegisterFolder for this folder's path. Each string repeats its class
 * name, so both change together.
 */
#include "engine/data/register.h"
#include "services/backend/achievements_system.h"
#include "services/backend/connection.h"
#include "services/backend/economy_system.h"
#include "services/backend/inventory_system.h"
#include "services/backend/stats_system.h"
#include "services/backend/store_system.h"
#include "services/backend/unlockables_system.h"

template <>
void engine::RegisterFolder<"services/backend">() {
  using namespace services;
  Register<Connection>("Connection");
  Register<NakamaSystem>("NakamaSystem");
  Register<InventorySystem>("InventorySystem");
  Register<AchievementsSystem>("AchievementsSystem");
  Register<EconomySystem>("EconomySystem");
  Register<StatsSystem>("StatsSystem");
  Register<StoreSystem>("StoreSystem");
  Register<UnlockablesSystem>("UnlockablesSystem");
}
