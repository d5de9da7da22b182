#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/objects/component.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor {

// Part of the hub's screen. Checks regularly whether new live data was published, then reloads all data and rebuilds
// the hub and the prepared run. A run in progress keeps its data.
class CustomConfigSync final : public Component {
 public:
  static void Describe(TypeBuilder<CustomConfigSync>& type);
  static void Reset() {  // call it at each start of the game
    PublishTimeStamp_.reset();
    RetryAt_ = RetryPause_ = 0;
  }

  void OnEnable() override;

 private:
  Routine WatchLiveData();
  bool CanSync() const;
  Routine SyncCustomConfigs(std::string published);

  float ConfigSyncFrequency_ = 30;  // seconds between two checks
  std::vector<Ref<ScriptableCoroutine>> StepsToRepeat_;  // boot steps that read live data, in order
  double nextCheck_ = 0;  // game time

  // The time stamp of the live data in use; none before the first check. Only compared for equality.
  inline static constinit std::optional<std::string> PublishTimeStamp_;
  // Game time before which no hub checks again after a failed reload, and the seconds until then. They double with each
  // failure, so that the notice does not appear again and again.
  inline static constinit double RetryAt_ = 0, RetryPause_ = 0;
};

}  // namespace Vantor
