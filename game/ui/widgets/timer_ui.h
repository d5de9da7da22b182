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

// A label that counts down to a moment of the server's clock.
class TimerUI final : public Component {
 public:
  static void Describe(TypeBuilder<TimerUI>& type);

  void Init(TimeSpan left, const std::string& prefix = {});
  // Says when the time is over, in place of what it would have said to this listener before. What is over already is
  // not said: whoever starts it anew each time would never end.
  template <class T, class C>
  void CountDown(std::int64_t seconds, T* listener, void (C::*ended)(), const std::string& prefix = {}) {
    OnCountdownEnded.RemoveOwner(listener);
    Init(TimeSpan::FromSeconds(static_cast<double>(seconds)), prefix);
    OnCountdownEnded.Add(listener, ended);
  }
  void SetTimer();  // writes the time that is left now
  void Stop();  // it is not written anew any more
  void SetText(const std::string& text);
  void SetAutoStart(bool autoStart) { AutoStart_ = autoStart; }
  Event<> OnCountdownEnded;  // forgets its listeners when this is switched off

  void OnUpdate() override;
  void OnDisable() override;

 private:
  static constexpr double Never = std::numeric_limits<double>::infinity();
  static constexpr const char* DaysLoc = "Misc_Days";
  Ref<Label> TimeLeft_;  // where it is written
  bool ShowPrefix_ = true;  // writes what Init was given in front of the time
  bool AutoStart_ = true;  // Init begins to refresh
  DateTime EndDateTime_;
  std::string Prefix_;
  double nextRefresh_ = Never, interval_ = 0;  // game time; a timer may be started before it is shown
};

}  // namespace Vantor::UI
