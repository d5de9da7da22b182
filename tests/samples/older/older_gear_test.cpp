/*
 * Tests the older gear from its data to its effects in a run. The first tests read rewards, prices
 * and a popup from assets; those on OlderGearOwner pay for levels, merge and wear pieces through a
 * player's wallet and inventory; those on OlderGearInARun attach effects to a runner and trigger
 * them by gestures. Calls to the backend are waited for with Await, so the checks after them see
 * the finished result. Expected numbers depend on the sample table and equipment assets.
 */
#include "account/player_world.h"
#include "engine/data/json_text.h"
#include "engine/ui/button.h"
#include "game/enemies/enemy.h"
#include "game/ui/framework/ui_manager.h"
#include "game/ui/framework/view_id.h"
#include "powers/run_with_powers.h"
#include "samples/older/gear/active_gear_effect.h"
#include "samples/older/gear/dismantle_result_popup.h"
#include "samples/older/gear/gear_equipment_data.h"

namespace Vantor::GearSystem {
namespace {

using namespace RewardsSystem;

// Hands out the loaded asset itself, not a copy. The test that adds a piece therefore works on a
// Copy.
const GearTable& Table() { return *assets->Find<GearTable>("samples/older/gear/gear_table"); }

TEST(OlderGear, ItsRewardsAndTheirOptionsAreReadFromData) {
  const TestGame game;
  const auto list = FromJson<RewardProbabilitiesList>(R"({"GearTable": "samples/older/gear/gear_table", "Rewards": [
      {"type": "RewardCoin"}, {"type": "RewardGear", "GearTable": "samples/older/gear/gear_table", "GearId": 2}]})");
  ASSERT_EQ(list.Rewards.size(), 2u);
  EXPECT_EQ(list.Rewards[0]->Type, RewardType::Coin);
  // The data gives no amount, so this is the default.
  EXPECT_EQ(list.Rewards[0]->Amount, 1);
  // A cast to a reference throws if the reward has another type, which fails the test at this
  // point.
  const auto& gear = dynamic_cast<const RewardGear&>(*list.Rewards[1]);
  EXPECT_EQ(gear.GetGearList().at(1), std::pair(std::string("2 - Old Boots"), gear.GearId));
  EXPECT_TRUE(RewardGear().GetGearList().empty());

  const auto options = list.GetRewardOptionsList();
  ASSERT_EQ(options.size(), 8u);
  // Of the eight options the third, the gear, is the only one with UseProbability off. It must
  // also have received the table of the list.
  for (const auto& option : options) EXPECT_EQ(option->UseProbability, option != options[2]);
  EXPECT_EQ(dynamic_cast<const RewardGear&>(*options[2]).GearTable, list.GearTable);
}

TEST(OlderGear, ANewPieceHasAPriceForEachLevelAndKeepsItWhenTheTableGrows) {
  using enum GearRarities;
  const TestGame game;
  const Owned<GearTable> table = Copy(Table());
  LegacyGearConfig& owl = table->CreateNewGear(GearTypes::CompanionPet);
  EXPECT_EQ(owl.GetDisplayName(), "7 - New Gear");
  EXPECT_EQ(owl.ScrollKindPrint(), "Companion Pet");
  EXPECT_TRUE(owl.Abilities.RarityUpgradesList.empty());
  table->UpdateValuesBasedOnCustomRarity();
  EXPECT_EQ(owl.Abilities.RarityUpgradesList.size(), 6u);
  const auto priceOf = [&](GearRarities rarity, int level) { return owl.GetUpgradePrice(rarity, level).Price; };
  // Level 2 is within the five common levels, so the rarer pieces take the common price of 20
  // there. Level 6 is beyond them, so rare and epic pieces fall back on 70, the price set for the
  // rare one.
  owl.SetUpgradePrice(Common, {.Level = 2, .Price = 20});
  owl.SetUpgradePrice(Rare, {.Level = 1, .Price = 70});
  owl.SetUpgradePrice(Common, {.Level = 6, .Price = 90});  // there is no such level
  // Done twice to show that a repeat leaves the prices as the first pass made them.
  for (int i = 0; i < 2; ++i) table->UpdateAllLevelAmount(5, 10, 15);
  EXPECT_EQ(priceOf(Common, 6), 0);
  for (const GearRarities rarity : {Common, Rare, Epic}) EXPECT_EQ(priceOf(rarity, 2), 20) << "as for the common piece";
  for (const GearRarities rarity : {Rare, Epic}) EXPECT_EQ(priceOf(rarity, 6), 70) << "the first price of its own";
  EXPECT_EQ(owl.RarityUpgradesList.back().Levels.size(), 5u) << "mythical pieces stay as they are";
  // A random draw can be compared with a fixed piece because piece 4 has to be the one totem in
  // the table.
  EXPECT_EQ(table->GetRandomElement(GearSuperType::Totem), table->GetGearById(4));
}

