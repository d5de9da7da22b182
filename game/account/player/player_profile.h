#pragma once
#include <string>

#include "engine/data/data_asset.h"
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "engine/routines/task.h"
#include "engine/text/date_time.h"
#include "game/names.h"

namespace Vantor::Player {

// What the game server tells about the player, for screens that show it. Empty until it was fetched.
class PlayerProfileData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<PlayerProfileData>&) {}

  std::string UsedID;
  std::string FacebookId, GoogleId, GamecenterId;  // empty: none is linked
  DateTime CreateTime;  // of the account
  int Level = 0, Xp = 0;  // as others see them
  Event<> Changed;
};

// Fetches it anew whenever it is created: sits on what shows it.
class PlayerProfile final : public Component {
 public:
  static void Describe(TypeBuilder<PlayerProfile>& type);
  void OnCreate() override { FetchProfileInformation(); }

 private:
  Task<> FetchProfileInformation();
  Ref<PlayerProfileData> PlayerProfileData_;
};

}  // namespace Vantor::Player
