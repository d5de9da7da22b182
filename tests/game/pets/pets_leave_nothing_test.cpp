/*
 * Lets each pet kind that TraitsOfPets() lists help a runner twice, and proves that the help
 * changes the run and then leaves no trace. RunWithItsHelp builds the run around the pet, and its
 * State() puts the float variables and the number of active powers into one list. The test
 * compares such lists from before, during and after the help.
 */
#include <gtest/gtest.h>

#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "game/pets/shells/turtle_gameplay_manager.h"
#include "game/run/score/vnt_runner_score_keeper.h"
#include "pets/pet_of.h"
#include "powers/run_with_powers.h"

namespace Vantor::Pets {
namespace {

// A run with a pet of that kind, whose help is the power `help`.
struct RunWithItsHelp : RunWithPowers {
  RunWithItsHelp(const std::string& kind, const std::string& help) : Pet(PetOf(World.game, kind)) {
    Vantor::Powers::PowerStatsImporter::Populate(
        Vantor::Powers::FetchPowersUtility::Parse(ReadFile(AssetsFolder() / "services/powers.json").value()),
        *PowersTable::Current());
    PowersTable::Current()->VFX->PreloadAllPowersFXAsync();
    ReplaceService<ScoreKeeper>(
        std::make_shared<VNTRunnerScoreKeeper>(*assets->Find<ScoreKeeperSettings>("runner/score"),
                                               *assets->Find<ScoreMultipliersSettings>("score/multipliers")));
    const Entries<std::string> strings{{"Perks", ""}, {"Traits", ""}, {"PetDisplayName", "Bib"}, {"Power", help}};
    Pet.InstantiateCurrentPet(
        std::make_shared<Pets::Pet>(std::make_shared<InventoryItem>(ItemData{
                                        .Id = kind, .InstanceId = "2", .Name = kind, .Properties = {strings, {}}}),
                                    assets->Find<PetsSystemSettings>("account/pets")->GetPetDataByName(kind)));
    Pet.Owner().Add<TurtleGameplayManager>().Initialize(assets->Find<AdditionalTurtleSettings>("account/shells"));
    GlobalGameValues::Get<float>("BonusShells", 0);
    World.Frames(2);
    Pet.InitializeActivePet();
  }
  ActivePetSystem* ActivePet() const override { return &Pet; }

  // Everything that a pet may change: the game's variables, and the number of active powers.
  std::vector<float> State() const {
    // The lists are compared by length and position, so a variable that first appears during the
    // help counts as a change, even at 0.
    std::vector<float> all;
    for (const auto* const value : GlobalGameValues::GetAllVariables()) {
      if (const auto* const number = dynamic_cast<const GameVariable<float>*>(value)) all.push_back(number->Value());
    }
    std::vector<std::shared_ptr<Power>> powers;
    Powers().GetAllActivePowers(powers);
    all.push_back(static_cast<float>(powers.size()));
    return all;
  }

  ActivePetSystem& Pet;
};

TEST(ActivePet, LeavesNothingOnItsRunnerAfterItHasHelped) {
  const auto traits = TraitsOfPets();
  ASSERT_FALSE(traits.empty());
  for (const auto& [kind, help] : traits) {
    RunWithItsHelp run(kind, help);
    // Taken once for both rounds, so that a small rest left by the first help can't become the new
    // normal for the second.
    const auto before = run.State();
    // The first help runs out by itself, for which 10.5 seconds must suffice; the second is cut
    // short after three frames.
    for (const bool isBanished : {false, true}) {
      run.Pet.AddPetFood(12);
      ASSERT_TRUE(run.Pet.ActivatePet()) << kind;
      run.World.Frames(3);
      EXPECT_NE(run.State(), before) << kind << " does nothing";
      EXPECT_FALSE(run.Runner().Shields.AllShields().empty()) << kind;
      if (isBanished) {
        run.Pet.BanishPet(true);
      } else {
        run.World.Step(Seconds{10.5});
      }
      run.World.Frames(3);
      EXPECT_FALSE(run.Pet.IsActivated()) << kind;
      // The floats must match exactly, so a figure that was raised and lowered again has to return
      // to the very same value.
      EXPECT_EQ(run.State(), before) << kind;
      EXPECT_TRUE(run.Runner().Shields.AllShields().empty()) << kind;
    }
  }
}

}  // namespace
}  // namespace Vantor::Pets
