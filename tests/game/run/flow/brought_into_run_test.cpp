/*
 * Checks what a runner takes along from the hub and what is offered at the start of a run: gear
 * and its energy, perks for a video, talents, pets and traits. The tests wait for the hub, change
 * the account there and only then let the run come, because the run has to find these things at
 * its start. Comes lets the game go on until a condition holds and fails after a time limit. View
 * gives null while a view is not there, which is how the tests see an offer come and go.
 * GearInARun adds a runner who wears one piece and has a chosen amount of energy.
 */
#include "ads/test_videos.h"
#include "engine/animation/animator_controller.h"
#include "engine/rendering/renderer.h"
#include "engine/ui/label.h"
#include "engine/ui/text/texts.h"
#include "game/enemies/enemy_gameplay_manager.h"
#include "game/gear/gear_helper.h"
#include "game/gear/screens/gear_energy_refill_prompt_view.h"
#include "game/perks/perks_deck.h"
#include "game/powers/powers_table.h"
#include "game/run/coins/get_runner_pawn_collected_coins.h"
#include "game/run/hud/runner_hud_notifications_queue.h"
#include "game/run/hud/runner_pawn_hud.h"
#include "game/run/popups/head_start_booster_popup.h"
#include "run/flow/whole_run.h"

namespace Vantor {
namespace {

TEST_F(WholeRun, LetsNoGharrowHuntARunnerInAWaxedCoat) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(1);
  const int hearts = Runner().Health().HitPointsRemaining();
  Runner().ActivatePower(Power::CreateFrom(*PowersTable::Current()->GetEntryByName("Power_Perk_WaxedCoat")));
  // The coat does not stop the damage, it only keeps the hit from raising the danger: one heart
  // goes, the level stays 0.
  Runner().TakeDamage(Damage(1, {DamageTags::ObstacleTag}, "Test"));
  EXPECT_EQ(Runner().Health().HitPointsRemaining(), hearts - 1);
  EXPECT_EQ(Enemies::EnemyGameplayManager::Instance()->DangerLevel(), 0);

