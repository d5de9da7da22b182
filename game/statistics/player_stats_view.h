#pragma once
#include "engine/ui/button.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "engine/ui/toggle.h"
#include "game/account/player/player_profile.h"
#include "game/account/session/auth_provider.h"
#include "game/characters/characters_assets.h"
#include "game/pets/pets_system_settings.h"
#include "game/statistics/player_stats_service.h"
#include "game/ui/framework/ui_view.h"

namespace Vantor {

// One statistic on the screen.
class PlayerStatElement final : public Component {
 public:
  static void Describe(TypeBuilder<PlayerStatElement>& type);
  void Setup(const PlayerStatDefinition& definition);

 private:
  Ref<Label> NameText_, ValueText_;
};

// The screen with the player's records and totals.
class UI_View_PlayerStatsHUB final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<UI_View_PlayerStatsHUB>& type);
  void OnCreate() override;

 private:
  void BuildContent();
  void ShowProfile();
  void ShowBest(const PlayerStatDefinition& definition);
  void SetRunToggle(bool isToggled);
  void SetCumulativeToggle(bool isToggled) { SingleRunToggle_->SetOn(!isToggled); }
  void OpenAchievements();
  void OpenLeaderboard();
  Task<> OpenPlatformScreen(void (*open)());
  Task<bool> CheckSocialAccount();  // whether the player's account is linked to the platform's

  Ref<SceneObject> SingleRunStatsContainer_, CumulativeRunStatsContainer_, AccountStatsContainer_;
  Ref<Toggle> SingleRunToggle_, CumulativeRunToggle_;  // exactly one of them is on
  Ref<Button> BackButton_, LeaderboardButton_, AchievementsButton_;
  Ref<SceneObject> PlatformButtons_;  // hidden on devices without game services
  Ref<Label> RankText_, HighscoreText_;
  Ref<Player::PlayerProfileData> Profile_;
  Ref<Label> SinceText_;  // the account's first day; empty before the profile is loaded
  Ref<Image> FavoriteRunnerImage_, FavoritePetImage_;
  Ref<SceneObject> PlayerStatElementPrefab_;
  Ref<Characters::CharactersAssets> CharactersAssets_;
  Ref<Pets::PetsSystemSettings> PetsSystemSettings_;
};

// The high score in the hub; opens the screen when pressed.
class PlayerStatsWidget final : public Component {
 public:
  static void Describe(TypeBuilder<PlayerStatsWidget>& type);
  void OnCreate() override;
  void OnEnable() override;
  void SetHidden(bool hidden);

 private:
  void UpdateContent();
  void OnButtonClicked();

  Ref<engine::CanvasGroup> CanvasGroup_;
  Ref<Button> Button_;
  Ref<Label> HighScore_;
  bool IsHidden_ = true;
};

}  // namespace Vantor
