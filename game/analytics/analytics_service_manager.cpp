/*
 * Passes each event and player property to two groups of services: those listed in the scene
 * component, and those that code has registered. Without a manager, a call reaches the registered
 * services at once and is also kept as a closure. OnCreate later replays the kept calls, in their
 * order, to the listed services. Both the queue and the registered services live outside the
 * manager, so they work before it exists.
 */
#include "game/analytics/analytics_service_manager.h"

#include <functional>

#include "engine/log/log.h"
#include "game/analytics/analytics_event.h"

namespace Vantor::Analytics {

namespace {

// A copy of an event that can wait in the queue, as the sender's event may be gone by the time of
// the replay. The stored list already holds the common parameters with the original time, so
// FillCommonParams returns it whole and the specific part adds nothing.
class EarlyEvent final : public AnalyticsEvent {
 public:
  explicit EarlyEvent(const AnalyticsEvent& event) : name_(event.EventName()), parameters_(event.GetEventParams()) {}
  std::string EventName() const override { return name_; }

 protected:
  void FillCommonParams(Parameters& parameters) const override { parameters = parameters_; }
  void FillEventSpecificParams(Parameters&) const override {}

 private:
  std::string name_;
  Parameters parameters_;
};

struct Registered final : Singleton<Registered> {
  std::vector<std::shared_ptr<IAnalyticsService>> Services;
  std::vector<std::function<void(IAnalyticsService&)>> EarlyCalls;  // they wait for the manager
};

}  // namespace

void AnalyticsServiceManager::Describe(TypeBuilder<AnalyticsServiceManager>& type) {
  type.Field("analyticsServiceList", &AnalyticsServiceManager::analyticsServiceList_);
}
void AnalyticsConfiguration::Describe(TypeBuilder<AnalyticsConfiguration>& type) {
  type.Field("analyticsServiceList", &AnalyticsConfiguration::analyticsServiceList_);
}

std::vector<Ref<IAnalyticsService>> AnalyticsServiceManager::GetAnalyticsServices(
    const std::vector<Ref<Component>>& components) {
  std::vector<Ref<IAnalyticsService>> services;
  for (const Ref<Component>& component : components) {
    if (!component) continue;
    if (auto* const service = dynamic_cast<IAnalyticsService*>(component.Get()))
      services.push_back(service);
    else
      LogError(Format("Analytics configuration contains an object that does not implement IAnalyticsService: {0}!",
                      component->Owner().Name()));
  }
  return services;
}

void AnalyticsServiceManager::OnCreate() {
  SceneSingleton::OnCreate();
  services_ = GetAnalyticsServices(analyticsServiceList_);
  // Emptying the queue here keeps a later manager from replaying the same calls.
  const auto early = std::exchange(Registered::Instance().EarlyCalls, {});
  for (const Ref<IAnalyticsService>& service : services_) {
    // Each service is initialized before it gets its first kept call.
    service->Initialize();
    for (const auto& call : early) call(*service);
  }
}

template <class F>
void AnalyticsServiceManager::EachService(F call) {
  // Without a manager this loop is skipped, and only the registered services are called.
  if (const AnalyticsServiceManager* const manager = Instance())
    for (const Ref<IAnalyticsService>& service : manager->services_) call(*service);
  for (const auto& service : Registered::Instance().Services) call(*service);
}

void AnalyticsServiceManager::RegisterService(std::shared_ptr<IAnalyticsService> service) {
  // Initialize comes first, so that no event can reach a service that is not ready. Kept calls are
  // not replayed to it: it gets only what is sent from now on.
  service->Initialize();
  Registered::Instance().Services.push_back(std::move(service));
}

void AnalyticsServiceManager::SendEvent(const AnalyticsEvent& event) {
  try {
    if (!InstanceExists()) {
      Registered::Instance().EarlyCalls.push_back(
          [early = EarlyEvent(event)](IAnalyticsService& service) { service.LogEvent(early); });
    }
    EachService([&](IAnalyticsService& service) { service.LogEvent(event); });
  } catch (const std::exception&) {  // what is counted must not stop the game
    LogException(std::current_exception(), "An event could not be counted");
  }
}
void AnalyticsServiceManager::SetUserProperty(std::string_view name, std::string_view value) {
  if (!InstanceExists()) {
    // The closure owns copies of both texts, because the views may point to text that is gone at
    // the replay.
    Registered::Instance().EarlyCalls.push_back(
        [name = std::string(name), value = std::string(value)](IAnalyticsService& service) {
          service.SetUserProperty(name, value);
        });
  }
  EachService([=](IAnalyticsService& service) { service.SetUserProperty(name, value); });
}
void AnalyticsServiceManager::Forget() {
  EachService([](IAnalyticsService& service) { service.Forget(); });
}

}  // namespace Vantor::Analytics