  // Nobody steers for the next 13 s, so he needs more hearts than the road can take from him.
  Runner().PawnHealth().AddMaxHealth(1000);
  Runner().PawnHealth().FullHeal();
  Enemies::EnemyGameplayManager::SetDangerLevelTo(5);  // for 12 s
  // The hit comes at 11 s, one second before the danger of level 5 runs out. At 13 s the level
  // must have dropped to 4; if the hit had started the 12 s again, it would still be 5.
  Game.Run(11);
  Runner().TakeDamage(Damage(1, {DamageTags::ObstacleTag}, "Test"));
  Game.Run(2);
  EXPECT_EQ(Enemies::EnemyGameplayManager::Instance()->DangerLevel(), 4) << "the hit made him hunt for longer";
}

// Counts the active powers that come from perks, told by the start of their row's name, so that
// powers from gear or pets do not change the number.
static std::size_t Perks() {
  std::vector<std::shared_ptr<Power>> powers;
  WholeRun::Runner().ActivePowers()->GetAllActivePowers(powers);
  return std::ranges::count_if(powers, [](const auto& power) { return power->Row().Name.starts_with("Power_Perk_"); });
}

TEST_F(WholeRun, BeginsAtOnceWithAPerkForAVideoThatIsWatchedAsTheRunnerSetsOff) {
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 3;
  // The button is pressed directly instead of waiting with RunComes, since the offer has to be
  // taken while the run is not yet running.
  ExplorationController::Instance()->HUD()->ExploreButtonClicked();
  ASSERT_TRUE(Comes([] { return View<UI::HeadStartBoosterPopup>() && View<UI::HeadStartBoosterPopup>()->Shown(); }));
  EXPECT_FALSE(RunnerGameLifetime::Active()->IsRunning());
  Game.Run(0.5);
  PressKey(Key::E);
  Game.Run(1);
  // Game time stands still during a video, so a scale of 0 is the sign that one plays and a scale
  // of 1 that it is over.
  EXPECT_EQ(Time::Scale(), 0);
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  ASSERT_TRUE(Comes([] { return RunnerGameLifetime::Active()->IsRunning(); }));
  // Half a second is enough for more than 2 units only if he sets off at once.
  Game.Run(0.5);
  EXPECT_GT(Runner().TotalDistanceRan(), 2) << "no countdown holds him";
  EXPECT_EQ(Perks(), 1);
}

TEST_F(WholeRun, BeginsWithAPerkForAVideo) {
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 3;
  ASSERT_TRUE(RunComes());
  ASSERT_TRUE(Comes([] { return View<UI::HeadStartBoosterPopup>() != nullptr; }));
  // Looks the group up anew at each call. The popup must be open then, as View gives null without
  // it.
  const auto offer = [] { return View<UI::HeadStartBoosterPopup>()->Owner().Child("Offer")->Find<CanvasGroup>(); };
  // The choice of cards opens over the offer, which must hide but not close.
  IRunnerGameLifetime::ShowPerkChoicePopup();
  ASSERT_TRUE(Comes([] { return RunnerGameLifetime::Active()->InPerkChoiceMoment(); }));
  Game.Run(1.5);
  EXPECT_EQ(offer()->Alpha(), 0) << "it would lie on the discarded cards";
  PressKey(Key::RightArrow);
  PressKey(Key::Enter);
  ASSERT_TRUE(Comes([] { return !RunnerGameLifetime::Active()->InPerkChoiceMoment() && Time::Scale() == 1; }));
  // The protection that follows the choice has to run out by itself.
  ASSERT_TRUE(Comes([] { return !Runner().HasInvincibilityOfType(InvincibilityType::NoDamage); })) << "nothing hurts him for ever";

  Game.Frames(2);  // the view has the focus by then
  PressKey(Key::Escape);
  ASSERT_TRUE(Comes([] { return View<UI::PauseMenu>() && View<UI::PauseMenu>()->Shown(); }))
      << "back means the run, not the offer";
  Game.Frames(2);
  EXPECT_EQ(offer()->Alpha(), 0) << "it would stick out below the menu";
  Press(*View<UI::PauseMenu>(), "PausePanel/ResumeButton");
  ASSERT_TRUE(Comes([] { return !View<UI::PauseMenu>() && Time::Scale() == 1; }));
  // The offer was only made invisible by its alpha, so the same popup is still there after the
  // pause and shows again.
  ASSERT_TRUE(View<UI::HeadStartBoosterPopup>());
  Game.Frames(2);
  EXPECT_EQ(offer()->Alpha(), 1);

  PressKey(Key::Enter);
  Game.Run(1);
  EXPECT_EQ(Time::Scale(), 1) << "a second press of the key that began the run is meant for no video";
  const SceneObject& sign = *View<UI::HeadStartBoosterPopup>()->Owner().Child("Offer/ShowAdButton/Key");
  EXPECT_TRUE(sign.ActiveInScene());
  EXPECT_EQ(sign.Child("Text")->Find<Label>()->Text(), "E");
  PressKey(Key::E);
  Game.Run(1);
  EXPECT_EQ(Time::Scale(), 0);
  ASSERT_TRUE(GoesOnAfterVideo());
  EXPECT_TRUE(Comes([] { return View<UI::HeadStartBoosterPopup>() == nullptr; }));
}

// Some videos report their end before their reward. The offer must wait for the reward instead of
// taking the end as a refusal.
TEST_F(WholeRun, BeginsWithAPerkAlsoForAVideoThatIsReportedAfterItsEnd) {
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->TotalRuns = 3;
  // The offer stands for 8 s, longer than the 2 s that pass here until the reward, so its timer
  // cannot end it first.
  TestVideos& videos = TestVideos::Provide(
      Game, {{"RV_HeadStartBooster", {{"minimumRuns", "0"}, {"durationSeconds", "8"}, {"perkGroup", "perks_start"}}}});
  ASSERT_TRUE(RunComes());
  ASSERT_TRUE(Comes([] { return View<UI::HeadStartBoosterPopup>() != nullptr; }));
  Game.Run(0.5);
  PressKey(Key::E);
  Game.Run(0.5);
  // The video closes now and the reward follows a second later; in between no perk may be given.
  videos.Hidden(videos.Shown);
  Game.Run(1);
  EXPECT_EQ(Perks(), 0);
  videos.Earned(videos.Shown);
  EXPECT_TRUE(Comes([] { return Perks() == 1; }, 1));
}

TEST_F(WholeRun, ShowsGearThatMovesBeforeItPaysCoins) {
  using GearSystem::GearHelper;
  // Wave can only be reached by the trigger Action, so the current state tells whether the gear
  // was asked to move.
  assets->AddText("lively", R"({"type": "AnimatorController", "Parameters": [{"Name": "Action", "Kind": "Trigger"}],
      "Layers": [{"Name": "Base", "States": [{"Name": "Rest"}, {"Name": "Wave"}],
      "Transitions": [{"To": "Wave", "When": ["Action"]}]}]})");
  // The animator is added to the asset before anything is loaded, so that the pack worn in the run
  // has it too.
  assets->Find<SceneObject>("actors/gear/snack_pack")
      ->Add<Animator>()
      .SetController(assets->Find<AnimatorController>("lively"));
  ASSERT_TRUE(HubComes());
  const auto granted = Service<InventorySystem>().Grant({{"Gear_SnackPack_Common", 1}});
  ASSERT_TRUE(Comes([&] { return granted.Done(); }));
  // The piece just granted is expected at the end of the list.
  const Task<> wearing = GearHelper::SetEquippedGear(VNTPlayerData::Instance()->GetCurrentRunnerInfo().value(), 0,
                                                     GearHelper::GetOwnedGear().back());
  ASSERT_TRUE(Comes([&] { return wearing.Done(); }));
  ASSERT_TRUE(RunComes());
  const auto* const pack = Runner().Owner().Child("Gear")->FindInChildren<Animator>();
  ASSERT_TRUE(pack);
  const auto waves = [&] { return pack->CurrentState().ShortNameHash == Animator::StringToHash("Wave"); };
  PartOf<GetRunnerPawnCollectedCoins>(Runner().Owner()).AddCoinsPerTimeByGear(4, 5);
  // The two checks, at 1.5 s and 2.5 s after the call, enclose the moment in which the gear begins
  // to move.
  Game.Run(1.5);
  EXPECT_FALSE(waves());
  Game.Run(1);
  EXPECT_TRUE(waves());
}

