#pragma once
#include <optional>
#include <string>
#include <vector>

#include "engine/objects/component.h"
#include "framework/boot/scriptable_coroutine.h"
#include "game/names.h"

namespace Vantor {

// On the hub's screen: asks now and then whether other live data was published, and has the game take it over. What was
// made of it is made again, the run that waits too. A run that goes on keeps the data with which it began.
class CustomConfigSync final : public Component {
 public:
  static void Describe(TypeBuilder<CustomConfigSync>& type);
  static void Reset() { PublishTimeStamp_.reset(); }  // at each start of the game

  void OnEnable() override;

 private:
  Routine FollowWhatIsPublished();
  bool CanSync() const;
  Routine SyncCustomConfigs(std::string published);

  float ConfigSyncFrequency_ = 30;  // seconds in the hub between two questions
  std::vector<Ref<ScriptableCoroutine>> StepsToRepeat_;  // of the start: those that read live data, in their order

  // Of the data that the whole game has taken over, none until the first question. It counts only whether it changes.
  inline static constinit std::optional<std::string> PublishTimeStamp_;
};

}  // namespace Vantor
