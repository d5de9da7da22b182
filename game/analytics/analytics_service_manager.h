#pragma once
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/data/data_asset.h"
#include "framework/objects/scene_singleton.h"
#include "framework/objects/singleton.h"
#include "game/names.h"

namespace Vantor::Analytics {

class AnalyticsEvent;

// Receives all events.
class IAnalyticsService {
 public:
  virtual ~IAnalyticsService() = default;
  virtual void Initialize() {}  // called once, before all others
  virtual void SetUserProperty(std::string_view name, std::string_view value) = 0;
  virtual void LogEvent(const AnalyticsEvent& event) = 0;
  virtual void Forget() {}  // the player has deleted his account: deletes all stored events, and stores no more
};

// Passes events and the player's properties on to all services. The template session/analytics lists those of the game.
class AnalyticsServiceManager final : public SceneSingleton<AnalyticsServiceManager> {
 public:
  static void Describe(TypeBuilder<AnalyticsServiceManager>& type);
  void OnCreate() override;

  static void RegisterService(std::shared_ptr<IAnalyticsService> service);  // adds one to those of the template
  static void SendEvent(const AnalyticsEvent& event);  // waits for the manager's creation, as the next does
  static void SetUserProperty(std::string_view name, std::string_view value);
  static void Forget();

  // The services among components. Logs the others as errors.
  static std::vector<Ref<IAnalyticsService>> GetAnalyticsServices(const std::vector<Ref<Component>>& components);

 private:
  template <class F>
  static void EachService(F call);

  std::vector<Ref<Component>> analyticsServiceList_;
  std::vector<Ref<IAnalyticsService>> services_;
};

// A list of services as an asset. The manager does not read it, but has a list of its own.
class AnalyticsConfiguration final : public DataAsset {
 public:
  static void Describe(TypeBuilder<AnalyticsConfiguration>& type);
  std::vector<Ref<IAnalyticsService>> GetServices() const {
    return AnalyticsServiceManager::GetAnalyticsServices(analyticsServiceList_);
  }

 private:
  std::vector<Ref<Component>> analyticsServiceList_;
};

// The anonymous account at the app services, and its session. Both are empty before the sign-in there.
struct AppServicesAccount final : Singleton<AppServicesAccount> {
  std::string PlayerId, SessionToken;
};

}  // namespace Vantor::Analytics
