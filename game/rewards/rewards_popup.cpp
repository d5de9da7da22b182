#include "game/rewards/rewards_popup.h"

#include <algorithm>

#include "engine/animation/animator.h"
#include "engine/input/input.h"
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
      .Field("OnPopupOpened", &View::OnPopupOpened_);
}

// ---- before opening ----

void UI_ViewRewardsPopup::OnCreate() {
  UIView::OnCreate();
  PartOf<Button>(Owner()).Clicked.Add(this, &UI_ViewRewardsPopup::Tap);
  AcceptButton_->Clicked.Add(this, &UI_ViewRewardsPopup::GoOn);
  AcceptButton_->Owner().SetActive(false);
  for (const auto& samples :
       {SingleElementContainer_, ElementsHorizontalLayoutGroup_, ElementsGridLayoutGroup_, EggContainer_})
    samples->DestroyChildren();
}

void UI_ViewRewardsPopup::Prepare(const RewardsProcessor::Parcel& parcel) {
  parcel_ = parcel;
  const bool isPetEgg = IsItAnEgg(parcel.Promised), isChest = !isPetEgg && IsItAChest(parcel.Id, parcel.Promised);
  const bool isEgg = isPetEgg || parcel.Source == Analytics::EconomyTransactionSource::LootHub;
  ChestContainer_->SetActive(isChest);
  Chest_->SetActive(!isEgg);  // the chest of a chest egg appears when the shell breaks
  EggContainer_->SetActive(isEgg);
  Rays_->SetActive(isEgg || isChest);
  if (isChest) {
    const RewardDisplayData look = RewardsCatalog::Instance().Get(parcel.Id);
    for (const Ref<MeshRenderer>& part : Wood_) part->Tint = look.Paint.value_or(part->Tint);
    for (const Ref<MeshRenderer>& part : Metal_) part->Tint = look.Metal.value_or(part->Tint);
  }
  if (isEgg) {
    const Ref<SceneObject> own = RewardsCatalog::Instance().Get(parcel.Id).Body;
    egg_ = &PutOnScreen(own ? *own : *RewardsCatalog::Instance().Get("Unknown_Egg").Body, *EggContainer_, 640);
    if (auto* const animator = egg_->FindInChildren<Animator>()) animator->Play("ANIM_EggHUB_Incubating");
  }
  const bool isForGamepad = input->LastDevice() == engine::InputDevice::Gamepad;
  if ((isEgg || isChest) && !IsOfNewLevel())
    return ShowHint(input->LastDeviceIsPointer() ? "Gift_TapToOpen"
                    : isForGamepad               ? "Gift_PressAToOpen"
                                                 : "Gift_PressToOpen");
  taps_ = 1;  // opens at once
  ShowHint("");
}

void UI_ViewRewardsPopup::ShowHint(std::string_view hint) { Hint_->SetText(hint.empty() ? "" : texts->Find(hint)); }

void UI_ViewRewardsPopup::Tap() {
  if (Shown()) ++taps_;
}
void UI_ViewRewardsPopup::OnBackPressed() { AcceptButton_->Owner().ActiveInScene() ? AcceptButton_->Click() : Tap(); }

// ---- the whole sequence ----

static bool BringsNothing(const Task<GrantedReward>& claim) {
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
    throw;
  } catch (...) {  // the caller of Give tells the player
  }
  if (BringsNothing(claim) && HasFocus()) Close();  // else Unwrap closes it after the messages above it
}

Task<bool> UI_ViewRewardsPopup::Unwrap(Task<GrantedReward> claim) {
  CloseIfNothingComes(claim);
  co_await Until([this, claim] { return taps_ > 0 || BringsNothing(claim); });
  const bool isAnswered = co_await WaitFor(claim);
  Hint_->SetText(parcel_.Note);
  if (!isAnswered || BringsNothing(claim)) {
    if (isAnswered && !claim.Failed())
      LogError("[RewardsProcessor] reward is empty, popping view back from REWARDS_POPUP_UI_VIEW");
    co_await Until([this] { return HasFocus(); });
    Close();
    co_return false;
  }
  taps_ = 1;  // taps during the wait must not skip the parcel
  OnPopupOpened_();
  co_await OpenWrapping();
  const std::vector<Thing> things = InOrder(claim.Result());  // a new pet has got its name meanwhile
  for (std::size_t i = 0; things.size() > 1 && i < things.size(); ++i) {
    const bool isCompanion = things[i].Shown.Kind == RewardKind::Companion;
    if (isCompanion) taps_ = 1;  // earlier taps must not skip a new pet or runner
    if (SkipsToAll() || (IsOfNewLevel() && !isCompanion)) continue;
    hurries_ = i > 0 && things[i].Shown.RunnerFace && things[i - 1].Shown.RunnerFace;
    co_await ShowOne(things[i]);
  }
  co_await ShowAll(things);
  co_await AwaitGoingOn("Misc_Lovely");
  for (const auto& [thing, element] : shown_)
    if (thing.Shown.Kind == RewardKind::Currency)
      LetEarningFly(thing.Id, ToInt32(static_cast<double>(thing.Amount)), element->Icon(), parcel_.Source);
  Close();
  co_return true;
}

