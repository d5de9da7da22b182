#pragma once
#include "engine/ui/button.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/analytics/economy_transaction_source.h"
#include "game/rewards/reward_previews.h"
#include "game/season/battle_pass_data.h"
#include "game/season/battle_pass_service.h"
#include "game/ui/framework/ui_view.h"
#include "services/backend/store_system.h"

namespace Vantor::BattlePass {

// Title, text and pictures that announce a season.
class BattlePassIntroPopupContent final : public Component {
 public:
  static void Describe(TypeBuilder<BattlePassIntroPopupContent>& type);
  void Setup(const Pass& pass, const BattlePassSeasonAssets& assets);

 private:
  Ref<Label> TitleText_, DescriptionText_;
  Ref<engine::Image> Background_, FeaturedCharacter_;
};

// Announces a new season, once.
class BattlePassIntroPopup final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<BattlePassIntroPopup>& type);
  void Setup(const Pass& pass, const BattlePassSeasonAssets& assets);
  void OnCreate() override;

 private:
  void OnContinueClicked();
  void OnBackPressed() override { Close(); }

  Ref<Button> ContinueButton_, CloseButton_;
  Ref<SceneObject> ContentPlaceholder_;  // replaced by the season's WelcomeTemplate
};

// Offers the premium side of a season.
class BattlePassPurchasePopup final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<BattlePassPurchasePopup>& type);
  // The ware that unlocks the premium side; null if it is not for sale.
  static const services::Ware* FindWare(const Pass& pass);
  void Setup(const Pass& pass, Analytics::EconomyTransactionSource source);
  Event<> PremiumPurchased;
  void OnCreate() override;

 private:
  Task<> OnPurchaseClicked();
  void OnBackPressed() override { Close(); }
  void ShowSeason(const BattlePassSeasonAssets& assets);

  Ref<BattlePassData> SeasonAssets_;
  Ref<engine::Image> Background_, Decoration_, DecorationVFX_, FeaturedCharacter_, FeaturedCharacterVFX_;
  Ref<SceneObject> KeyArtContainer_;  // for a season whose art replaces these pictures
  Ref<SceneObject> BuyEffect_;  // shown when the player presses PurchaseButton; may be null
  Ref<Label> NameText_, SeasonText_;
  Ref<Button> PurchaseButton_, CloseButton_;
  Ref<Rewards::RewardsPreviewWidget> RewardsPreviewWidget_;
  services::Ware ware_;
  Analytics::EconomyTransactionSource source_{};
};

}  // namespace Vantor::BattlePass
