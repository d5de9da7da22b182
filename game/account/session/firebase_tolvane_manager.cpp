/*
 * Connects the app services to analytics without holding up the start of the game. OnStart
 * launches two independent routines: one signs in and fetches a token, the other reports the
 * device after a pause. Events from the services lead to the same handlers as the first sign-in.
 * Failures are logged and do not leave these routines.
 */
#include "game/account/session/firebase_tolvane_manager.h"

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/rendering/renderer.h"
#include "engine/text/format.h"
#include "engine/text/guid.h"
#include "framework/objects/busy.h"
#include "framework/objects/service_locator.h"
#include "framework/platform/device.h"
#include "framework/platform/platform_services.h"
#include "game/account/session/backend_manager.h"
#include "game/analytics/analytics_service_manager.h"
#include "game/analytics/start_events.h"
#include "services/backend/nakama_system.h"

namespace Vantor {

using Analytics::AnalyticsServiceManager, Analytics::AppServicesAccount;

void FirebaseTolvaneManager::Describe(TypeBuilder<FirebaseTolvaneManager>&) {}

void FirebaseTolvaneManager::OnStart() {
  // Builds without a platform service get the local one, so services_ is set before it is used
  // below.
  if (!ServiceLocator::Find<AppServices>()) Services().Register<AppServices>(std::make_shared<LocalAppServices>());
  services_ = ServiceLocator::Find<AppServices>();
  services_->TokenChanged.Add(this, &FirebaseTolvaneManager::GetUserToken);
  services_->AuthStateChanged.Add(this, &FirebaseTolvaneManager::AuthStateChanged);
  // Neither this routine nor the next is awaited, so they run side by side, and a slow sign-in
  // does not delay the report.
  SigninAnonymously();
  ReportDevice();
}

static void LogStatus(bool isDone, std::string_view response) {
  Log(Format("FirebaseTolvaneManager Initialization status: [{0}]. Response: [{1}]", isDone, response));
}

// A late answer still counts.
template <class T>
static Task<> LogIfLate(Task<T> request, std::string_view message) {
  constexpr double INITIALIZATION_TIMEOUT = 5;  // seconds of game time
  const double due = Time::Now() + INITIALIZATION_TIMEOUT;
  // Ends at the answer or the deadline, whichever is first: a request begun at second 12 is
  // reported after second 17. The request itself is not stopped.
  co_await Until([&] { return request.Done() || Time::Now() > due; });
  if (!request.Done()) LogStatus(false, message);
}

// If it fails, analytics events stay anonymous.
Task<> FirebaseTolvaneManager::SigninAnonymously() {
  // Covers the token step as well, so IsValidForGrabbingValues stays false until this routine
  // ends, with or without success.
  const Busy busy(signsIn_);
  try {
    const Task<std::string> user = services_->SignInAnonymously();
    LogIfLate(user, "Sign-in Timed out.");
    // Uses the event's handler directly. If the event also comes for this user, the same values
    // are set again.
    AuthStateChanged(co_await user);
    Log("Initialization Completed Successfully");
  } catch (const Cancelled&) {
    throw;
  } catch (const std::exception& error) {
    co_return LogError(std::string("Initialization Failed. Exception: ") + error.what());
  }
  co_await GetUserToken();
  LogStatus(true, "Success");
  Log("InitializeTolvaneFirebaseCoroutine completed.");
}

// An empty id clears the analytics id and the logged flag, but BackendManager keeps the last id it
// had.
void FirebaseTolvaneManager::AuthStateChanged(const std::string& user) {
  AppServicesAccount::Instance().PlayerId = user;
  auto& backend = Services().Resolve<BackendManager>();
  backend.SetIsLogged(!user.empty());
  if (!user.empty()) backend.SetUserId(user);
}

// A new token also starts a new session id for analytics.
Task<> FirebaseTolvaneManager::GetUserToken() {
  // The sign-in and the TokenChanged event can both lead here. The second caller returns at once,
  // without waiting for the first.
  if (fetchesToken_) co_return;
  const Busy busy(fetchesToken_);
  try {
    const Task<> token = services_->RequestToken();
    LogIfLate(token, "Get Token Timed out");
    co_await token;
    // Analytics gets a random id, not the token. If the request fails, the former id stays.
    AppServicesAccount::Instance().SessionToken = Guid::Random().ToString();
  } catch (const Cancelled&) {
    throw;
  } catch (const std::exception& error) {
    LogWarning(std::string("Warning: Token Update ask has FAILED. Is Canceled? [False]. Exception: ") + error.what());
  }
}

void FirebaseTolvaneManager::OnApplicationFocus(bool focused) {
  // Before the first report there is nothing to repeat, since the routine from OnStart is still on
  // its way.
  if (focused && reportedSession_) ReportDevice();
}

// Once a session, after 20 seconds, so that very short sessions are not counted.
Task<> FirebaseTolvaneManager::ReportDevice() {
  co_await RealSeconds(20);
  try {
    const std::int64_t session = co_await services_->SessionNumber();
    // Stores the new number and compares the former one. Empty and then 7 sends a report, 7 again
    // ends here, and 8 sends another. Two routines that overlap after quick changes of focus thus
    // report a session once.
    if (std::exchange(reportedSession_, session) == session) co_return;
  } catch (const Cancelled&) {
    throw;
  } catch (const std::exception& error) {
    co_return LogError(std::string("Exception trying to get current session ID : ") + error.what());
  }
  Analytics::SessionDeviceInfoEvent device;
  // This is the id of the account at the game server, not the anonymous one of the app services.
  device.DeviceId = Services().Resolve<NakamaSystem>().UserId();
  AnalyticsServiceManager::SetUserProperty("user_id", device.DeviceId);
  device.DeviceLocaleCode = Device::Language();
  device.DeviceName = Device::Name();
  device.DeviceModel = Device::Model();
  device.Cpu = Device::Processor();
  device.Gpu = renderer->Device().Name;
  device.Memory = SystemUtilities::GetHardwareMemorySize();
  device.LogEvent();
}

}  // namespace Vantor
