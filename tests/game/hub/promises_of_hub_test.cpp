/*
 * These tests play the whole game to check that what the hub shows agrees with what the player has
 * and with what the next run gives. One drives the mark on the pets' button through a restart, the
 * other compares facts computed in the hub with the pawn of a started run. Both change the player
 * through asynchronous requests and wait for each to be done before they go on.
 */
#include <gtest/gtest.h>

#include "framework/events/game_event_system.h"
#include "game/characters/characters_system.h"
#include "game/characters/screens/runner_facts.h"
#include "game/run/flow/runner_game_lifetime.h"
#include "game/ui/framework/view_id.h"
#include "run/flow/whole_run.h"

namespace Vantor {
namespace {

TEST_F(WholeRun, ShowsNoMarkForAPetThatStayedAtHome) {
  ASSERT_TRUE(HubComes());
  auto& player = *VNTPlayerData::Instance();
  ASSERT_TRUE(GrowsBy({{"xp", 130}}));
  ASSERT_TRUE(Comes([&] { return player.Backpack().GetEquippedPet() != nullptr; }));
  CustomMetaData::CustomMetaDataSystem::Instance()->SetInt("HasNewPet", 0);
  const auto home = player.Backpack().UnequipPetAsync(player.Backpack().GetEquippedPet());
  ASSERT_TRUE(Comes([&] { return home.Done(); }));
  // The added second lets the game run on after the request, before the restart. Below, the
  // systems are fetched again instead of through the reference taken before it.
  Game.Run(1);
  Game.Restart();
  SetUp();
  ASSERT_TRUE(HubComes());
  Game.Run(1);
  EXPECT_EQ(CustomMetaData::CustomMetaDataSystem::Instance()->GetInt("HasNewPet"), 0);
  Service<UI::UIManager>().LoadView(UI::ViewId::CharacterHub);
  ASSERT_TRUE(Comes([] { return Top() == UI::ViewId::CharacterHub; }));
  Game.Run(0.5);
  EXPECT_FALSE(Screen().Child("Runner/Panel/Carried/PetsButton/CallToAction")->ActiveInScene());
}

TEST_F(WholeRun, BringsTheHeartsAndMultiplierThatTheHubPromised) {
  ASSERT_TRUE(HubComes());
  auto& player = *VNTPlayerData::Instance();
  auto& inventory = Service<InventorySystem>();
  const auto pet = player.Backpack().GiveThisUserAPet("pet_pebbleback", true);
  ASSERT_TRUE(Comes([&] { return pet.Done(); }));
  const auto& runners = Characters::CharactersSystem::Instance().OwnedRunners();
  // One update gives the pet its two traits and the runner his level 6, so both are there before
  // the facts are computed.
  const auto change =
      inventory.Update({{player.Backpack().GetEquippedPet()->Item()->InstanceId(),
                         {.Strings = {{"Traits", "Trait_Story,Trait_OldStone"}}}},
                        {runners.Find("character_veyla")->Item()->InstanceId(), {.Numbers = {{"level", 6}}}}});
  ASSERT_TRUE(Comes([&] { return change.Done(); }));
  GameEventSystem::Report(MetaGameEvents::PetEquipped, 1, 0);  // as the pets' screen does
  Game.Run(0.5);
  player.SetAcquiredTalentsIdsList({2, 9, 10});
  const auto runner = *player.GetCurrentRunnerInfo();
  const Characters::RunnerFacts promised(runner.Config(), runner.Level());
  // The sum is 8, of which the runner alone has 3; the run must arrive at the full 8.
  EXPECT_EQ(promised.ScoreMultiplier, 1 + 1 + 1 + 2 + 1 + 2) << "pet, two traits and two talents";
  EXPECT_EQ(runner.GetScoreMultiplier(), 1 + 2) << "his two traits";
  ASSERT_TRUE(RunComes());
  Game.Run(0.3);
  EXPECT_EQ(static_cast<int>(Runner().GetScoreMultiplier()), promised.ScoreMultiplier);
  EXPECT_EQ(Runner().PawnHealth().MaxHitPoints(), promised.Hearts + 2) << "one more for the pet, and one for a talent";
}

}  // namespace
}  // namespace Vantor
