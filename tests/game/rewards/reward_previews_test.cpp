/*
 * Checks how gifts are previewed: as rows of elements, as single pictures with a background, as
 * steps of a progress bar and as one featured picture. Most tests write a small template into the
 * assets, instantiate it and call Setup or SetState, then read sprites, texts and visibility back
 * from the scene objects. The tests of fades also run the game for part of the fade and then past
 * its end, so their waiting times depend on how long a fade lasts.
 */
#include "game/rewards/reward_previews.h"

#include <gtest/gtest.h>

#include "account/signed_in_player.h"
#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/text/text.h"
#include "engine/ui/canvas.h"
#include "engine/ui/canvas_group.h"
#include "engine/ui/rect_transform.h"
#include "framework/objects/part_of.h"

namespace Vantor::Rewards {

TEST(RewardPreviews, ShowEachThingOfAGiftAndUseTheirPlacesAgain) {
  TestGame game;
  const SignedInPlayer player(game);
  assets->AddText("line", R"({"type": "Template", "root": {
    "components": [{"type": "HorizontalLayout"}, {"type": "RewardsPreviewWidget", "DetailsContainer": "#", "ElementTemplate": "ui/kit/reward"}],
    "children": [{"extends": "ui/kit/reward", "name": "Sample", "amount": "77"}]}})");
  auto& widget = Instantiate(*assets->Find<RewardsPreviewWidget>("line"), &game.Add<Canvas>("Screen").Owner());
  // Lists the amounts of the active children only, because places that are not in use stay in the
  // row as inactive objects. The markup around the x is dropped to keep the expected strings
  // short.
  const auto amounts = [&] {
    std::string all;
    widget.Owner().EachChild([&](SceneObject& gift) {
      if (gift.ActiveItself())
        all += "[" + Replace(gift.Child("Amount")->Find<Label>()->Text(), "<size=70%>x</size>", "x") + "]";
    });
    return all;
  };
  std::string touched;
  widget.OnElementClicked.Add([&](const std::string& id, SceneObject&) { touched += id; });

  widget.Setup({.Always = {{"coins", 1500}, {"pet_mossmoth", 1}},
                .Sets = {{.Category = "Gear", .Count = 2}},
                .OneOf = {{.Gives = {{"pet_mossmoth", 1}}}},
                .Rolls = 3});
  // A single pet shows no amount, hence the empty pair. The choice rolled three times gives x3,
  // and the set with a count of 2 gives x2.
  EXPECT_EQ(amounts(), "[x1500][][x3][x2]");
  widget.Setup({.Always = {{"gems", 5}}});
  EXPECT_EQ(amounts(), "[x5]");
  // The four places of the first Setup are still there: one now shows the gems and three are
  // inactive.
  EXPECT_EQ(widget.Owner().ChildCount(), 4);
  // This place showed something else before, so the click must report the id it was given last.
  widget.Owner().Child(0)->Find<Button>()->Click();
  EXPECT_EQ(touched, "gems");

  widget.Setup({.Always = {{"gems", 5}}}, "gems_once", "icons/star");
  EXPECT_EQ(amounts(), "[x5]") << "also with a picture of its own";
  // With a picture of its own, a single gift keeps its amount, but two gifts merge into one
  // element, which has no amount to show.
  widget.Setup({.Always = {{"gems", 5}, {"coins", 1}}}, "gems_once", "icons/star");
  EXPECT_EQ(amounts(), "[]");
}

TEST(RewardPreviews, CanShowAHeapOfCoinsBeforeABackgroundOfTheirOwn) {
  TestGame game;
  const SignedInPlayer player(game);
  assets->AddText("gift", R"({"type": "Template", "root": {"components": [{"type": "RectTransform"}, {"type": "Image"},
      {"type": "RewardPreviewElement", "Icon": "#Icon", "SwappableBackground": "#", "CoinsBackgroundSprite": "icons/star",
       "DefaultBackgroundSprite": "icons/heart", "ShowBundleVersionForCurrencies": true}],
    "children": [{"name": "Icon", "components": [{"type": "RectTransform"}, {"type": "Image"}]}]}})");
  auto& gift = Instantiate(*assets->Find<RewardPreviewElement>("gift"), &game.Add<Canvas>().Owner());
  const RewardsCatalog& catalog = RewardsCatalog::Instance();
  const auto& icon = *gift.Owner().Child("Icon")->Find<Image>();
  const auto& behind = *gift.Owner().Find<Image>();
  // If both pictures were the same, the checks below could not tell one coin from a heap.
  ASSERT_NE(catalog.HeapOf("coins"), catalog.Get("coins").Picture);
  gift.Setup("coins", 1);
  EXPECT_EQ(icon.Sprite(), catalog.Get("coins").Picture);
  EXPECT_EQ(behind.Sprite(), assets->Find<Sprite>("icons/star"));
  gift.Setup("coins", 2);
  EXPECT_EQ(icon.Sprite(), catalog.HeapOf("coins"));
  gift.Setup("pet_mossmoth", 1);
  EXPECT_EQ(behind.Sprite(), assets->Find<Sprite>("icons/heart"));
}

