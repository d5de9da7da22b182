/*
 * Plays the opening of a parcel, from the closed chest or egg to the last reward. Prepare sets the
 * scene and must come first, because Unwrap relies on parcel_, egg_ and on which containers are
 * active. Unwrap waits for the claim, hatches or opens the container, reveals the rewards one by
 * one and then together, and lets earned currencies fly off before it closes. The accept button
 * drives the waits through goesOn_, and shown_ holds the elements on screen. If nothing comes, the
 * popup closes without revealing anything.
 */
#include "game/rewards/rewards_popup.h"

#include <algorithm>

#include "engine/log/log.h"
#include "engine/loop/time.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/tweens/tween.h"
#include "engine/ui/text/texts.h"
#include "framework/objects/part_of.h"
#include "game/account/player/vnt_player_data.h"
#include "game/analytics/will_earn_currency_data.h"
#include "game/rewards/body_on_screen.h"
#include "game/ui/widgets/things_to_press.h"

namespace Vantor::Rewards {

void UI_ViewRewardsPopup::Describe(TypeBuilder<UI_ViewRewardsPopup>& type) {
  using View = UI_ViewRewardsPopup;
  type.Base<UIView>()
      .Field("ChestContainer", &View::ChestContainer_)
      .Field("Chest", &View::Chest_)
      .Field("Lid", &View::Lid_)
      .Field("Wood", &View::Wood_)
      .Field("Metal", &View::Metal_)
      .Field("EggContainer", &View::EggContainer_)
      .Field("Rays", &View::Rays_)
      .Field("Burst", &View::Burst_)
      .Field("Shell", &View::Shell_)
      .Field("Crack", &View::Crack_)
      .Field("Hint", &View::Hint_)
      .Field("SingleElementContainer", &View::SingleElementContainer_)
      .Field("ElementsHorizontalLayoutGroup", &View::ElementsHorizontalLayoutGroup_)
      .Field("ElementsGridLayoutGroup", &View::ElementsGridLayoutGroup_)
      .Field("RewardedTemplate", &View::RewardedTemplate_)
      .Field("RewardedSmallTemplate", &View::RewardedSmallTemplate_)
      .Field("AcceptButton", &View::AcceptButton_)
      .Field("Tooltip", &View::Tooltip_)
      .Field("Ticks", &View::Ticks_)
      .Field("ChestSound", &View::ChestSound_)
      .Field("EggSound", &View::EggSound_)
      .Field("Animator", &View::Animator_)
      .Field("OnPopupOpened", &View::OnPopupOpened_);
}

// ---- before opening ----

void UI_ViewRewardsPopup::OnCreate() {
  UIView::OnCreate();
  AcceptButton_->Clicked.Add(this, &UI_ViewRewardsPopup::GoOn);
  AcceptButton_->Owner().SetActive(false);
  // Removes the children that the containers have in the template, so that they hold only what
  // Prepare and Reveal put there.
  for (const auto& samples :
       {SingleElementContainer_, ElementsHorizontalLayoutGroup_, ElementsGridLayoutGroup_, EggContainer_})
    samples->DestroyChildren();
}

void UI_ViewRewardsPopup::Prepare(const RewardsProcessor::Parcel& parcel) {
  parcel_ = parcel;
  // A parcel that promises an egg is never treated as a chest. One from LootHub can be both: the
  // shell is shown first, with the chest hidden inside its active container.
  const bool isPetEgg = IsItAnEgg(parcel.Promised), isChest = !isPetEgg && IsItAChest(parcel.Id, parcel.Promised);
  const bool isEgg = isPetEgg || parcel.Source == Analytics::EconomyTransactionSource::LootHub;
  ChestContainer_->SetActive(isChest);
  Chest_->SetActive(!isEgg);  // the chest of a chest egg appears when the shell breaks
  EggContainer_->SetActive(isEgg);
  Rays_->SetActive(isEgg || isChest);
  if (isChest) {
    const RewardDisplayData look = RewardsCatalog::Instance().Get(parcel.Id);
    // A look without a colour keeps the tint that the part already has.
    for (const Ref<MeshRenderer>& part : Wood_) part->Tint = look.Paint.value_or(part->Tint);
    for (const Ref<MeshRenderer>& part : Metal_) part->Tint = look.Metal.value_or(part->Tint);
  }
  if (isEgg) {
    // A parcel without a body of its own is shown as the unknown egg, so egg_ is set whenever
    // isEgg is true.
    const Ref<SceneObject> own = RewardsCatalog::Instance().Get(parcel.Id).Body;
    egg_ = &PutOnScreen(own ? *own : *RewardsCatalog::Instance().Get("Unknown_Egg").Body, *EggContainer_, 640);
    egg_->FindInChildren<Animator>()->Play("ANIM_EggHUB_Incubating");
  }
  Hint_->SetText("");
}

// Also called by taps beside the rewards.
void UI_ViewRewardsPopup::OnBackPressed() {
  // While the button is hidden this does nothing, so the player can't skip the opening.
  if (AcceptButton_->Owner().ActiveInScene()) AcceptButton_->Click();
}

// ---- the whole sequence ----

static bool BringsNothing(const Task<GrantedReward>& claim) {
  // Result is read only when the claim has finished without failing. A parcel is empty only if it
  // has neither currencies nor items.
  if (!claim.Done() || claim.Failed()) return claim.Failed();
  const GrantedReward reward = claim.Result();
  return reward.Currencies.empty() && reward.Items.empty();
}

// A message about the failure comes up at the end of the same frame. If the popup closed later, the message above it
// would close, too.
Task<> UI_ViewRewardsPopup::CloseIfNothingComes(Task<GrantedReward> claim) {
  try {
    co_await claim;
  } catch (const Cancelled&) {
    // Cancellation has to pass on, or this task would run on after it was stopped. Other failures
    // are swallowed here and found again through BringsNothing.
    throw;
  } catch (...) {  // the caller of Give tells the player
  }
  if (!BringsNothing(claim)) co_return;
  if (!claim.Failed()) LogError("[RewardsProcessor] reward is empty, popping view back from REWARDS_POPUP_UI_VIEW");
  if (HasFocus()) Close();  // else Unwrap closes it after the messages above it
}

Task<bool> UI_ViewRewardsPopup::Unwrap(Task<GrantedReward> claim) {
  // Not awaited, so it watches the claim while the wait and the animations below go on.
  CloseIfNothingComes(claim);
  if (ChestContainer_->ActiveItself()) co_await RealSeconds(1);
  if (Animator_) Animator_->SetTrigger("Show");
  const bool isAnswered = co_await WaitFor(claim);
  Hint_->SetText(parcel_.Note);
  if (!isAnswered || BringsNothing(claim)) {
    // Closing now could hit a message that lies above the popup, so this waits until the popup is
    // on top again.
    co_await Until([this] { return HasFocus(); });
    Close();
    co_return false;
  }
  OnPopupOpened_();
  // A chest inside an egg takes both steps: Hatch breaks the shell and makes the chest visible,
  // then OpenChest opens it. OpenChest isn't awaited, so the first reward appears while the chest
  // shrinks.
  if (egg_) co_await Hatch();
  if (ChestContainer_->ActiveItself()) OpenChest();
  Rays_->SetActive(false);
  ShowButton("Misc_Lovely");
  const std::vector<Thing> things = ThingsIn(claim.Result());  // a new pet has got its name meanwhile
  // Runs from the back: of two currencies and one item, the item comes first and the currencies
  // after it. A single reward is not shown a second time by the next line.
  for (std::size_t left = things.size(); left > 0; --left) co_await Reveal({things[left - 1]});
  if (things.size() > 1) co_await Reveal(things);
  // shown_ holds what the last Reveal put up, which is all the rewards. Their icons are where the
  // currencies start to fly, so this must come before Close.
  for (const auto& [thing, element] : shown_)
    if (thing.Shown.IsCurrency)
      LetEarningFly(thing.Id, ToInt32(static_cast<double>(thing.Amount)), element->Icon(), parcel_.Source);
  Close();
  co_return true;
}

// If the answer takes long, the player can leave the screen. He gets the reward anyway.
Task<bool> UI_ViewRewardsPopup::WaitFor(Task<GrantedReward> claim) {
  constexpr double Unseen = 0.3, Patience = 3;  // seconds until the wait is shown, and until the player can leave
  const double since = Time::Real();
  // Both limits count from the same start: the hint comes after 0.3 seconds and the button after
  // 3, not 3.3. A finished claim ends either wait at once.
  const auto waits = [claim, since](double seconds) { return !claim.Done() && Time::Real() < since + seconds; };
  co_await Until([waits] { return !waits(Unseen); });
  if (!claim.Done()) Hint_->SetText(texts->Find("Gift_Wait"));
  co_await Until([waits] { return !waits(Patience); });
  if (!claim.Done()) ShowButton("Misc_Later");
  co_await Until([this, claim] { return claim.Done() || goesOn_; });
  // False means that the player left first. A failed claim also counts as done, so Unwrap has to
  // check it with BringsNothing.
  co_return claim.Done();
}

void UI_ViewRewardsPopup::ShowButton(std::string_view text) {
  PartOf<Label>(*AcceptButton_->Owner().Child("Text")).SetText(texts->Find(text));
  AcceptButton_->Owner().SetActive(true);
  // Starts from nothing each time, so the button pops up again when its text changes from waiting
  // to accepting.
  AcceptButton_->Owner().SetLocalScale(Vec3(0));
  ScaleTo(AcceptButton_->Owner(), 1, 0.25f).SetEase(Ease::OutBack).SetUnscaled();
}

// ---- opening ----

void UI_ViewRewardsPopup::OpenChest() {
  Ticks_->PlayOneShot(ChestSound_);
  Burst_->Play();
  TurnTo(*Lid_, Euler({-105, 0, 0}), 0.4f).SetEase(Ease::OutBack).SetUnscaled();
  // The container may only be switched off when the chest has shrunk, or the animation would not
  // be seen.
  ScaleTo(*Chest_, 0, 0.7f).SetEase(Ease::InExpo).SetUnscaled().OnComplete([this] {
    ChestContainer_->SetActive(false);
  });
}

// The egg knocks, cracks and breaks in pieces.
Task<> UI_ViewRewardsPopup::Hatch() {
  egg_->FindInChildren<Animator>()->Play("ANIM_EggHUB_Hatching");
  co_await RealSeconds(0.5);
  // The crack and the colours of the pieces come from the egg's mesh, so this has to happen while
  // the egg is still there. An egg without a mesh breaks without them.
  if (const auto* const shell = egg_->FindInChildren<MeshRenderer>(); shell && shell->Mesh) {
    Instantiate(*Crack_, &shell->Owner());
    Shell_->TakeColours(*shell->Mesh);
  }
  Shell_->Play();
  co_await RealSeconds(0.5);
  Ticks_->PlayOneShot(EggSound_);
  egg_->SetActive(false);
  // For a pet egg the container around the chest is inactive, so the chest stays unseen.
  Chest_->SetActive(true);
  Shell_->SetFirstBurst(32);
  Shell_->Play();
  Burst_->Play();
  co_await RealSeconds(0.15);
}

// ---- showing the rewards ----

static std::string NameOfPet(const GrantedReward& reward, const std::string& kind, const std::string& otherwise) {
  for (const std::string& instance : reward.Instances) {
    const auto pet = VNTPlayerData::Instance()->Backpack().TryGetPetByInstanceID(instance);
    // Takes the first new pet of this kind that has a name. If there is none, the name of the kind
    // remains.
    if (pet && pet->Item()->Id() == kind && pet->HasName())
      return Format(texts->Find("Gift_NameOfPet"), pet->DisplayName(), otherwise);
  }
  return otherwise;
}

std::vector<UI_ViewRewardsPopup::Thing> UI_ViewRewardsPopup::ThingsIn(const GrantedReward& reward) const {
  const RewardsCatalog& catalog = RewardsCatalog::Instance();
  std::vector<Thing> things;
  // Currencies go in before items; Unwrap counts on this when it reveals them from the back.
  for (const Amounts* amounts : {&reward.Currencies, &reward.Items})
    for (const auto& [id, amount] : *amounts) things.push_back({id, amount, catalog.Get(id, amount)});
  for (Thing& thing : things) {
    if (thing.Shown.IsCurrency) thing.Shown.Picture = catalog.HeapOf(thing.Id);
    // Several pets of one kind share an element, so only a single one can show its own name.
    if (IsPet(thing.Id) && thing.Amount == 1) thing.Shown.Name = NameOfPet(reward, thing.Id, thing.Shown.Name);
  }
  if (things.size() == 1 && things[0].Shown.IsCurrency && !parcel_.Id.empty())
    things[0].Shown.Name = catalog.Get(parcel_.Id).Name;  // the name of the whole parcel, such as "Bag of Coins"
  return things;
}

RewardedItemUI& UI_ViewRewardsPopup::Add(const Thing& thing, const SceneObject& look, SceneObject& place) {
  auto& element = PartOf<RewardedItemUI>(Instantiate(look, &place));
  RewardDisplayData shown = thing.Shown;
  if (IsPerk(thing.Id)) shown.Name = Format(texts->Find("Gift_PerkCard"), shown.Name);
  element.Init(shown, thing.Amount);
  // The lambda keeps its own copy of the reward, so the tooltip shows a perk's plain name without
  // the wording for cards. The element is held by reference and must outlive its clicks.
  element.OnClicked.Add(this, [this, &element, reward = thing.Shown] { ShowTooltip(reward, element); });
  // Invisible at first; Reveal scales it up to full size.
  element.Owner().SetLocalScale(Vec3(0));
  return element;
}

void UI_ViewRewardsPopup::ShowTooltip(const RewardDisplayData& reward, const RewardedItemUI& element) {
  const engine::Rect picture = UI::PlaceOf(element.Icon());
  Tooltip_->Show({picture.Centre().x, picture.Max.y}, reward.Name, reward.Description);
}

void UI_ViewRewardsPopup::Tick() {
  constexpr float WholeTone = 1.122f, Highest = 2;
  Ticks_->Play();
  // From a pitch of 1 the steps are 1.122, 1.259 and so on; the sixth gives about 1.995 and the
  // seventh is held at 2.
  Ticks_->Pitch = std::min(Highest, WholeTone * Ticks_->Pitch);
}

// Shows these in place of the former ones until the player goes on.
Task<> UI_ViewRewardsPopup::Reveal(std::vector<Thing> things) {
  const bool isAlone = things.size() == 1;
  // One reward stands alone, two or three share a row, and four or more go into the grid.
  SceneObject& place = isAlone             ? *SingleElementContainer_
                       : things.size() < 4 ? *ElementsHorizontalLayoutGroup_
                                           : *ElementsGridLayoutGroup_;
  Tooltip_->Hide();
  // The former elements must go before shown_ is cleared, because it is the list by which they are
  // found.
  for (const auto& former : shown_) Destroy(&former.second->Owner());
  shown_.clear();
  place.SetActive(true);
  float delay = isAlone ? 0 : 0.2f;
  for (const Thing& thing : things) {
    auto& element = Add(thing, isAlone ? *RewardedTemplate_ : *RewardedSmallTemplate_, place);
    ScaleTo(element.Owner(), 1, 0.3f).SetEase(Ease::OutQuint).SetDelay(delay).SetUnscaled();
    shown_.emplace_back(thing, &element);
    delay += 0.05f;
  }
  Tick();
  // With four rewards the last starts at 0.35 and delay ends at 0.4, so the wait of 0.65 seconds
  // ends just as its 0.3 seconds of growing do.
  if (!isAlone) co_await RealSeconds(delay + 0.25);
  // Reset only after the wait, so that a tap made while the elements were still appearing, or
  // during an earlier step, doesn't skip this one.
  goesOn_ = false;
  co_await Until([this] { return goesOn_; });
}

}  // namespace Vantor::Rewards
