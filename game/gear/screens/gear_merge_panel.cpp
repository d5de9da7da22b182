/*
 * Turns three copies of a piece of gear into one of the next rarity. SetData redraws the panel for
 * the chosen piece; a press on the merge button or the result slot runs OnMergeButtonPressed,
 * which explains a refusal or pays through Buy, with Merge as the request. The new piece is kept
 * in better_ and passed on by the Merged event after the reward was given. Meanwhile isMerging_
 * freezes SetData, and isInDoubt_ blocks another merge while the bag is loaded anew after a
 * purchase without a result.
 */
#include "game/gear/screens/gear_merge_panel.h"

#include <algorithm>
#include <ranges>
#include <set>

#include "engine/text/format.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "framework/objects/service_locator.h"
#include "game/account/purse/buy.h"
#include "game/account/purse/price_on_button.h"
#include "game/game_events.h"
#include "game/gear/screens/large_gear_info_panel.h"
#include "game/rewards/rewards_catalog.h"
#include "game/rewards/rewards_processor.h"
#include "game/ui/widgets/pressed_by_enter.h"
#include "game/ui/widgets/things_to_press.h"
#include "services/backend/nakama_system.h"

namespace Vantor::UI {

using GearSystem::GearHelper;
using CannotMerge = GearHelper::CannotMerge;
using Rewards::RewardsCatalog;

void GearMergePanel::Describe(TypeBuilder<GearMergePanel>& type) {
  type.Field("PrimarySlot", &GearMergePanel::PrimarySlot_)
      .Field("SecondarySlot", &GearMergePanel::SecondarySlot_)
      .Field("TertiarySlot", &GearMergePanel::TertiarySlot_)
      .Field("MergeResultSlot", &GearMergePanel::MergeResultSlot_)
      .Field("Before", &GearMergePanel::Before_)
      .Field("After", &GearMergePanel::After_)
      .Field("MergeButton", &GearMergePanel::MergeButton_)
      .Field("MergeButtonCostIcon", &GearMergePanel::MergeButtonCostIcon_)
      .Field("CancelButton", &GearMergePanel::CancelButton_)
      .Field("Tooltip", &GearMergePanel::Tooltip_)
      .Field("MergeSettings", &GearMergePanel::MergeSettings_);
}

void GearMergePanel::OnCreate() {
  std::size_t place = 0;
  for (const Ref<Card>& slot : {PrimarySlot_, SecondarySlot_, TertiarySlot_}) {
    // The capture runs place++ once per slot, so the handlers hold 0, 1 and 2. The slot is copied
    // because the list ends with the loop, while gear_ is read at the time of the press.
    PartOf<Button>(slot->Owner()).Clicked.Add(this, [this, slot, place = place++] {
      // With two candidates, places 0 and 1 ignore a press and place 2 explains itself.
      const bool isEmpty = place >= GearHelper::GetMergeCandidates(gear_).size();
      if (isEmpty) Explain(*slot, gear_ ? "Gear_NotEnough" : "Gear_ChooseFirst");
    });
  }
  MergeButton_->Clicked.Add(this, &GearMergePanel::OnMergeButtonPressed);
  // The result slot stays pressable while the merge button is hidden, so a refusal can still be
  // explained.
  PartOf<Button>(MergeResultSlot_->Owner()).Clicked.Add(this, &GearMergePanel::OnMergeButtonPressed);
  CancelButton_->Clicked.Add(this, [this] { Cancelled(); });
}

static std::vector<ItemPtr> ThreeOf(const ItemPtr& gear) {
  std::vector<ItemPtr> pieces = GearHelper::GetMergeCandidates(gear);
  // The minimum keeps resize from padding a short list with null pieces: five candidates become
  // three, two stay two.
  pieces.resize(std::min<std::size_t>(pieces.size(), GearHelper::NumCopiesRequiredForMerge));
  return pieces;
}

// Every runner who wears one of the three pieces will wear the better one. Empty if nobody does.
static std::string WhoWillWear(const std::vector<ItemPtr>& three) {
  // A set counts a runner once, even if several of the pieces are worn by the same one.
  std::set<std::string> runners;
  for (const ItemPtr& piece : three) {
    for (const std::string& runner : GearHelper::WhoWears(*piece)) runners.insert(runner);
  }
  if (runners.empty()) return "";
  // The leading space parts this sentence from the description that SetData puts before it.
  if (runners.size() > 1) return " " + Format(texts->Find("Gear_ThenWornByAll"), runners.size());
  return " " + Format(texts->Find("Gear_ThenWorn"), RewardsCatalog::Instance().Get(*runners.begin()).Name);
}

void GearMergePanel::SetData(const ItemPtr& gear) {
  if (isMerging_) return;  // the panel stays as it is until the popup with the new piece covers it
  gear_ = gear;
  const CannotMerge why = GearHelper::WhyCannotMerge(gear);
  const int copies = static_cast<int>(GearHelper::GetMergeCandidates(gear).size());
  constexpr int Needed = GearHelper::NumCopiesRequiredForMerge;
  int place = 0;
  for (Card* const card : {PrimarySlot_.Get(), SecondarySlot_.Get(), TertiarySlot_.Get()}) {
    // The id is read only for a filled place, so a null gear without candidates is not
    // dereferenced. With two copies the third card is empty.
    ShowGearRarity(*card, place++ < copies ? gear->Id() : "");
  }
  const std::string better =
      gear && why != CannotMerge::TopRarity ? GearHelper::GetNextRarityId(gear->Id()).value() : "";
  ShowGearRarity(*MergeResultSlot_, better);
  After_->Owner().SetActive(copies >= Needed && !better.empty());
  if (After_->Owner().ActiveItself()) {
    const RewardsCatalog& catalog = RewardsCatalog::Instance();
    Before_->SetText(Format(texts->Find("Gear_Now"), catalog.Get(gear->Id()).Description));
    After_->SetText(Format(texts->Find("Gear_Then"), catalog.Get(better).Description) + WhoWillWear(ThreeOf(gear)));
  } else {
    // With one of three copies, the text gets 2 as the number still missing.
    Before_->SetText(why == CannotMerge::TopRarity ? texts->Find("Gear_TopRarity")
                                                   : Format(texts->Find("Gear_TooFew"), Needed - copies));
  }
  MergeButton_->Owner().SetActive(copies >= Needed);
  MergeButton_->SetInteractable(!isInDoubt_);
  // Too little money counts as able to merge, because a press on the button then still has an
  // answer: the price is explained.
  const bool canMerge = !isInDoubt_ && (why == CannotMerge::No || why == CannotMerge::TooLittleMoney);
  PartOf<PressedByEnter>(CancelButton_->Owner()).SetEnabled(!canMerge);  // else Enter would press nothing here
  SetPrice(*MergeButton_, {{"coins", gear ? GearHelper::GetMergeCost(GearHelper::GetRarity(gear->Id())) : 0}});
  MergeButtonCostIcon_->SetSprite(MergeSettings_->MergeCostCurrency().icon);
}

void GearMergePanel::Explain(const Card& slot, std::string_view reason) const {
  const engine::Rect place = PlaceOf(slot.Owner());
  Tooltip_->Show(place.Centre(), texts->Find("Gear_CantMerge"), texts->Find(reason), nullptr, place.Size().y / 2);
}

void GearMergePanel::ExplainRefusal(CannotMerge why) const {
  switch (why) {
    case CannotMerge::NothingChosen: return Explain(*MergeResultSlot_, "Gear_ChooseFirst");
    case CannotMerge::TooFew: return Explain(*TertiarySlot_, "Gear_NotEnough");
    case CannotMerge::TopRarity: return Explain(*PrimarySlot_, "Gear_TopRarity");
    // Reasons without a text of their own end here. No and TooLittleMoney do not arrive, as the
    // caller handles them itself.
    default: return Explain(*PrimarySlot_, "Misc_GenericError");
  }
}

// ---- merging ----

Task<> GearMergePanel::OnMergeButtonPressed() {
  // The result slot leads here too and is not disabled with the button, so the doubt has to be
  // tested again.
  if (isInDoubt_) co_return;
  const CannotMerge why = GearHelper::WhyCannotMerge(gear_);
  if (why != CannotMerge::No && why != CannotMerge::TooLittleMoney) co_return ExplainRefusal(why);
  // Pieces and target id are kept in locals: while the bag is loaded anew, SetData may change
  // gear_, but FindMerged needs what was sent.
  const std::vector<ItemPtr> three = ThreeOf(gear_);
  const std::string better = GearHelper::GetNextRarityId(gear_->Id()).value();
  const int cost = GearHelper::GetMergeCost(GearHelper::GetRarity(gear_->Id()));
  const Amounts price = cost > 0 ? Amounts{{"coins", cost}} : Amounts();
  if (ExplainIfTooExpensive(*MergeButton_, price)) co_return;
  // Optional, so that the wait can end before the bag is loaded anew and start again for the
  // reward.
  std::optional<ViewWaits> waits(std::in_place, *this);
  isMerging_ = true;
  // The piece is shown once the purchase is over: until then the purchase is not counted.
  auto merged = co_await Buy(*MergeButton_, price, [&](const std::string& request) { return Merge(three, request); },
                             {.Item = better, .Event = MetaGameEvents::TotalGearUpgrades});
  if (!merged) {
    waits.reset();
    // This has to be cleared before SetData, which would otherwise return at once; isInDoubt_ has
    // to be set before it, so that the button is disabled.
    isMerging_ = false;
    isInDoubt_ = true;
    SetData(gear_);
    co_await Services().Resolve<NakamaSystem>().LoadAnew();
    isInDoubt_ = false;
    merged = FindMerged(*three.front(), better);
    // If nothing was merged, or the panel is no longer active in the scene, neither the reward nor
    // the Merged event follows.
    if (!merged || !Owner().ActiveInScene()) co_return SetData(gear_);
    waits.emplace(*this);
    isMerging_ = true;
  }
  co_await Services().Resolve<Rewards::RewardsProcessor>().Give(
      {.Promised = {.Always = {{better, 1}}}, .Note = RewardsCatalog::Instance().Get(better).Description},
      Rewards::Given(*merged));
  // Cleared before the event, so that a handler calling SetData is not turned away.
  isMerging_ = false;
  Merged(better_);
}

// The better piece, if the merged one is gone: then the merge was booked though no answer came.
std::optional<GrantedReward> GearMergePanel::FindMerged(const IInventoryItem& merged, const std::string& better) {
  const auto& bag = Services().Resolve<InventorySystem>();
  if (bag.FindItem(merged.InstanceId())) return std::nullopt;
  // Of several pieces with this id, the one nearest the end of the bag is taken.
  for (const ItemPtr& item : bag.Items() | std::views::reverse) {
    if (item->Id() != better) continue;
    better_ = item;
    return GrantedReward{.Items = {{better, 1}}, .Instances = {item->InstanceId()}};
  }
  return std::nullopt;
}

// The arguments are taken by value, so the coroutine owns them across its wait.
Task<GrantedReward> GearMergePanel::Merge(std::vector<ItemPtr> three, std::string request) {
  better_ = co_await GearHelper::MergeFuseGear(std::move(three), std::move(request));
  // A null piece becomes an exception, so that Buy receives no reward for it.
  if (!better_) throw InvalidOperation("These pieces cannot be merged any more");
  co_return GrantedReward{.Items = {{better_->Id(), 1}}, .Instances = {better_->InstanceId()}};
}

}  // namespace Vantor::UI
