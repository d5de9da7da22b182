/*
 * Fills one slot of the runner list in one of three ways. Setup gives a real runner his portrait,
 * name and ring, then calls ShowProgress if he is unlocked or ShowWay if he is not;
 * SetupComingSoon serves a runner who is only announced. ShowProgress compares the wallet with the
 * next level's cost and may start SwitchCosts, which goes on swapping the coin and shard panels.
 * ShowWay and SetupComingSoon write to the blocked label and currency image instead, and leave the
 * level and cost fields alone.
 */
#include "game/characters/screens/character_slot_widget.h"

#include "engine/math/share.h"
#include "engine/text/format.h"
#include "engine/tweens/tween.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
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
      .Field("MaxLevelRibbon", &CharacterSlotWidget::MaxLevelRibbon_)
      .Field("GoldCostText", &CharacterSlotWidget::GoldCostText_)
      .Field("GoldCostCanvas", &CharacterSlotWidget::GoldCostCanvas_)
      .Field("ShardsCostCanvas", &CharacterSlotWidget::ShardsCostCanvas_)
      .Field("Shine", &CharacterSlotWidget::Shine_)
      .Field("BlockedLabel", &CharacterSlotWidget::BlockedLabel_)
      .Field("Currency", &CharacterSlotWidget::Currency_);
}

void CharacterSlotWidget::Setup(const RunnerAssets& assets, const CharacterInstance& runner, bool isChosen) {
  CharacterPortrait_->SetSprite(assets.SmallIcon);
  // The sepia picture is drawn without the portrait's material. A locked runner who has no such
  // picture keeps the normal icon and the material.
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
  const int coins = runner.GetUpgradeCostCoins(), needed = runner.GetUpgradeCostShards();
  const int held = purse.GetCurrencyAmount(runner.Config().ShardCurrency.value_or(""));
  const bool isAtTop = runner.Level() >= runner.MaxLevel();
  // A level that costs shards is judged by shards alone: 60 held of 50 needed lights the arrow
  // whatever the coins. Coins decide only when no shards are needed, and at the top level nothing
  // is ever ready.
  const bool isReady = !isAtTop && (needed > 0 ? held >= needed : purse.Coins() >= coins);
  Arrow_->SetActive(isReady);
  ShardsGreenBar_->SetActive(isReady);
  MaxLevelRibbon_->SetActive(isAtTop);
  GoldCostText_->SetText(Format("{0:N0}", coins));
  // At the top there is no next level to count towards, so a badge text and a full bar replace the
  // numbers.
  ShardsAmount_->SetText(isAtTop ? texts->Find("CharacterHub_Expert_Badge") : Format("{0}/{1}", held, needed));
  ShardsYellowBar_->SetFillAmount(isAtTop ? 1 : ShareOf(held, needed));
  // All three start invisible, so that the one panel chosen next fades in alone.
  for (const auto& group : {GoldCostCanvas_, ShardsCostCanvas_, Shine_}) group->SetAlpha(0);
  SetCostCanvasVisible(isAtTop ? *ShardsCostCanvas_ : *GoldCostCanvas_, true);
  // Without a shard cost there is nothing to swap, and the coin panel stays.
  if (!isAtTop && needed > 0) StartRoutine(SwitchCosts());
}

Routine CharacterSlotWidget::SwitchCosts() {
  // Starts with false because the coin panel is already on show: shards come after 3 seconds,
  // coins after 6, and so on. The loop has no end of its own and runs until the routine is
  // stopped.
  for (bool showsCoins = false;; showsCoins = !showsCoins) {
    co_await Seconds(3);
    SetCostCanvasVisible(*GoldCostCanvas_, showsCoins);
    SetCostCanvasVisible(*ShardsCostCanvas_, !showsCoins);
  }
}

void CharacterSlotWidget::SetCostCanvasVisible(CanvasGroup& panel, bool isVisible) {
  FadeTo(panel, isVisible ? 1 : 0, 0.4f).SetEase(Ease::OutQuart);
  if (isVisible) {
    auto& place = PartOf<RectTransform>(panel.Owner());
    // The resting place is read before the panel is moved away by 70, and the slide ends there.
    // The slide takes 0.4 seconds and swaps are 3 seconds apart, so it is over before the next
    // read; a read in mid-slide would shift the panel for good.
    const Vec2 rest = place.AnchoredPosition();
    place.SetAnchoredPosition(rest + Vec2(0, 70));
    MoveTo(place, rest, 0.4f).SetEase(Ease::OutQuart);
  }
  // Out and back take 0.3 seconds together, so the shine is lit again before the panel's fade of
  // 0.4 seconds ends.
  StartSequence(this).Append(FadeTo(*Shine_, 0, 0.1f)).Append(FadeTo(*Shine_, 1, 0.2f));
}

void CharacterSlotWidget::ShowWay(const std::string& runnerId) {
  // A price comes first, then the level that brings the runner, and with neither the label says
  // that he is coming soon.
  const WayToRunner way = FindWayTo(runnerId);
  const bool isSold = way.Ware && !way.Ware->Cost.empty();
  Currency_->Owner().SetActive(isSold);
  if (isSold) {
    // Only the first currency of the price is shown; isSold has made sure that there is one.
    const auto& [currency, amount] = way.Ware->Cost.front();
    const CurrencySO* const look = VNTPlayerData::Instance()->Wallet().FindCurrencyData(currency);
    // A currency that the wallet has no data for leaves the image without a sprite, but the amount
    // is still written.
    Currency_->SetSprite(look ? look->icon : nullptr);
    BlockedLabel_->SetText(Format("{0:N0}", amount));
  } else {
    BlockedLabel_->SetText(way.Level ? Format(texts->Find("Runner_Level"), way.Level) : texts->Find("Misc_ComingSoon"));
  }
}

void CharacterSlotWidget::SetupComingSoon(const CharacterPreviewData::CharacterPreview& preview) {
  CharacterPortrait_->SetSprite(preview.Silhouette);
  // Clears the template's own text, since an announced runner is shown without a name.
  CharacterName_->SetText("");
  Currency_->Owner().SetActive(false);
  BlockedLabel_->SetText(texts->Find("Misc_ComingSoon"));
}

}  // namespace Vantor::Characters
