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
      .Field("BackButton", &UI_ViewGear::BackButton_)
      .Field("EnergyButton", &UI_ViewGear::EnergyButton_)
      .Field("Tooltip", &UI_ViewGear::Tooltip_)
      .Field("OnMergePanelOpened", &UI_ViewGear::OnMergePanelOpened)
      .Field("OnMergePanelClosed", &UI_ViewGear::OnMergePanelClosed)
      .Field("OnGearSelectionChanged", &UI_ViewGear::OnGearSelectionChanged)
      .Field("OnGearSelectionChangedAndCouldMerge", &UI_ViewGear::OnGearSelectionChangedAndCouldMerge)
      .Field("OnGearSelectionChangedAndCannotMerge", &UI_ViewGear::OnGearSelectionChangedAndCannotMerge)
      .Operation("UpgradePlayer", &UI_ViewGear::UpgradePlayer)
      .Operation("ShowStats", &UI_ViewGear::ShowStats);
}

void UI_ViewGear::SetInitialSelectedGear(int slot) {
  slot_ = slot;
  chosen_ = WornAt(slot);
  ShowChoice();
}

void UI_ViewGear::OnCreate() {
  UIView::OnCreate();
  // ShowPlaces and ShowBag change nothing while both are as before, such as empty.
  Slots_->DestroyChildren();
  GearCardsContainer_->DestroyChildren();
  FusionButton_->Clicked.Add(this, [this] { SetFusionMode(true); });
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
  const bool isSaved = chosen_ == WornAt(slot_);
  const ItemPtr chosen = chosen_ ? inventory.FindItem(chosen_->InstanceId()) : nullptr;  // null if it was merged
  runner_ = VNTPlayerData::Instance()->GetCurrentRunnerInfo().value_or(GearSystem::CharacterInstance());
  worn_.clear();
  for (int slot = 0; slot < GearHelper::GetNumGearSlots(runner_); ++slot) {
    worn_.push_back(GearHelper::GetEquippedGear(runner_, slot));
  }
  if (slot_ < 0 && !worn_.empty()) {
    const auto empty = std::ranges::find(worn_, nullptr);
    slot_ = empty == worn_.end() ? 0 : static_cast<int>(empty - worn_.begin());
  }
  chosen_ = isSaved || (chosen_ && !chosen) ? WornAt(slot_) : chosen;
  ShowPlaces();
  ShowBag();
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
  if (places_.size() == worn_.size()) return;
  places_.clear();
  FillList<Card>(*Slots_, *CardTemplate_, worn_, [this](Card& card, const ItemPtr&) {
    const int slot = static_cast<int>(places_.size());
    PartOf<Button>(card.Owner()).Clicked.Add(this, [this, slot] { OnPlacePressed(slot); });
    places_.push_back(&card);
  });
}

void UI_ViewGear::ShowBag() {
  const std::vector<ItemPtr> owned = GearHelper::GetOwnedGear(GearSystem::GearSortType::Rarity);
  NoGearOwnedLabel_->SetActive(owned.empty());
  // If only the equipped gear changed, the cards stay.
  if (std::ranges::equal(owned, bag_, {}, {}, &BagCard::Gear)) return;
  bag_.clear();
  bool isMergeable = false;
  FillList<Card>(*GearCardsContainer_, *CardTemplate_, owned, [&, this](Card& card, const ItemPtr& gear) {
    ShowGear(card, gear);
    // Copies lie side by side, so each kind is asked about once.
    if (bag_.empty() || bag_.back().Gear->Id() != gear->Id()) isMergeable = HasThreeToMerge(gear);
    card.SetMergeable(isMergeable);
    PartOf<Button>(card.Owner()).Clicked.Add(this, [this, gear] { OnGearPressed(gear); });
    bag_.push_back({gear, &card});
  });
}

