#pragma once
#include <cstdint>
#include <string>

#include "engine/data/data_asset.h"
#include "engine/data/event.h"
#include "engine/objects/component.h"
#include "engine/routines/task.h"
#include "engine/text/date_time.h"
#include "game/names.h"

namespace Vantor::Player {

// The account as the game server describes it, for screens that show it. Empty until it is fetched.
class PlayerProfileData final : public DataAsset {
 public:
  static void Describe(TypeBuilder<PlayerProfileData>&) {}

  std::string UsedID;
  std::string FacebookId, GoogleId, GamecenterId, SteamId;  // empty if none is linked
  DateTime CreateTime;  // time at which the account was created
  std::string UserName, DisplayName, AvatarUrl, LangTag, Location, Timezone, Metadata;
  bool Online = false;
  std::int64_t EdgeCount = 0;  // number of friends
  DateTime UpdateTime;
  int Level = 0, Xp = 0;  // as other players see them
  Event<> Changed;
};

// Fetches the profile when it is created; belongs on the screen that shows it.
class PlayerProfile final : public Component {
 public:
  static void Describe(TypeBuilder<PlayerProfile>& type);
  void OnCreate() override { FetchProfileInformation(); }

 private:
  Task<> FetchProfileInformation();
  Ref<PlayerProfileData> PlayerProfileData_;
};

}  // namespace Vantor::Player
