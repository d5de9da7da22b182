#pragma once
#include <map>

#include "engine/routines/task.h"
#include "game/analytics/event_files.h"

namespace Vantor::Analytics {

// Whether the makers of the game may hear of what happens in it: not until the player says so, and nothing else
// decides.
bool SharesEvents();
void SetSharesEvents(bool on);

// Keeps every event in the data folder. What the player shares also goes out in batches, in a later game if need be,
// where there is an address for it.
class EventJournal final : public Object, public IAnalyticsService {
 public:
  EventJournal();
  const std::string& Name() const override;

  void SetUserProperty(std::string_view name, std::string_view value) override;
  void LogEvent(const AnalyticsEvent& event) override;
  void Forget() override;

 private:
  Task<> KeepSending();

  std::map<std::string, std::string> properties_;  // of the player, as they were kept last
  std::unique_ptr<EventFiles> files_;  // null once nothing is kept any more
};

}  // namespace Vantor::Analytics
