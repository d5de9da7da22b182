#pragma once
#include <limits>

#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "engine/text/date_time.h"
#include "game/names.h"

namespace engine {
class Label;
}

namespace Vantor::UI {

// A label that counts down to a time on the server's clock.
class TimerUI final : public Component {
 public:
  static void Describe(TypeBuilder<TimerUI>& type);

  void Init(TimeSpan left, const std::string& prefix = {});
  // Calls `ended` at the end of the countdown; the listener's former callback is removed. For a time that is already
  // over it is called a second later, because a listener that restarts the countdown would loop forever.
  template <class T, class C>
  void CountDown(std::int64_t seconds, T* listener, void (C::*ended)(), const std::string& prefix = {}) {
    OnCountdownEnded.RemoveOwner(listener);
    Init(TimeSpan::FromSeconds(static_cast<double>(seconds)), prefix);
    OnCountdownEnded.Add(listener, ended);
  }
  void SetTimer();  // writes the remaining time
  void Stop();  // the label is no longer updated
  void SetText(const std::string& text);
  void SetAutoStart(bool autoStart) { AutoStart_ = autoStart; }
  Event<> OnCountdownEnded;  // listeners are removed when this component is disabled

  void OnUpdate() override;
  void OnDisable() override;

 private:
  static constexpr double Never = std::numeric_limits<double>::infinity();
  static constexpr const char* DaysLoc = "Misc_Days";
  Ref<Label> TimeLeft_;  // the label for the time
  bool ShowPrefix_ = true;  // writes Init's `prefix` in front of the time
  bool AutoStart_ = true;  // Init starts the updates
  DateTime EndDateTime_;
  std::string Prefix_;
  // Seconds of game time. Fields and not a routine, because a timer may be started while its object is inactive.
  double nextRefresh_ = Never, interval_ = 0;
};

}  // namespace Vantor::UI