struct GearInARun : WholeRun {
  // Leaves exactly the given energy and starts the run. It returns false at the first step that
  // does not come about, so callers assert it. A test may wait for the hub beforehand, to set up
  // videos or a pet.
  bool BeginsWithEnergy(int energy) {  // the runner wears one piece
    if (!HubComes()) return false;
    VNTPlayerData& player = *VNTPlayerData::Instance();
    player.TotalRuns = 3;
    const Task<> wearing =
        GearHelper::SetEquippedGear(player.GetCurrentRunnerInfo().value(), 0, GearHelper::GetOwnedGear().at(0));
    // The run may start only when the piece is worn, else it would begin without it.
    if (!Comes([&] { return wearing.Done(); })) return false;
    // Takes away the difference: of 5 energy, 4 go if 1 is to be left.
    player.Wallet().ReduceCurrency(GearHelper::GearEnergyCurrencyID, GearHelper::GetGearEnergy() - energy);
    purse = GearHelper::GetGearPower(*GearHelper::GetOwnedGear().at(0))->ID;
    return RunComes();
  }
  using GearHelper = GearSystem::GearHelper;
  // The ID of the power of the worn piece, set by BeginsWithEnergy. The gear works in this run if
  // a power with this ID is active.
  int purse = 0;
};

TEST_F(GearInARun, UsesTheLastEnergyWithoutAnOffer) {
  // One energy pays for this run, so the gear works and there is nothing to ask for.
  ASSERT_TRUE(BeginsWithEnergy(1));
  Game.Run(3);
  EXPECT_FALSE(View<UI::GearEnergyRefillPromptView>());
  EXPECT_TRUE(Runner().ActivePowers()->GetActivePowerByID(purse));
}

TEST_F(GearInARun, AsksForEnergyAlsoAfterTheVideoOfTheFirstOffer) {
  ASSERT_TRUE(BeginsWithEnergy(0));
  ASSERT_TRUE(Comes([] { return View<UI::HeadStartBoosterPopup>() != nullptr; }));
  Game.Run(0.5);
  Press(*View<UI::HeadStartBoosterPopup>(), "Offer/ShowAdButton");
  Game.Run(1);
  ASSERT_TRUE(Comes([] { return Time::Scale() == 1; }));
  // The second offer must come soon after the first one's video and still be there a second later,
  // not be closed together with the first.
  EXPECT_TRUE(Comes([] { return View<UI::GearEnergyRefillPromptView>() != nullptr; }, 2));
  Game.Run(1);
  EXPECT_TRUE(View<UI::GearEnergyRefillPromptView>());
}

