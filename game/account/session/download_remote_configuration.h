#pragma once
#include "framework/objects/part_of.h"
#include "game/account/session/firebase_tolvane_manager.h"

namespace Vantor {

// Waits beside the manager until the app services can be asked for their configuration. Nothing reads one yet.
class DownloadRemoteConfiguration final : public Component {
 public:
  static void Describe(TypeBuilder<DownloadRemoteConfiguration>& type) {
    type.Field("UseRemoteConfigurationData", &DownloadRemoteConfiguration::UseRemoteConfigurationData_);
  }
  void OnStart() override {
    if (UseRemoteConfigurationData_) StartRoutine(Download(PartOf<FirebaseTolvaneManager>(Owner())));
  }

 private:
  static Routine Download(const FirebaseTolvaneManager& manager) {
    co_await Until([&manager] { return manager.IsValidForGrabbingValues(); });
  }

  bool UseRemoteConfigurationData_ = false;
};

}  // namespace Vantor