TEST(OlderGear, RewardsOfADismantledPieceAreShown) {
  TestGame game;
  // A manager with two components is enough for the popup. Its "#" fields refer to no separate
  // canvas asset.
  assets->AddText("manager",
                  R"({"guid": "7f0e3a52-9f0b-4bb1-8a3a-0d7c9b1f5e11", "type": "Template", "root": {"components": [
      {"type": "UIManager", "GlobalUiCanvas": "#", "FTUEUiCanvas": "#", "ViewCatalog": "ui/view_catalog"}, {"type": "Canvas"}]}})");
  auto& views = *Instantiate(*assets->Find<SceneObject>("manager")).Find<UI::UIManager>();
  // Puts the sample's popup in place of the one that the catalog would supply for this view.
  views.SetTemplate(UI::ViewId::GearDismantleResultPopup, assets->Find<SceneObject>("samples/older/gear/dismantled"));
  // The locator has to exist before the manager can be registered, and the popup is opened after
  // both.
  ServiceLocator::Initialize();
  Services().Register(&views);
  ToGearDismantleResultPopUp(Table().Settings().DismantleRewardsList().front().Rewards);
  game.Run(1);
  const auto* const popup = views.GetView(UI::ViewId::GearDismantleResultPopup);
  ASSERT_TRUE(popup);
  EXPECT_EQ(popup->Owner().Child("Popup/Rewards")->ChildCount(), 3);
  popup->Owner().Child("Popup/BtnClose")->Find<Button>()->Click();
  // The view is gone only after the game has run on, so the check waits for a second.
  game.Run(1);
  EXPECT_FALSE(views.GetView(UI::ViewId::GearDismantleResultPopup));
}

struct OlderGearOwner : PlayerWorld {
  OlderGearOwner() { player->ExposeGlobal(); }
};

TEST_F(OlderGearOwner, PaysALevelWithCoinsAndScrollsUpToTheHighest) {
  const LegacyGearConfig& whip = *Table().GetGearById(1);
  const LegacyGearSettings& settings = Table().Settings();
  Gear gear{{.ID = 1, .Level = 3}};
  EXPECT_FALSE(settings.CanLevelUpGear(gear, whip)) << "without a scroll";
  // One level costs 150 coins and 3 scrolls here: the scrolls go from 9 to 6 as the piece goes
  // from level 3 to 4.
  Give({{"coins", 400}, {"gfTool", 9}});
  const int coins = player->Wallet().Coins();
  gear = Await(settings.LevelUpGear(gear, whip));
  EXPECT_EQ(gear.Level, 4);
  EXPECT_EQ(player->Wallet().Coins(), coins - 150);
  EXPECT_EQ(player->Wallet().GetCurrencyAmount("gfTool"), 6);
  // Two calls for the one level that is left: the piece reaches 5, and the surplus call must
  // return it without a sixth level.
  gear = Await(settings.LevelUpGear(gear, whip));
  gear = Await(settings.LevelUpGear(gear, whip));
  EXPECT_EQ(gear.Level, 5);
  gear = {{.ID = 1, .Rarity = GearRarities::Legendary}};
  EXPECT_FALSE(settings.CanLevelUpGear(gear, whip)) << "that rarity has no levels";
}

TEST_F(OlderGearOwner, IsLevelledMergedAndWornOnTheBackend) {
  Give({{"coins", 100}}, {{"user_equipment", 1}});
  std::vector<Gear> pieces;
  Entries<ItemProperties> levels;
  for (const ItemPtr& item : Inventory().Items()) {
    if (item->Category() != "gear") continue;
    // Each piece is noted twice, as a local Gear and as properties for the backend. Both say level
    // 3, so that the two sides agree before anything is raised or merged.
    pieces.push_back({{.ID = 1, .Level = 3}, GearTypes::Tool, item->InstanceId()});
    levels.emplace_back(item->InstanceId(), ItemProperties{.Numbers = {{"level", 3}, {"rarity", 0}}});
  }
  Await(Inventory().Update(std::move(levels)));
  const auto& backpack = *assets->Find<GearEquipmentData>("samples/older/gear/equipment");
  const int coins = player->Wallet().Coins();
  const std::size_t before = Inventory().Items().size();

  Await(backpack.LevelUpItem(pieces[0]));
  // One coin more than the wallet holds. The refusal must leave the pieces whole, since the next
  // line merges the same ones for 50.
  EXPECT_FALSE(Await(LegacyGearSettings::FuseGear(backpack, coins + 1, pieces))) << "too dear";
  EXPECT_TRUE(Await(LegacyGearSettings::FuseGear(backpack, 50, pieces)));
  // Looked up again at each check, so that it shows the inventory after the latest call.
  const auto first = [&] { return Inventory().FindItem(pieces[0].InstanceId); };
  EXPECT_EQ(first()->NumericProperty("level"), 4);
  EXPECT_EQ(first()->NumericProperty("rarity"), 1);
  // The first piece survives with its new level and a higher rarity, and the others are used up:
  // of three pieces two disappear.
  EXPECT_EQ(Inventory().Items().size(), before - pieces.size() + 1);
  EXPECT_EQ(player->Wallet().Coins(), coins - 50);

  const auto tool = [&] {
    const auto& items = Inventory().Items();
    // The result of the search is used without a check for the end, so the user_equipment item
    // given at the start must be there.
    return (*std::ranges::find(items, "user_equipment", [](const ItemPtr& i) { return i->Id(); }))
        ->StringProperty("tool");
  };
  Await(backpack.EquipItem(pieces[0]));
  EXPECT_EQ(tool(), pieces[0].InstanceId);
  Await(backpack.UnequipAllItemAsync());
  EXPECT_EQ(tool(), "");
  // Taking a piece off has to clear both the slot in user_equipment and the mark on the piece.
  EXPECT_EQ(first()->NumericProperty("isEquipped"), 0);
}