TEST_F(GearInARun, AsksForEnergyBesideTheWordsAboutThePet) {
  // A narrow window, where the words and the offer have the least room beside each other.
  engine::renderer->SetSize(360, 640);
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(Get({}, {{"pet_lanternfly", 1}}));
  ASSERT_TRUE(BeginsWithEnergy(0));
  ASSERT_TRUE(Comes([] { return View<UI::GearEnergyRefillPromptView>() != nullptr; }));
  Game.Run(0.5);
  const SceneObject& words = *View<UI::RunnerPawnHUD>()->Owner().Child("PetMeter/Widget/AlertText");
  const SceneObject& offer = *View<UI::GearEnergyRefillPromptView>()->Owner().Child("Offer");
  ASSERT_TRUE(words.ActiveInScene());
  // Corner 2 lies on the right edge of the words and corner 0 on the left edge of the offer, so
  // the words must end before the offer begins.
  EXPECT_LT(PartOf<RectTransform>(words).WorldCorners()[2].x, PartOf<RectTransform>(offer).WorldCorners()[0].x);
}

TEST_F(GearInARun, WorksAgainForAVideo) {
  ASSERT_TRUE(BeginsWithEnergy(0));
  Runner().SetPreventDeathFtueEnabled(true);  // nobody steers
  ASSERT_TRUE(Comes([] { return View<UI::HeadStartBoosterPopup>() != nullptr; })) << "that offer comes first";
  // The two offers take turns: the one for energy waits until the first has gone, and the gear
  // rests all that time.
  EXPECT_FALSE(View<UI::GearEnergyRefillPromptView>());
  ASSERT_TRUE(Comes([] { return View<UI::GearEnergyRefillPromptView>() != nullptr; }));
  EXPECT_FALSE(View<UI::HeadStartBoosterPopup>());
  EXPECT_FALSE(Runner().ActivePowers()->GetActivePowerByID(purse));

  for (int i = 0; i < 2; ++i) {
    Game.Run(0.5);
    PressKey(Key::Enter);
  }
  Game.Run(0.5);
  EXPECT_EQ(Time::Scale(), 1) << "Enter starts no video, not even when pressed again";
  PressKey(Key::E);
  Game.Run(1);
  ASSERT_TRUE(GoesOnAfterVideo());
  EXPECT_TRUE(Comes([] { return View<UI::GearEnergyRefillPromptView>() == nullptr; }));
  EXPECT_TRUE(Runner().ActivePowers()->GetActivePowerByID(purse));
  // The video fills the energy up to the cap and this run uses one at once, so a cap of 5 would
  // leave 4.
  EXPECT_EQ(GearHelper::GetGearEnergy(), GearHelper::GearEnergyRefillCap - 1);
  const auto& notes = *View<UI::RunnerPawnHUD>()->Owner().FindInChildren<UI::RunnerHUDNotificationsQueue>();
  const SceneObject& note = *notes.Owner().Child("NotificationBanner");
  // Compares with the text table, so the test does not depend on the wording.
  const auto saysSo = [&] { return note.Child("Text")->Find<Label>()->Text() == texts->Find("GearEnergy_On"); };
  EXPECT_TRUE(Comes([&] { return note.ActiveInScene() && saysSo(); })) << "nothing says that the gear works now";
}

TEST_F(GearInARun, WorksAlsoForAVideoThatIsReportedAfterItsEnd) {
  ASSERT_TRUE(HubComes());
  // The videos are replaced in the hub, before the run makes its offers.
  TestVideos& videos =
      TestVideos::Provide(Game, {{"RV_GearEnergyRefill", {{"minimumRuns", "0"}, {"durationSeconds", "8"}}}});
  ASSERT_TRUE(BeginsWithEnergy(0));
  Runner().SetPreventDeathFtueEnabled(true);  // nobody steers
  ASSERT_TRUE(Comes([] { return View<UI::GearEnergyRefillPromptView>() != nullptr; }));
  Game.Run(0.5);
  PressKey(Key::E);
  Game.Run(0.5);
  videos.Hidden(videos.Shown);
  Game.Run(1);
  // The video has been closed for a second without a reward, and the offer still waits for it.
  EXPECT_TRUE(View<UI::GearEnergyRefillPromptView>());
  videos.Earned(videos.Shown);
  EXPECT_TRUE(Comes([] { return View<UI::GearEnergyRefillPromptView>() == nullptr; }, 1));
  EXPECT_TRUE(Runner().ActivePowers()->GetActivePowerByID(purse));
}

