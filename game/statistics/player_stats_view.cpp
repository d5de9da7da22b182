/*
 * Shows the player's statistics on a screen of their own and the high score in the hub. When the
 * screen is created, it subscribes to its controls and the profile, then builds its content once
 * from the records and the statistics service: definitions are reduced to one per name, sorted,
 * and turned into rows or favourite pictures by group. Two linked toggles choose which half of the
 * run statistics is visible. The platform's achievements and leaderboard open only after a check
 * that the account is linked. The hub's widget refreshes whenever it is enabled and loads the
 * screen when pressed.
 */
#include "game/statistics/player_stats_view.h"

#include <algorithm>

#include "engine/text/format.h"
#include "engine/tweens/tween.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "framework/platform/localization_bridge.h"
#include "game/account/player/vnt_player_data.h"
#include "game/account/records/custom_meta_data_system.h"
#include "game/account/records/past_runs.h"
#include "game/account/session/game_coordinator.h"
#include "game/account/session/link_account.h"
#include "game/account/session/play_games_auth_provider.h"
#include "game/analytics/progress_events.h"
#include "game/characters/characters_system.h"
#include "game/leaderboard/leaderboard_manager.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/popups/placeholder_popup.h"
#include "game/ui/popups/try.h"
#include "services/backend/inventory_system.h"

