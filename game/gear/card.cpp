/*
 * Paints the art, disc and band of a card in the colours that the gear settings hold for a rarity,
 * and fills in its picture and word. Show stores the rarity before it calls PaintRarity, which
 * reads Rarity_; ShowEmpty clears it and paints the authored empty colours directly.
 */
#include "game/gear/card.h"

#include "engine/tweens/tween.h"
#include "engine/ui/text/texts.h"

namespace Vantor::UI {

using GearSystem::GearRarities;

void Card::Describe(TypeBuilder<Card>& type) {
  type.Field("Rarity", &Card::Rarity_)
      .Field("Rarities", &Card::Rarities_)
      .Field("EmptyArt", &Card::EmptyArt_)
      .Field("EmptyDisc", &Card::EmptyDisc_)
      .Field("EmptyPicture", &Card::EmptyPicture_)
      .Field("Picture", &Card::Picture_)
      .Field("Art", &Card::Art_)
      .Field("Disc", &Card::Disc_)
      .Field("Band", &Card::Band_)
      .Field("Word", &Card::Word_)
      .Field("Ring", &Card::Ring_)
      .Field("Worn", &Card::Worn_)
      .Field("Mergeable", &Card::Mergeable_);
}

void Card::Show(Ref<Sprite> picture, std::optional<GearRarities> rarity, const std::string& word) {
  Rarity_ = rarity.value_or(GearRarities::Common);
  PaintRarity();
  // Showing the same picture again must not restart the fade from transparent.
  if (Picture_->Sprite() != picture) {
    Picture_->SetSprite(picture);
    Picture_->SetAlpha(0);
    FadeTo(*Picture_, 1, 0.1f).SetUnscaled();
  }
  // Tests the argument and not Rarity_, which is Common by now if no rarity was given; such a card
  // gets an empty word.
  Word_->SetText(word.empty() && rarity ? texts->Find("Rarity_" + std::string(NameOfEnum(*rarity))) : word);
}

void Card::ShowEmpty() {
  Rarity_.reset();
  Paint(EmptyArt_, EmptyDisc_, EmptyDisc_);
  Picture_->SetSprite(EmptyPicture_);
  Word_->SetText(texts->Find("Card_Empty"));
}

void Card::PaintRarity() {
  if (!Rarity_) return;
  const auto look = Rarities_->FindRarityDetails(*Rarity_);
  Paint(look.ArtColor, look.KeyColor, look.BandColor);
  // A rarity without a background keeps the sprite already on the card.
  if (look.BackgroundSprite) Art_->SetSprite(look.BackgroundSprite);
}

void Card::Paint(Colour art, Colour disc, Colour band) {
  Art_->SetColour(art);
  Disc_->SetColour(disc);
  Band_->SetColour(band);
}

}  // namespace Vantor::UI
