/*
 * Plays whole perk choices in a small test run: coins fill a meter, a full meter sends a keystone,
 * catching it pauses time and deals cards, and a touch or key takes one, which activates its power
 * and lets the run go on. The fixture holds the run with its deck, the conductor that shows the
 * choice and the planner that sets its price in coins. Tests let time pass between these steps,
 * because dealing and taking cards are animated and touches during the deal are ignored. Other
 * tests break the sequence with an empty deck, an unknown perk, a video or the end of the run. The
 * last one needs no run and checks how item sets pick the look of a card.
 */
#include <gtest/gtest.h>

#include "ads/test_videos.h"
#include "engine/input/input.h"
#include "engine/loop/time.h"
#include "engine/rendering/renderer.h"
#include "engine/scenes/scenes.h"
#include "engine/ui/button.h"
#include "engine/ui/interface.h"
#include "engine/ui/label.h"
#include "engine/ui/rect_transform.h"
#include "engine/ui/text/texts.h"
#include "framework/effects/time_scale_manager.h"
#include "framework/objects/part_of.h"
#include "game/guards/keystone/relic_pseudo_enemy_behaviour.h"
#include "game/perks/choice/perk_choice_moment_conductor.h"
#include "game/perks/choice/perk_choice_ui_controller.h"
#include "game/perks/coin_meter_perk_choice_planner.h"
#include "game/perks/perk_ui_cache.h"
#include "game/platform/developer.h"
#include "game/ui/widgets/words_for_tap.h"
#include "powers/run_with_powers.h"

namespace Vantor::PerkChoice {
namespace {

// A run with a coin meter of ten, and a deck with a card for each of these powers.
class PerkChoices : public testing::Test {
 protected:
  // The time scale manager is registered before the perks object is made from its asset. Ending
  // one choice moves the price from 10 to 20 coins, which the coin counts in the tests rely on,
  // and the counter then goes back to 0 so that a test counts only its own choices.
  PerkChoices() {
    Services().Register<ITimeScaleManager>(&run.World.game.Add<TimeScaleManager>("Time"));
    for (const char* const id : {"1", "2", "3", "4", "5"})
      AddCard({.ID = id, .Name = std::string("P") + id, .ActivationType = "permanent"});
    SceneObject& perks = Instantiate(*assets->Find<SceneObject>("perks/of_run"));
    conductor = perks.Find<PerkChoiceMomentConductor>();
    planner = perks.Find<Perks::CoinMeterPerkChoicePlanner>();
    run.World.Frames(3);
    planner->SetupConfig({.CoinsRequired = {10, 20}});
    run.PerkChoiceMomentOver();  // the next choice costs 20 coins
    run.PerkChoicesShown = 0;
    GetCoins(0);
  }
  // Joins a power and its card by name, while the tests compare numbers: ID "1" with Name "P1"
  // gives the item "Perk_1", and its card reports PerkID 1. Names therefore have to differ within
  // a test.
  void AddCard(const Vantor::Powers::PowerDataDeserialized& power) {
    PowersTable::Current()->AddRuntimePower(Vantor::Powers::PowerStatsImporter::Deserialize(power));
    ItemData data{.Id = "Perk_" + power.ID};
    data.Properties.Strings = {{"power", power.Name}, {"discard_action", "Reshuffle"}};
    run.Deck.Add(Perks::PerkWrapper({.SourceType = Perks::PerkSourceType::InventoryItemInstance,
                                     .InventoryItem = std::make_shared<InventoryItem>(std::move(data))}));
  }
  void GetCoins(int count) { Services().Resolve<ICoinMeter>().AddFillAmount(count); }
  // Empty if the screen is missing or hidden, which is how tests see that a choice has ended.
  // Inactive children are left out, so an index counts the shown cards only. Ask again after time
  // has passed, as the cards may have changed.
  std::vector<PerkOptionWidget*> Cards() {
    std::vector<PerkOptionWidget*> shown;
    auto* const screen = conductor->Owner().FindInChildren<PerkChoiceUIController>();
    if (!screen || !screen->Owner().ActiveInScene()) return shown;
    screen->Owner().Child("Content/Cards")->EachChild([&](SceneObject& card) {
      if (card.ActiveItself()) shown.push_back(card.Find<PerkOptionWidget>());
    });
    return shown;
  }
  // Runs into the keystone that comes with a full meter. False if none comes.
  bool CatchKeystone() {
    // Stands in for the collision: the keystone is removed and the choice is triggered directly.
    // True means only that there was a keystone; the choice itself can still fail, as with a perk
    // that is not in the deck.
    auto* const keystone = scenes->FindAny<Enemies::RelicPseudoEnemyBehaviour>();
    if (!keystone) return false;
    Destroy(&keystone->Owner());
    conductor->TriggerPerkChoice();
    return true;
  }
  // A tap at the centre of the button. Each phase gets a frame of its own, so that the press is
  // handled before the release.
  void Touch(const SceneObject& button) {
    for (const TouchPhase phase : {TouchPhase::Began, TouchPhase::Ended}) {
      input->SendFinger(1, phase, Vec2(button.Find<RectTransform>()->WorldCentre()), Time::Real());
      run.World.Frames(1);
    }
  }
  // The card must be on screen, as the index is not checked.
  void Touch(int card) { Touch(Cards()[card]->Body()); }

