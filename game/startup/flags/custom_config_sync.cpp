#include "game/startup/flags/custom_config_sync.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/ui/text/texts.h"
#include "framework/json/fetch_flag.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/ads/applovin_initializer.h"
#include "game/hub/exploration_controller.h"
#include "game/hub/main_hub_view.h"
#include "game/startup/downloads/download_content_manager.h"
#include "game/ui/popups/placeholder_popup.h"
#include "game/ui/popups/try.h"
#include "services/backend/achievements_system.h"
#include "services/backend/economy_system.h"
#include "services/backend/inventory_system.h"
#include "services/backend/stats_system.h"
#include "services/backend/store_system.h"
#include "services/backend/unlockables_system.h"
#include "services/live/satori_system.h"

namespace Vantor {

static constexpr const char* StampFlag = "RavAdod-PublishTimeStamp";

void CustomConfigSync::Describe(TypeBuilder<CustomConfigSync>& type) {
  type.Field("ConfigSyncFrequency", &CustomConfigSync::ConfigSyncFrequency_)
      .Field("StepsToRepeat", &CustomConfigSync::StepsToRepeat_);
}

void CustomConfigSync::OnEnable() { StartRoutine(WatchLiveData()); }

// False while a run starts, or while another screen covers the hub: the player should not have to wait then.
bool CustomConfigSync::CanSync() const {
  const ExplorationController* const hub = ExplorationController::Instance();
  return hub && !hub->IsStartingRun() && !ExplorationController::StartAutomatically &&
         PartOf<Hub::MainHubUIView>(Owner()).HasFocus();
}

// A new hub checks at once: players who are soon in the next run would never see new data otherwise.
Routine CustomConfigSync::WatchLiveData() {
  for (;;) {
    co_await Until([this] { return Time::Now() >= std::max(nextCheck_, RetryAt_) && CanSync(); });
    nextCheck_ = Time::Now() + ConfigSyncFrequency_;
    if (!PublishTimeStamp_) PublishTimeStamp_ = co_await FetchText(StampFlag);
    if (auto* const downloads = ServiceLocator::Find<DownloadContentManager>()) downloads->UseNewLiveData();
    try {
      const std::optional<std::string> published = co_await Services().Resolve<SatoriSystem>().GetFlag(StampFlag);
      if (!published) continue;
      Log("Comparing _PublishTimeStamp " + *PublishTimeStamp_ + " with " + *published);
      if (published == PublishTimeStamp_) continue;
      co_await Until([this] { return CanSync(); });
      RetryPause_ = std::max<double>(RetryPause_, ConfigSyncFrequency_) * 2;
      RetryAt_ = Time::Now() + RetryPause_;
      co_await SyncCustomConfigs(*published);
    } catch (const Cancelled&) {
      throw;
    } catch (const std::exception&) {
      LogException(std::current_exception(), "New live data");
    }
  }
}

namespace {
struct SyncNotice {  // closes its popup when it is destroyed, also if the hub's screen goes
  SyncNotice() {
    UI::ShowMessage({.Text = texts->Find("ConfigSync_Text"),
                     .Title = texts->Find("ConfigSync_Title"),
                     .CallsToAction = true,
                     .ShowsSpinner = true},
                    Gone);
  }
  ~SyncNotice() { Gone.Set(false); }
  SyncNotice(const SyncNotice&) = delete;
  TaskSource<bool> Gone;
};
}  // namespace

Routine CustomConfigSync::SyncCustomConfigs(std::string published) {
  Log("[ConfigSync] Started");
  const UI::ViewWaits waits(*this);
  const SyncNotice notice;
  co_await RealSeconds(1);  // so that the player can read the notice

  const ServiceLocator& services = Services();
  co_await services.Resolve<SatoriSystem>().Refresh();
  co_await services.Resolve<InventorySystem>().Initialize();  // loads the catalogue, too
  co_await services.Resolve<AchievementsSystem>().Refresh();
  auto& economy = services.Resolve<EconomySystem>();
  co_await economy.ReloadPlacements();
  if (auto* const videos = Ads::Find()) videos->SetPlacements(economy.Placements());
  co_await economy.Refresh();
  co_await services.Resolve<StoreSystem>().Refresh();
  co_await services.Resolve<UnlockablesSystem>().Refresh();
  co_await services.Resolve<StatsSystem>().Refresh();
  for (const Ref<ScriptableCoroutine>& step : StepsToRepeat_) co_await step->Run();
  PublishTimeStamp_ = published;
  RetryAt_ = RetryPause_ = 0;
  Log("[ConfigSync] Done");

  ExplorationController::LoadNewHub();
  co_await RealSeconds(1);  // the old hub shows the notice until the new one replaces it
}

}  // namespace Vantor