namespace Vantor {

// ---- one statistic ----

void PlayerStatElement::Describe(TypeBuilder<PlayerStatElement>& type) {
  type.Field("NameText", &PlayerStatElement::NameText_).Field("ValueText", &PlayerStatElement::ValueText_);
}

// Goes by the trigger alone: the number of runners, pets or perks that exist, where perks are the
// catalog items of category "perk".
static std::int64_t HighestValue(Criteria::CriteriaTrigger trigger) {  // 0: no limit
  using enum Criteria::CriteriaTrigger;
  if (trigger == UnlockRunner) return Characters::CharactersSystem::AvailableCharacterCount();
  if (trigger == UnlockPet) return VNTPlayerData::Instance()->Backpack().PetsSystemSettings().AllPets().size();
  if (trigger != UnlockPerk) return 0;
  return std::ranges::count(Services().Resolve<InventorySystem>().Catalog(), "perk",
                            [](const ItemPtr& item) { return item->Category(); });
}

// With 3 of 12 runners unlocked the text is "3/12". Without a limit, or if the limit comes out as
// 0, it is just "3".
void PlayerStatElement::Setup(const PlayerStatDefinition& definition) {
  NameText_->SetText(LocalizationBridge::Localize(definition.Name));
  std::string value = Format("{0}", definition.CurrentValue);
  if (const std::int64_t all = HighestValue(definition.Criteria)) value += Format("/{0}", all);
  ValueText_->SetText(std::move(value));
}

// ---- the screen ----

void UI_View_PlayerStatsHUB::Describe(TypeBuilder<UI_View_PlayerStatsHUB>& type) {
  using View = UI_View_PlayerStatsHUB;
  type.Base<UIView>()
      .Field("SingleRunStatsContainer", &View::SingleRunStatsContainer_)
      .Field("CumulativeRunStatsContainer", &View::CumulativeRunStatsContainer_)
      .Field("AccountStatsContainer", &View::AccountStatsContainer_)
      .Field("SingleRunToggle", &View::SingleRunToggle_)
      .Field("CumulativeRunToggle", &View::CumulativeRunToggle_)
      .Field("BackButton", &View::BackButton_)
      .Field("LeaderboardButton", &View::LeaderboardButton_)
      .Field("AchievementsButton", &View::AchievementsButton_)
      .Field("PlatformButtons", &View::PlatformButtons_)
      .Field("RankText", &View::RankText_)
      .Field("HighscoreText", &View::HighscoreText_)
      .Field("Profile", &View::Profile_)
      .Field("SinceText", &View::SinceText_)
      .Field("FavoriteRunnerImage", &View::FavoriteRunnerImage_)
      .Field("FavoritePetImage", &View::FavoritePetImage_)
      .Field("PlayerStatElementPrefab", &View::PlayerStatElementPrefab_)
      .Field("CharactersAssets", &View::CharactersAssets_)
      .Field("PetsSystemSettings", &View::PetsSystemSettings_);
}

void UI_View_PlayerStatsHUB::OnCreate() {
  UIView::OnCreate();
  BackButton_->Clicked.Add(this, &UI_View_PlayerStatsHUB::Close);
  SingleRunToggle_->Changed.Add(this, &UI_View_PlayerStatsHUB::SetRunToggle);
  CumulativeRunToggle_->Changed.Add(this, &UI_View_PlayerStatsHUB::SetCumulativeToggle);
  AchievementsButton_->Clicked.Add(this, &UI_View_PlayerStatsHUB::OpenAchievements);
  LeaderboardButton_->Clicked.Add(this, &UI_View_PlayerStatsHUB::OpenLeaderboard);
  // The platform service may be absent, so a null result hides the buttons just as a platform
  // without screens does.
  const auto* const platform = ServiceLocator::Find<IPlatformGames>();
  PlatformButtons_->SetActive(platform && platform->HasScreens());
  // The profile may be loaded before or after the screen is created, so the text is set now and
  // again on each change.
  Profile_->Changed.Add(this, &UI_View_PlayerStatsHUB::ShowProfile);
  ShowProfile();
  BuildContent();
}

// A default DateTime stands for a profile that is not loaded yet. The date is shown in local time,
// so an account created late in the evening in UTC can show the next day further east.
void UI_View_PlayerStatsHUB::ShowProfile() {
  const DateTime since = Profile_->CreateTime;
  const bool isKnown = since != DateTime();
  SinceText_->SetText(
      isKnown ? Format(LocalizationBridge::Localize("Stats_Since"), since.ToLocal().ToString("dd.MM.yyyy")) : "");
}

void UI_View_PlayerStatsHUB::BuildContent() {
  RankText_->SetText(std::to_string(CustomMetaData::CustomMetaDataSystem::Instance()->GetInt("rank")));
  HighscoreText_->SetText(std::to_string(HighScore.Get()));
  // Removes whatever the containers hold, so that the rows added below are the only ones.
  for (const auto& container : {SingleRunStatsContainer_, CumulativeRunStatsContainer_, AccountStatsContainer_})
    container->DestroyChildren();

  // Statistics with the same name compete: only the highest is shown, such as the favourite runner.
  OrderedMap<std::string, PlayerStatDefinition> shown;
  // The service returns copies that last only for this loop, which is why the winners are copied
  // into the map.
  for (const PlayerStatDefinition& definition : Services().Resolve<PlayerStatsService>().PlayerStatsDefinitions()) {
    if (!definition.Visible) continue;
    const PlayerStatDefinition* former = shown.Find(definition.Name);
    // The key is the label, not the id, and the rule holds for each group. Of 5 and 9 the 9 stays,
    // with its own order and filter; on a tie the earlier definition stays.
    if (!former || definition.CurrentValue > former->CurrentValue) shown[definition.Name] = definition;
  }
  // These pointers lead into the map, so it must not change until the rows are built.
  std::vector<const PlayerStatDefinition*> ordered;
  for (const auto& [name, definition] : shown) ordered.push_back(&definition);
  // Stable, so statistics with equal Order keep the sequence they have in the map.
  std::ranges::stable_sort(ordered, {}, &PlayerStatDefinition::Order);
  for (const PlayerStatDefinition* definition : ordered) ShowBest(*definition);
  // Opens with the single-run half and brings toggles and containers into agreement.
  SetRunToggle(true);
}

// Run and account groups become a row in their container, a favourite becomes a picture, and None,
// Unknown and AchievementStat show nothing.
void UI_View_PlayerStatsHUB::ShowBest(const PlayerStatDefinition& definition) {
  const auto add = [&](const Ref<SceneObject>& container) {
    PartOf<PlayerStatElement>(Instantiate(*PlayerStatElementPrefab_, container.Get())).Setup(definition);
  };
  switch (definition.Group) {
    using enum PlayerStatGroup;
    case SingleRunStat: return add(SingleRunStatsContainer_);
    case CumulativeRunStat: return add(CumulativeRunStatsContainer_);
    case AccountStat: return add(AccountStatsContainer_);
    case FavoriteStat: break;
    default: return;
  }
  // The filter's id names the pet or runner to picture; without one the image stays as it is.
  if (!definition.FilterId) return;
  if (definition.Filter == Criteria::CriteriaFilter::UsingPet)
    FavoritePetImage_->SetSprite(PetsSystemSettings_->GetPetDataByName(*definition.FilterId).AlternativeIcon());
  if (definition.Filter == Criteria::CriteriaFilter::UsingCharacter)
    FavoriteRunnerImage_->SetSprite(CharactersAssets_->GetById(*definition.FilterId).BigIcon);
}

// The containers are switched only here, so a press on the cumulative toggle takes effect through
// SetCumulativeToggle, which turns the single-run toggle off and relies on its Changed event to
// arrive here with false. With true, the cumulative toggle goes off, the single-run toggle is
// locked, and its container is the one shown.
void UI_View_PlayerStatsHUB::SetRunToggle(bool isToggled) {
  CumulativeRunToggle_->SetOn(!isToggled);
  SingleRunToggle_->SetInteractable(!isToggled);  // a press would hide the half that is shown
  CumulativeRunToggle_->SetInteractable(isToggled);
  SingleRunStatsContainer_->SetActive(isToggled);
  CumulativeRunStatsContainer_->SetActive(!isToggled);
}

// ---- the platform's own screens ----

void UI_View_PlayerStatsHUB::OpenAchievements() {
  // The lambda captures nothing, as it must to be passed as a plain function pointer. The platform
  // is therefore looked up when the screen opens, after the account check.
  OpenPlatformScreen([] { ServiceLocator::Find<IPlatformGames>()->ShowAchievements(); });
}
void UI_View_PlayerStatsHUB::OpenLeaderboard() {
  OpenPlatformScreen([] {
    auto* const platform = ServiceLocator::Find<IPlatformGames>();
    platform->ShowLeaderboard();
    // Logged after the request to show the leaderboard, so a player who declines to link leaves no
    // event.
    Analytics::LiveOpsEvent opened;
    opened.Feature = "leaderboard";
    opened.Action = "opened";
    opened.UserId = platform->PlayerId();
    opened.Position = Leaderboard::LeaderboardManager::GetPlayerRank();
    opened.Score = Leaderboard::LeaderboardManager::GetPlayerScore();
    opened.LogEvent();
  });
}

// Only a result of true opens the screen; a refusal or a failed check ends here.
Task<> UI_View_PlayerStatsHUB::OpenPlatformScreen(void (*open)()) {
  if (co_await UI::Try(*this, CheckSocialAccount()) == true) open();
}

// Settings shared by the error and the link question; the question then overrides some of them.
static UI::Message Notice(std::string text) {
  return {.Text = std::move(text),
          .Title = LocalizationBridge::Localize(AuthErrorMessages::ErrorTitle),
          .TapToClose = true,
          .CallsToAction = true};
}

// A failed initialization is shown first and ends the check. Only a player without any social
// status is asked for consent; others go straight to LinkAccount, whose outcome decides in both
// cases.
Task<bool> UI_View_PlayerStatsHUB::CheckSocialAccount() {
  auto& coordinator = Services().Resolve<GameCoordinator>();
  if (!coordinator.InitializationException().empty()) {
    co_await UI::ShowMessage(Notice(coordinator.InitializationException()));
    co_return false;
  }
  IAuthProvider& social = coordinator.SocialAuthProvider();
  if (social.SocialStatus() == SocialStatus::None) {
    UI::Message question =
        Notice(AuthErrorMessages::Format(AuthErrorMessages::LinkRequest, social.Settings().DisplayName));
    question.Ok = "Yes";
    question.Cancel = "No";
    // A tap outside must not count as an answer, so the player has to choose a button.
    question.TapToClose = false;
    if (!co_await UI::ShowMessage(question)) co_return false;
  }
  co_return co_await LinkAccount(&social) == LinkOutcome::Linked;
}

// ---- in the hub ----

void PlayerStatsWidget::Describe(TypeBuilder<PlayerStatsWidget>& type) {
  type.Field("CanvasGroup", &PlayerStatsWidget::CanvasGroup_)
      .Field("Button", &PlayerStatsWidget::Button_)
      .Field("HighScore", &PlayerStatsWidget::HighScore_)
      .Operation("SetHidden", &PlayerStatsWidget::SetHidden);
}

void PlayerStatsWidget::OnCreate() {
  // Matches the initial IsHidden_ of true, so the first UpdateContent fades the widget in.
  CanvasGroup_->SetAlpha(0);
  Button_->Clicked.Add(this, &PlayerStatsWidget::OnButtonClicked);
}
void PlayerStatsWidget::OnEnable() { UpdateContent(); }

void PlayerStatsWidget::UpdateContent() {
  HighScore_->SetText(Format("{0:N0}", HighScore.Get()));
  SetHidden(false);
}
void PlayerStatsWidget::SetHidden(bool hidden) {
  // Starts a fade only when the state really changes; a repeated call with the same value does not
  // restart it.
  if (std::exchange(IsHidden_, hidden) != hidden) FadeTo(*CanvasGroup_, hidden ? 0 : 1, 0.5f);
}
void PlayerStatsWidget::OnButtonClicked() { Services().Resolve<UI::UIManager>().LoadView(UI::ViewId::PlayerStats); }

}  // namespace Vantor
