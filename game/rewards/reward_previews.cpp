/*
 * Fills the UI that shows what a reward contains, from a single icon to a parcel, a step of a
 * track and a table of odds. The RewardsCatalog supplies picture, name and rarity for an id; the
 * widget spreads a parcel over reused elements, and each element sets its own images and texts.
 * Clicks go the other way: the widget listens to its elements, and the step of a track listens to
 * its widget. A step needs Setup before SetState, which reads the flags stored there.
 */
#include "game/rewards/reward_previews.h"

#include <algorithm>

#include "engine/data/assets.h"
#include "engine/log/log.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/rect_transform.h"
#include "framework/objects/part_of.h"
#include "game/characters/characters_system.h"
#include "game/ui/widgets/pressed_by_enter.h"
#include "game/ui/widgets/sprites_loading_extensions.h"
#include "game/ui/widgets/things_to_press.h"

namespace Vantor::Rewards {

// Empty for anything but a runner.
static std::string SkillOfRunner(std::string_view id) {
  // Each lookup may come back null: without the characters system, for an id that is no runner's,
  // or for a runner without a trait.
  const auto* const runners = Characters::CharactersSystem::TryGetInstance();
  const auto* const runner = runners ? runners->CharactersCatalog().Find(std::string(id)) : nullptr;
  const auto* const skill = runner ? runner->FirstTrait() : nullptr;
  return skill ? skill->Text() : "";
}

void Explain(std::string_view id, const SceneObject& shown, UI::UI_Tooltip& tooltip, const std::string& when) {
  const RewardDisplayData look = RewardsCatalog::Instance().Get(id);
  std::string words = look.Description;
  // Empty lines are left out together with their break, so an item without a skill gets no gap in
  // its text.
  for (const std::string& line : {SkillOfRunner(id), when}) {
    if (!line.empty()) words += "<br>" + line;
  }
  const engine::Rect place = UI::PlaceOf(shown);
  tooltip.Show(place.Centre(), look.Name, words, nullptr, place.Size().y / 2);
}

// ---- a single reward ----

void RewardPreviewElement::Describe(TypeBuilder<RewardPreviewElement>& type) {
  type.Field("Icon", &RewardPreviewElement::Icon_)
      .Field("RunnerFace", &RewardPreviewElement::RunnerFace_)
      .Field("Amount", &RewardPreviewElement::Amount_)
      .Field("Name", &RewardPreviewElement::Name_)
      .Field("Button", &RewardPreviewElement::Button_)
      .Field("RarityImage", &RewardPreviewElement::RarityImage_)
      .Field("SwappableBackground", &RewardPreviewElement::SwappableBackground_)
      .Field("CoinsBackgroundSprite", &RewardPreviewElement::CoinsBackgroundSprite_)
      .Field("GemsBackgroundSprite", &RewardPreviewElement::GemsBackgroundSprite_)
      .Field("DefaultBackgroundSprite", &RewardPreviewElement::DefaultBackgroundSprite_)
      .Field("ShowBundleVersionForCurrencies", &RewardPreviewElement::ShowBundleVersionForCurrencies_);
}

void RewardPreviewElement::OnCreate() {
  // The element passes itself on, so one listener can serve many elements and still know which was
  // clicked.
  if (Button_) Button_->Clicked.Add(this, [this] { OnClicked(*this); });
}

void RewardPreviewElement::Setup(std::string_view id, std::int64_t amount, const Ref<Sprite>& picture) {
  const RewardsCatalog& catalog = RewardsCatalog::Instance();
  RewardDisplayData reward = catalog.Get(id, amount);
  // A currency can be shown as a heap, but a single coin keeps its plain picture.
  if (ShowBundleVersionForCurrencies_ && amount > 1 && catalog.IsCurrency(id)) reward.Picture = catalog.HeapOf(id);
  // A picture from the caller wins over the heap. The runner's face is dropped because it belongs
  // to the catalogue's picture.
  if (picture) {
    reward.Picture = picture;
    reward.RunnerFace = nullptr;
  }
  Setup(reward, amount);
  // The call above has stored the id of the display data; the id that was asked for replaces it.
  elementId_ = id;
  // The ids are compared exactly, and everything but these two gets the default. If the chosen
  // sprite is not set, the background stays as it is.
  const Ref<Sprite>& behind = id == "coins"  ? CoinsBackgroundSprite_
                              : id == "gems" ? GemsBackgroundSprite_
                                             : DefaultBackgroundSprite_;
  if (SwappableBackground_ && behind) SwappableBackground_->SetSprite(behind);
}
void RewardPreviewElement::Setup(const RewardDisplayData& reward, std::int64_t amount) {
  elementId_ = reward.Id;
  Owner().SetActive(true);
  // Icon_ is required, while the other parts are checked because a layout may leave them out.
  Icon_->SetSprite(reward.Picture);
  if (RunnerFace_) ShowRunnerFace(*RunnerFace_, reward);
  if (Name_) Name_->SetText(reward.Name);
  if (RarityImage_ && reward.Rarity) RarityImage_->SetColour(RewardsCatalog::Instance().ColourOf(reward));
  SetAmount(amount);
}
void RewardPreviewElement::SetAmount(std::int64_t amount) {
  // An amount of 150 reads "x150". With 1 the text is emptied rather than skipped, since a reused
  // element may still show an old number.
  if (Amount_) Amount_->SetText(amount > 1 ? Format("<size=70%>x</size>{0}", amount) : "");
}

// ---- a whole parcel ----

void RewardsPreviewWidget::Describe(TypeBuilder<RewardsPreviewWidget>& type) {
  type.Field("DetailsContainer", &RewardsPreviewWidget::DetailsContainer_)
      .Field("ElementTemplate", &RewardsPreviewWidget::ElementTemplate_)
      .Field("PackageArtwork", &RewardsPreviewWidget::PackageArtwork_)
      .Field("CuratedFeaturedImage", &RewardsPreviewWidget::CuratedFeaturedImage_)
      .Field("SubtleFeaturedItemImage", &RewardsPreviewWidget::SubtleFeaturedItemImage_)
      .Field("FeaturedBundleImageResizePercent", &RewardsPreviewWidget::FeaturedBundleImageResizePercent_);
}

void RewardsPreviewWidget::Setup(const AvailableRewards& rewards, std::string_view rewardId, const std::string& picture,
                                 const std::string& featuredArtwork) {
  ShowElements(rewards, rewardId, picture);
  ShowFeatured(rewards.Always, featuredArtwork);
}

void RewardsPreviewWidget::ShowElements(const AvailableRewards& rewards, std::string_view rewardId,
                                        const std::string& picture) {
  const RewardsCatalog& catalog = RewardsCatalog::Instance();
  // Switching all elements off gives them back to NextElement, which hands out inactive ones.
  // Otherwise each Setup would add its elements to those of the last.
  if (DetailsContainer_) DetailsContainer_->EachChild([](SceneObject& element) { element.SetActive(false); });
  if (PackageArtwork_) PackageArtwork_->Owner().SetActive(false);
  // Stands for the parcel as one thing: the large artwork if the layout has one, else a normal
  // element.
  const auto whole = [&]() -> RewardPreviewElement& {
    return PackageArtwork_ ? ListenTo(*PackageArtwork_) : NextElement();
  };

  const Ref<Sprite> shown = picture.empty() ? nullptr : assets->Find<Sprite>(picture);
  if (!shown && !picture.empty()) LogWarning("No picture for rewards: " + picture);
  // Comes before the test for a picture, because a bundle of 500 coins has to show its amount even
  // under a picture of its own.
  if (IsItASingleCurrencyBundle(rewards))
    return whole().Setup(rewards.Always[0].first, rewards.Always[0].second, shown);
  // One picture replaces the list of contents.
  if (shown) return whole().Setup({.Id = std::string(rewardId), .Picture = shown}, 1);
  if (!DetailsContainer_) return whole().Setup(rewardId, 1);
  for (const auto& [id, amount] : rewards.Always) NextElement().Setup(id, amount);
  // All alternatives of a draw share one element that shows their common kind, with the number of
  // rolls as its amount: three rolls read "x3".
  if (!rewards.OneOf.empty()) NextElement().Setup(catalog.GetKindOf(rewards.OneOf), rewards.Rolls);
  for (const ItemSet& set : rewards.Sets) NextElement().Setup(catalog.Get(set), set.Count);
}

// The main item is the first runner, else the first pet, else the first item.
void RewardsPreviewWidget::ShowFeatured(const Amounts& rewards, const std::string& artwork) {
  for (const Ref<Image>& image : {CuratedFeaturedImage_, SubtleFeaturedItemImage_}) {
    if (!image) continue;
    image->BeginRequest();  // drops an artwork that is still being loaded
    image->SetEnabled(false);
  }
  // An artwork prefers the curated image and a catalogue picture the subtle one. If the layout
  // lacks the preferred image, the other is used.
  const bool isCurated = !artwork.empty() ? bool(CuratedFeaturedImage_) : !SubtleFeaturedItemImage_;
  const Ref<Image> image = isCurated ? CuratedFeaturedImage_ : SubtleFeaturedItemImage_;
  if (!image) return;
  if (!artwork.empty()) {
    const auto resize = [image, factor = FeaturedBundleImageResizePercent_](const Sprite* sprite) {
      // The width is kept and the height is multiplied by the factor as it stands: a sprite of 400
      // x 300 with factor 0.5 becomes 400 x 150.
      PartOf<RectTransform>(image->Owner()).SetSize(sprite->Size() * Vec2(1, factor));
    };
    return UI::SpritesLoadingExtensions::LoadAsSprite(artwork, *image, resize);
  }
  const RewardsCatalog& catalog = RewardsCatalog::Instance();
  const auto rank = [&](const auto& reward) {
    return catalog.IsCurrency(reward.first) ? 0 : IsCharacter(reward.first) ? 3 : IsPet(reward.first) ? 2 : 1;
  };
  // Of equal ranks, max_element returns the first. For no rewards it returns end(), which has to
  // be tested before rank reads the entry. A parcel of currencies alone has rank 0 and shows no
  // main item.
  const auto main = std::ranges::max_element(rewards, {}, rank);
  if (main == rewards.end() || rank(*main) == 0) return;
  image->SetSprite(catalog.Get(main->first).Picture);
  image->SetEnabled(true);
}

// The first inactive element, or a new one.
RewardPreviewElement& RewardsPreviewWidget::NextElement() {
  RewardPreviewElement* next = nullptr;
  DetailsContainer_->EachChild([&](SceneObject& child) {
    if (!next && !child.ActiveItself()) next = child.Find<RewardPreviewElement>();
  });
  if (!next) next = &PartOf<RewardPreviewElement>(Instantiate(*ElementTemplate_, DetailsContainer_.Get()));
  // Activated at once, as the next call would otherwise find the same element again.
  next->Owner().SetActive(true);
  return ListenTo(*next);
}

RewardPreviewElement& RewardsPreviewWidget::ListenTo(RewardPreviewElement& element) {
  // Elements are reused and pass through here at each Setup; a second subscription would report
  // one click twice.
  if (!element.OnClicked.Has(this, &RewardsPreviewWidget::RaiseElementClicked))
    element.OnClicked.Add(this, &RewardsPreviewWidget::RaiseElementClicked);
  return element;
}

void RewardsPreviewWidget::SetTouchable(bool on) {
  if (!DetailsContainer_) return;
  auto* group = DetailsContainer_->Find<CanvasGroup>();
  // A CanvasGroup acts on everything below it, so one switch covers all elements, including those
  // added later.
  if (!group) group = &DetailsContainer_->Add<CanvasGroup>();
  group->SetBlocksTouches(on);  // else the button below gets the touches
}

// ---- a step of a track ----

void RewardsProgressBarElement::Describe(TypeBuilder<RewardsProgressBarElement>& type) {
  type.Field("RewardsWidget", &RewardsProgressBarElement::RewardsWidget_)
      .Field("ClaimButton", &RewardsProgressBarElement::ClaimButton_)
      .Field("BackgroundImage", &RewardsProgressBarElement::BackgroundImage_)
      .Field("CurrentSprite", &RewardsProgressBarElement::CurrentSprite_)
      .Field("LockedSprite", &RewardsProgressBarElement::LockedSprite_)
      .Field("UnlockedSprite", &RewardsProgressBarElement::UnlockedSprite_)
      .Field("CallToActionIndicator", &RewardsProgressBarElement::CallToActionIndicator_)
      .Field("LockIndicator", &RewardsProgressBarElement::LockIndicator_)
      .Field("ClaimIndicator", &RewardsProgressBarElement::ClaimIndicator_)
      .Field("AdWatchIndicator", &RewardsProgressBarElement::AdWatchIndicator_);
}

void RewardsProgressBarElement::OnCreate() {
  ClaimButton_->Clicked.Add(this, &RewardsProgressBarElement::Claim);
  RewardsWidget_->OnElementClicked.Add(this, &RewardsProgressBarElement::RaiseElementClicked);
}

void RewardsProgressBarElement::Setup(std::string id, const AvailableRewards& rewards, std::string_view rewardId,
                                      const std::string& picture, bool needsAd, bool showsLock) {
  id_ = std::move(id);
  needsAd_ = needsAd;
  showsLock_ = showsLock;
  RewardsWidget_->Setup(rewards, rewardId, picture);
  SceneObject& button = ClaimButton_->Owner();
  // Exactly one of the two is enabled, so a step with a video can't be claimed by the Enter
  // shortcut.
  PartOf<UI::PressedByEnter>(button).SetEnabled(!needsAd);
  PartOf<UI::CostsSomething>(button).SetEnabled(needsAd);  // a video is a price, too
}

// Every indicator is derived anew from the state, so states may follow each other in any order.
// Just an unlocked step can be claimed; there the elements let touches through to the button,
// while in the other states they take the touches themselves.
void RewardsProgressBarElement::SetState(RewardsProgressBarElementState state) {
  using enum RewardsProgressBarElementState;
  state_ = state;
  ClaimButton_->SetInteractable(state == Unlocked);
  ShowCallToAction(state == Unlocked);
  ShowPart(AdWatchIndicator_, state == Unlocked && needsAd_);
  ShowPart(LockIndicator_, state == Locked && showsLock_);
  ShowPart(ClaimIndicator_, state == Claimed);
  RewardsWidget_->SetTouchable(state != Unlocked);
  FadeBackgroundTo(state == Locked ? LockedSprite_ : UnlockedSprite_);
}

// Has to follow SetState, which would fade this sprite out again in favour of the locked or
// unlocked one.
void RewardsProgressBarElement::SetAsCurrent() { BackgroundImage_->SetSprite(CurrentSprite_); }

// A copy behind the background shows the former sprite until it has faded out.
void RewardsProgressBarElement::FadeBackgroundTo(const Ref<Sprite>& sprite) {
  constexpr float Fades = 0.5f;  // seconds
  // With the same sprite a fade that is under way goes on undisturbed.
  if (BackgroundImage_->Sprite() == sprite) return;
  backgroundFading_.Kill();
  const SceneObject& background = BackgroundImage_->Owner();
  // The copy has to be made before the sprite and alpha change below, since it takes over the old
  // look.
  SceneObject& former = Instantiate(background, background.Parent());
  // Taking the background's index moves the background one place up, and later siblings are drawn
  // on top.
  former.SetSiblingIndex(background.SiblingIndex());
  FadeTo(PartOf<engine::Image>(former), 0, Fades).SetUnscaled().OnComplete([&former] { Destroy(&former); });
  BackgroundImage_->SetSprite(sprite);
  BackgroundImage_->SetAlpha(0);
  backgroundFading_ = FadeTo(*BackgroundImage_, 1, Fades).SetUnscaled();
}

// The frame around a reward fades away once the reward is taken.
void RewardsProgressBarElement::ShowCallToAction(bool on) {
  constexpr float Fades = 0.5f;  // seconds
  // A fade still running would switch the frame off at its end, even if it has just been shown
  // again.
  fading_.Kill();
  auto& group = PartOf<CanvasGroup>(*CallToActionIndicator_);
  if (on || !CallToActionIndicator_->ActiveInScene()) {
    // An earlier fade may have stopped halfway, so the alpha is restored. A frame that isn't
    // visible needs no fade and is switched off directly.
    group.SetAlpha(1);
    return CallToActionIndicator_->SetActive(on);
  }
  fading_ = FadeTo(group, 0, Fades).SetUnscaled().OnComplete([this] { CallToActionIndicator_->SetActive(false); });
}

// ---- odds ----

void WeightedRewardPreview::Describe(TypeBuilder<WeightedRewardPreview>& type) {
  type.Field("RarityPreviewElement", &WeightedRewardPreview::RarityPreviewElement_)
      .Field("SpecificPreviewElement", &WeightedRewardPreview::SpecificPreviewElement_)
      .Field("WeightText", &WeightedRewardPreview::WeightText_);
}

std::string WeightedRewardPreview::PercentOf(double share) {
  // Halves go to the even number: 0.125 gives "12%" and 0.375 gives "38%". Each share is rounded
  // by itself, so three equal thirds read 33% and add up to 99.
  return Format("{0}%", ToInt32(RoundHalfToEven(100 * share)));
}

void WeightedRewardPreview::Setup(std::string_view id, std::int64_t amount, double share,
                                  const Ref<Sprite>& rarityIcon) {
  // Exactly one of the two elements is shown. The icon is also passed on as the picture; when it
  // is null, the element uses the catalogue's picture for the id.
  RarityPreviewElement_->Owner().SetActive(bool(rarityIcon));
  SpecificPreviewElement_->Owner().SetActive(!rarityIcon);
  (rarityIcon ? RarityPreviewElement_ : SpecificPreviewElement_)->Setup(id, amount, rarityIcon);
  WeightText_->SetText(PercentOf(share));
}

}  // namespace Vantor::Rewards
