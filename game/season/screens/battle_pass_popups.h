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

// What a season is about.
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
  Ref<SceneObject> ContentPlaceholder_;  // the season's own welcome takes its place
};

// Offers the other side of the road.
class BattlePassPurchasePopup final : public UI::UIView {
 public:
  static void Describe(TypeBuilder<BattlePassPurchasePopup>& type);
  // Null when it is not for sale. Else the popup comes, and tells by its event when the player has it.
  static const services::Ware* FindWare(const Pass& pass);
  void Setup(const Pass& pass, Analytics::EconomyTransactionSource source);
  Event<> PremiumPurchased;
  void OnCreate() override;

 private:
  Task<> OnPurchaseClicked();
  void OnBackPressed() override { Close(); }

  Ref<BattlePassData> SeasonAssets_;
  Ref<engine::Image> FeaturedCharacter_;
  Ref<Label> NameText_, DescriptionText_, PriceText_;
  Ref<Button> PurchaseButton_, CloseButton_;
  Ref<Rewards::RewardsPreviewWidget> RewardsPreviewWidget_;
  services::Ware ware_;
  Analytics::EconomyTransactionSource source_{};
};

}  // namespace Vantor::BattlePass
