#include "game/run/run_summary_data.h"

#include "engine/text/numbers.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/runner/events/elevation_event_provider.h"

namespace Vantor {

RunSummaryData::RunSummaryData() {
  Services().Resolve<EventProviderLocator>().GetEventProvider<ElevationEventProvider>().Reset();
}

void RunSummaryData::Listen(int eventId, int& total) {
  GameEventSystem::ListenFor(eventId, [&total](const IGameEventData* data) {
    const auto* const value = dynamic_cast<const IGameEventData::IValueProvider*>(data);
    total = value ? ToInt32(value->Total()) : 0;
  }).SetOwner(this);
}

void RunSummaryData::SubscribeToEvents() {
  if (std::exchange(listening_, true)) return;
  Listen(GameEvents::RunDistanceChanged, DistanceRan);
  Listen(GameEvents::AirtimeChanged, AirTime);
  Listen(CoreEvents::GainScore, Score);
  Listen(GameEvents::CollectCoins, Coins);
  // The events of perks chosen, or of guards that fall, in one frame carry the same total.
  GameEventSystem::ListenFor(GameEvents::PerkChoiceComplete, [this](const IGameEventData*) {
    ++PerkAmount;
  }).SetOwner(this);
  GameEventSystem::ListenFor(GameEvents::EnemyKilled, [this](const IGameEventData*) {
    ++EnemiesKilled;
  }).SetOwner(this);
  GameEventSystem::ListenFor(GameEvents::PetEggCollected, [this](const IGameEventData* data) {
    if (const auto* const egg = dynamic_cast<const PetEggEarned*>(data)) PetEggs.push_back(egg->EggItemID);
  }).SetOwner(this);
  GameEventSystem::ListenFor(GameEvents::PlayerActivatedPet, [this](const IGameEventData*) {
    ++PetActivates;
  }).SetOwner(this);
  GameEventSystem::ListenFor(GameEvents::ElevationChanged, [this](const IGameEventData* data) {
    const auto* const heights = dynamic_cast<const ElevationEventArgs*>(data);
    if (!heights) return;
    HighestElevation = heights->HighestElevation;
    LowestElevation = heights->LowestElevation;
    TotalElevationClimbed = heights->TotalElevationClimbed;
    TotalElevationDescended = heights->TotalElevationDescended;
  }).SetOwner(this);
}

void RunSummaryData::UnsubscribeToEvents() {
  if (std::exchange(listening_, false)) GameEventSystem::StopListening(this);
}

}  // namespace Vantor