TEST(RewardPreviews, TheFrameOfATakenGiftFadesAway) {
  TestGame game;
  SceneObject& gift = *Instantiate(*assets->Find<SceneObject>("ui/widgets/season_step")).Child("FreeRewardsElement");
  auto& step = PartOf<RewardsProgressBarElement>(gift);
  const SceneObject& frame = *gift.Child("CallToActionIndicator");
  // The second round shows that the frame comes back at full alpha after it has faded out and been
  // switched off.
  for (int times = 0; times < 2; ++times) {
    step.SetState(RewardsProgressBarElementState::Unlocked);
    EXPECT_TRUE(frame.ActiveItself());
    EXPECT_EQ(PartOf<CanvasGroup>(frame).Alpha(), 1);
    step.SetState(RewardsProgressBarElementState::Claimed);
    // After 0.25 s the fade is under way, and after 0.55 s in all it must be over.
    game.Run(0.25);
    EXPECT_LT(PartOf<CanvasGroup>(frame).Alpha(), 1);
    game.Run(0.3);
    EXPECT_FALSE(frame.ActiveItself());
  }
}

TEST(RewardPreviews, TheBackgroundOfAStepFadesFromOneStateToTheNext) {
  TestGame game;
  SceneObject& gift = *Instantiate(*assets->Find<SceneObject>("ui/widgets/season_step")).Child("FreeRewardsElement");
  auto& step = PartOf<RewardsProgressBarElement>(gift);
  const auto& background = PartOf<Image>(*gift.Child("Background"));
  step.SetState(RewardsProgressBarElementState::Locked);
  // Lets the change to Locked finish first, since a fade adds a child for the former picture and
  // would spoil the count.
  game.Run(0.6);
  const int parts = gift.ChildCount();
  step.SetState(RewardsProgressBarElementState::Claimed);
  game.Run(0.25);
  EXPECT_EQ(background.Sprite(), assets->Find<Sprite>("ui/slabs/row"));
  EXPECT_LT(background.Alpha(), 1);
  // During the fade the former picture lies on a sibling directly before the background. It is
  // removed at the end, which brings the count back to parts.
  const SceneObject& former = *gift.Child(background.Owner().SiblingIndex() - 1);
  EXPECT_EQ(PartOf<Image>(former).Sprite(), assets->Find<Sprite>("ui/slabs/row_locked"));
  game.Run(0.3);
  EXPECT_EQ(background.Alpha(), 1);
  EXPECT_EQ(gift.ChildCount(), parts);
  // No time passes between this call and the check, so the sprite has to change at once.
  step.SetAsCurrent();
  EXPECT_EQ(background.Sprite(), assets->Find<Sprite>("ui/slabs/row_current"));
}

TEST(RewardPreviews, FeatureTheMainItemUnlessTheWareHasArtOfItsOwn) {
  TestGame game;
  const SignedInPlayer player(game);
  assets->AddText("featured", R"({"type": "Template", "root": {
    "components": [{"type": "RectTransform"}, {"type": "RewardsPreviewWidget", "DetailsContainer": "#Rewards", "ElementTemplate": "ui/kit/reward",
      "SubtleFeaturedItemImage": "#Art", "FeaturedBundleImageResizePercent": 0.5}],
    "children": [{"name": "Rewards", "components": [{"type": "RectTransform"}]}, {"extends": "ui/kit/icon", "name": "Art"}]}})");
  auto& widget = Instantiate(*assets->Find<RewardsPreviewWidget>("featured"), &game.Add<Canvas>().Owner());
  const auto& art = PartOf<Image>(*widget.Owner().Child("Art"));
  // The character is chosen as the main item although it stands last, behind the coins and the
  // egg.
  const AvailableRewards rewards{.Always = {{"coins", 5}, {"egg_ruby", 1}, {"character_hadra", 1}}};
  widget.Setup(rewards);
  EXPECT_TRUE(art.Enabled());
  EXPECT_EQ(art.Sprite(), RewardsCatalog::Instance().Get("character_hadra").Picture);
  // The fourth argument is the art of the ware itself and takes precedence over the picture of the
  // character.
  widget.Setup(rewards, "", "", "icons/star");
  game.Run(0.2);
  EXPECT_EQ(art.Sprite(), assets->Find<Sprite>("icons/star"));
  EXPECT_EQ(PartOf<RectTransform>(art.Owner()).Size(), Vec2(64, 32));
  // Coins alone are not featured, so the image is switched off rather than left with the former
  // art.
  widget.Setup({.Always = {{"coins", 5}}});
  EXPECT_FALSE(art.Enabled());
}

TEST(RewardPreviews, RoundOddsToWholePercents) {
  // 12.5 and 37.5 are exact ties in binary, and both go to the even neighbour: 12 and 38. Rounding
  // halves up would give 13 for the first.
  EXPECT_EQ(WeightedRewardPreview::PercentOf(0.125), "12%");
  EXPECT_EQ(WeightedRewardPreview::PercentOf(0.375), "38%");
}

}  // namespace Vantor::Rewards