void UI_ViewGear::ShowChoice() {
  std::vector<ItemPtr> worn;  // once the choice is saved
  for (int slot = 0; slot < static_cast<int>(places_.size()); ++slot) {
    worn.push_back(WornThenAt(slot));
    ShowGear(*places_[slot], worn.back());
    places_[slot]->SetChosen(slot == slot_);
  }
  for (const BagCard& card : bag_) {
    card.Shown->SetWorn(std::ranges::find(worn, card.Gear) != worn.end());
    card.Shown->SetChosen(card.Gear == chosen_);
  }
  constexpr std::size_t Little = 5;  // pieces: one row
  HowToGetMore_->SetActive(bag_.size() <= Little && !fusionMode_);
  GearInfoPanel_->Owner().SetActive(!fusionMode_);
  if (MergePanel_->Owner().ActiveItself() != fusionMode_) fusionMode_ ? OnMergePanelOpened() : OnMergePanelClosed();
  MergePanel_->Owner().SetActive(fusionMode_);
  fusionMode_ ? MergePanel_->SetData(chosen_) : GearInfoPanel_->SetData(chosen_);
  LookGolden(*FusionButton_, GearHelper::WhyCannotMerge(chosen_) == GearHelper::CannotMerge::No);
  AnnounceChoice();
}

void UI_ViewGear::AnnounceChoice() {
  const std::string id = chosen_ ? chosen_->InstanceId() : "";
  if (std::exchange(announced_, id) == id) return;
  OnGearSelectionChanged();
  HasThreeToMerge(chosen_) ? OnGearSelectionChangedAndCouldMerge() : OnGearSelectionChangedAndCannotMerge();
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
  const float wanted = Scroll_->VerticalPosition() + (below > 0 ? -below : above) / hidden;
  ValueTo(*Scroll_, &ScrollView::VerticalPosition, &ScrollView::SetVerticalPosition, std::clamp(wanted, 0.f, 1.f), 0.3f)
      .SetUnscaled();
}

// ---- the choice ----

ItemPtr UI_ViewGear::WornAt(int slot) const {
  return slot >= 0 && slot < static_cast<int>(worn_.size()) ? worn_[slot] : nullptr;
}

// A piece leaves its slot when another of its type is chosen for the selected one.
ItemPtr UI_ViewGear::WornThenAt(int slot) const {
  const ItemPtr worn = WornAt(slot);
  if (slot == slot_) return chosen_;
  return worn && chosen_ && GearHelper::AreSameType(worn->Id(), chosen_->Id()) ? nullptr : worn;
}

Task<> UI_ViewGear::OnPlacePressed(int slot) {
  co_await SaveChoice();
  SetInitialSelectedGear(slot);
}

void UI_ViewGear::OnGearPressed(const ItemPtr& gear) {
  chosen_ = gear == chosen_ ? nullptr : gear;
  ShowChoice();
  StartRoutine(KeepChosenInSight());
}

// The request and its message outlast this page, which a tab closes at once.
Task<> UI_ViewGear::SaveChoice() {
  if (slot_ < 0 || chosen_ == WornAt(slot_)) co_return;
  const ViewWaits waits(*this);
  if (!co_await Try(Manager(), GearHelper::SetEquippedGear(runner_, slot_, chosen_))) chosen_ = WornAt(slot_);
}

Task<> UI_ViewGear::ShowStats() {
  co_await SaveChoice();
  Manager().LoadView(ViewId::GearStatsPopup);
}

void UI_ViewGear::HandleHideStarted() {
  UIView::HandleHideStarted();
  SaveChoice();
}

void UI_ViewGear::SetFusionMode(bool on) {
  fusionMode_ = on;
  ShowChoice();
}

void UI_ViewGear::OnMerged(const ItemPtr& better) {
  chosen_ = better;
  SetFusionMode(false);
  StartRoutine(KeepChosenInSight());
}

Task<> UI_ViewGear::GoBack() {
  if (fusionMode_) {
    SetFusionMode(false);
    co_return;
  }
  co_await SaveChoice();
  Close();
}

}  // namespace Vantor::UI
