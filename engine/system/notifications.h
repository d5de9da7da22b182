#pragma once
#include <functional>
#include <future>
#include <memory>
#include <string>

#include "engine/text/date_time.h"

namespace engine {

// What the desktop tells the player while he does something else.
struct Notification {
  std::string Id;  // of its own, by which one may ask for it later
  std::string Title, Text;
  DateTime When;  // UTC
};

// The desktop's own notifications. They come while the game runs, also while it rests behind other windows; who presses
// one has the game before him. A desktop without them, or one that is slow, holds nobody up.
class Notifications {
 public:
  Notifications();
  ~Notifications();

  void Schedule(Notification notification);
  void CancelAll();  // also those that can still be seen
  // Since all were cancelled, maybe in an earlier start of the game.
  bool WasShown(const std::string& id) const;
  std::string Pressed() const;  // the latest that was; empty: none

  // In the desktop's place, for tests: set before the first is scheduled. On a thread of its own; false when it cannot
  // be seen.
  std::function<bool(const Notification& notification)> Show;

 private:
  struct Plan;
  std::shared_ptr<Plan> plan_;  // the thread may wait for the desktop longer than the game lasts
  std::future<void> work_;  // from the first notification on
};
inline constinit Notifications* notifications = nullptr;

}  // namespace engine
