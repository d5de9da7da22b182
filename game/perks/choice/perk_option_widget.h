#pragma once
#include <functional>

#include "engine/math/colour.h"
#include "engine/objects/scene_object.h"
#include "engine/ui/sprite.h"
#include "game/gear/gear_settings.h"
#include "game/perks/perks_deck.h"

namespace engine {
class Button;
class Canvas;
class CanvasGroup;
class Image;
class Label;
}  // namespace engine

namespace Vantor::PerkChoice {

// The look of perk cards, depending on the source of the perk and on its item sets, one of which is its rarity.
class PerkOptionWidgetLibrary final : public DataAsset {
 public:
  struct SourceToImageEntry {
    Perks::PerkSourceType Source = Perks::PerkSourceType::Default;
    Ref<engine::Sprite> Sprite;

    static void Describe(TypeBuilder<SourceToImageEntry>& type);
  };
  struct ItemSetEntry {
    std::string ItemSet;  // name of the item set, in any letter case
    std::string TextKey;  // key of the name's text
    GearSystem::GearRarities Rarity = GearSystem::GearRarities::Common;  // rarity whose colours the card has
    Ref<engine::Sprite> Sprite;  // badge of the rarity; may be missing

    static void Describe(TypeBuilder<ItemSetEntry>& type);
  };
  struct ItemSetToImageEntry {
    std::string ItemSet;  // in any letter case
    Ref<engine::Sprite> Sprite;

    static void Describe(TypeBuilder<ItemSetToImageEntry>& type);
  };
  struct ItemSetToColorEntry {
    std::string ItemSet;  // in any letter case
    Colour Color;

    static void Describe(TypeBuilder<ItemSetToColorEntry>& type);
  };
  static void Describe(TypeBuilder<PerkOptionWidgetLibrary>& type);

  // Frame of the card and its tint. Null or white if no table has an entry for one of the item sets.
  Ref<Sprite> GetClassFor(const std::vector<std::string>& itemSets) const;
  Colour GetColorFor(const std::vector<std::string>& itemSets) const;
  Ref<Sprite> GetSourceIconFor(Perks::PerkSourceType source) const;  // null if the source has no icon
  const ItemSetEntry* GetRarityFor(const std::vector<std::string>& itemSets) const;  // the first known rarity, or null
  const GearSystem::GearSettings& Rarities() const { return *Rarities_; }

 private:
  std::vector<SourceToImageEntry> SourcesTable_;
  std::vector<ItemSetToImageEntry> ClassTable_;
  std::vector<ItemSetEntry> RarityTable_;
  std::vector<ItemSetToColorEntry> ColorsTable_;
  Ref<GearSystem::GearSettings> Rarities_;
};

// One perk card, to be chosen or only looked at.
class PerkOptionWidget final : public Component {
 public:
  static void Describe(TypeBuilder<PerkOptionWidget>& type);

  void Initialize(Perks::PerksDeck::Card card,
                  std::function<void()> onSelect);  // without `onSelect` the card cannot be taken
  const Perks::PerksDeck::Card& Card() const { return card_; }
  // For developers: the card with other texts and the general icon. It is selected and taken as before.
  void SetDataDebug(Perks::PerksDeck::Card card, const std::string& debugTitle, const std::string& debugDescription,
                    Perks::PerkSourceType source);
  // For developers: a perk without a title has its item's name, and one without an icon no picture.
  void ShowWhatIsMissing();
  void ShowOwned(int count);  // count: number of these perks that the runner already has; 0 shows nothing

  bool Selected() const { return selected_; }
  void SetSelected(bool on);  // a selected card lies on top of the others
  void SetInteractable(bool on);

  // The part that is animated; the widget itself keeps its place in the row.
  SceneObject& Body() const { return *Body_; }
  engine::CanvasGroup& CanvasGroup() const { return *CanvasGroup_; }

  void OnCreate() override;

 private:
  void SelectPerk();
  void SetUIElements(const std::string& title, const std::string& description, Perks::PerkSourceType source);

  Ref<SceneObject> Body_;
  Ref<engine::CanvasGroup> CanvasGroup_;  // sits on Body_
  Ref<Button> Button_;
  Ref<Image> PerkIcon_;
  Ref<Label> Title_, Description_;
  Ref<Label> Owned_;
  Ref<SceneObject> Ring_;  // highlights a selected card
  // Canvas on Body_ that draws a selected card above the others; null for cards in lists.
  Ref<engine::Canvas> AboveOthers_;
  Ref<Image> Art_, Disc_, Band_;
  Ref<Label> Rarity_;
  Ref<Image> Source_, RarityBadge_;
  Ref<PerkOptionWidgetLibrary> Library_;

  Ref<Sprite> fallbackIcon_, usualFrame_;
  Perks::PerksDeck::Card card_;
  std::function<void()> selectionCallback_;
  bool selected_ = false;
};

}  // namespace Vantor::PerkChoice
