/*
 * Fills and runs the two popups of a season: the announcement and the offer of the premium side.
 * Both get their data through Setup, which takes the pass and looks up or receives the season's
 * pictures. The announcement puts a season-specific template in place of a placeholder and leads
 * on to the season's page. The offer keeps its own copy of the ware, shows it and buys exactly
 * that one, then reports the purchase through PremiumPurchased and closes once it has the focus
 * again.
 */
#include "game/season/screens/battle_pass_popups.h"

#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/purse/price_on_button.h"
#include "game/shop/shop_service.h"
#include "game/shop/store_items.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"

namespace Vantor::BattlePass {

// ---- a new season ----

void BattlePassIntroPopupContent::Describe(TypeBuilder<BattlePassIntroPopupContent>& type) {
  type.Field("TitleText", &BattlePassIntroPopupContent::TitleText_)
      .Field("DescriptionText", &BattlePassIntroPopupContent::DescriptionText_)
      .Field("Background", &BattlePassIntroPopupContent::Background_)
      .Field("FeaturedCharacter", &BattlePassIntroPopupContent::FeaturedCharacter_);
}
void BattlePassIntroPopupContent::Setup(const Pass& pass, const BattlePassSeasonAssets& assets) {
  // A season without its own title or description keeps the text that the template already has.
  if (!pass.IntroTitle.empty()) TitleText_->SetText(texts->Find(pass.IntroTitle));
  if (!pass.IntroDescription.empty()) DescriptionText_->SetText(texts->Find(pass.IntroDescription));
  Background_->SetSprite(assets.Background);
  FeaturedCharacter_->SetSprite(assets.FeaturedCharacter);
}

void BattlePassIntroPopup::Describe(TypeBuilder<BattlePassIntroPopup>& type) {
  type.Base<UIView>()
      .Field("ContinueButton", &BattlePassIntroPopup::ContinueButton_)
      .Field("CloseButton", &BattlePassIntroPopup::CloseButton_)
      .Field("ContentPlaceholder", &BattlePassIntroPopup::ContentPlaceholder_);
}
void BattlePassIntroPopup::OnCreate() {
  UIView::OnCreate();
  // The placeholder merely marks a position; Setup puts the real content there.
  ContentPlaceholder_->SetActive(false);
  ContinueButton_->Clicked.Add(this, &BattlePassIntroPopup::OnContinueClicked);
  CloseButton_->Clicked.Add(this, [this] { Close(); });
}
void BattlePassIntroPopup::Setup(const Pass& pass, const BattlePassSeasonAssets& assets) {
  // WelcomeTemplate must be set, as it is dereferenced unchecked. The copy gets the parent and the
  // index of the placeholder, so it takes the same place among its siblings.
  SceneObject& welcome = Instantiate(*assets.WelcomeTemplate, ContentPlaceholder_->Parent());
  welcome.SetSiblingIndex(ContentPlaceholder_->SiblingIndex());
  PartOf<BattlePassIntroPopupContent>(welcome).Setup(pass, assets);
}
void BattlePassIntroPopup::OnContinueClicked() {
  // Fetched before Close(), so that opening the next page does not depend on a popup that is
  // already closed.
  UI::UIManager& views = Manager();
  Close();
  views.LoadView(UI::ViewId::BattlePass);
}

// ---- the premium side ----

void BattlePassPurchasePopup::Describe(TypeBuilder<BattlePassPurchasePopup>& type) {
  type.Base<UIView>()
      .Field("SeasonAssets", &BattlePassPurchasePopup::SeasonAssets_)
      .Field("Background", &BattlePassPurchasePopup::Background_)
      .Field("Decoration", &BattlePassPurchasePopup::Decoration_)
      .Field("DecorationVFX", &BattlePassPurchasePopup::DecorationVFX_)
      .Field("FeaturedCharacter", &BattlePassPurchasePopup::FeaturedCharacter_)
      .Field("FeaturedCharacterVFX", &BattlePassPurchasePopup::FeaturedCharacterVFX_)
      .Field("KeyArtContainer", &BattlePassPurchasePopup::KeyArtContainer_)
      .Field("NameText", &BattlePassPurchasePopup::NameText_)
      .Field("SeasonText", &BattlePassPurchasePopup::SeasonText_)
      .Field("PurchaseButton", &BattlePassPurchasePopup::PurchaseButton_)
      .Field("CloseButton", &BattlePassPurchasePopup::CloseButton_)
      .Field("BuyEffect", &BattlePassPurchasePopup::BuyEffect_)
      .Field("RewardsPreviewWidget", &BattlePassPurchasePopup::RewardsPreviewWidget_);
}
void BattlePassPurchasePopup::OnCreate() {
  UIView::OnCreate();
  PurchaseButton_->Clicked.Add(this, [this] { OnPurchaseClicked(); });
  CloseButton_->Clicked.Add(this, [this] { Close(); });
}

const services::Ware* BattlePassPurchasePopup::FindWare(const Pass& pass) {
  // The result points to the store's own ware. Setup copies it because the popup stays open for
  // longer than one call.
  return Services().Resolve<services::StoreSystem>().Find(pass.PremiumItemID);
}

void BattlePassPurchasePopup::ShowSeason(const BattlePassSeasonAssets& assets) {
  // Needs both the switch and a template; with the switch alone the ordinary pictures remain.
  const bool hasKeyArt = assets.ReplaceWithKeyArt && assets.KeyArtTemplate;
  const auto show = [&](const Ref<engine::Image>& image, const Ref<Sprite>& picture) {
    // An image without a picture is switched off, as it would otherwise be drawn empty. Key art
    // switches off all five.
    image->SetEnabled(picture && !hasKeyArt);
    image->SetSprite(picture);
  };
  show(Background_, assets.Background);
  show(Decoration_, assets.Decoration);
  show(DecorationVFX_, assets.DecorationVFX);
  show(FeaturedCharacter_, assets.FeaturedCharacter);
  show(FeaturedCharacterVFX_, assets.FeaturedCharacterVFX);
  // Adds a new copy on each call, so Setup is to be called once per popup.
  if (hasKeyArt) Instantiate(*assets.KeyArtTemplate, KeyArtContainer_.Get());
  SeasonText_->SetText(texts->Find(assets.Description));
}

void BattlePassPurchasePopup::Setup(const Pass& pass, Analytics::EconomyTransactionSource source) {
  source_ = source;
  // If the ware is not found, ware_ stays as it was and the price and preview below come from
  // that. The season's page therefore checks FindWare before it opens this popup.
  if (const services::Ware* const found = FindWare(pass)) ware_ = *found;
  if (const auto* const look = SeasonAssets_->Find(pass.Id)) ShowSeason(*look);
  NameText_->SetText(texts->Find(pass.Name));
  SetPrice(*PurchaseButton_, ware_.Cost);
  RewardsPreviewWidget_->Setup(ware_.Reward, Rewards::RewardIdOf(ware_),
                               Shop::TryGetStringProperty(ware_, Shop::ShopConstants::Icon).value_or(""));
}

Task<> BattlePassPurchasePopup::OnPurchaseClicked() {
  ShowPart(BuyEffect_, true);
  auto& shop = Services().Resolve<Shop::ShopService>().Purchaser();
  // Buys by the id of the copied ware, so the purchase matches the price on the button even if the
  // store has changed since. Without a purchase the popup stays open for another try.
  if (!co_await shop.PurchaseBy(PurchaseButton_, {.WareId = ware_.Id, .Source = source_})) co_return;
  // Raised before the wait, so that listeners learn of the purchase while the popup is still open.
  PremiumPurchased();
  // Close() also closes the views above this one, and the purchase is unwrapped there.
  co_await Until([this] { return HasFocus(); });
  Close();
}

}  // namespace Vantor::BattlePass
