/*
 * Writes the remaining time of a countdown into a label and raises an event at its end. Init fixes
 * the end on the server's clock, while OnUpdate paces the refreshes by game time. Both write
 * through SetTimer, which stops the updates once nothing is left.
 */
#include "game/ui/widgets/timer_ui.h"

#include <algorithm>
#include <cmath>

#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/ui/label.h"
#include "game/server_clock.h"
#include "game/ui/widgets/localized_text_helper.h"

namespace Vantor::UI {

using Progression::ServerClock;

void TimerUI::Describe(TypeBuilder<TimerUI>& type) {
  type.Field("TimeLeft", &TimerUI::TimeLeft_)
      .Field("ShowPrefix", &TimerUI::ShowPrefix_)
      .Field("AutoStart", &TimerUI::AutoStart_)
      .Field("OnCountdownEnded", &TimerUI::OnCountdownEnded);
}

void TimerUI::Init(TimeSpan left, const std::string& prefix) {
  EndDateTime_ = ServerClock::CurrentDateTime() + left;
  Prefix_ = ShowPrefix_ ? prefix : "";
  Stop();
  SetTimer();
  if (!AutoStart_) return;
  interval_ = left.TotalMinutes() < 60 ? 1 : 60;
  // The first refresh is due after one second even if the interval is 60, so a listener that
  // CountDown adds after Init still hears of a time that was already over.
  nextRefresh_ = Time::Now() + 1;
}

void TimerUI::OnUpdate() {
  if (Time::Now() < nextRefresh_) return;
  // Set before SetTimer, because the Stop at the end of the countdown would otherwise be
  // overwritten.
  nextRefresh_ = Time::Now() + interval_;
  SetTimer();
}

// No time reaches infinity, so OnUpdate returns at once until Init sets a finite time.
void TimerUI::Stop() { nextRefresh_ = Never; }

void TimerUI::SetText(const std::string& text) { TimeLeft_->SetText(text); }

static std::string Written(TimeSpan left, const char* daysKey) {
  const double days = left.TotalDays();
  // Exactly 48 hours still gives "2d 0h" and exactly 24 hours "24h 0m"; 64 hours are 2.67 days and
  // are rounded to 3.
  if (days > 2) return Format("{0} {1}", RoundToInt(days), LocalizedTextHelper::LocalizeDefault(daysKey));
  if (days > 1) return Format("{0}d {1}h", left.Days(), left.Hours());
  if (left.TotalHours() >= 1) return Format("{0}h {1}m", ToInt32(left.TotalHours()), left.Minutes());
  return Format("{0}m {1}s", left.Minutes(), left.Seconds());
}

void TimerUI::SetTimer() {
  // Rounding up keeps 0.4 s at 1 s, and an end that has already passed counts as 0.
  const double left = std::max(0., std::ceil((EndDateTime_ - ServerClock::CurrentDateTime()).TotalSeconds()));
  const bool ended = left == 0;
  SetText(Prefix_ + Written(TimeSpan::FromSeconds(left), DaysLoc));  // "0m 0s" only once the time is over
  if (!ended) return;  // listeners are called last, because they may restart the timer
  Stop();
  OnCountdownEnded();
}

void TimerUI::OnDisable() {
  Stop();
  OnCountdownEnded.RemoveAll();
}

}  // namespace Vantor::UI