  // The two pointers below refer to parts of the perks object made in the constructor; the fixture
  // does not delete them.
  RunWithPowers run;
  PerkChoiceMomentConductor* conductor;
  Perks::CoinMeterPerkChoicePlanner* planner;
};

TEST_F(PerkChoices, AFullMeterStopsTimeForThreeCardsAndOneTouchLetsItGoOn) {
  GetCoins(19);
  // 19 of the 20 coins are not enough, and the next one fills the meter.
  EXPECT_FALSE(CatchKeystone());
  GetCoins(1);
  const Vec2 middle = ui->ScreenSize() / 2.f;
  // This finger is still down when the keystone is caught, as it may be in play.
  input->SendFinger(1, TouchPhase::Began, middle, Time::Real());
  run.World.Frames(1);
  EXPECT_TRUE(CatchKeystone());
  ASSERT_EQ(Cards().size(), 3);
  EXPECT_TRUE(Services().TimeScaleManager().IsPaused());
  Touch(0);  // the cards are still dealt
  EXPECT_FALSE(Cards()[0]->Selected());
  run.World.Step(Seconds{0.6});
  // Noted before the touch, because the cards are gone once the choice is over.
  const int chosen = Cards()[1]->Card()->PerkID;
  Touch(1);
  run.World.Step(Seconds{4});
  EXPECT_TRUE(Cards().empty());
  EXPECT_FALSE(Services().TimeScaleManager().IsPaused());
  EXPECT_NE(run.Powers().GetActivePowerByID(chosen), nullptr);
  EXPECT_EQ(run.Runner().PerksIDChosenOnRun(), std::vector{chosen});
  EXPECT_EQ(run.PerkChoicesShown, 1);
  // The taken card and the two others are back in the deck, so all five are there again.
  EXPECT_EQ(run.Deck.PerksInDeck().size(), 5);
  EXPECT_EQ(Services().Resolve<ICoinMeter>().NormalizedMeterFillAmount(), 0);
}

TEST_F(PerkChoices, ACardTellsWhetherTheRunnerHasItAlready) {
  // Perk 2 is there twice, so the note is also tested for a perk that was taken more than once.
  for (const int id : {1, 2, 2, 3}) run.Runner().AddPerkChosenToList("P" + std::to_string(id), id);
  GetCoins(20);
  ASSERT_TRUE(CatchKeystone());
  for (const PerkOptionWidget* const card : Cards()) {
    const SceneObject& note = *card->Owner().Child("Card/Dots/Owned");
    // Only 4 and 5 are new to the runner, so at least one of three different cards must show the
    // note.
    EXPECT_EQ(note.ActiveItself(), card->Card()->PerkID <= 3) << card->Card()->PerkID;
  }
}

TEST_F(PerkChoices, PromiseAPerkForTheWholeRunOnlyIfEachCardKeepsThat) {
  AddCard({.ID = "6", .Name = "Once", .ActivationType = "instant"});
  AddCard({.ID = "7", .Name = "Thrice", .ActivationType = "charges", .Duration = "3"});
  ASSERT_TRUE(conductor->TriggerPerkChoice());
  // Cards 1 and 2 are permanent. One card that is instant (6) or has charges (7) is enough to
  // empty the hint, whether it comes first or second.
  for (const auto& [ids, lasts] : {std::pair(std::vector{1, 2}, true), {{1, 6}, false}, {{7, 2}, false}}) {
    conductor->Owner().FindInChildren<PerkChoiceUIController>()->ShowCards(run.Deck.DrawCardsForPerks(ids), 1);
    EXPECT_EQ(scenes->FindByName("Hint")->Find<Label>()->Text().empty(), !lasts) << ids[0] << ", " << ids[1];
  }
}

TEST_F(PerkChoices, KeysTakeACardToo) {
  GetCoins(20);
  ASSERT_TRUE(CatchKeystone());
  // Left, right and left again end on the first card, so enter must take that one.
  run.World.Play("0.5 key leftArrow\n1 key rightArrow\n1.2 key leftArrow\n1.6 key enter");
  const int left = Cards()[0]->Card()->PerkID;
  run.World.Step(Seconds{5});
  EXPECT_EQ(run.Runner().PerksIDChosenOnRun(), std::vector{left});
}

TEST_F(PerkChoices, EnterAloneFramesACardAndThenTakesIt) {
  ASSERT_TRUE(conductor->TriggerPerkChoice());
  run.World.Step(Seconds{2});
  run.World.Play("0 key enter\n1 key enter");
  run.World.Step(Seconds{0.5});
  // Half a second in, the first enter has come and no card is selected yet; the second enter, at
  // one second, falls into the Step of four seconds below.
  EXPECT_TRUE(std::ranges::none_of(Cards(), &PerkOptionWidget::Selected));
  const int first = Cards()[0]->Card()->PerkID;
  run.World.Step(Seconds{4});
  EXPECT_EQ(run.Runner().PerksIDChosenOnRun(), std::vector{first});
}

TEST_F(PerkChoices, ASwipeThatWasForTheRunnerTakesNoCard) {
  ASSERT_TRUE(conductor->TriggerPerkChoice());
  run.World.Step(Seconds{2});
  const Vec2 card(Cards()[1]->Body().Find<RectTransform>()->WorldCentre());
  // The swipe has to come first: it leaves the choice open, while the finger that stays in place
  // takes the card.
  for (const float moved : {100.f, 0.f}) {  // pixels that the finger moves before it is lifted
    input->SendFinger(1, TouchPhase::Began, card, Time::Real());
    run.World.Frames(2);
    input->SendFinger(1, TouchPhase::Moved, card + Vec2(0, moved), Time::Real());
    run.World.Frames(2);
    input->SendFinger(1, TouchPhase::Ended, card + Vec2(0, moved), Time::Real());
    run.World.Frames(2);
    EXPECT_EQ(Cards()[1]->Selected(), moved == 0);
  }
}

TEST_F(PerkChoices, TwoMayBeTakenAndNoMoreThanThereAre) {
  VNVars::NumPerksSelectedAtOnce->SetBaseValue(2);
  ASSERT_TRUE(conductor->TriggerPerkChoice());
  // The return value tells that a choice is already under way.
  EXPECT_FALSE(conductor->TriggerPerkChoice());  // a second choice cannot begin, and the cards stay
  run.World.Step(Seconds{1});
  Touch(0);
  run.World.Step(Seconds{4});
  // After the first of two picks the screen stays open with all three cards.
  ASSERT_EQ(Cards().size(), 3);
  Touch(2);
  run.World.Step(Seconds{4});
  EXPECT_EQ(run.Runner().PerksIDChosenOnRun().size(), 2);

  // Two may still be taken, but only one card is dealt, so the choice has to end after a single
  // pick.
  PerkChoiceMomentConductor::OverrideNextPerkChoiceCards = {4};
  ASSERT_TRUE(conductor->TriggerPerkChoice());
  run.World.Step(Seconds{1});
  ASSERT_EQ(Cards().size(), 1);
  Touch(0);
  run.World.Step(Seconds{4});
  EXPECT_EQ(run.Runner().PerksIDChosenOnRun().back(), 4);
}

TEST_F(PerkChoices, AMeasuredRunTakesAllCardsAndGoesOn) {
  isAutomatedTesting = true;
  // EXPECT rather than ASSERT, since ASSERT would leave the test on failure and the flag below
  // would stay set for later tests. The flag is needed only during this call.
  EXPECT_TRUE(conductor->TriggerPerkChoice());
  isAutomatedTesting = false;
  run.World.Step(Seconds{0.5});
  EXPECT_FALSE(Services().TimeScaleManager().IsPaused());
  EXPECT_EQ(run.Runner().PerksIDChosenOnRun().size(), 3);
}

TEST_F(PerkChoices, FiveCardsStandInTwoRowsOnAPhoneAndInOneInAWideWindow) {
  for (const auto& variable : {VNVars::PerkCardsDrawn, VNVars::MaxPerksHandSize}) variable->SetBaseValue(5);
  ASSERT_TRUE(conductor->TriggerPerkChoice());
  const auto cornersOf = [](const SceneObject& part) { return part.Find<RectTransform>()->WorldCorners(); };
  float narrow = 0;  // pixels
  // The narrow screen comes first, because its card width is what the wide one is compared with.
  for (const float width : {1080.f, 3413.f}) {
    engine::renderer->SetSize(static_cast<int>(width), 1920);
    run.World.Step(Seconds{1});
    ASSERT_EQ(Cards().size(), 5);
    // Corner 0 is the lower left, 1 the upper left and 2 the upper right, with y growing upwards.
    const auto first = cornersOf(Cards().front()->Body()), last = cornersOf(Cards().back()->Body());
    EXPECT_GE(first[0].x, 0);
    EXPECT_LE(last[2].x, width);
    EXPECT_LT(first[1].y, cornersOf(*scenes->FindByName("Hint"))[0].y);
    EXPECT_GT(last[0].y, cornersOf(*scenes->FindByName("Taken"))[1].y);
    // The last card lies wholly below the first only if there is a second row, which is expected
    // at 1080 pixels and not at 3413.
    EXPECT_EQ(last[1].y < first[0].y, width == 1080);
    if (width > 1080) EXPECT_GT(first[2].x - first[0].x, 1.5f * narrow);
    narrow = first[2].x - first[0].x;
  }
}

TEST_F(PerkChoices, EveryPerkSaysAllOnItsCard) {
  ASSERT_TRUE(conductor->TriggerPerkChoice());
  auto& words = *Cards()[0]->Owner().Child("Card/Text")->Find<engine::Label>();
  const auto* const things = engine::assets->Find<engine::StringTable>("texts/things");
  for (const auto& [key, text] : things->Texts.All) {
    if (!key.starts_with("Perk_") || !key.ends_with("_DESCRIPTION")) continue;
    // One label of a real card serves for all texts, so each is laid out with the font and width
    // that players see.
    words.SetText(UI::DescriptionOfPower(key));
    EXPECT_LE(words.Layout().Size.y, PartOf<RectTransform>(words.Owner()).Height()) << key;
  }
}

// The runner meets the keystone and the block behind it in the same frame.
TEST_F(PerkChoices, NothingHurtsTheRunnerJustAfterTheKeystone) {
  ASSERT_TRUE(conductor->TriggerPerkChoice());
  const int hearts = run.Runner().Health().HitPointsRemaining();
  // No frame passes after the trigger, so the protection must be in place when TriggerPerkChoice
  // returns.
  run.Runner().TakeDamage(Damage(1));
  EXPECT_EQ(run.Runner().Health().HitPointsRemaining(), hearts);
}

TEST_F(PerkChoices, ProtectTheRunnerOnlyAfterHeHasPaidForTheCard) {
  AddCard({.ID = "6", .Name = "Price", .ActivationType = "instant", .Stats = {{"1", "DamageRunner"}}});
  AddCard({.ID = "7", .Name = "Safety", .ActivationType = "permanent", .Stats = {{"", "MakeRunnerInvincible"}}});
  run.World.Frames(1);  // the choice before is over
  // Powers named here become active with the choice, in addition to that of the card.
  planner->SetupConfig({.Powers = {"Safety"}});
  PerkChoiceMomentConductor::OverrideNextPerkChoiceCards = {6};
  ASSERT_TRUE(conductor->TriggerPerkChoice());
  const int hearts = run.Runner().Health().HitPointsRemaining();
  run.World.Step(Seconds{1});
  Touch(0);
  run.World.Step(Seconds{4});
  // Exactly one heart is lost. Were Safety active before the card took effect, the runner would
  // keep them all.
  EXPECT_EQ(run.Runner().Health().HitPointsRemaining(), hearts - 1);
  EXPECT_TRUE(run.Powers().GetActivePowerByID(7));
}

TEST_F(PerkChoices, CostTheAuthoredCoinsIfNewLiveDataNamesNone) {
  planner->SetupConfig({});
  // Moves on to the next price, which now has to come from the asset and be above 20 coins for
  // this test to hold.
  run.PerkChoiceMomentOver();
  GetCoins(20);  // the live data before asked for no more
  EXPECT_FALSE(Services().Resolve<ICoinMeter>().IsFull());
}

TEST_F(PerkChoices, AVideoBringsOtherCards) {
  TestVideos& videos = TestVideos::Provide(run.World.game, {{"RV_ReDeal", {{"limit", "1"}}}});
  ASSERT_TRUE(conductor->TriggerPerkChoice());
  run.World.Frames(1);
  Touch(*scenes->FindByName("ReDeal"));
  videos.End();
  run.World.Frames(2);
  run.World.Step(Seconds{0.3});
  // This touch must take nothing, which the single perk at the end confirms.
  Touch(0);  // the card is on its way back to the deck
  run.World.Step(Seconds{3});
  ASSERT_EQ(Cards().size(), 3);
  EXPECT_NEAR(Cards()[0]->Body().LocalScale().x, 1, 0.01f);
  // Five cards less the three on screen leave two, so the first hand has gone back.
  EXPECT_EQ(run.Deck.PerksInDeck().size(), 2);
  Touch(0);
  run.World.Step(Seconds{4});
  EXPECT_EQ(run.Runner().PerksIDChosenOnRun().size(), 1);
}

TEST_F(PerkChoices, WithoutCardsNoKeystoneComesUntilThereAreSome) {
  // Empties the deck and keeps a copy to put back later.
  const Perks::PerksDeck cards = std::exchange(run.Deck, {});
  GetCoins(20);
  GetCoins(1);
  EXPECT_FALSE(CatchKeystone());
  run.Deck = cards;
  // The override is used up by the failed attempt, so the second keystone below deals from the
  // deck as usual.
  PerkChoiceMomentConductor::OverrideNextPerkChoiceCards = {77};  // a perk that the deck does not hold
  GetCoins(1);
  EXPECT_TRUE(CatchKeystone());
  EXPECT_FALSE(run.InMoment);
  // The failed choice has left the meter full, so one more coin is enough for another keystone.
  GetCoins(1);
  EXPECT_TRUE(CatchKeystone());
  EXPECT_TRUE(run.InMoment);
}

TEST_F(PerkChoices, WhereNoneIsDrawnTheNextCoinSendsAnotherKeystone) {
  GetCoins(20);
  // Removed without a choice, so that the keystone found at the end can only be a new one.
  Destroy(&scenes->FindAny<Enemies::RelicPseudoEnemyBehaviour>()->Owner());
  const Perks::PerksDeck cards = std::exchange(run.Deck, {});
  EXPECT_FALSE(conductor->ShowRandomlyChosenPerk());
  run.Deck = cards;
  GetCoins(1);
  EXPECT_TRUE(CatchKeystone());
}

TEST_F(PerkChoices, AnEndOfTheRunLeavesNothingPaused) {
  ASSERT_TRUE(conductor->TriggerPerkChoice());
  run.World.Step(Seconds{1});
  Touch(0);
  run.World.Frames(1);
  // Called while the touched card is still on its way, so the cleanup has to end both the pause
  // and the moment by itself.
  conductor->Cleanup();
  EXPECT_FALSE(Services().TimeScaleManager().IsPaused());
  EXPECT_FALSE(run.InMoment);
  IRunnerGameLifetime::SetActiveInstance(nullptr);  // the run has ended while the card still moves
  run.World.Step(Seconds{4});
  EXPECT_TRUE(run.Runner().PerksIDChosenOnRun().empty());
}

TEST_F(PerkChoices, ALostHeartEmptiesAMeterThatIsNotFull) {
  // The price is 20 coins: 19 leave the meter short, while 20 fill it and it stays full although a
  // heart is lost.
  for (const int coins : {19, 20}) {
    GetCoins(coins);
    run.Runner().OnHeartLose();
    EXPECT_EQ(Services().Resolve<ICoinMeter>().IsFull(), coins == 20);
  }
}

TEST_F(PerkChoices, AShieldForCoinsAlsoSavesThemFromPoisonAndHoles) {
  const auto shield = std::make_shared<CoinDamageLimitShield>(DamageLimitShieldSettings{.ShieldStrength = 5});
  run.Runner().Shields.AddShield(shield);
  const ICoinMeter& meter = Services().Resolve<ICoinMeter>();
  GetCoins(10);
  run.Runner().TakeDamage(Damage(1));
  // Each loss costs the shield one point, from 5 to 4 and then to 3, and the 10 coins stay, which
  // is half of the 20 needed.
  EXPECT_EQ(shield->ShieldStrength(), 4);
  run.Runner().OnHeartLose();  // which no shield was asked about
  EXPECT_EQ(shield->ShieldStrength(), 3);
  EXPECT_EQ(meter.NormalizedMeterFillAmount(), 0.5f);
}

TEST_F(PerkChoices, IconsOfTheDeckAreAtHandUntilTheNextOne) {
  ItemData data{.Id = "Perk_Star"};
  data.Properties.Strings = {{"power", "P1"}, {"icon", "icons/star"}};
  run.Deck.Add(Perks::PerkWrapper({.InventoryItem = std::make_shared<InventoryItem>(std::move(data))}));
  Perks::PerkUICache::Instance().LoadAll(run.Deck);
  // Gives the icons time to load before they are asked for.
  run.World.Step(Seconds{1});
  const Ref<Sprite> star = Perks::PerkUICache::Instance().GetSprite("icons/star");
  EXPECT_TRUE(star);
  // The same sprite is found by perk number, because the item names the power P1, whose ID is 1.
  EXPECT_EQ(Perks::PerkUICache::Instance().GetSprite(1), star);
  Perks::PerkUICache::ResetSingleton();
  // Instance() is called anew after the reset, and the new cache knows nothing of the old deck.
  EXPECT_FALSE(Perks::PerkUICache::Instance().GetSprite(1));
}

TEST(LookOfPerkCards, GoesByTheFirstItemSetThatATableKnows) {
  const TestGame game;
  assets->AddText("looks", R"({"type": "PerkOptionWidgetLibrary",
    "ClassTable": [{"ItemSet": "Beasts", "Sprite": "icons/paw"}, {"ItemSet": "rare", "Sprite": "icons/star"}],
    "ColorsTable": [{"ItemSet": "Rare", "Color": "#FF0000"}]})");
  const auto& looks = *assets->Find<PerkOptionWidgetLibrary>("looks");
  // "Odd" is in no table, so "Rare" decides, matching "rare" regardless of case. "Beasts" comes
  // first in the table but later in the item's list, and the order of the list counts.
  EXPECT_EQ(looks.GetClassFor({"Odd", "Rare", "Beasts"})->Name(), "star");
  // Each table is searched on its own: "Beasts" has a sprite but no colour, so the colour comes
  // from "Rare".
  EXPECT_EQ(looks.GetColorFor({"Beasts", "Rare"}), Colour::Hex(0xFF0000FF));
  // An item set that no table knows gives no sprite and the default colour.
  EXPECT_FALSE(looks.GetClassFor({"Common"}));
  EXPECT_EQ(looks.GetColorFor({"Common"}), Colour());
}

}  // namespace
}  // namespace Vantor::PerkChoice
