/*
 * Plans notifications when the game goes to the background and takes stock when it comes back. The
 * configuration comes from a remote flag or else from the last stored copy; without one,
 * Initialize stops before it creates the listener. On a pause, each configured kind gets the times
 * of its provider that its cooldown allows. On the return, openings and deliveries are logged,
 * delivery times are saved for the next cooldown check, and what is left is cancelled.
 */
#include "game/notifications/notification_service.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/scenes/scenes.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "engine/storage/preferences.h"
#include "engine/text/date_time.h"
#include "engine/text/format.h"
#include "engine/text/guid.h"
#include "engine/text/numbers.h"
#include "engine/ui/text/texts.h"
#include "framework/json/service_util.h"
#include "framework/objects/service_locator.h"
#include "framework/random/random_utilities.h"
#include "game/analytics/ftue_named_step.h"
#include "game/analytics/start_events.h"
#include "game/notifications/notification_pause_listener.h"
#include "game/notifications/notification_times.h"
#include "services/live/satori_flag_fetcher.h"

namespace Vantor::Notifications {

using Analytics::LocalNotificationEvent;

void LocalNotificationConfig::Describe(TypeBuilder<LocalNotificationConfig>& type) {
  type.Field("NotificationID", &LocalNotificationConfig::NotificationID)
      .Field("CooldownSeconds", &LocalNotificationConfig::CooldownSeconds)
      .Field("Variants", &LocalNotificationConfig::Variants);
}
void NotificationConfig::Describe(TypeBuilder<NotificationConfig>& type) {
  type.Field("localNotifications", &NotificationConfig::LocalNotifications);
}

Routine InitializeNotificationsBootStep::Run() {
  const std::shared_ptr<NotificationService> service = MakeOwned<NotificationService>();
  // Registered before the configuration is there, so the service can be resolved even if
  // Initialize ends early. The step does not await the result.
  Services().Register(service);
  service->Initialize();
  co_return;
}

const std::string& NotificationService::Name() const {
  static const std::string name = "Notifications";
  return name;
}

Task<> NotificationService::Initialize() {
  NotificationsConfig_ = co_await FetchConfig();
  // ScheduleAllNotifications reads the configuration without a check. With no listener, no pause
  // leads there.
  if (!NotificationsConfig_) co_return;
  SceneObject& listener = world->Create("NotificationServiceListener");
  scenes->KeepAcrossScenes(listener);
  listener.Add<NotificationPauseListener>().Init(*this);
  // A start counts as a return too: a notification may have opened the game, and others may have
  // been delivered while it was closed.
  HandleAppActivated();
}

void NotificationService::OnApplicationPause(bool paused) {
  paused ? ScheduleAllNotifications() : HandleAppActivated();
}

// ---- configuration ----

static std::filesystem::path ConfigPath() { return DataFolder() / "notification_config.json"; }

static std::optional<NotificationConfig> ParseConfig(const std::string& text) {  // none if the text says null
  return ServiceUtil::ParseJsonMessage<std::optional<NotificationConfig>>(text);
}

Task<std::optional<NotificationConfig>> NotificationService::FetchConfig() {
  FTUE::FTUENamedStep::SendEvent(FTUE::FtueStepNames::PushNotification, FTUE::FtueStepSequenceIds::Loadscreen);
  try {
    if (const auto text = co_await SatoriFlagFetcher::GetFlag("RavAdod-Notifications", true)) {
      if (auto config = ParseConfig(*text)) {
        // Stored after parsing has succeeded, so a text that fails or says null does not replace a
        // usable copy.
        WriteFileOften(ConfigPath(), *text);
        co_return config;
      }
    }
  } catch (const Cancelled&) {
    // Passed on, so that a cancelled fetch ends here and does not continue with the cache.
    throw;
  } catch (const std::exception& error) {
    LogWarning(std::string("[Notifications] Remote config fetch failed, using cache. Error: ") + error.what());
  }
  co_return LoadFromCache();
}

std::optional<NotificationConfig> NotificationService::LoadFromCache() {
  std::optional<NotificationConfig> config;
  try {
    ReadOrSetAside(ConfigPath(), [&](const std::string& text) { config = ParseConfig(text); });
  } catch (const FileError& error) {
    LogError(std::string("[Notifications] Failed to load cached config: ") + error.what());
  }
  return config;
}

static void LogWithPrefix(const std::string& text) {
  if (NotificationService::DebugEnabled) Log("[Notifications] " + text);
}

// ---- last delivery of each kind ----

// The last delivery is stored as a UTC DateTime in one number; its two highest bits hold the DateKind.
static constexpr std::int64_t UtcMark = std::int64_t{1} << 62;
static std::string KeyOfLast(const std::string& notificationId) { return "notif_last_" + notificationId; }

static std::optional<DateTime> LastOf(const std::string& notificationId) {
  // A missing entry, or one that is not a number, counts as no delivery at all.
  const auto stored = ParseNumber<std::int64_t>(preferences->GetText(KeyOfLast(notificationId)));
  if (!stored) return std::nullopt;
  // The mask keeps the lower 62 bits and so removes the mark that was added on saving, which
  // leaves the plain ticks.
  const DateTime last(*stored & (UtcMark - 1), DateKind::Utc);
  LogWithPrefix(Format("Loaded cooldown for {0}: {1}", notificationId, last.ToString()));
  // A time in the future would make the difference in the cooldown check too small and hold this
  // kind back until the clock had caught up.
  if (last <= DateTime::UtcNow()) return last;
  LogWithPrefix("Removing future-dated scheduled time for: " + notificationId);  // the device's clock was turned back
  preferences->Delete(KeyOfLast(notificationId));
  return std::nullopt;
}

static bool CanScheduleNotification(const LocalNotificationConfig& config, std::optional<DateTime> last,
                                    DateTime time) {
  // Seconds of tolerance: otherwise a daily notification that is due a little too early would be left out.
  constexpr double Inexact = 60;
  if (!last) {
    LogWithPrefix("No previous schedule found for " + config.NotificationID + ". Scheduling allowed.");
    return true;
  }
  const double seconds = (time - *last).TotalSeconds();
  // With a cooldown of 86400 seconds, a difference of 86350 passes, as 86410 is enough, while
  // 86330 gives 86390 and is refused.
  const bool isAllowed = seconds + Inexact >= config.CooldownSeconds;
  LogWithPrefix(Format("Cooldown check for {0}: diff={1}s, required={2}s -> {3}", config.NotificationID, seconds,
                       config.CooldownSeconds, isAllowed));
  return isAllowed;
}

// ---- the game goes to the background ----

void NotificationService::ScheduleAllNotifications() {
  // Taken once, so the offsets of all kinds count from the same moment.
  const DateTime now = DateTime::UtcNow();
  std::vector<LocalNotificationTrigger> triggers;
  for (const LocalNotificationConfig& config : NotificationsConfig_->LocalNotifications) {
    const auto provider = std::ranges::find(AllTimeProviders(), config.NotificationID, &TimeProvider::NotificationId);
    if (provider == AllTimeProviders().end()) {
      LogWithPrefix("No time provider registered for: " + config.NotificationID);
      continue;
    }
    std::optional<DateTime> last = LastOf(config.NotificationID);
    try {
      for (const std::int64_t seconds : provider->Times()) {
        const DateTime time = now + TimeSpan::FromSeconds(static_cast<double>(seconds));
        if (!CanScheduleNotification(config, last, time)) {
          LogWithPrefix(Format("Cooldown prevents scheduling {0} at {1}", config.NotificationID, time.ToString()));
          continue;
        }
        const std::string variant = config.Variants.empty() ? "" : RandomUtilities::GetRandomItem(config.Variants);
        // One kind can appear several times in the list, so its name alone would not tell the
        // notifications apart.
        triggers.push_back({.Id = config.NotificationID + "_" + Guid::Random().ToString(),
                            .NotificationId = config.NotificationID,
                            .Variant = variant,
                            .FireTime = time.ToString(),
                            .Message = variant.empty() ? "" : texts->Find(variant)});
        LogWithPrefix(Format("Scheduled {0} at {1} with message: \"{2}\"", config.NotificationID,
                             triggers.back().FireTime, triggers.back().Message));
        // The next time is measured from this one, though it has not been delivered yet. With a
        // cooldown of 86400, no earlier delivery and the offsets 3600, 7200 and 90000, the first
        // passes, the second is refused and the third passes, being 86400 after the first. The
        // preferences stay untouched until a delivery is confirmed.
        last = time;
      }
    } catch (const std::exception&) {  // the other kinds are still scheduled
      // Triggers that this kind added before the failure stay in the list.
      LogException(std::current_exception(), config.NotificationID, this);
    }
  }
  Scheduler_.Schedule(triggers);
}

// ---- the game comes back ----

void NotificationService::HandleAppActivated() {
  // Comes before CancelAll, which deletes the file where the opened notification is looked up.
  if (const LocalNotificationTrigger opened = Scheduler_.TakeOpened(); !opened.Id.empty())
    LocalNotificationEvent(LocalNotificationEvent::LocalNotificationOpenedEventName, opened.NotificationId,
                           opened.Variant)
        .LogEvent();

  std::vector<LocalNotificationTrigger> delivered = Scheduler_.Delivered();
  // Oldest first: a kind has one stored time, so of several deliveries the latest must be written
  // last.
  std::ranges::stable_sort(delivered, {}, &LocalNotificationTrigger::FireTime);
  for (const LocalNotificationTrigger& one : delivered) {
    LocalNotificationEvent(LocalNotificationEvent::LocalNotificationSentEventName, one.NotificationId, one.Variant)
        .LogEvent();
    // A time that cannot be parsed costs just the cooldown entry; the delivery has been logged
    // already.
    if (const auto time = DateTime::Parse(one.FireTime)) {
      LogWithPrefix(Format("Saving cooldown for {0} at {1}", one.NotificationId, one.FireTime));
      // This is the planned time, not the moment of display. LastOf takes the mark off again.
      preferences->SetText(KeyOfLast(one.NotificationId), std::to_string(time->Ticks() | UtcMark));
    }
  }
  // Whatever has not been shown is dropped while the game is open; the next pause plans anew from
  // its own time.
  Scheduler_.CancelAll();
}

}  // namespace Vantor::Notifications
