/*
 * Plays the popup that unwraps rewards inside a started game, with taps at points of the screen. A
 * gift consists of a promise, from which the popup knows what to show, and a task that books the
 * reward and may be slow or fail. The tests start both through the rewards processor, wait with
 * Comes until the scene reaches a state and then go on. The task returned by the processor tells
 * whether the whole giving has ended.
 */
#include <gmock/gmock.h>

#include "engine/loop/time.h"
#include "engine/scenes/scenes.h"
#include "engine/ui/rect_transform.h"
#include "game/account/player/vnt_player_data.h"
#include "game/rewards/rewards_popup.h"
#include "game/ui/framework/view_id.h"
#include "game/ui/popups/placeholder_popup.h"
#include "game/ui/popups/try.h"
#include "startup/started_game.h"

namespace Vantor::Rewards {
namespace {

using testing::ElementsAre;
using testing::EndsWith;

// Gifts that are unwrapped in front of the title.
struct Unwrapping : StartedGame {
  // The canvas with the start button is removed, so later taps cannot land on it.
  Unwrapping() {
    TitleComes();
    Game.Run(1);
    Destroy(&scenes->FindByName("StartButton")->FindInParents<Canvas>()->Owner());
  }
  // Null while the popup is not open, which the tests also use to see that it has closed.
  static UI_ViewRewardsPopup* View() { return Service<UI::UIManager>().GetView<UI_ViewRewardsPopup>(); }
  static bool CanGoOn() { return View() && View()->Owner().Child("AcceptButton")->ActiveInScene(); }
  void GoOn() {
    Game.Run(0.7);  // all gifts have come by then
    Tap({540, 230});
  }
  // Null both when there is no popup and when no gift is being shown alone.
  static const SceneObject* Alone() {
    return View() ? View()->Owner().Child("SingleElementContainer")->Child(0) : nullptr;
  }
  // Names of the gifts that are shown alone, one after the other, until all lie there together.
  std::vector<std::string> Moments() {
    std::vector<std::string> names;
    // Going on is also possible once all gifts lie together, but then Alone() is null. The loop
    // ends there without a tap, so the caller still has to call GoOn to close the popup.
    while (Comes([] { return CanGoOn(); }) && Alone()) {
      names.push_back(Alone()->Child("Words/NameLabel")->Find<Label>()->Text());
      GoOn();
      Game.Run(0.1);
    }
    return names;
  }
  // The amounts are taken by value because the coroutine reads them after it was suspended, when
  // temporaries of the caller may be gone.
  static Task<GrantedReward> Book(Amounts currencies, Amounts items, double after = 0) {
    co_await RealSeconds(after);
    const ChangeResult result = co_await Service<NakamaSystem>().Apply({.Currencies = currencies, .GrantItems = items});
    co_return GrantedReward{.Currencies = currencies, .Items = items, .Instances = result.GrantedInstances};
  }
  // The promise lists currencies before items, and the booking that fulfils it gets the same
  // amounts, delayed by the given seconds.
  static Task<> Give(std::string id, Amounts currencies, Amounts items, double after = 0) {
    AvailableRewards promised{.Always = currencies};
    promised.Always.insert(promised.Always.end(), items.begin(), items.end());
    return Service<RewardsProcessor>().Give({.Id = id, .Promised = promised}, Book(currencies, items, after));
  }
  static int Coins() { return VNTPlayerData::Instance()->Wallet().Coins(); }
};

TEST_F(Unwrapping, ShowsAThingThatNobodyHasPromised) {
  Service<RewardsProcessor>().Give({}, Book({{"gems", 5}}, {{"egg_chest", 1}}));
  EXPECT_TRUE(Comes([] { return View() != nullptr; }, 5));
}

TEST_F(Unwrapping, AChestOpensByItselfAndEachThingStaysUntilThePlayerGoesOn) {
  const int before = Coins();
  const Task<> giving = Give("valley_chest", {{"gems", 1}, {"coins", 20}},
                             {{"pet_mossmoth", 1}, {"Gear_SnackPack_Rare", 1}, {"Gear_SpringBoots_Common", 2}});
  ASSERT_TRUE(Comes(View));
  Game.Run(0.9);
  EXPECT_EQ(Coins(), before + 20) << "it is his before he sees it";
  EXPECT_FALSE(Alone());
  ASSERT_TRUE(Comes([] { return Alone(); }, 1));
  // Nobody taps for five seconds, yet Moments() below still finds all five things, so the first
  // one has waited.
  Game.Run(5);
  EXPECT_EQ(View()->Owner().Child("ChestContainer/Chest")->LocalScale().x, 0);
  // The things appear in the reverse order of the promise, which was gems, coins, pet, snack pack,
  // boots. Only the end of the pet's name is compared, as something else stands before it.
  EXPECT_THAT(Moments(), ElementsAre("Spring Boots", "Snack Pack", EndsWith(" the Mossmoth"), "Coins", "Gem"));
  ASSERT_TRUE(CanGoOn());
  EXPECT_EQ(View()->Owner().Child("Rewards/ElementsGridLayoutGroup")->ChildCount(), 5);
  // Seeing everything is not enough: the giving ends only after the last tap has closed the popup.
  EXPECT_FALSE(giving.Done());
  GoOn();
  EXPECT_TRUE(Comes([&] { return giving.Done() && !View(); }, 1));
}

TEST_F(Unwrapping, ATapOnAThingExplainsItAndOneBesideGoesOn) {
  Give("", {{"coins", 20}}, {{"Gear_SnackPack_Rare", 1}});
  ASSERT_TRUE(Comes([] { return Alone(); }));
  // A Ref becomes empty when its object is destroyed, so it can be tested at the end where a plain
  // pointer could not.
  const Ref<const SceneObject> first = Alone();
  Game.Run(0.7);
  Tap({540, 1060});
  Game.Run(0.5);
  EXPECT_TRUE(UI::UI_Tooltip::IsAnyShown());
  EXPECT_TRUE(first);
  // This one tap beside the thing both closes the tooltip and takes the first gift away.
  Tap({100, 1700});
  Game.Run(0.5);
  EXPECT_FALSE(UI::UI_Tooltip::IsAnyShown());
  EXPECT_FALSE(first);
}

TEST_F(Unwrapping, AChestEggBreaksBeforeItsChestOpens) {
  Service<RewardsProcessor>().Give({.Id = "egg_chest",
                                    .Promised = {.Always = {{"coins", 20}}, .Sets = {{.Category = "Gear"}}},
                                    .Source = Analytics::EconomyTransactionSource::LootHub},
                                   Book({{"coins", 20}}, {{"Gear_SnackPack_Rare", 1}}));
  ASSERT_TRUE(Comes(View));
  const SceneObject& chest = *View()->Owner().Child("ChestContainer/Chest");
  const SceneObject* const egg = View()->Owner().Child("EggContainer/chest(Clone)");
  ASSERT_TRUE(egg && egg->ActiveInScene());
  // The chest is already part of the view but stays inactive until the egg has broken.
  EXPECT_FALSE(chest.ActiveInScene());
  EXPECT_TRUE(Comes([&] { return chest.ActiveInScene(); }, 3));
  EXPECT_FALSE(egg->ActiveInScene());
}

TEST_F(Unwrapping, AnAmountStandsBelowItsPicture) {
  Give("valley_chest", {{"coins", 20}}, {});
  // Waits for the full scale, since corners measured while the gift is still growing would not be
  // its final ones.
  ASSERT_TRUE(Comes([&] { return Alone() && Alone()->LocalScale().x == 1; }, 5));
  const auto corners = [&](const char* part) { return Alone()->Child(part)->Find<RectTransform>()->WorldCorners(); };
  // The upper edge of the lower part is compared with the lower edge of the part above, so the two
  // may not overlap.
  EXPECT_LT(corners("Words/Quantity")[1].y, corners("Frame")[0].y);
  EXPECT_LT(corners("Words/NameLabel")[1].y, corners("Words/Quantity")[0].y);
}

TEST_F(Unwrapping, SeveralGiftsWaitForEachOther) {
  // Both are given at once. The second must wait for the first popup to be finished, and each task
  // ends with its own gift.
  const Task<> first = Give("", {}, {{"pet_mossmoth", 1}}), second = Give("", {}, {{"character_hadra", 1}});
  for (const auto& [giving, name] : {std::pair(first, "Mossmoth"), std::pair(second, "Hadra")}) {
    ASSERT_TRUE(Comes(CanGoOn));
    EXPECT_THAT(scenes->FindByName("NameLabel")->Find<Label>()->Text(), EndsWith(name));
    EXPECT_FALSE(giving.Done());
    GoOn();
    EXPECT_TRUE(Comes([&] { return giving.Done(); }));
  }
}

TEST_F(Unwrapping, ASlowAnswerCanBeLeftAlone) {
  const int before = Coins();
  // The booking takes 6 s, but the popup can be left within 5 s because it shows what was
  // promised. The coins are added only when the answer arrives, and the giving stays open until
  // then.
  const Task<> giving = Give("", {{"coins", 20}}, {}, 6);
  ASSERT_TRUE(Comes(CanGoOn, 5));
  GoOn();
  ASSERT_TRUE(Comes([] { return !View(); }, 1));
  EXPECT_EQ(Coins(), before);
  EXPECT_TRUE(Comes([&] { return giving.Done(); }));
  EXPECT_EQ(Coins(), before + 20);
}

TEST_F(Unwrapping, AClaimThatFailsLeavesNoChestBehindAndTheMessageStays) {
  // The unknown currency makes the booking fail after 2 s. The processor and TryOn share this one
  // task, so the same failure closes the chest and brings up the message.
  const Task<GrantedReward> claim = Book({{"no_such_thing", 20}}, {}, 2);
  const Task<> giving = Service<RewardsProcessor>().Give({.Id = "valley_chest"}, claim);
  UI::TryOn(Service<UI::UIManager>(), claim);
  ASSERT_TRUE(Comes(View));
  EXPECT_TRUE(Comes([&] { return giving.Done() && !View(); }, 4));
  EXPECT_TRUE(giving.Failed());
  Game.Run(1);
  EXPECT_EQ(Service<UI::UIManager>().GetViewIdWithFocus(), UI::ViewId::Placeholder);
}

TEST_F(Unwrapping, AQuestionAboveAClaimThatFailsStaysUntilItIsAnswered) {
  const Task<> giving = Service<RewardsProcessor>().Give({.Id = "valley_chest"}, Book({{"no_such_thing", 20}}, {}, 2));
  ASSERT_TRUE(Comes(View));
  const Task<bool> answer = UI::ShowMessage({.Text = "Really?", .Ok = "Yes"});
  ASSERT_TRUE(Comes([&] { return !View()->HasFocus(); }));
  // Three seconds are longer than the 2 s until the claim fails, so the failure happens while the
  // question is still open.
  Game.Run(3);
  EXPECT_FALSE(answer.Done());
  Service<UI::UIManager>().GetView<UI::PlaceholderPopup>()->ClosePopup(true);
  EXPECT_TRUE(Comes([&] { return answer.Done() && giving.Done() && !View(); }, 2));
  Give("", {}, {{"pet_mossmoth", 1}});
  EXPECT_TRUE(Comes(View)) << "later gifts are still shown";
}

}  // namespace
}  // namespace Vantor::Rewards