TEST_F(GearInARun, AsksForEnergyUntilTheButtonIsPressedIfThereIsNoTimer) {
  ASSERT_TRUE(HubComes());
  TestVideos& videos = TestVideos::Provide(Game, {{"RV_GearEnergyRefill", {{"durationSeconds", "0"}}}});
  ASSERT_TRUE(BeginsWithEnergy(0));
  Runner().SetPreventDeathFtueEnabled(true);  // nobody steers
  ASSERT_TRUE(Comes([] { return View<UI::GearEnergyRefillPromptView>() != nullptr; }));
  // 12 s are longer than the 8 s that other tests give the offer; with a duration of 0 no time may
  // close it.
  Game.Run(12);
  ASSERT_TRUE(View<UI::GearEnergyRefillPromptView>());
  PressKey(Key::E);
  Game.Run(0.5);
  // No reward is reported this time. The offer waits a while for a late one, as in the test
  // before, but must be gone within 2 s.
  videos.Hidden(videos.Shown);
  EXPECT_TRUE(Comes([] { return View<UI::GearEnergyRefillPromptView>() == nullptr; }, 2)) << "the video was left early";
}

TEST_F(WholeRun, CountsTalentsThatWereLearnedInTheHub) {
  ASSERT_TRUE(HubComes());
  VNTPlayerData::Instance()->SetAcquiredTalentsIdsList({1, 2, 3, 4, 5, 6, 7, 8, 9, 10});
  ASSERT_TRUE(RunComes());
  // The run has to add up the talents at its start; together they give 4 hearts and 8 percent more
  // coins.
  EXPECT_EQ(Runner().PawnHealth().HitPointsRemaining(), 4);
  EXPECT_EQ(Runner().Owner().Find<GetRunnerPawnCollectedCoins>()->CoinsIncreasePercentage, 8);
}

TEST_F(WholeRun, ScoresFromTheFirstStepAndMoreOnAHigherLevel) {
  ASSERT_TRUE(HubComes());
  ASSERT_TRUE(RunComes());
  Game.Run(1);
  EXPECT_GT(IRunnerGameLifetime::CurrentRunMeters(), 10);
  // Each metre is worth at least one point, even with the low multiplier of the first level.
  EXPECT_GE(Runner().GetScore(), IRunnerGameLifetime::CurrentRunMeters());
  EXPECT_LT(Runner().GetScoreMultiplier(), 2);
  // The level rises in the middle of the run, and the multiplier has to follow without a new
  // start.
  Service<services::EconomySystem>().Grant({{"xp", 330}});  // enough for level 5
  EXPECT_TRUE(Comes([] { return Runner().GetScoreMultiplier() >= 2; }));
}

TEST_F(WholeRun, DealsPerksThatCameInTheHubAndThoseForThePetThatComesAlong) {
  ASSERT_TRUE(HubComes());
  const auto granted =
      Service<InventorySystem>().Grant({{"Perk_FriendlyFace", 1}, {"Perk_Treats", 1}, {"pet_lanternfly", 1}});
  ASSERT_TRUE(Comes([&] { return granted.Done() && VNTPlayerData::Instance()->Backpack().GetEquippedPet(); }));
  ASSERT_TRUE(RunComes());
  // Checked first, so that a perk missing below cannot be due to a missing pet.
  ASSERT_TRUE(RunnerGameLifetime::Active()->ActivePet());
  const auto isDealt = [](std::string_view id) {
    // Searches the whole deck instead of the cards on offer, which are drawn by chance.
    return std::ranges::any_of(RunnerGameLifetime::Active()->CurrentPerksDeck()->GetAllPerks(),
                               [id](const auto& perk) { return perk->Source.PerkDovuItemId() == id; });
  };
  EXPECT_TRUE(isDealt("Perk_FriendlyFace"));
  EXPECT_TRUE(isDealt("Perk_Treats"));
}

TEST_F(WholeRun, GivesTheChosenRunnerItsTraits) {
  ASSERT_TRUE(HubComes());
  const auto granted = Service<InventorySystem>().Grant({{"character_ilvessa", 1}});  // a runner who can glide
  ASSERT_TRUE(Comes([&] { return granted.Done(); }));
  VNTPlayerData::Instance()->SetCurrentRunnerId("character_ilvessa");
  ASSERT_TRUE(RunComes());
  Game.Run(0.5);
  // His usual weight, measured before the jump; gliding shows as a smaller one.
  const float weight = Runner().Motor().GravityScale();
  // The first press jumps, the second is held in the air from 0.2 s to 0.7 s, which is also how
  // long the check below waits.
  InputScript jump = InputScript::Read("0 key w for 0.1\n0.2 key w for 0.5");
  // The script goes on only when this is called, so the jump is played by the waiting itself.
  const auto glides = [&] {
    jump.Play(*input, *touchscreen, Time::Real());
    return Runner().Motor().GravityScale() < weight;
  };
  EXPECT_TRUE(Comes(glides, 0.7));
}

}  // namespace
}  // namespace Vantor
