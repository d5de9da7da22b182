/*
 * Makes the analytics manager from a prefab during boot and keeps it when scenes change.
 */
#include "game/analytics/initialize_tolvane_analytics_boot_step.h"

#include "engine/scenes/scenes.h"

namespace Vantor::Analytics {

void InitializeTolvaneAnalyticsBootStep::Describe(TypeBuilder<InitializeTolvaneAnalyticsBootStep>& type) {
  type.Field("AnalyticsInitializerPrefab", &InitializeTolvaneAnalyticsBootStep::AnalyticsInitializerPrefab_);
}

Routine InitializeTolvaneAnalyticsBootStep::Run() {
  SceneObject& manager = Instantiate(*AnalyticsInitializerPrefab_);
  manager.SetName("[Tolvane Analytics Manager]");
  // Done before the wait, so a scene change in that frame can't take the manager away.
  scenes->KeepAcrossScenes(manager);
  co_await NextFrame();
}

}  // namespace Vantor::Analytics