// ---- in a run ----

struct GuardThatCounts final : Component, Enemies::IEnemy {
  int Hits = 0;
  void TakeDamage(Damage, bool) override { ++Hits; }
};

// Prepares a run in which three added powers give as many hearts as the level of their gear, so
// the heart count tells which level reached them. The coins of the run come from PickedUp, which a
// test sets directly instead of collecting any.
struct OlderGearInARun : testing::Test, RunWithPowers {
  OlderGearInARun() {
    for (const char* const id : {"5", "101", "102"})
      PowersTable::Current()->AddRuntimePower(Vantor::Powers::PowerStatsImporter::Deserialize(
          {.ID = id, .Name = id, .ActivationType = "permanent", .Stats = {{"$gearlevel", "AddHearts"}}}));
  }
  int CoinsCollectedThisRun() const override { return PickedUp; }
  // Puts an effect on a new object with its fields read from JSON, and returns it so that a test
  // can read its state later.
  template <class T>
  T& Arm(const char* fields) {
    return World.game.Create("Gear").Add<T>([=](T& effect) { OverwriteFromJson(fields, effect); });
  }
  int PickedUp = 0;
};

TEST_F(OlderGearInARun, WornPiecesGivePowersOfTheirLevel) {
  const int before = Hearts().MaxHitPoints();
  World.game.Create("Gear").Add<ActivatePawnGearOnEnableBehaviour>(
      [](auto& gear) { OverwriteFromJson(R"({"EquipmentData": "samples/older/gear/equipment"})", gear); });
  // One heart per level: 3 for the whip and 5 for the boots make 8.
  EXPECT_EQ(Hearts().MaxHitPoints(), before + 8) << "a whip of level 3 and boots of level 5; the bracer is not worn";
  Table().GetGearById(1)->Abilities.RemoveEffects(GearRarities::Common);
  EXPECT_FALSE(Powers().GetActivePowerByID(102));
}

TEST_F(OlderGearInARun, AWhipStrikesOneGuardAndRestsUntilThereAreCoins) {
  Register<GuardThatCounts>("GuardThatCounts");
  const auto put = [&](float ahead) -> GuardThatCounts& {
    const Vec3 place = World.RunnerOnRoad() + Vec3(0, 1, ahead);
    return World.PutBox(place, One, Layer::Obstacle).Owner().Add<GuardThatCounts>();
  };
  // Both guards are in the runner's lane, at 4 and 5 m, so the checks can tell a blow at the
  // nearest from one at everything ahead.
  const GuardThatCounts &near = put(4), &far = put(5);
  Arm<WhipGear>(R"({"Width": 4, "Cooldown": {"Type": "Coins", "Value": 10}})");
  // The cooldown asks for 10 coins: with 9 the gesture does nothing, with 10 it strikes. The
  // repeat at the same count must not strike, because the whip rests again.
  PickedUp = 9;
  Runner().OnFastFallDetected();
  EXPECT_EQ(near.Hits, 0);
  PickedUp = 10;
  Runner().OnFastFallDetected();
  Runner().OnFastFallDetected();
  EXPECT_EQ(near.Hits, 1);
  EXPECT_EQ(far.Hits, 0);
}

TEST_F(OlderGearInARun, BootsGiveAPowerAndRestForATime) {
  const auto& boots = Arm<BootCoinsActiveEffect>(
      R"({"Gesture": "OnSlideDetected", "PowerEntryID": 5, "Cooldown": {"Type": "Time", "Value": 1}})");
  Runner().OnSlideDetected();
  EXPECT_TRUE(Powers().GetActivePowerByID(5));
  // Half of the one-second cooldown, so the value should be near 0.5; it is a share of 1, not of
  // 100. The tolerance leaves room for the length of a frame.
  World.Step(Seconds{0.5});
  EXPECT_NEAR(boots.Cooldown().GetCooldownPercentage(), 0.5, 0.05);
}

}  // namespace
}  // namespace Vantor::GearSystem
