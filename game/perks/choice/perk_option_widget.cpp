/*
 * Fills one perk card with texts, icon, badges and colours, and reports taps on it. Initialize
 * stores the card and its callback, then SetUIElements looks up the card's item sets and source in
 * the library's tables, where a miss leads to a neutral look. The icon is requested last, on top
 * of a general one. A tap flips the selection and then runs the callback, which gets no arguments,
 * so its owner has to read Selected() from the widget. OnCreate must have run before the first
 * Initialize, because it saves the sprites that later cards fall back to.
 */
#include "game/perks/choice/perk_option_widget.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/text.h"
#include "engine/ui/button.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/image.h"
#include "engine/ui/label.h"
#include "framework/objects/part_of.h"
#include "game/perks/perk_ui_cache.h"
#include "game/ui/widgets/localized_text_helper.h"
#include "game/ui/widgets/words_for_tap.h"

namespace Vantor::PerkChoice {

using UI::LocalizedTextHelper;

void PerkOptionWidgetLibrary::SourceToImageEntry::Describe(TypeBuilder<SourceToImageEntry>& type) {
  type.Field("Source", &SourceToImageEntry::Source).Field("Sprite", &SourceToImageEntry::Sprite);
}
void PerkOptionWidgetLibrary::ItemSetEntry::Describe(TypeBuilder<ItemSetEntry>& type) {
  type.Field("ItemSet", &ItemSetEntry::ItemSet)
      .Field("TextKey", &ItemSetEntry::TextKey)
      .Field("Rarity", &ItemSetEntry::Rarity)
      .Field("Sprite", &ItemSetEntry::Sprite);
}
void PerkOptionWidgetLibrary::ItemSetToImageEntry::Describe(TypeBuilder<ItemSetToImageEntry>& type) {
  type.Field("ItemSet", &ItemSetToImageEntry::ItemSet).Field("Sprite", &ItemSetToImageEntry::Sprite);
}
void PerkOptionWidgetLibrary::ItemSetToColorEntry::Describe(TypeBuilder<ItemSetToColorEntry>& type) {
  type.Field("ItemSet", &ItemSetToColorEntry::ItemSet).Field("Color", &ItemSetToColorEntry::Color);
}
void PerkOptionWidgetLibrary::Describe(TypeBuilder<PerkOptionWidgetLibrary>& type) {
  type.Field("SourcesTable", &PerkOptionWidgetLibrary::SourcesTable_)
      .Field("ClassTable", &PerkOptionWidgetLibrary::ClassTable_)
      .Field("RarityTable", &PerkOptionWidgetLibrary::RarityTable_)
      .Field("ColorsTable", &PerkOptionWidgetLibrary::ColorsTable_)
      .Field("Rarities", &PerkOptionWidgetLibrary::Rarities_);
}

Ref<Sprite> PerkOptionWidgetLibrary::GetSourceIconFor(Perks::PerkSourceType source) const {
  // The first row for a source wins; later rows with the same source are never reached.
  const auto found = std::ranges::find(SourcesTable_, source, &SourceToImageEntry::Source);
  return found == SourcesTable_.end() ? nullptr : found->Sprite;
}

// The entry for the first item set that has one, or null.
template <class Entry>
static const Entry* EntryFor(const std::vector<std::string>& itemSets, const std::vector<Entry>& table) {
  // The order of the item sets outranks the order of the table: for the sets {B, A} and a table
  // with rows A, B, the result is row B. The pointer leads into the table, so it holds only as
  // long as the table isn't changed.
  for (const std::string& set : itemSets) {
    for (const Entry& entry : table) {
      if (EqualsIgnoringCase(entry.ItemSet, set)) return &entry;
    }
  }
  return nullptr;
}

const PerkOptionWidgetLibrary::ItemSetEntry* PerkOptionWidgetLibrary::GetRarityFor(
    const std::vector<std::string>& itemSets) const {
  return EntryFor(itemSets, RarityTable_);
}
Ref<Sprite> PerkOptionWidgetLibrary::GetClassFor(const std::vector<std::string>& itemSets) const {
  const auto* const entry = EntryFor(itemSets, ClassTable_);
  return entry ? entry->Sprite : nullptr;
}
Colour PerkOptionWidgetLibrary::GetColorFor(const std::vector<std::string>& itemSets) const {
  const auto* const entry = EntryFor(itemSets, ColorsTable_);
  return entry ? entry->Color : Colour();
}

// ---- PerkOptionWidget ----

void PerkOptionWidget::Describe(TypeBuilder<PerkOptionWidget>& type) {
  type.Field("Body", &PerkOptionWidget::Body_)
      .Field("CanvasGroup", &PerkOptionWidget::CanvasGroup_)
      .Field("Button", &PerkOptionWidget::Button_)
      .Field("PerkIcon", &PerkOptionWidget::PerkIcon_)
      .Field("Title", &PerkOptionWidget::Title_)
      .Field("Description", &PerkOptionWidget::Description_)
      .Field("Owned", &PerkOptionWidget::Owned_)
      .Field("Ring", &PerkOptionWidget::Ring_)
      .Field("AboveOthers", &PerkOptionWidget::AboveOthers_)
      .Field("Art", &PerkOptionWidget::Art_)
      .Field("Disc", &PerkOptionWidget::Disc_)
      .Field("Band", &PerkOptionWidget::Band_)
      .Field("Rarity", &PerkOptionWidget::Rarity_)
      .Field("Source", &PerkOptionWidget::Source_)
      .Field("RarityBadge", &PerkOptionWidget::RarityBadge_)
      .Field("Library", &PerkOptionWidget::Library_);
}

// Saves the sprites that the card starts with, before any perk replaces them. Run later, it would
// take one perk's icon and frame for the general ones.
void PerkOptionWidget::OnCreate() {
  fallbackIcon_ = PerkIcon_->Sprite();
  usualFrame_ = Art_->Sprite();
  Button_->Clicked.Add(this, &PerkOptionWidget::SelectPerk);
}

// Can be called again to reuse the widget for another card: the selection is cleared and the
// texts, icon and badges are replaced. ShowOwned's label is left as it was. card_ must be set
// first, since the steps below read from it.
void PerkOptionWidget::Initialize(Perks::PerksDeck::Card card, std::function<void()> onSelect) {
  card_ = std::move(card);
  selectionCallback_ = std::move(onSelect);
  SetSelected(false);
  SetInteractable(selectionCallback_ != nullptr);
  SetUIElements(LocalizedTextHelper::LocalizeDefault(card_->DisplayData.PerkTitleKey),
                UI::DescriptionOfPower(card_->DisplayData.PerkDescriptionKey), card_->Source.SourceType);
  if (card_->DisplayData.PerkIconImageAssetLocation.empty()) {
    LogError("Perk has no icon address: " + card_->Source.InventoryItem->Name());
  }
  // Has to follow SetUIElements, which puts the general icon back and would overwrite one that is
  // shown at once.
  Perks::PerkUICache::Instance().ShowOn(*PerkIcon_, card_->DisplayData.PerkIconImageAssetLocation);
}

void PerkOptionWidget::SetDataDebug(Perks::PerksDeck::Card card, const std::string& debugTitle,
                                    const std::string& debugDescription, Perks::PerkSourceType source) {
  const bool isSelected = selected_;
  // The callback is passed by value, so Initialize gets a copy and can move it into the member it
  // came from. Initialize also deselects the card, which is why the selection is saved before and
  // restored after.
  Initialize(std::move(card), selectionCallback_);
  SetSelected(isSelected);
  PerkIcon_->BeginRequest();  // its own icon may still load
  SetUIElements(debugTitle, debugDescription, source);
}

void PerkOptionWidget::ShowWhatIsMissing() {
  if (card_->DisplayData.PerkTitleKey.empty()) Title_->SetText(card_->Source.InventoryItem->Name());
  // Sets both states, so that a reused widget gets its picture back when the next perk has an
  // icon. Initialize must come before, as it sets the title that is replaced here.
  PerkIcon_->Owner().SetActive(!card_->DisplayData.PerkIconImageAssetLocation.empty());
}

void PerkOptionWidget::ShowOwned(int count) {
  Owned_->Owner().SetActive(count > 0);
  Owned_->SetText(Format(LocalizedTextHelper::LocalizeDefault("PerkChoice_Owned"), count));
}

// Hides the whole object when there is no sprite, as an image without one would still take part in
// the layout or drawing.
static void ShowBadge(Image& badge, const Ref<Sprite>& sprite) {
  badge.SetSprite(sprite);
  badge.Owner().SetActive(sprite != nullptr);
}

// Reads the item sets from card_, but takes title, description and source as arguments, so that
// SetDataDebug can show others than the card's own.
void PerkOptionWidget::SetUIElements(const std::string& title, const std::string& description,
                                     Perks::PerkSourceType source) {
  PerkIcon_->SetSprite(fallbackIcon_);
  Title_->SetText(title);
  Description_->SetText(description);
  const std::vector<std::string> itemSets = card_->Source.ItemSets();
  const auto* const rarity = Library_ ? Library_->GetRarityFor(itemSets) : nullptr;
  ShowBadge(*Source_, Library_ ? Library_->GetSourceIconFor(source) : nullptr);
  ShowBadge(*RarityBadge_, rarity ? rarity->Sprite : nullptr);
  Rarity_->SetText(rarity ? LocalizedTextHelper::LocalizeDefault(rarity->TextKey) : "");
  // Without a library the badges are already hidden and the rarity text is empty; frame and
  // colours stay as they are.
  if (!Library_) return;
  const Ref<Sprite> frame = Library_->GetClassFor(itemSets);
  // Sets the usual frame explicitly, or a reused widget would keep the frame of its previous perk.
  Art_->SetSprite(frame ? frame : usualFrame_);
  // A perk without a known rarity gets the colours of Common, though no rarity text or badge.
  const auto look = Library_->Rarities().FindRarityDetails(rarity ? rarity->Rarity : GearSystem::GearRarities::Common);
  Art_->SetColour(look.ArtColor * Library_->GetColorFor(itemSets));
  Disc_->SetColour(look.KeyColor);
  Band_->SetColour(look.BandColor);
}

// Changes only the look and the flag. The callback isn't run, so code can select or deselect a
// card without this counting as a tap.
void PerkOptionWidget::SetSelected(bool on) {
  selected_ = on;
  Ring_->SetActive(on);
  if (AboveOthers_) AboveOthers_->SetEnabled(on);
}
void PerkOptionWidget::SetInteractable(bool on) { Button_->SetInteractable(on); }

void PerkOptionWidget::SelectPerk() {
  // Calling an empty std::function would throw.
  if (!selectionCallback_) return;
  // The flag changes before the callback runs, so the callback sees the new state. A second tap
  // deselects the card again.
  SetSelected(!selected_);
  selectionCallback_();
}

}  // namespace Vantor::PerkChoice
