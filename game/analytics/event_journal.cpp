/*
 * Hands events and changed properties to EventFiles, and runs a loop that sends the stored
 * batches. Consent is noted with each line when it is added and checked again before each sending.
 * Resetting files_ is what stops both the storing and the loop.
 */
#include "game/analytics/event_journal.h"

#include <algorithm>

#include "engine/web/web.h"
#include "framework/files/player_prefs_plus.h"

namespace Vantor::Analytics {

static constexpr const char* SharesKey = "SharesEvents";

bool SharesEvents() { return PlayerPrefsPlus::GetString(SharesKey) == "1"; }
void SetSharesEvents(bool on) { PlayerPrefsPlus::TrySetString(SharesKey, on ? "1" : "0"); }

void EventJournal::Describe(TypeBuilder<EventJournal>& type) { type.Field("EventsGoTo", &EventJournal::EventsGoTo); }

void EventJournal::Initialize() {
  files_ = std::make_unique<EventFiles>();
  KeepSending();
}

void EventJournal::SetUserProperty(std::string_view name, std::string_view value) {
  // The exchange stores the new value and returns the old one, so an unchanged value adds no line.
  if (!files_ || std::exchange(properties_[std::string(name)], value) == value) return;
  const AnalyticsEvent::Parameters whose = {{"player_id", AppServicesAccount::Instance().PlayerId},
                                            {"value", std::string(value)}};
  files_->Add({"property", std::string(name), whose, SharesEvents()});
}
void EventJournal::LogEvent(const AnalyticsEvent& event) {
  if (files_) files_->Add({"event", event.EventName(), event.GetEventParams(), SharesEvents()});
}

void EventJournal::Forget() {
  if (!files_) return;
  const std::filesystem::path folder = files_->Folder();
  // Ends the writing thread, which would otherwise create the folder again after its removal.
  files_ = nullptr;
  std::error_code error;
  std::filesystem::remove_all(folder, error);
  if (error) LogError("Cannot delete " + folder.string() + ": " + error.message());
}

// Repeats a batch until it is answered. The receiver recognises repeated events by their id.
Task<> EventJournal::KeepSending() {
  constexpr double Usual = 30, Next = 2, Longest = 900;  // seconds
  for (double pause = Usual;;) {
    co_await RealSeconds(pause);
    if (!files_) co_return;
    // Runs in every round, so withdrawn consent also drops the lines that were shared before.
    if (!SharesEvents() || EventsGoTo.empty()) files_->ShareNothing();
    const std::string batch = files_->NextBatch();
    if (batch.empty()) {
      pause = Usual;
      continue;
    }
    const WebAnswer answer =
        co_await AskWeb({.Address = EventsGoTo, .Body = batch, .Headers = {"Content-Type: application/x-ndjson"}});
    const bool hasArrived = answer.Status / 100 == 2;
    // Forget may have reset files_ during the request.
    if (hasArrived && files_) files_->MarkAsSent(batch);
    // Failures after the usual pause wait 60, 120, 240, 480 and then 900 seconds. After a success
    // the next batch follows in 2.
    pause = hasArrived ? Next : std::min(2 * pause, Longest);
  }
}

}  // namespace Vantor::Analytics
