#include "game/gear/screens/ui_view_gear.h"

#include <algorithm>

#include "engine/text/format.h"
#include "engine/tweens/tween.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/service_locator.h"
#include "game/account/player/vnt_player_data.h"
#include "game/rewards/reward_previews.h"
#include "game/rewards/rewards_catalog.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/popups/try.h"
#include "game/ui/widgets/fill_list.h"
#include "game/ui/widgets/look_ready.h"

namespace Vantor::UI {

using GearSystem::GearHelper;
using Rewards::RewardsCatalog;

void UI_ViewGear::Describe(TypeBuilder<UI_ViewGear>& type) {
  type.Base<UIView>()
      .Field("Slots", &UI_ViewGear::Slots_)
      .Field("GearCardsContainer", &UI_ViewGear::GearCardsContainer_)
      .Field("NoGearOwnedLabel", &UI_ViewGear::NoGearOwnedLabel_)
      .Field("HowToGetMore", &UI_ViewGear::HowToGetMore_)
      .Field("CardTemplate", &UI_ViewGear::CardTemplate_)
      .Field("Scroll", &UI_ViewGear::Scroll_)
      .Field("WornLabel", &UI_ViewGear::WornLabel_)
      .Field("EnergyText", &UI_ViewGear::EnergyText_)
      .Field("NoEnergy", &UI_ViewGear::NoEnergy_)
      .Field("GearInfoPanel", &UI_ViewGear::GearInfoPanel_)
      .Field("MergePanel", &UI_ViewGear::MergePanel_)
      .Field("FusionButton", &UI_ViewGear::FusionButton_)
      .Field("WearButton", &UI_ViewGear::WearButton_)
      .Field("TakeOffButton", &UI_ViewGear::TakeOffButton_)
      .Field("ContinueButton", &UI_ViewGear::ContinueButton_)
      .Field("BackButton", &UI_ViewGear::BackButton_)
      .Field("EnergyButton", &UI_ViewGear::EnergyButton_)
      .Field("Tooltip", &UI_ViewGear::Tooltip_)
      .Field("OnMergePanelOpened", &UI_ViewGear::OnMergePanelOpened)
      .Field("OnMergePanelClosed", &UI_ViewGear::OnMergePanelClosed)
      .Field("OnGearSelectionChanged", &UI_ViewGear::OnGearSelectionChanged)
      .Field("OnGearSelectionChangedAndCouldMerge", &UI_ViewGear::OnGearSelectionChangedAndCouldMerge)
      .Field("OnGearSelectionChangedAndCannotMerge", &UI_ViewGear::OnGearSelectionChangedAndCannotMerge)
      .Operation("UpgradePlayer", &UI_ViewGear::UpgradePlayer);
}

void UI_ViewGear::SetInitialSelectedGear(int slot) {
  if (slot < 0 || slot >= static_cast<int>(places_.size())) return;
  OnPlacePressed(slot);
}

void UI_ViewGear::OnCreate() {
  UIView::OnCreate();
  GearCardsContainer_->DestroyChildren();  // ShowBag does nothing while the bag is as before, such as empty
  FusionButton_->Clicked.Add(this, [this] { SetFusionMode(true); });
  WearButton_->Clicked.Add(this, &UI_ViewGear::Wear);
  TakeOffButton_->Clicked.Add(this, &UI_ViewGear::TakeOff);
  ContinueButton_->Clicked.Add(this, [this] { Manager().GoOnBelow(*this); });
  BackButton_->Clicked.Add(this, &UI_ViewGear::GoBack);
  EnergyButton_->Clicked.Add(
      this, [this] { Rewards::Explain(GearHelper::GearEnergyCurrencyID, EnergyButton_->Owner(), *Tooltip_); });
  PlayerUpgradeButtonClicked.Add(this, [this] { Manager().LoadView(ViewId::RunnerProgressionPopup); });
  MergePanel_->Cancelled.Add(this, [this] { SetFusionMode(false); });
  MergePanel_->Merged.Add(this, &UI_ViewGear::OnMerged);
  Services().Resolve<InventorySystem>().Observe(this, &UI_ViewGear::OnInventoryChanged);
  // The page of a runner that the player does not own may have led here: that runner counts until the page is gone.
  VNTPlayerData::Instance()->OnRunnerIdChange.Add(
      this, [this](const std::string&) { OnInventoryChanged(Services().Resolve<InventorySystem>()); });
  FetchPrices();
}

// Live data may have changed since the start of the game.
Task<> UI_ViewGear::FetchPrices() {
  co_await GearHelper::FetchLatestMergeCosts();
  if (isProposed_) ChooseNext();
  ShowChoice();
}

// ---- contents ----

// Whether the player has three copies, even if he lacks the coins to merge them.
static bool HasThreeToMerge(const ItemPtr& gear) {
  using enum GearHelper::CannotMerge;
  const auto why = GearHelper::WhyCannotMerge(gear);
  return why == No || why == TooLittleMoney || why == NotReady;
}

void UI_ViewGear::OnInventoryChanged(InventorySystem& inventory) {
  const bool isChosenMerged = fusionMode_ && chosen_ && !inventory.FindItem(chosen_->InstanceId());
  if (isChosenMerged) {
    StartRoutine(ShowBagAfterMerge());
    return;
  }
  runner_ = VNTPlayerData::Instance()->GetCurrentRunnerInfo().value_or(GearSystem::CharacterInstance());
  worn_.clear();
  for (int slot = 0; slot < GearHelper::GetNumGearSlots(runner_); ++slot) {
    worn_.push_back(GearHelper::GetEquippedGear(runner_, slot));
  }
  if (chosen_) chosen_ = inventory.FindItem(chosen_->InstanceId());
  ShowPlaces();
  ShowBag();
  if (slot_ < 0 || slot_ >= static_cast<int>(worn_.size())) slot_ = std::max(FirstEmptySlot(), 0);
  if (!chosen_) ChooseNext();
  ShowChoice();
}

// The page stays as it is until the popup with the new piece covers it.
Routine UI_ViewGear::ShowBagAfterMerge() {
  co_await RealSeconds(0.3);
  fusionMode_ = false;
  OnInventoryChanged(Services().Resolve<InventorySystem>());
}

void UI_ViewGear::ShowPlaces() {
  WornLabel_->SetText(Format(texts->Find("Gear_On"), RewardsCatalog::Instance().Get(runner_.ID()).Name));
  const int energy = GearHelper::GetGearEnergy(), full = GearHelper::GearEnergyRefillCap;
  // Rewards may exceed the cap.
  EnergyText_->SetText(energy > full ? std::to_string(energy) : Format("{0}/{1}", energy, full));
  NoEnergy_->SetActive(energy == 0 && std::ranges::any_of(worn_, [](const ItemPtr& gear) { return gear != nullptr; }));
  places_.clear();
  FillList<Card>(*Slots_, *CardTemplate_, worn_, [this](Card& card, const ItemPtr& gear) {
    ShowGear(card, gear ? gear->Id() : "");
    const int slot = static_cast<int>(places_.size());
    PartOf<Button>(card.Owner()).Clicked.Add(this, [this, slot] { OnPlacePressed(slot); });
    places_.push_back(&card);
  });
}

void UI_ViewGear::ShowBag() {
  const std::vector<ItemPtr> owned = GearHelper::GetOwnedGear();
  NoGearOwnedLabel_->SetActive(owned.empty());
  // If only the equipped gear changed, the cards stay.
  if (std::ranges::equal(owned, bag_, {}, {}, &BagCard::Gear)) return;
  bag_.clear();
  bool isMergeable = false;
  FillList<Card>(*GearCardsContainer_, *CardTemplate_, owned, [&, this](Card& card, const ItemPtr& gear) {
    ShowGear(card, gear ? gear->Id() : "");
    // Copies lie side by side, so each kind is asked about once.
    if (bag_.empty() || bag_.back().Gear->Id() != gear->Id()) isMergeable = HasThreeToMerge(gear);
    card.SetMergeable(isMergeable);
    PartOf<Button>(card.Owner()).Clicked.Add(this, [this, gear] { OnGearPressed(gear); });
    bag_.push_back({gear, &card});
  });
}

void UI_ViewGear::ShowChoice() {
  for (int slot = 0; slot < static_cast<int>(places_.size()); ++slot) places_[slot]->SetChosen(slot == slot_);
  for (const BagCard& card : bag_) {
    card.Shown->SetWorn(IsWorn(card.Gear));
    card.Shown->SetChosen(card.Gear == chosen_);
  }
  const bool canGetBetter = chosen_ && GearHelper::WhyCannotMerge(chosen_) != GearHelper::CannotMerge::TopRarity;
  const bool merges = fusionMode_ && canGetBetter;
  constexpr std::size_t Little = 5;  // pieces: one row
  HowToGetMore_->SetActive(bag_.size() <= Little && !merges);
  GearInfoPanel_->Owner().SetActive(!merges);
  if (MergePanel_->Owner().ActiveItself() != merges) merges ? OnMergePanelOpened() : OnMergePanelClosed();
  MergePanel_->Owner().SetActive(merges);
  if (merges) {
    MergePanel_->SetData(chosen_);
    return AnnounceChoice();
  }
  const bool isSpare = chosen_ && !IsWorn(chosen_) && !worn_.empty();
  const ItemPtr instead = isSpare ? WornAt(slot_) : nullptr;
  const bool canBeWorn = isSpare && !(instead && instead->Id() == chosen_->Id());  // an equal piece changes nothing
  const bool isWearNext = canBeWorn && (!instead || IsChosenBetterThan(*instead));
  const bool isMergeNext = !isWearNext && GearHelper::WhyCannotMerge(chosen_) == GearHelper::CannotMerge::No;
  if (chosen_) {
    GearInfoPanel_->SetData(*chosen_, instead);
  } else {
    const bool fitsAny = std::ranges::any_of(bag_, [this](const BagCard& card) { return FindSlot(card.Gear) < 0; });
    GearInfoPanel_->SetEmpty(fitsAny ? "Gear_EmptyText" : "Gear_NothingFits");
  }
  TakeOffButton_->Owner().SetActive(chosen_ && IsWorn(chosen_));
  LookGolden(*FusionButton_, isMergeNext);
  LookReady(*FusionButton_, HasThreeToMerge(chosen_));  // pressed all the same, it tells how many are missing
  LookGolden(*WearButton_, isWearNext);
  const bool isOnlyNew = isSpare && isProposed_ && !isWearNext;  // shown because it has just been merged
  const bool isDone = isOnlyNew ? !GearHelper::FindToWearOrMerge(runner_)
                                : !canBeWorn && !isMergeNext && !GearHelper::FindBetter(runner_);
  ContinueButton_->Owner().SetActive(isDone);
  const bool hasNoOther = isSpare && !canGetBetter && !isDone;  // then this button leads on to the next better piece
  WearButton_->Owner().SetActive(canBeWorn || hasNoOther);
  FusionButton_->Owner().SetActive(canGetBetter && !(isDone && canBeWorn));  // there is no room for three buttons
  AnnounceChoice();
}

void UI_ViewGear::AnnounceChoice() {
  const std::string id = chosen_ ? chosen_->InstanceId() : "";
  if (std::exchange(announced_, id) == id) return;
  OnGearSelectionChanged();
  HasThreeToMerge(chosen_) ? OnGearSelectionChangedAndCouldMerge() : OnGearSelectionChangedAndCannotMerge();
}

// The player may prefer another kind of gear of the same rarity. The page never proposes that, and rather merges it.
bool UI_ViewGear::IsChosenBetterThan(const IInventoryItem& worn) const {
  const auto rarity = GearHelper::GetRarity(chosen_->Id()), wornRarity = GearHelper::GetRarity(worn.Id());
  if (GearHelper::AreSameType(worn.Id(), chosen_->Id())) return rarity > wornRarity;
  const bool canMerge = GearHelper::WhyCannotMerge(chosen_) == GearHelper::CannotMerge::No;
  return !isProposed_ && !canMerge && rarity >= wornRarity;
}

Ref<Card> UI_ViewGear::ChosenCard() const {
  const auto chosen = std::ranges::find(bag_, chosen_, &BagCard::Gear);
  return chosen == bag_.end() ? nullptr : chosen->Shown;
}

// Scrolls the chosen piece into view if it is above the window, or below its edge or that of the info panel.
Routine UI_ViewGear::KeepChosenInSight() {
  constexpr float Air = 24;  // distance between panel and card in canvas units
  co_await NextFrame();  // the layout needs a frame to set the panel's height
  const Ref<Card> card = ChosenCard();
  if (!card) co_return;
  const engine::RectTransform &content = *Scroll_->Content(), &window = *content.Parent();
  const auto cornerOf = [&](const Component& part, int corner) {
    return content.LocalPoint(Vec2(PartOf<engine::RectTransform>(part.Owner()).WorldCorners()[corner]));
  };
  // In wide windows the panel is beside the cards.
  const bool isBeside = cornerOf(*GearInfoPanel_, 2).x < cornerOf(*card, 0).x;
  const float lowest = isBeside ? cornerOf(window, 0).y : cornerOf(*GearInfoPanel_, 1).y;
  const float below = lowest + Air - cornerOf(*card, 0).y, above = cornerOf(*card, 1).y + Air - cornerOf(window, 1).y;
  const float hidden = content.Height() - window.Height();
  if (hidden <= 0 || (below <= 0 && above <= 0)) co_return;
  ScrollTo(std::clamp(Scroll_->VerticalPosition() + (below > 0 ? -below : above) / hidden, 0.f, 1.f));
}

Tween UI_ViewGear::ScrollTo(float position) {
  return ValueTo(*Scroll_, &ScrollView::VerticalPosition, &ScrollView::SetVerticalPosition, position, 0.3f)
      .SetUnscaled();
}

// ---- slots ----

bool UI_ViewGear::IsWorn(const ItemPtr& gear) const { return std::ranges::find(worn_, gear) != worn_.end(); }

ItemPtr UI_ViewGear::WornAt(int slot) const {
  return slot >= 0 && slot < static_cast<int>(worn_.size()) ? worn_[slot] : nullptr;
}

int UI_ViewGear::FindSlot(const ItemPtr& gear) const {
  const auto isOfItsKind = [&](const ItemPtr& worn) { return worn && GearHelper::AreSameType(worn->Id(), gear->Id()); };
  const auto found = std::ranges::find_if(worn_, isOfItsKind);
  return found == worn_.end() ? -1 : static_cast<int>(found - worn_.begin());
}

int UI_ViewGear::FirstEmptySlot() const {
  const auto found = std::ranges::find(worn_, nullptr);
  return found == worn_.end() ? -1 : static_cast<int>(found - worn_.begin());
}

// ---- actions ----

void UI_ViewGear::OnPlacePressed(int slot) {
  slot_ = slot;
  isPlaceWanted_ = true;
  chosen_ = worn_[slot];
  isProposed_ = fusionMode_ = false;
  const ItemPtr better = GearHelper::FindBetter(runner_);
  if (!chosen_ && better && FindSlot(better) < 0) Propose(better);
  ShowChoice();
}

void UI_ViewGear::OnGearPressed(const ItemPtr& gear) {
  const bool wasProposed = std::exchange(isProposed_, false);
  if (gear == chosen_ && !wasProposed) {
    fusionMode_ = false;
    ChooseNext();
  } else {
    chosen_ = gear;
    MarkItsPlace();
  }
  ShowChoice();
  if (chosen_ == gear) StartRoutine(KeepChosenInSight());
}

Task<bool> UI_ViewGear::PutOn() {
  isProposed_ = false;
  co_return co_await Try(*this, GearHelper::SetEquippedGear(runner_, slot_, chosen_)) != std::nullopt;
}

Task<> UI_ViewGear::Wear() {
  const int slot = slot_;
  if (!co_await PutOn()) co_return;
  ChooseNext();
  ShowChoice();
  if (Scroll_->VerticalPosition() < 1) co_await ScrollTo(1);  // the places are at the top of the list
  PunchScale(places_[slot]->Owner(), Vec3(0.2f), 0.3f, 2);
  co_await RealSeconds(0.5);
  StartRoutine(KeepChosenInSight());
}

Task<> UI_ViewGear::TakeOff() { co_await Try(*this, GearHelper::SetEquippedGear(runner_, FindSlot(chosen_), nullptr)); }

void UI_ViewGear::SetFusionMode(bool on) {
  fusionMode_ = on;
  ShowChoice();
}

// Marks the slot in which the gear, or other gear of its type, is worn; else the slot that the player selected, or an
// empty one.
void UI_ViewGear::MarkItsPlace() {
  int slot = chosen_ ? FindSlot(chosen_) : -1;
  if (slot >= 0) isPlaceWanted_ = false;
  if (slot < 0 && !isPlaceWanted_) slot = FirstEmptySlot();
  if (slot >= 0) slot_ = slot;
}

// Marks the next empty slot. If there is none, selects the gear in the marked slot.
void UI_ViewGear::MarkNextPlace() {
  if (const int empty = FirstEmptySlot(); empty >= 0 && WornAt(slot_)) slot_ = empty;
  chosen_ = WornAt(slot_);
  isPlaceWanted_ = false;
}

void UI_ViewGear::ChooseNext() {
  MarkNextPlace();
  isProposed_ = true;
  if (const ItemPtr next = GearHelper::FindToWearOrMerge(runner_)) Propose(next);
}

void UI_ViewGear::Propose(const ItemPtr& gear) {
  chosen_ = gear;
  isProposed_ = true;
  MarkItsPlace();
}

void UI_ViewGear::OnMerged(const ItemPtr& better) {
  Propose(better);
  SetFusionMode(false);
  StartRoutine(KeepChosenInSight());
}

void UI_ViewGear::GoBack() {
  if (fusionMode_) return SetFusionMode(false);
  Close();
}

}  // namespace Vantor::UI