// If the answer takes long, the player can leave the screen. He gets the reward anyway.
Task<bool> UI_ViewRewardsPopup::WaitFor(Task<GrantedReward> claim) {
  constexpr double Unseen = 0.3, Patience = 3;  // seconds until the wait is shown, and until the player can leave
  const double since = Time::Real();
  const auto waits = [this, claim, since](double seconds) {
    return !claim.Done() && !goesOn_ && Time::Real() < since + seconds;
  };
  co_await Until([waits] { return !waits(Unseen); });
  if (!claim.Done()) ShowHint("Gift_Wait");
  co_await Until([waits] { return !waits(Patience); });
  if (!claim.Done()) {
    ShowButton("Misc_Later");
    co_await Until([this, claim] { return claim.Done() || goesOn_; });
    AcceptButton_->Owner().SetActive(false);
    PartOf<Button>(Owner()).SetInteractable(true);
  }
  goesOn_ = false;
  co_return claim.Done();
}

void UI_ViewRewardsPopup::ShowButton(std::string_view text) {
  PartOf<Label>(*AcceptButton_->Owner().Child("Text")).SetText(texts->Find(text));
  AcceptButton_->Owner().SetActive(true);
  PartOf<Button>(Owner()).SetInteractable(false);
  AcceptButton_->Owner().SetLocalScale(Vec3(0));
  ScaleTo(AcceptButton_->Owner(), 1, 0.25f).SetEase(Ease::OutBack).SetUnscaled();
}

Task<> UI_ViewRewardsPopup::AwaitGoingOn(std::string button) {
  ShowButton(button);
  co_await Until([this] { return goesOn_; });
}

// ---- opening ----

Task<> UI_ViewRewardsPopup::OpenWrapping() {
  if (egg_) co_await Hatch();
  if (ChestContainer_->ActiveItself()) {
    PunchScale(*Chest_, 0.12f * Chest_->LocalScale(), 0.35f, 3).SetUnscaled();
    co_await RealSeconds(0.3);
    Ticks_->PlayOneShot(ChestSound_);
    Burst_->Play();
    TurnTo(*Lid_, Euler({-105, 0, 0}), 0.4f).SetEase(Ease::OutBack).SetUnscaled();
    co_await Wait(0.45f);
    // The chest moves down to make room for the rewards.
    MoveLocalTo(*Chest_, Vec3(0, -910, 0), 0.35f).SetEase(Ease::InOutCubic).SetUnscaled();
    ScaleTo(*Chest_, 0.5f * Chest_->LocalScale(), 0.35f).SetEase(Ease::InOutCubic).SetUnscaled();
    co_await Wait(0.2f);
  }
  Rays_->SetActive(false);
}

// The egg knocks, cracks and breaks in pieces.
Task<> UI_ViewRewardsPopup::Hatch() {
  if (auto* const animator = egg_->FindInChildren<Animator>()) animator->Play("ANIM_EggHUB_Hatching");
  co_await RealSeconds(0.5);
  if (const auto* const shell = egg_->FindInChildren<MeshRenderer>(); shell && shell->Mesh) {
    Instantiate(*Crack_, &shell->Owner());
    Shell_->TakeColours(*shell->Mesh);
  }
  Shell_->Play();
  co_await RealSeconds(0.5);
  Ticks_->PlayOneShot(EggSound_);
  egg_->SetActive(false);
  Chest_->SetActive(true);
  Shell_->SetFirstBurst(32);
  Shell_->Play();
  Burst_->Play();
  co_await RealSeconds(0.15);
}

// ---- showing the rewards ----

static std::string NameOfPet(const GrantedReward& reward, const std::string& kind, const std::string& otherwise) {
  const VNTPlayerData* const player = VNTPlayerData::Instance();
  for (const std::string& instance : reward.Instances) {
    const auto pet = player ? player->Backpack().TryGetPetByInstanceID(instance) : nullptr;
    if (pet && pet->Item()->Id() == kind && pet->HasName())
      return Format(texts->Find("Gift_NameOfPet"), pet->DisplayName(), otherwise);
  }
  return otherwise;
}

