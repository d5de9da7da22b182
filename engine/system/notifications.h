#pragma once
#include <functional>
#include <future>
#include <memory>
#include <string>

#include "engine/text/date_time.h"

namespace engine {

// A message that the desktop shows while the player does something else.
struct Notification {
  std::string Id;  // the game's own name for the notification, for WasShown and Pressed
  std::string Title, Text;
  DateTime When;  // UTC
};

// The desktop's own notifications. They come while the game runs, also while other windows cover it; pressing one
// brings the game to the front. A slow desktop does not delay the game, and without one nothing is shown.
class Notifications {
 public:
  Notifications();
  ~Notifications();

  void Schedule(Notification notification);
  void CancelAll();  // also removes those that are still on the screen
  // Whether it was shown since the last CancelAll, maybe in an earlier start of the game.
  bool WasShown(const std::string& id) const;
  std::string Pressed() const;  // id of the latest notification that was pressed; empty when there was none

  // Shows a notification in place of the desktop, for tests: set it before the first Schedule. It is called on another
  // thread, and returns false when the notification cannot be shown.
  std::function<bool(const Notification& notification)> Show;

 private:
  struct Plan;
  std::shared_ptr<Plan> plan_;  // shared with the thread, which may wait for the desktop longer than the game lasts
  std::future<void> work_;  // the thread, which begins with the first notification
};
inline constinit Notifications* notifications = nullptr;

}  // namespace engine
