#pragma once
#include <optional>
#include <string>

#include "engine/objects/scene_object.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "game/gear/gear_settings.h"

namespace Vantor::UI {

// A small card for gear, a pet or a reward. Its colours and its text depend on the rarity.
//   card.Show(display.Picture, display.Rarity);
class Card final : public Component {
 public:
  static void Describe(TypeBuilder<Card>& type);
  void OnCreate() override { PaintRarity(); }

  // `word` replaces the name of the rarity. Without a rarity the card has the colours of the lowest one.
  void Show(Ref<Sprite> picture, std::optional<GearSystem::GearRarities> rarity = {}, const std::string& word = {});
  void ShowEmpty();  // shows an empty slot
  void SetChosen(bool on) { Ring_->SetActive(on); }
  void SetWorn(bool on) { Worn_->SetActive(on); }
  void SetMergeable(bool on) { Mergeable_->SetActive(on); }

 private:
  void PaintRarity();
  void Paint(Colour art, Colour disc, Colour band);

  // Rarity whose colours the card has; empty: the colours are as authored.
  std::optional<GearSystem::GearRarities> Rarity_;
  Ref<GearSystem::GearSettings> Rarities_;
  Colour EmptyArt_, EmptyDisc_;
  Ref<Sprite> EmptyPicture_;
  Ref<Image> Picture_, Art_, Disc_, Band_;
  Ref<Label> Word_;
  Ref<SceneObject> Ring_, Worn_, Mergeable_;
};

}  // namespace Vantor::UI
