/*
 * Checks how rewards are sorted into kinds before opening, and how a gift is shown while the
 * server books it. The first test runs a table of rewards through the classifying functions. The
 * others hand ShownRewards a promise together with a Book task, then step frames and compare the
 * purse label or the reported items.
 */
#include "account/player_world.h"
#include "engine/data/assets.h"
#include "engine/ui/canvas.h"
#include "engine/ui/label.h"
#include "framework/events/game_event_system.h"
#include "game/rewards/rewards_catalog.h"
#include "game/rewards/shown_rewards.h"
#include "services/backend/achievements_system.h"

namespace Vantor::Rewards {

TEST(KindsOfGifts, AreToldBeforeTheyAreOpened) {
  TestGame game;
  const AvailableRewards nothing, coins{.Always = {{"coins", 5}}}, two{.Always = {{"coins", 5}, {"gems", 1}}},
      thing{.Always = {{"coins", 5}, {"Gear_SnackPack_Rare", 1}}}, eggs{.OneOf = {{.Gives = {{"pet_mossmoth", 1}}}}},
      runners{.OneOf = {{.Gives = {{"character_hadra", 1}}}}}, gear{.Sets = {{.Category = "Gear"}}},
      mixed{.OneOf = {{.Gives = {{"pet_mossmoth", 1}}}, {.Gives = {{"character_hadra", 1}}}}};
  // Each row pairs an id and a reward with the four expected answers. Coins alone are a single
  // bundle, while coins with gems still fly but are no bundle. The same coins become a chest under
  // the id VALLEY_CHEST, and a choice between a pet and a character is a chest, not an egg.
  struct {
    const char* id;
    const AvailableRewards& rewards;
    bool flies, bundle, chest, egg;
  } const table[] = {{"", nothing, true, false, false, false},  {"", coins, true, true, false, false},
                     {"", two, true, false, false, false},      {"VALLEY_CHEST", coins, true, true, true, false},
                     {"", thing, false, false, false, false},   {"", eggs, false, false, false, true},
                     {"", runners, false, false, false, false}, {"", gear, false, false, true, false},
                     {"", mixed, false, false, true, false},    {"egg_ruby", eggs, false, false, false, true}};
  for (const auto& [id, rewards, flies, bundle, chest, egg] : table) {
    const auto row = &rewards - &nothing;
    EXPECT_EQ(ContainsOnlyGuaranteedCurrencies(rewards), flies) << row;
    EXPECT_EQ(IsItASingleCurrencyBundle(rewards), bundle) << row;
    EXPECT_EQ(IsItAChest(id, rewards), chest) << row;
    EXPECT_EQ(IsItAnEgg(rewards), egg) << row;
  }
}

struct GiftsTest : PlayerWorld {
  GiftsTest() {
    player->ExposeGlobal();
    Purses = &Instantiate(*assets->Find<SceneObject>("ui/widgets/purses"), &Game.Add<Canvas>("Screen").Owner());
    Pass(0.1);
  }
  // Steps whole frames until the time is used up: Pass(1 / 60.0) makes exactly one step.
  void Pass(double seconds) {
    for (double passed = 0; passed < seconds; passed += 1 / 60.0) {
      GameEventSystem::Inst().EndFrame();
      Game.Step(1 / 60.0);
    }
  }
  // Reads the balance on screen, not the account, so it follows the counting animation. The text
  // must start with a number or std::stoi throws.
  int Coins() const { return std::stoi(Purses->Child("Coins/Amount")->Find<Label>()->Text()); }
  // Amounts are taken by value, so the coroutine keeps its own copies while it waits for the
  // server.
  static Task<GrantedReward> Book(Amounts currencies, Amounts items = {}) {
    auto& server = Services().Resolve<NakamaSystem>();
    const ChangeResult result = co_await server.Apply({.Currencies = currencies, .GrantItems = items});
    co_return GrantedReward{.Currencies = currencies, .Items = items, .Instances = result.GrantedInstances};
  }
  Ref<SceneObject> Purses;
  engine::Owned<ShownRewards> Giver = MakeOwned<ShownRewards>();
};

TEST_F(GiftsTest, CoinsAreCountedUpOnceTheyArePaid) {
  const int before = Coins();
  const Task<> giving = Giver->Give({.Promised = {.Always = {{"coins", 500}}}, .From = Purses}, Book({{"coins", 500}}));
  // Runs for 180 frames, three seconds. A frame may add at most 99 coins, so the 500 need at least
  // six frames and cannot appear in one jump.
  for (int frame = 0, shown = before; frame < 180; ++frame, shown = Coins()) {
    Pass(1 / 60.0);
    EXPECT_GE(Coins(), shown);  // the displayed balance grows step by step
    EXPECT_LT(Coins(), shown + 100);
  }
  EXPECT_TRUE(giving.Done());
  EXPECT_EQ(Coins(), before + 500);
}

TEST_F(GiftsTest, AClaimThatFailsLeavesThePurseRight) {
  const int before = Coins();
  // The promise says 500 coins but the booking asks for a different currency, which is refused;
  // the promised amount must not stay on the label.
  const Task<> giving =
      Giver->Give({.Promised = {.Always = {{"coins", 500}}}, .From = Purses}, Book({{"no_coins", 5}}));
  Pass(0.5);
  EXPECT_TRUE(IsRefused(giving));
  EXPECT_EQ(Coins(), before);
  // A later payment has to add exactly its own 7, showing that nothing of the failed gift is still
  // pending.
  Give({{"coins", 7}});
  EXPECT_EQ(Coins(), before + 7);
}

TEST_F(GiftsTest, NewItemsAreToldAtOnce) {
  std::string told;
  // Captures told by reference, so it has to outlive the calls; at(0) throws if the list is empty.
  Giver->OnItemsRewarded.Add([&](const std::vector<ItemPtr>& items, auto) { told = items.at(0)->Id(); });
  const Task<> giving = Giver->Give({.Promised = {.Always = {{"pet_mossmoth", 1}}}}, Book({}, {{"pet_mossmoth", 1}}));
  Pass(0.5);
  EXPECT_EQ(told, "pet_mossmoth");
}

}  // namespace Vantor::Rewards
