/*
 * Keeps the latest analytics events and shows them on a debug page, with an entry for the user
 * segment and a button that mails the log. CollectAnalytics registers the collector, which makes
 * itself known through a static pointer that ShowAnalytics reads. Events logged before that
 * registration are not in the list, and without a collector the page ends after its first two
 * rows.
 */
#include <algorithm>
#include <cctype>
#include <deque>

#include "engine/storage/files.h"
#include "engine/system/browser.h"
#include "engine/text/date_time.h"
#include "engine/text/format.h"
#include "framework/files/player_prefs_plus.h"
#include "game/analytics/analytics_event.h"
#include "game/analytics/analytics_service_manager.h"
#include "tools/console/log_handler.h"
#include "tools/pages/debug_pages.h"

namespace Vantor::Tools {
namespace {

// Receives all events and keeps the latest ones for the page.
class LatestEvents final : public Analytics::IAnalyticsService {
 public:
  static constexpr std::size_t Most = 40;
  struct Event {
    std::string Name;
    Analytics::AnalyticsEvent::Parameters Parameters;
  };
  // Does not own the collector; the shared_ptr given to the manager does. The constructor sets it
  // and the destructor clears it, so there should be one instance at a time.
  inline static constinit LatestEvents* Current = nullptr;

  LatestEvents() { Current = this; }
  ~LatestEvents() override { Current = nullptr; }
  void SetUserProperty(std::string_view, std::string_view) override {}
  void LogEvent(const Analytics::AnalyticsEvent& event) override {
    // New events go in at the front and the oldest leaves at the back: the 41st pushes out the
    // first.
    All.push_front({event.EventName(), event.GetEventParams()});
    if (All.size() > Most) All.pop_back();
  }

  std::deque<Event> All;  // the latest first
};

}  // namespace

void CollectAnalytics() { Analytics::AnalyticsServiceManager::RegisterService(std::make_shared<LatestEvents>()); }

static constexpr const char* UserSegment = "UserSegment";  // its name in the device's preferences

static void SetUserSegment(const std::string& segment) {
  // An empty entry changes nothing, so a segment can be replaced here but not removed.
  if (segment.empty()) return;
  Analytics::AnalyticsServiceManager::SetUserProperty("user_segment", segment);
  PlayerPrefsPlus::TrySetString(UserSegment, segment);
}

// ---- the log by mail ----

static std::string EscapeURL(std::string_view url) {
  std::string escaped;
  // Bytes are taken as unsigned because std::isalnum is undefined for negative values, and so that
  // the code has two digits: a space becomes "%20", a line break "%0A".
  for (const unsigned char c : url) {
    if (std::isalnum(c) || std::string_view("-_.~").find(static_cast<char>(c)) != std::string_view::npos)
      escaped += static_cast<char>(c);
    else
      escaped += Format("%{0:X2}", static_cast<int>(c));
  }
  return escaped;
}

static void StartEmailSendRequest(const std::string& recipient, std::string_view subject, std::string_view body) {
  if (!browser->Start("mailto:" + recipient + "?subject=" + EscapeURL(subject) + "&body=" + EscapeURL(body)))
    Say("The mail program does not open.");
}

static void GenerateAndSendEmail() {
  const auto logs = LogHandler::TryGet();
  if (!logs || logs->FullFilePath().empty()) return Say("There is no log.");
  // A log that cannot be read gives an empty text, and the mail still opens.
  std::string text = ReadFile(logs->FullFilePath()).value_or("");
  // Longer ones don't open: the system takes 128 KiB for an address, and escaped letters are up to three times as long.
  constexpr std::size_t Most = 40'000;
  // Keeps the end of the log, from the start of a line. With 100,000 bytes the search begins at
  // 60,000; a line break at 60,050 leaves the last 39,949. Fully escaped, 40,000 bytes make
  // 120,000, which leaves room for the subject below 131,072.
  if (text.size() > Most) text.erase(0, text.find('\n', text.size() - Most) + 1);
  const DateTime now = DateTime::UtcNow().ToLocal();
  StartEmailSendRequest(
      "", Format("Log Report Generated on {0} at {1}", now.ToString("yyyy-MM-dd"), now.ToString("HH:mm")), text);
}

// ---- what was counted ----

// The event's name with its first two parameters after game_version: those before are the same in all events.
static std::string TitleOf(const LatestEvents::Event& event) {
  const auto& all = event.Parameters;
  auto own = std::ranges::find(all, "game_version", &std::pair<std::string, std::string>::first);
  std::string title = event.Name;
  // The step past game_version comes before the first value is added. With game_version, level 3
  // and mode "x" the title gets "3" and "x". If game_version is absent, the first test fails and
  // the title is the bare name.
  for (int count = 0; own != all.end() && ++own != all.end() && count < 2; ++count) title += "  " + own->second;
  return title;
}

static void ShowAnalytics(DebugRows& rows) {
  rows.Entry(
      "User segment", [] { return *PlayerPrefsPlus::GetString(UserSegment); }, &SetUserSegment);
  rows.Button("Mail this start's log", &GenerateAndSendEmail);
  if (!LatestEvents::Current) return;
  rows.Section("What was counted last");
  for (const LatestEvents::Event& event : LatestEvents::Current->All) {
    // Copies the event, since the deque may have dropped it by the time of the press.
    rows.Button(TitleOf(event), [event] {
      std::string words;
      for (const auto& [name, value] : event.Parameters) words.append(name).append(": ").append(value).append("\n");
      Say(words);
    });
  }
}

const DebugPage DebugAnalyticsPage{"Analytics", &ShowAnalytics};

}  // namespace Vantor::Tools
