/*
 * Copies the account the server knows into the profile asset that screens read, then adds level
 * and experience from the public statistics. The asset raises Changed twice, once after each
 * answer, so a screen can show the names before the statistics arrive. Without a session nothing
 * is fetched and the asset keeps what it held.
 */
#include "game/account/player/player_profile.h"

#include "framework/objects/service_locator.h"
#include "services/backend/nakama_system.h"
#include "services/backend/stats_system.h"

namespace Vantor::Player {

void PlayerProfile::Describe(TypeBuilder<PlayerProfile>& type) {
  type.Field("PlayerProfileData", &PlayerProfile::PlayerProfileData_);
}

Task<> PlayerProfile::FetchProfileInformation() {
  auto& server = Services().Resolve<NakamaSystem>();
  if (!server.Session()) co_return;
  PlayerProfileData& profile = *PlayerProfileData_;
  co_await server.Refresh();
  const services::Account& account = server.Account();
  profile.UsedID = account.UserId;
  profile.FacebookId = account.FacebookId;
  profile.GoogleId = account.GoogleId;
  profile.GamecenterId = account.GameCenterId;
  profile.SteamId = account.SteamId;
  profile.CreateTime = account.Created;
  profile.UpdateTime = account.Updated;
  profile.UserName = account.UserName;
  profile.DisplayName = account.DisplayName;
  profile.AvatarUrl = account.AvatarUrl;
  profile.LangTag = account.LangTag;
  profile.Location = account.Location;
  profile.Timezone = account.Timezone;
  profile.Metadata = account.Metadata;
  profile.Online = account.Online;
  profile.EdgeCount = account.EdgeCount;
  profile.Changed();

  auto& stats = Services().Resolve<StatsSystem>();
  co_await stats.Refresh();
  // A statistic that is absent leaves its field as it was, and a fractional value is cut: 7.9
  // becomes level 7.
  for (const auto& [name, value] : stats.PublicStats()) {
    if (name == "level") profile.Level = static_cast<int>(value);
    if (name == "xp") profile.Xp = static_cast<int>(value);
  }
  profile.Changed();
}

}  // namespace Vantor::Player
