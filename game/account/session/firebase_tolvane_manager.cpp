#include "game/account/session/firebase_tolvane_manager.h"

#include "engine/log/log.h"
#include "engine/rendering/renderer.h"
#include "engine/text/guid.h"
#include "framework/objects/busy.h"
#include "framework/objects/service_locator.h"
#include "framework/platform/device.h"
#include "framework/platform/platform_services.h"
#include "game/account/session/backend_manager.h"
#include "game/analytics/start_events.h"
#include "services/backend/nakama_system.h"

namespace Vantor {

using Analytics::AnalyticsServiceManager;

void FirebaseTolvaneManager::Describe(TypeBuilder<FirebaseTolvaneManager>&) {}

void FirebaseTolvaneManager::OnStart() {
  if (!ServiceLocator::Find<AppServices>()) Services().Register<AppServices>(std::make_shared<LocalAppServices>());
  services_ = ServiceLocator::Find<AppServices>();
  services_->TokenChanged.Add(this, &FirebaseTolvaneManager::GetUserToken);
  SigninAnonymously();
  ReportDevice();
}

// If it fails, analytics events stay anonymous.
Task<> FirebaseTolvaneManager::SigninAnonymously() {
  try {
    const std::string user = co_await services_->SignInAnonymously();
    Log("Initialization Completed Successfully");
    AnalyticsServiceManager::Instance().PlayerId = user;
    if (auto* const backend = ServiceLocator::Find<BackendManager>()) {
      backend->SetIsLogged(true);
      backend->SetUserId(user);
    }
  } catch (const Cancelled&) {
    throw;
  } catch (const std::exception& error) {
    co_return LogError(std::string("Initialization Failed. Exception: ") + error.what());
  }
  co_await GetUserToken();
}

// A new token also starts a new session id for analytics.
Task<> FirebaseTolvaneManager::GetUserToken() {
  if (fetchesToken_) co_return;
  const Busy busy(fetchesToken_);
  try {
    co_await services_->RequestToken();
    AnalyticsServiceManager::Instance().SessionToken = Guid::Random().ToString();
  } catch (const Cancelled&) {
    throw;
  } catch (const std::exception& error) {
    LogWarning(std::string("Warning: Token Update ask has FAILED. Is Canceled? [False]. Exception: ") + error.what());
  }
}

void FirebaseTolvaneManager::OnApplicationFocus(bool focused) {
  if (focused && reportedSession_) ReportDevice();
}

// Once a session, after 20 seconds, so that very short sessions are not counted.
Task<> FirebaseTolvaneManager::ReportDevice() {
  co_await RealSeconds(20);
  try {
    const std::int64_t session = co_await services_->SessionNumber();
    if (std::exchange(reportedSession_, session) == session) co_return;
  } catch (const Cancelled&) {
    throw;
  } catch (const std::exception& error) {
    co_return LogError(std::string("Exception trying to get current session ID : ") + error.what());
  }
  if (const auto* const server = ServiceLocator::Find<NakamaSystem>())
    AnalyticsServiceManager::SetUserProperty("user_id", server->UserId());
  Analytics::SessionDeviceInfoEvent device;
  device.DeviceLocaleCode = Device::Language();
  device.DeviceName = Device::Name();
  device.DeviceModel = Device::Model();
  device.Cpu = Device::Processor();
  device.Gpu = renderer->Device().Name;
  device.Memory = SystemUtilities::GetHardwareMemorySize();
  device.LogEvent();
}

}  // namespace Vantor
