#pragma once
#include <map>
#include <memory>
#include <string>

#include "engine/objects/component.h"
#include "engine/routines/task.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/analytics/event_files.h"

namespace Vantor::Analytics {

// Whether events may be sent to the makers of the game. Only the player can allow it.
bool SharesEvents();
void SetSharesEvents(bool on);

// Stores all events in the data folder. If the player has allowed it, and there is an address, also sends them in
// batches; unsent ones follow in a later game.
class EventJournal final : public Component, public IAnalyticsService {
 public:
  static void Describe(TypeBuilder<EventJournal>& type);

  std::string EventsGoTo;  // address that gets the events of consenting players, as lines of JSON; empty: none

  void Initialize() override;
  void SetUserProperty(std::string_view name, std::string_view value) override;
  void LogEvent(const AnalyticsEvent& event) override;
  void Forget() override;

 private:
  Task<> KeepSending();

  std::map<std::string, std::string> properties_;  // last stored values of the player's properties
  std::unique_ptr<EventFiles> files_;  // null before Initialize and after Forget
};

}  // namespace Vantor::Analytics
