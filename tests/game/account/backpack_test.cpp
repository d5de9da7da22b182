/*
 * Drives the player's pets and eggs through gifts, equipping, hatching and merging, in the world
 * that PlayerWorld sets up. Most calls return a task, which the tests await before they look at
 * the result. Work that the backpack does by itself, such as naming a pet or equipping one, needs
 * some frames to pass first. After a change the tests fetch pets again from the backpack to see
 * their new state.
 */
#include <gtest/gtest.h>

#include "player_world.h"

namespace Vantor {
namespace {

class BackpackTest : public PlayerWorld {
 protected:
  // Takes the last entry as the new pet, so it relies on new pets being added at the end.
  VNTBackpack::PetPtr NewPet(const std::string& id, bool equip = false) {
    Await(Backpack().GiveThisUserAPet(id, equip));
    return Backpack().Pets().back();
  }
};

TEST_F(BackpackTest, ANewPetGetsItsOwnNameAndTheFirstComesAlong) {
  Give({}, {{"pet_mossmoth", 2}});  // a gift of two pets
  // The gift did not go through the backpack's own calls, so it gets these frames to notice the
  // pets and give them names and perks.
  Game.Frames(10);
  ASSERT_EQ(Backpack().Pets().size(), 2u);
  const auto first = Backpack().Pets()[0], second = Backpack().Pets()[1];
  for (const auto& pet : {first, second}) {
    EXPECT_TRUE(Pets::Pet::PetIsInitialized(*pet->Item()));
    EXPECT_EQ(pet->GetPerkNames(false).size(), 1u);
  }
  EXPECT_NE(first->DisplayName(), second->DisplayName());
  EXPECT_EQ(Backpack().GetEquippedPet(), first);
  Await(Backpack().EquipPetAsync(second));
  EXPECT_EQ(Backpack().GetEquippedPet()->DisplayName(), second->DisplayName());
  // Equipping the second pet must have unequipped the first.
  EXPECT_FALSE(Backpack().TryGetPetByInstanceID(first->Item()->InstanceId())->IsEquipped());
  Await(Backpack().UnequipPetAsync(Backpack().GetEquippedPet()));
  EXPECT_EQ(Backpack().GetEquippedPet(), nullptr);
  Restart();
  Game.Frames(10);
  ASSERT_TRUE(Backpack().GetEquippedPet());  // the first pet is equipped by itself
  // The names are stored with the pets, so the one that comes along after the restart is known by
  // the name it had before.
  EXPECT_EQ(Backpack().GetEquippedPet()->DisplayName(), second->DisplayName());
  Await(Backpack().UnequipPetAsync(Backpack().GetEquippedPet()));
  // Even a reward without items makes the backpack see to it that a pet comes along again.
  Backpack().OnItemsRewarded({}, {});
  Game.Frames(10);
  EXPECT_TRUE(Backpack().GetEquippedPet());
}

TEST_F(BackpackTest, WhatWasAskedForStillArrivesOnceNothingWaitsForIt) {
  const Task<> given = Backpack().GiveThisUserPets({"pet_mossmoth"});
  // This ends the waiting but not the request, which is already on its way. Its pet still arrives,
  // so two are there after the second gift.
  Backpack().CancelSource();
  EXPECT_THROW(Await(given), Cancelled);
  Await(Backpack().GiveThisUserPets({"pet_mossmoth"}));
  EXPECT_EQ(Backpack().Pets().size(), 2u);
}

TEST_F(BackpackTest, APetThatCameWhileNoNamesCouldBeReadGetsOneLater) {
  const auto pet = NewPet("pet_mossmoth");
  auto& inventory = Services().Resolve<InventorySystem>();
  const std::string nobody(Pets::PetNameGenerator::MissingPetName);
  // Overwrites the pet's name with the placeholder for a missing one. The backpack must replace it
  // within the next frames.
  const ItemProperties nameless{.Strings = {{std::string(Pets::Pet::DisplayNameInventoryKey), nobody}}};
  Await(inventory.Update({{pet->Item()->InstanceId(), nameless}}));
  Game.Frames(10);
  EXPECT_TRUE(Backpack().Pets()[0]->HasName());
}

TEST_F(BackpackTest, OnlyOnePetComesAlongHoweverQuicklyOneTaps) {
  const auto a = NewPet("pet_mossmoth"), b = NewPet("pet_pebbleback"), c = NewPet("pet_cloudcalf");
  // Both requests begin before either is awaited, so they overlap. The later one has to win,
  // whichever pet was equipped before.
  const Task<> first = Backpack().EquipPetAsync(b), second = Backpack().EquipPetAsync(c);
  Await(first);
  Await(second);
  for (const auto& pet : {a, b, c}) {
    const std::string& id = pet->Item()->InstanceId();
    EXPECT_EQ(Backpack().TryGetPetByInstanceID(id)->IsEquipped(), pet == c) << pet->DisplayName();
  }
}

TEST_F(BackpackTest, AnEggIsUsedUpForItsPet) {
  Await(Backpack().GiveThisUserPetEggs({"egg_emerald", "egg_emerald", "egg_ruby"}));
  EXPECT_EQ(Owned("egg_emerald"), 2);
  // Makes the service refuse the next request. The eggs must then still be there, and no pet may
  // have come.
  Service().RefuseRequests = 1;
  EXPECT_TRUE(IsRefused(Backpack().HatchEggs(Backpack().Eggs())));
  EXPECT_EQ(Owned("egg_ruby"), 1);
  EXPECT_TRUE(Backpack().Pets().empty());
  EXPECT_TRUE(Await(Backpack().HatchEggs(Backpack().Eggs())));
  // Three eggs give only two pets, because Eggs() has one entry for each kind: one emerald of two
  // and the one ruby are used up.
  EXPECT_EQ(Backpack().Pets().size(), 2u);
  EXPECT_EQ(Owned("egg_emerald"), 1);
  EXPECT_EQ(Owned("egg_ruby"), 0);
  for (const auto& pet : Backpack().Pets()) EXPECT_TRUE(Pets::Pet::PetIsInitialized(*pet->Item()));
}

TEST_F(BackpackTest, APetIsGivenUpOnlyForANewPerk) {
  const auto a = NewPet("pet_mossmoth", true), b = NewPet("pet_pebbleback");
  // Sets known perks, so that the merged text can be compared exactly. The pets are fetched again
  // below to carry them.
  Await(Inventory().Update({{a->Item()->InstanceId(), {.Strings = {{"Perks", "Perk_Purse"}}}},
                            {b->Item()->InstanceId(), {.Strings = {{"Perks", "Perk_Treasure"}}}}}));
  const auto recipient = Backpack().Pets()[0], donor = Backpack().Pets()[1];
  // This only works out what the merge would give. MergePets carries it out and takes the price.
  const PetMergeResult learnt = Backpack().DonatePerk(*donor, recipient);
  EXPECT_EQ(learnt.RecipientPerks, "Perk_Purse,Perk_Treasure");
  EXPECT_TRUE(learnt.PerkAddedToEmptySlot());
  // The purse holds 100 coins. A price of 101 must fail without costing the donor.
  EXPECT_FALSE(Await(Backpack().MergePets(recipient, donor, learnt.RecipientPerks, 101)));
  EXPECT_EQ(Backpack().Pets().size(), 2u);
  EXPECT_TRUE(Await(Backpack().MergePets(recipient, donor, learnt.RecipientPerks, 100)));
  ASSERT_EQ(Backpack().Pets().size(), 1u);
  EXPECT_EQ(Backpack().Pets()[0]->GetPerkNames(false).size(), 2u);
  EXPECT_EQ(Purse().Coins(), 0);
  // The recipient has no perk that the merged pet lacks, so there is nothing to donate.
  EXPECT_THROW(Backpack().DonatePerk(*recipient, Backpack().Pets()[0]), InvalidOperation);
}

}  // namespace
}  // namespace Vantor
