#include "game/characters/screens/character_slot_widget.h"

#include "engine/math/share.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/text/texts.h"
#include "game/account/player/vnt_player_data.h"
#include "game/characters/screens/runner_facts.h"
#include "services/backend/store_system.h"

namespace Vantor::Characters {

void CharacterSlotWidget::Describe(TypeBuilder<CharacterSlotWidget>& type) {
  type.Field("Button", &CharacterSlotWidget::Button_)
      .Field("CharacterPortrait", &CharacterSlotWidget::CharacterPortrait_)
      .Field("CharacterName", &CharacterSlotWidget::CharacterName_)
      .Field("LevelText", &CharacterSlotWidget::LevelText_)
      .Field("MultiplierAmount", &CharacterSlotWidget::MultiplierAmount_)
      .Field("ShardsAmount", &CharacterSlotWidget::ShardsAmount_)
      .Field("ShardsYellowBar", &CharacterSlotWidget::ShardsYellowBar_)
      .Field("ShardsGreenBar", &CharacterSlotWidget::ShardsGreenBar_)
      .Field("Ring", &CharacterSlotWidget::Ring_)
      .Field("Arrow", &CharacterSlotWidget::Arrow_)
      .Field("BlockedLabel", &CharacterSlotWidget::BlockedLabel_)
      .Field("Currency", &CharacterSlotWidget::Currency_);
}

void CharacterSlotWidget::Setup(const RunnerAssets& assets, const CharacterInstance& runner, bool isChosen) {
  CharacterPortrait_->SetSprite(assets.SmallIcon);
  if (!runner.IsUnlocked() && assets.SmallIconSepia) {
    CharacterPortrait_->SetSprite(assets.SmallIconSepia);
    CharacterPortrait_->SetMaterial(nullptr);
  }
  CharacterName_->SetText(texts->Find(runner.Config().LocalizedNameKey.value_or(assets.Name)));
  Ring_->SetActive(isChosen);
  runner.IsUnlocked() ? ShowProgress(runner) : ShowWay(runner.ID());
}

void CharacterSlotWidget::ShowProgress(const CharacterInstance& runner) {
  const VNTWallet& purse = VNTPlayerData::Instance()->Wallet();
  LevelText_->SetText(Format("<size=70%>Lv. </size>{0}", runner.Level()));
  MultiplierAmount_->SetText(
      Format("<size=70%>x</size>{0}", RunnerFacts(runner.Config(), runner.Level()).ScoreMultiplier));
  const bool isReady = VNTPlayerData::Instance()->CanAffordLevelOf(runner);
  Arrow_->SetActive(isReady);
  ShardsGreenBar_->SetActive(isReady);
  if (runner.GetUpgradeCost().empty()) {
    ShardsAmount_->SetText(texts->Find("CharacterHub_Expert_Badge"));
    return ShardsYellowBar_->SetFillAmount(1);
  }
  const int needed = runner.GetUpgradeCostShards();
  const int held = purse.GetCurrencyAmount(runner.Config().ShardCurrency.value_or(""));
  if (held >= needed && !isReady) {  // only coins are missing: a full bar would look like a level that can be had
    const int coins = runner.GetUpgradeCostCoins();
    ShardsAmount_->SetText(Format("<sprite=\"icons/coin\"> {0:N0}", coins));
    return ShardsYellowBar_->SetFillAmount(ShareOf(purse.Coins(), coins));
  }
  ShardsAmount_->SetText(Format("{0}/{1}", held, needed));
  ShardsYellowBar_->SetFillAmount(ShareOf(held, needed));
}

void CharacterSlotWidget::ShowWay(const std::string& runnerId) {
  const WayToRunner way = FindWayTo(runnerId);
  const bool isSold = way.Ware && !way.Ware->Cost.empty();
  Currency_->Owner().SetActive(isSold);
  if (isSold) {
    const auto& [currency, amount] = way.Ware->Cost.front();
    const CurrencySO* const look = VNTPlayerData::Instance()->Wallet().FindCurrencyData(currency);
    Currency_->SetSprite(look ? look->icon : nullptr);
    BlockedLabel_->SetText(Format("{0:N0}", amount));
  } else {
    BlockedLabel_->SetText(way.Level ? Format(texts->Find("Runner_Level"), way.Level) : texts->Find("Misc_ComingSoon"));
  }
}

void CharacterSlotWidget::SetupComingSoon(const CharacterPreviewData::CharacterPreview& preview) {
  CharacterPortrait_->SetSprite(preview.Silhouette);
  CharacterName_->SetText("");
  Currency_->Owner().SetActive(false);
  BlockedLabel_->SetText(texts->Find("Misc_ComingSoon"));
}

}  // namespace Vantor::Characters