// Currencies first, then items by rarity, finally runners and pets.
std::vector<UI_ViewRewardsPopup::Thing> UI_ViewRewardsPopup::InOrder(const GrantedReward& reward) const {
  const RewardsCatalog& catalog = RewardsCatalog::Instance();
  std::vector<Thing> things;
  for (const Amounts* amounts : {&reward.Currencies, &reward.Items})
    for (const auto& [id, amount] : *amounts) things.push_back({id, amount, catalog.Get(id, amount)});
  for (Thing& thing : things) {
    if (thing.Shown.Kind == RewardKind::Currency && thing.Amount > 1) thing.Shown.Picture = catalog.HeapOf(thing.Id);
    if (IsPet(thing.Id) && thing.Amount == 1) thing.Shown.Name = NameOfPet(reward, thing.Id, thing.Shown.Name);
  }
  std::ranges::stable_sort(things, {},
                           [](const Thing& thing) { return std::pair(thing.Shown.Kind, thing.Shown.Rarity); });
  if (things.size() == 1 && things[0].Shown.Kind == RewardKind::Currency && !parcel_.Id.empty())
    things[0].Shown.Name = catalog.Get(parcel_.Id).Name;  // the name of the whole parcel, such as "Bag of Coins"
  return things;
}

RewardedItemUI& UI_ViewRewardsPopup::Add(const Thing& thing, const SceneObject& look, SceneObject& place) {
  auto& element = PartOf<RewardedItemUI>(Instantiate(look, &place));
  RewardDisplayData shown = thing.Shown;
  if (IsPerk(thing.Id)) shown.Name = Format(texts->Find("Gift_PerkCard"), shown.Name);
  element.Init(shown, thing.Amount);
  element.Owner().SetLocalScale(Vec3(0));
  return element;
}

void UI_ViewRewardsPopup::ShowTooltip(const RewardDisplayData& reward, const RewardedItemUI& element) {
  const engine::Rect picture = UI::PlaceOf(element.Icon());
  Tooltip_->Show({picture.Centre().x, picture.Max.y}, reward.Name, reward.Description);
}

Task<> UI_ViewRewardsPopup::Wait(float seconds) {
  for (float passed = 0; passed < seconds && !SkipsToAll(); passed += Speed() * Time::UnscaledDelta())
    co_await NextFrame();
}

void UI_ViewRewardsPopup::Tick() {
  constexpr float WholeTone = 1.122f, Highest = 2;
  Ticks_->Play();
  Ticks_->Pitch = std::min(Highest, WholeTone * Ticks_->Pitch);
}

Task<> UI_ViewRewardsPopup::ShowOne(Thing thing) {
  constexpr float Out = -700;  // canvas units below the middle; position of the chest
  const Ref<RewardedItemUI> element = &Add(thing, *RewardedTemplate_, *SingleElementContainer_);
  element->OnClicked.Add(this, &UI_ViewRewardsPopup::Tap);
  SceneObject& object = element->Owner();
  Tick();
  object.SetLocalPosition(object.LocalPosition() + Vec3(0, Out, 0));
  MoveLocalTo(object, object.LocalPosition() - Vec3(0, Out, 0), 0.3f / Speed()).SetEase(Ease::OutCubic).SetUnscaled();
  ScaleTo(object, 1, 0.35f / Speed()).SetEase(Ease::OutBack).SetUnscaled();
  co_await Wait(0.35f);
  element->Celebrate();
  co_await Wait(thing.Shown.Kind == RewardKind::Currency ? 0.6f : thing.Shown.Kind == RewardKind::Thing ? 0.9f : 2);
  co_await ScaleTo(object, 0, 0.12f / Speed()).SetEase(Ease::InQuad).SetUnscaled();
  Destroy(&object);
}

Task<> UI_ViewRewardsPopup::ShowAll(std::vector<Thing> things) {
  if (ChestContainer_->ActiveItself()) {
    co_await ScaleTo(*Chest_, 0, 0.2f).SetEase(Ease::InBack).SetUnscaled();
    ChestContainer_->SetActive(false);
  }
  const bool alone = things.size() == 1;
  SceneObject& place = alone               ? *SingleElementContainer_
                       : things.size() < 4 ? *ElementsHorizontalLayoutGroup_
                                           : *ElementsGridLayoutGroup_;
  place.SetActive(true);
  float delay = alone ? 0 : 0.15f;
  for (const Thing& thing : things) {
    auto& element = Add(thing, alone ? *RewardedTemplate_ : *RewardedSmallTemplate_, place);
    element.OnClicked.Add(this, [this, &element, thing] { ShowTooltip(thing.Shown, element); });
    ScaleTo(element.Owner(), 1, 0.3f).SetEase(Ease::OutBack).SetDelay(delay).SetUnscaled();
    shown_.emplace_back(thing, &element);
    delay += 0.05f;
  }
  Tick();
  co_await Wait(delay + 0.3f);
  if (alone) shown_[0].second->Celebrate();
}

}  // namespace Vantor::Rewards
