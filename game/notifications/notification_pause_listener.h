#pragma once
#include "engine/objects/component.h"
#include "game/notifications/notification_service.h"

namespace Vantor::Notifications {

// Tells the NotificationService when the game goes to the background and comes back.
class NotificationPauseListener final : public Component {
 public:
  static void Describe(TypeBuilder<NotificationPauseListener>&) {}
  void Init(NotificationService& service) { service_ = &service; }
  void OnApplicationPause(bool paused) override {
    if (service_) service_->OnApplicationPause(paused);
  }

 private:
  Ref<NotificationService> service_;
};

}  // namespace Vantor::Notifications
