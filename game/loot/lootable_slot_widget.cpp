/*
 * Shows one slot of the nest and turns presses into requests to it. LoadItem and SetLocked set
 * egg_ and, through Show, status_, which decides what is visible. The actions check status_ before
 * they give Buy a price and a function that sends the request. An egg that opens, whether it was
 * ready or hurried for money, passes through Open and Hatched, so both ways report the same
 * events. Initialize has to come before LoadItem and SetLocked, because they read nest_.
 */
#include "game/loot/lootable_slot_widget.h"

#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/tweens/tween.h"
#include "engine/ui/text/texts.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/part_of.h"
#include "game/account/purse/buy.h"
#include "game/account/purse/price_on_button.h"
#include "game/analytics/economy_events.h"
#include "game/game_events.h"
#include "game/rewards/kinds_of_rewards.h"
#include "game/rewards/rewards_catalog.h"
#include "game/server_clock.h"
#include "game/tutorial/ftue_action_targets.h"
#include "game/ui/widgets/look_ready.h"
#include "game/ui/widgets/things_to_press.h"
#include "services/backend/backend_error.h"

namespace Vantor::LootHub {

using Rewards::RewardsCatalog;

void LootableSlotWidget::Describe(TypeBuilder<LootableSlotWidget>& type) {
  using Slot = LootableSlotWidget;
  type.Field("Egg", &Slot::Egg_)
      .Field("CurrencyIcon", &Slot::CurrencyIcon_)
      .Field("RemainingTimeContainer", &Slot::RemainingTimeContainer_)
      .Field("RemainingTimeLabel", &Slot::RemainingTimeLabel_)
      .Field("StatusContainer", &Slot::StatusContainer_)
      .Field("StatusLabel", &Slot::StatusLabel_)
      .Field("ClaimButton", &Slot::ClaimButton_)
      .Field("UnlockButton", &Slot::UnlockButton_)
      .Field("UnlockButtonText", &Slot::UnlockButtonText_)
      .Field("BuySlotButton", &Slot::BuySlotButton_)
      .Field("BuySlotButtonText", &Slot::BuySlotButtonText_)
      .Field("BuySlotCurrencyIcon", &Slot::BuySlotCurrencyIcon_);
}

void LootableSlotWidget::OnCreate() {
  PartOf<Button>(Owner()).Clicked.Add(this, &LootableSlotWidget::HandleTap);
  ClaimButton_->Clicked.Add(this, &LootableSlotWidget::Claim);
  UnlockButton_->Clicked.Add(this, &LootableSlotWidget::HandleUnlockButton);
  // The lambda drops the Task that BuyLockedSlot returns.
  BuySlotButton_->Clicked.Add(this, [this] { BuyLockedSlot(); });
}

void LootableSlotWidget::Initialize(UnlockablesSystem& nest, UI::UI_Tooltip& tooltip) {
  nest_ = &nest;
  tooltip_ = &tooltip;
}

// ---- display ----

void LootableSlotWidget::Show(SlotStatus status) {
  // A slot that was Empty shows its button at once, and so does one whose status stays the same.
  // From Occupied to Unlocking, for example, the button comes in anew. The old status is needed
  // here, so status_ is set only afterwards.
  if (status_ != SlotStatus::Empty && status_ != status) LetOfferComeIn();
  status_ = status;
  const bool isWarmed = status == SlotStatus::Unlocking, lies = status == SlotStatus::Occupied;
  PartOf<Button>(Owner()).SetInteractable(!egg_.Id.empty());  // a tap names the egg
  Egg_->Owner().SetActive(!egg_.Id.empty());
  RemainingTimeContainer_->SetActive(isWarmed);
  StatusContainer_->SetActive(lies || status == SlotStatus::Locked);
  UnlockButton_->Owner().SetActive(lies || isWarmed);
  ClaimButton_->Owner().SetActive(status == SlotStatus::Ready);
  BuySlotButton_->Owner().SetActive(status == SlotStatus::Locked);
}

// The button sells something else now, so it comes in anew like a page, and takes a press only then.
void LootableSlotWidget::LetOfferComeIn() {
  SceneObject& button = UnlockButton_->Owner();
  UnlockButton_->SetInteractable(false);
  button.SetLocalScale(Vec3(0));
  // With the delay of 0.4 and the growth of 0.4, the button takes no press for 0.8 seconds.
  ScaleTo(button, 1, 0.4f).SetDelay(0.4f).SetEase(Ease::OutBack).SetUnscaled().OnComplete([this] {
    UnlockButton_->SetInteractable(true);
  });
}

// Looks at the first amount alone. An empty price counts as free too.
static bool IsFree(const Amounts& price) { return price.empty() || price.front().second == 0; }

// Shows an egg with the status that LootService finds for it. Show runs before the early returns,
// so that an empty or ready slot also hides what it no longer needs. The text, price and countdown
// below are for eggs that are still waiting or being warmed.
void LootableSlotWidget::LoadItem(const Unlockable& egg) {
  const SlotStatus status = LootService::StatusOf(egg);
  // Read before Show, which overwrites status_. It tells an egg that was warmed in this slot a
  // moment ago from one that is shown for the first time, and only the former gets the punch
  // effects.
  const bool wasWarmed = status_ == SlotStatus::Unlocking;
  egg_ = egg;
  Show(status);
  if (status_ == SlotStatus::Empty) return;
  Egg_->SetSprite(RewardsCatalog::Instance().Get(egg.Id).Picture);
  if (status_ == SlotStatus::Ready) {
    if (wasWarmed) PunchScale(ClaimButton_->Owner(), Vec3(0.2f), 0.5f, 3).SetUnscaled();
    return;
  }
  const bool isWarmed = status_ == SlotStatus::Unlocking;
  if ((isWarmed ? egg.Cost : egg.StartCost).empty()) LogError("No valid currency.", this);
  UnlockButtonText_->SetText(texts->Find(isWarmed ? "LootHub_Now" : "LootHub_Start"));
  // Golden only if starting costs nothing and no other egg in the nest is ready.
  UI::LookGolden(*UnlockButton_, !isWarmed && IsFree(egg.StartCost) && !LootService::HasAny(*nest_, SlotStatus::Ready));
  // Ends the loop of an earlier LoadItem, so that two of them never set the price at once.
  price_.Stop();
  if (isWarmed) {
    if (wasWarmed) PunchScale(CurrencyIcon_->Owner(), Vec3(0.4f), 0.4f, 2).SetUnscaled();  // cheaper after a video
    StartRoutine(price_, FollowPrice());
    // ShowAgain is handed to the countdown, so that the slot can move on without a new LoadItem
    // from outside.
    RemainingTimeLabel_->CountDown(LootService::GetRemainingTime(egg), this, &LootableSlotWidget::ShowAgain);
  } else {
    SetPrice(*UnlockButton_, egg.StartCost);
    StatusLabel_->SetText(texts->Find("LootHub_IncubateKey"));
  }
  PartOf<FTUE::FTUEDynamicButtonActionTarget>(UnlockButton_->Owner())
      .Setup(isWarmed ? "HatchButton_SpeedUp" : "HatchButton_Start", true);
}

// Clears the egg first, so that Show hides its picture and a tap opens no tooltip with an old
// name. If the nest has no slot cost, the price and its icon stay as they were.
void LootableSlotWidget::SetLocked() {
  egg_ = {};
  Show(SlotStatus::Locked);
  StatusLabel_->SetText(texts->Find("LootHub_NewPlace"));
  if (nest_->SlotCost().empty()) return LogError("No valid currency.", this);
  const auto& [currency, amount] = nest_->SlotCost().front();
  SetPrice(*BuySlotButton_, nest_->SlotCost());
  BuySlotButtonText_->SetText(Format("{0}", amount));
  BuySlotCurrencyIcon_->SetSprite(RewardsCatalog::Instance().Get(currency).Picture);
}

// Updates the price every second, because it falls with the remaining time.
Routine LootableSlotWidget::FollowPrice() {
  // Never ends by itself; it runs until price_ is stopped. CostAt gets the server's time, the same
  // clock that AccelerateUnlocking uses for the price to pay.
  while (true) {
    SetPrice(*UnlockButton_, egg_.CostAt(Progression::ServerClock::CurrentTime()));
    co_await RealSeconds(1);
  }
}

void LootableSlotWidget::ShowAgain() {
  Log("Slot action triggered: " + Owner().Name());
  // Passes a copy, because LoadItem assigns its argument to egg_ and would otherwise assign egg_
  // to itself. The status is worked out anew there.
  LoadItem(Unlockable(egg_));
}

void LootableSlotWidget::HandleTap() {
  const engine::Rect place = UI::PlaceOf(Owner());
  // The last argument is half the slot's height, the distance from its centre to its edge.
  tooltip_->Show(place.Centre(), texts->Find(egg_.Name), "", nullptr, place.Size().y / 2);
}

// ---- actions ----

void LootableSlotWidget::HandleUnlockButton() {
  if (status_ == SlotStatus::Occupied)
    StartUnlocking();
  else if (status_ == SlotStatus::Unlocking)
    AccelerateUnlocking();
}

static Spending SpentOn(std::string what, std::string id) {
  return {std::move(what), Analytics::EconomyTransactionSource::LootHub, std::move(id)};
}

// Names the currency of the first amount, so the price must have at least one.
static MissingMoney NotEnoughFor(const Amounts& price) {
  const std::string currency = texts->Find("Currency_" + price.front().first);
  return {.Title = Format(texts->Find("LootHub_NotEnoughCurrencyKey"), currency)};
}

Task<> LootableSlotWidget::StartUnlocking() {
  if (status_ != SlotStatus::Occupied) co_return LogError("Status is not Occupied", this);
  if (egg_.StartCost.empty()) co_return LogError("No valid currency found in StartCost.", this);
  // Copied, because LoadItem can replace egg_ while the purchase is under way. The request must
  // still name the egg that was pressed.
  const std::string id = egg_.InstanceId;
  co_await Buy(
      *UnlockButton_, egg_.StartCost, [this, id](const std::string& request) { return nest_->Start(id, request); },
      SpentOn("Start unlocking loot", id), NotEnoughFor(egg_.StartCost));
}

// Reported before the purchase ends, which then counts it.
static Task<GrantedReward> Hatched(std::string egg, Task<GrantedReward> claim) {
  GrantedReward reward = co_await claim;
  Analytics::GachaEvent event;
  event.GachaType = "lootHub";
  event.ProductId = std::move(egg);
  event.Rewards = Rewards::SerializeRewardsAmounts(reward);
  event.LogEvent();
  GameEventSystem::Report(MetaGameEvents::EggHatched, 1, 0);
  co_return reward;
}

// Wraps the request so that the hatching is reported once it succeeds. The same task goes to the
// listeners of OnClaim and back to Buy, so both wait for one request. If the claim throws, Hatched
// stops at its co_await and reports nothing.
Task<GrantedReward> LootableSlotWidget::Open(Task<GrantedReward> claim) {
  Task<GrantedReward> hatched = Hatched(egg_.Name, std::move(claim));
  OnClaim(egg_, hatched);
  return hatched;
}

void LootableSlotWidget::AccelerateUnlocking() {
  if (status_ != SlotStatus::Unlocking) return LogError("Status is not Unlocking", this);
  if (egg_.Cost.empty()) return LogError("No valid currency found for acceleration.", this);
  const std::string id = egg_.InstanceId;
  // Taken once at the press, so that the price asked and the text about missing money agree, even
  // if FollowPrice lowers the shown price meanwhile.
  const Amounts price = egg_.CostAt(Progression::ServerClock::CurrentTime());
  Spending what = SpentOn("Accelerate unlocking loot", egg_.Id);
  what.Event = MetaGameEvents::EggHatched;
  // Finish yields the reward directly, so it goes through Open just like a claim, with no Ready
  // step between.
  const auto pay = [this, id](const std::string& request) { return Open(nest_->Finish(id, request)); };
  Buy(*UnlockButton_, price, pay, what, NotEnoughFor(price));
}

// Takes its arguments by value, because a coroutine keeps only copies alive while it waits. The
// request id arrives from Buy as a reference.
static Task<GrantedReward> ClaimFrom(Ref<UnlockablesSystem> nest, std::string id, std::string request) {
  constexpr int TooEarly = 425;
  try {
    co_return co_await nest->Claim(std::move(id), std::move(request));
  } catch (const services::BackendError& refusal) {
    // Only status 425 gets the text about an egg that is not ready. Other refusals pass on
    // unchanged.
    if (refusal.Status != TooEarly) throw;
    LogError("[Loot hub] User's Device clock don't match server clock");
    throw UI::ExplainedRefusal(refusal, "Misc_GenericError", "LootHub_LootNotReady");
  }
}

void LootableSlotWidget::Claim() {
  if (status_ != SlotStatus::Ready) return LogError("Status is not Ready", this);
  const auto claim = [this](const std::string& request) { return Open(ClaimFrom(nest_, egg_.InstanceId, request)); };
  // The price is empty, as a ready egg costs nothing, but the request still goes through Buy like
  // the paid ones.
  Buy(*this, {}, claim, {.Item = egg_.Id, .Event = MetaGameEvents::EggHatched});
}

Task<> LootableSlotWidget::BuyLockedSlot() {
  if (status_ != SlotStatus::Locked)
    co_return LogError(Format("Slot is not locked, status is {0} ", NameOfEnum(status_)), this);
  if (nest_->SlotCost().empty()) co_return LogError("No valid currency.", this);
  co_await Buy(
      *BuySlotButton_, nest_->SlotCost(), [this](const std::string& request) { return nest_->BuySlot(request); },
      SpentOn("Buy Locked slot", "LootSlot"), NotEnoughFor(nest_->SlotCost()));
}

}  // namespace Vantor::LootHub
