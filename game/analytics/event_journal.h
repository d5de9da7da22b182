#pragma once
#include <map>

#include "engine/routines/task.h"
#include "game/analytics/event_files.h"

namespace Vantor::Analytics {

// Whether events may be sent to the makers of the game. Only the player can allow it.
bool SharesEvents();
void SetSharesEvents(bool on);

// Stores all events in the data folder. If the player has allowed it, and there is an address, also sends them in
// batches; unsent ones follow in a later game.
class EventJournal final : public Object, public IAnalyticsService {
 public:
  EventJournal();
  const std::string& Name() const override;

  void SetUserProperty(std::string_view name, std::string_view value) override;
  void LogEvent(const AnalyticsEvent& event) override;
  void Forget() override;

 private:
  Task<> KeepSending();

  std::map<std::string, std::string> properties_;  // last stored values of the player's properties
  std::unique_ptr<EventFiles> files_;  // null after Forget
};

}  // namespace Vantor::Analytics
