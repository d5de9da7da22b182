/*
 * Draws a runner at a level that the caller picks, which need not be the one he has reached.
 * SetCharacterPreview takes name and config from the instance, but level, shard cost and traits
 * follow the argument; the shards held come from the player's wallet, so the player's data must
 * exist. SetTraits then throws away the old slots and walks the levels from 1 upwards, making a
 * slot for a new trait and raising the counter of a known one.
 */
#include "game/characters/screens/character_preview_widget.h"

#include <algorithm>

#include "engine/math/share.h"
#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "game/account/player/vnt_player_data.h"
#include "game/perks/perk_ui_cache.h"

namespace Vantor::Characters {

void TraitPreviewSlot::Describe(TypeBuilder<TraitPreviewSlot>& type) {
  type.Field("SlotBackGround", &TraitPreviewSlot::SlotBackGround_)
      .Field("SlotTraitImage", &TraitPreviewSlot::SlotTraitImage_)
      .Field("CounterText", &TraitPreviewSlot::CounterText_)
      .Field("LayoutElementControls", &TraitPreviewSlot::LayoutElementControls_)
      .Field("WidthWithoutCounter", &TraitPreviewSlot::WidthWithoutCounter_)
      .Field("WidthWithCounter", &TraitPreviewSlot::WidthWithCounter_)
      .Field("EmptySprite", &TraitPreviewSlot::EmptySprite_)
      .Field("StartingSprite", &TraitPreviewSlot::StartingSprite_)
      .Field("FilledSprite", &TraitPreviewSlot::FilledSprite_);
}

// Switches off only the trait's image, so the background stays visible. The counter is not
// touched; SetCounter hides it.
void TraitPreviewSlot::SetToEmpty() {
  SlotTraitImage_->SetEnabled(false);
  SlotBackGround_->SetSprite(EmptySprite_);
}

void TraitPreviewSlot::SetToOccupied(bool isStartingTrait, const std::string& icon) {
  SlotBackGround_->SetSprite(isStartingTrait ? StartingSprite_ : FilledSprite_);
  SlotTraitImage_->SetEnabled(true);
  Perks::PerkUICache::Instance().ShowOn(*SlotTraitImage_, icon);
}

void TraitPreviewSlot::SetCounter(bool isActive, const std::string& text) {
  CounterText_->SetText(text);
  // The text's parent is switched, so whatever else stands under it comes and goes with the
  // number.
  CounterText_->Owner().Parent()->SetActive(isActive);
  const float width = isActive ? WidthWithCounter_ : WidthWithoutCounter_;
  // Minimum and preferred width get the same value, so the layout is asked for the room of the
  // counter only while it shows.
  LayoutElementControls_->SetMin(0, width);
  LayoutElementControls_->SetPreferred(0, width);
}

void CharacterPreviewWidget::Describe(TypeBuilder<CharacterPreviewWidget>& type) {
  type.Field("CharacterLevelText", &CharacterPreviewWidget::CharacterLevelText_)
      .Field("CharacterNameText", &CharacterPreviewWidget::CharacterNameText_)
      .Field("CharacterProgressionBarText", &CharacterPreviewWidget::CharacterProgressionBarText_)
      .Field("CharacterProgressionBarImage", &CharacterPreviewWidget::CharacterProgressionBarImage_)
      .Field("PreviousCharacterButton", &CharacterPreviewWidget::PreviousCharacterButton_)
      .Field("NextCharacterButton", &CharacterPreviewWidget::NextCharacterButton_)
      .Field("TopTraits", &CharacterPreviewWidget::TopTraits_)
      .Field("BottomTraits", &CharacterPreviewWidget::BottomTraits_)
      .Field("TraitPreviewSlotTemplate", &CharacterPreviewWidget::TraitPreviewSlotTemplate_)
      .Field("CallToAction", &CharacterPreviewWidget::CallToAction_);
}

void CharacterPreviewWidget::SetCharacterPreview(const CharacterInstance& character, int level, bool setCallToAction) {
  const VNTPlayerData& player = *VNTPlayerData::Instance();
  const CharacterConfig& runner = character.Config();
  CharacterNameText_->SetText(texts->Find(runner.LocalizedNameKey.value_or(character.ID())));
  CharacterLevelText_->SetText(std::to_string(level));
  // Asks for the level after the previewed one, as the cost is stored with the level it leads to.
  // At level 4, with 30 shards held and level 5 costing 50, the text reads 30/50 Shards.
  if (runner.AtLevel(level + 1)) {
    const int held = player.Wallet().GetCurrencyAmount(runner.ShardCurrency.value_or(""));
    const int needed = runner.GetUpgradeCostShards(level + 1);
    CharacterProgressionBarImage_->SetFillAmount(ShareOf(held, needed));
    CharacterProgressionBarText_->SetText(Format("{0}/{1} Shards", held, needed));
  }
  SetTraits(runner, level);
  // With setCallToAction false the marker keeps its present state; it is not hidden.
  if (setCallToAction) CallToAction_->SetActive(player.CanAffordLevelOfAnyBut(character.ID()));
}

// A trait that several levels bring has one slot, which counts them.
void CharacterPreviewWidget::SetTraits(const CharacterConfig& runner, int level) {
  struct Shown {
    std::string Id;
    TraitPreviewSlot* Slot;
    int Count;
  };
  // Lives for this call only, and its slot pointers refer to slots made below, after the rows were
  // emptied.
  std::vector<Shown> shown;
  TopTraits_->DestroyChildren();
  BottomTraits_->DestroyChildren();
  // Stops at the first level that the config lacks, even if the argument is higher.
  for (int reached = 1; reached <= level && runner.AtLevel(reached); ++reached) {
    for (const CharacterTraitReference& trait : runner.AtLevel(reached)->Traits) {
      if (trait.Disabled()) continue;
      // A trait on levels 1, 3 and 4 gets its slot at 1 without a counter, then x2 and x3. The
      // slot keeps the background of the level that first brought it.
      const auto known = std::ranges::find(shown, trait.ID(), &Shown::Id);
      if (known != shown.end()) {
        known->Slot->SetCounter(true, Format("x{0}", ++known->Count));
        continue;
      }
      // The size is read before the new trait is added: 0, 1 and 2 lead to the upper row, and the
      // fourth trait is the first in the lower one.
      const Ref<SceneObject>& row = shown.size() < 3 ? TopTraits_ : BottomTraits_;
      TraitPreviewSlot& slot = Instantiate(*TraitPreviewSlotTemplate_, row.Get());
      slot.SetToOccupied(reached == 1, trait.IconPath());
      slot.SetCounter(false, "");
      shown.push_back({trait.ID(), &slot, 1});
    }
  }
}

}  // namespace Vantor::Characters
