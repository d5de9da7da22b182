/*
 * Does the small jobs of a start that need the player's account. They run in a fixed order: the
 * equipment item, the experiment, attribution, then reports that quests and statistics rely on. A
 * failure in the experiment or in attribution is logged and the start goes on, but cancellation is
 * passed on. Attribution answers later through a callback, which sends its values to analytics and
 * to the live service.
 */
#include "game/startup/session/misc_shared_boot_steps.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/analytics/analytics_event.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/characters/character_selection_flow.h"
#include "game/game_events.h"
#include "services/backend/inventory_system.h"
#include "services/backend/stats_system.h"
#include "services/live/satori_system.h"

namespace Vantor {

using Analytics::AnalyticsServiceManager;

void MiscSharedBootSteps::Describe(TypeBuilder<MiscSharedBootSteps>& type) {
  type.Field("AttributionToken", &MiscSharedBootSteps::AttributionToken_)
      .Field("StartToken", &MiscSharedBootSteps::StartToken_);
}

static Task<> ChooseWayToRunners() {
  constexpr const char* Experiment = "CharacterSelectionFlowExperiment";
  std::optional<std::string> variant;
  try {
    variant = co_await Services().Resolve<SatoriSystem>().GetExperiment(Experiment);
  } catch (const Cancelled&) {
    // Caught apart from other errors, so that a stopped start ends here instead of going on
    // without an experiment.
    throw;
  } catch (const std::exception& error) {  // the player then takes part in no experiment
    LogWarning(std::string("Nobody knows what is tried out. ") + error.what());
  }
  if (!variant) co_return;
  // Each variant other than Control switches the alternative flow on. Without a variant the
  // function has returned above, and the flow keeps its setting.
  Characters::CharacterSelectionFlow::Instance().UsingAlternativeFlow = *variant != "Control";
  AnalyticsServiceManager::SetUserProperty(Experiment, *variant);
}

// The item in which a player's equipment is noted.
static Amounts MissingEquipment(const InventorySystem& inventory) {
  constexpr std::string_view Equipment = "user_equipment";
  const auto& items = inventory.Items();
  const bool has = std::ranges::any_of(items, [=](const ItemPtr& item) { return item->Id() == Equipment; });
  // An empty result means that nothing is to be granted. Otherwise one piece of the item is asked
  // for.
  return has ? Amounts() : Amounts{{std::string(Equipment), 1}};
}

Routine MiscSharedBootSteps::Run() {
  const Task<> given = Services().Resolve<InventorySystem>().GrantMissing(&MissingEquipment);
  // Asks only whether the grant is done and not how it ended, so an error in it does not stop this
  // routine.
  co_await Until([given] { return given.Done(); });  // the game can also start without it
  co_await ChooseWayToRunners();
  // A build without an attribution service skips this part.
  if (auto* const service = ServiceLocator::Find<Analytics::IAttributionService>()) {
    Log("[Attribution] Starting");
    service->Start(AttributionToken_, &HandleAttributionChanged);
    Log("[Attribution] Started");
    // Sent after Start, which gives the service its token.
    service->TrackEvent(StartToken_);
  }
  // Quests that follow the account's level would begin at 0 otherwise.
  const VNTPlayerData& player = *VNTPlayerData::Instance();
  // An account at level 1 reports the step from 0 to 1 at each start. At level 2 or above nothing
  // is reported.
  if (player.PlayerLevel <= 1) GameEventSystem::Report(MetaGameEvents::AccountLeveledUp, 0, 1);
  // The last game may have been killed before it counted the first pet that came along.
  const std::int64_t* const pets = Lookup(Services().Resolve<StatsSystem>().PublicStats(), "PetsTakenAlong");
  // A missing statistic is not taken for zero: the pet is reported only if the count is there and
  // is 0.
  if (pets && *pets == 0) player.Backpack().ReportEquippedPet();
}

// Takes the texts by value, because the caller does not wait and its own list is gone by the time
// this resumes.
static Task<> SetAttribution(services::Texts known) {
  try {
    for (const auto& [name, value] : known) {
      Log(name + " set to " + value);
      AnalyticsServiceManager::SetUserProperty(name, value);
    }
    // The list is moved away here, so the loop that reads it has to come first.
    co_await Services().Resolve<SatoriSystem>().UpdateProperties({}, std::move(known));
  } catch (const Cancelled&) {
    throw;
  } catch (const std::exception& error) {
    LogError(std::string("Unable to set attribution info: ") + error.what());
  }
}

void MiscSharedBootSteps::HandleAttributionChanged(const Analytics::Attribution& attribution) {
  services::Texts known;
  const auto add = [&](const char* name, const auto& value) {
    // Values that the service did not give are left out. With just a network and a cost of 0.5,
    // the list holds ua_network and ua_adamount.
    if (value) known.emplace_back(name, Format("{0}", *value));
  };
  add("ua_network", attribution.Network);
  add("ua_campaign", attribution.Campaign);
  add("ua_adgroup", attribution.AdGroup);
  add("ua_adamount", attribution.CostAmount);
  add("ua_costtype", attribution.CostType);
  // Started without waiting. SetAttribution therefore logs its own errors, as nobody here would
  // see them.
  SetAttribution(std::move(known));
}

}  // namespace Vantor
