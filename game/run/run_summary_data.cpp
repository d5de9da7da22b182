/*
 * Gathers the figures of a run by listening to game events. Some handlers copy a running total out
 * of the event and overwrite the old figure, while others count the events themselves or append to
 * a list. Each listener is registered with this object as its owner, so one call removes them all,
 * and the destructor makes that call too.
 */
#include "game/run/run_summary_data.h"

#include "engine/text/numbers.h"
#include "framework/events/core_events.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "game/runner/events/elevation_event_provider.h"

namespace Vantor {

RunSummaryData::RunSummaryData() {
  // The provider is shared through the service locator, not owned here. It is reset on
  // construction, so subscribing later does not reset the elevation figures.
  Services().Resolve<EventProviderLocator>().GetEventProvider<ElevationEventProvider>().Reset();
}

void RunSummaryData::Listen(int eventId, int& total) {
  // The listener keeps a reference to the total, which must therefore outlive it; the fields of
  // this object do. Events with totals 10 and then 25 leave 25, not 35.
  GameEventSystem::ListenFor(eventId, [&total](const IGameEventData* data) {
    total = ToInt32(dynamic_cast<const IGameEventData::IValueProvider&>(*data).Total());
  }).SetOwner(this);
}

void RunSummaryData::SubscribeToEvents() {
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
    PetEggs.push_back(dynamic_cast<const PetEggEarned&>(*data).EggItemID);
  }).SetOwner(this);
  GameEventSystem::ListenFor(GameEvents::PlayerActivatedPet, [this](const IGameEventData*) {
    ++PetActivates;
  }).SetOwner(this);
  GameEventSystem::ListenFor(GameEvents::ElevationChanged, [this](const IGameEventData* data) {
    const auto& heights = dynamic_cast<const ElevationEventArgs&>(*data);
    HighestElevation = heights.HighestElevation;
    LowestElevation = heights.LowestElevation;
    TotalElevationClimbed = heights.TotalElevationClimbed;
    TotalElevationDescended = heights.TotalElevationDescended;
  }).SetOwner(this);
}

// The figures keep their values, so they can still be read after listening has stopped.
void RunSummaryData::UnsubscribeToEvents() { GameEventSystem::StopListening(this); }

}  // namespace Vantor
