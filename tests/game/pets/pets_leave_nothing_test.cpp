#include <gtest/gtest.h>

#include <set>

#include "engine/scenes/scenes.h"
#include "framework/values/global_game_values.h"
#include "game/pets/pet_controller.h"
#include "game/pets/shells/turtle_gameplay_manager.h"
#include "engine/storage/files.h"
#include "engine/storage/paths.h"
#include "game/run/score/vnt_runner_score_keeper.h"
#include "pets/pet_of.h"
#include "powers/run_with_powers.h"

namespace Vantor::Pets {
namespace {

constexpr const char* Kinds[] = {"pet_lanternfly", "pet_mossmoth",  "pet_sparkwren", "pet_dunehopper",
                                 "pet_pebbleback", "pet_cloudcalf", "pet_oldkey"};

constexpr const char* Helps[] = {"Trait_PaperLight", "Trait_CoinWind", "Trait_BraveWren", "Trait_Bounce",
                                 "Trait_Turtle",         "Trait_SoftRoad", "Trait_Doors"};

struct RunWithItsPet : RunWithPowers {
  explicit RunWithItsPet(const std::string& kind = "pet_lanternfly") : Pet(PetOf(World.game, kind)) {
    Vantor::Powers::PowerStatsImporter::Populate(
        Vantor::Powers::FetchPowersUtility::Parse(ReadFile(AssetsFolder() / "services/powers.json").value()),
        *PowersTable::Current());
    PowersTable::Current()->VFX->PreloadAllPowersFXAsync();
    ServiceLocator::Current().Register<ScoreKeeper>(
        std::make_shared<VNTRunnerScoreKeeper>(*assets->Find<ScoreKeeperSettings>("runner/score"),
                                               *assets->Find<ScoreMultipliersSettings>("score/multipliers")));
    const auto i = std::ranges::find(Kinds, kind) - std::begin(Kinds);
    const Entries<std::string> strings{{"Perks", ""}, {"Traits", ""}, {"PetDisplayName", "Bib"}, {"Power", Helps[i]}};
    Pet.InstantiateCurrentPet(std::make_shared<Pets::Pet>(
        std::make_shared<InventoryItem>(ItemData{.Id = kind, .InstanceId = "2", .Name = kind, .Properties = {strings, {}}}),
        assets->Find<PetsSystemSettings>("account/pets")->GetPetDataByName(kind)));
    Pet.Owner().Add<TurtleGameplayManager>().Initialize(assets->Find<AdditionalTurtleSettings>("account/shells"));
    World.Frames(2);
    Pet.InitializeActivePet();
  }
  ActivePetSystem* ActivePet() const override { return &Pet; }
  int HeartsLeft() const { return Runner().Health().HitPointsRemaining(); }
  double SecondsOfHelp() {
    double s = 0;
    for (; Pet.IsActivated() && s < 60; s += 1 / 60.) World.Frames(1);
    return s;
  }
  ActivePetSystem& Pet;
};

TEST(PetsHelp, LeavesNothingOnItsRunnerAfterItHasHelped) {
  for (const char* const kind : Kinds) {
    RunWithItsPet run(kind);
    GlobalGameValues::Get<float>("BonusShells", 0);
    const auto values = [] {
      std::vector<std::string> all;
      for (const auto* v : GlobalGameValues::GetAllVariables())
        if (const auto* f = dynamic_cast<const GameVariable<float>*>(v)) all.push_back(std::to_string(f->Value()));
      return all;
    };
    const auto powers = [&] {
      std::vector<std::shared_ptr<Power>> list;
      run.Powers().GetAllActivePowers(list);
      return list.size();
    };
    const auto before = values();
    const auto count = powers();
    for (int end = 0; end < 3; ++end) {
      run.Pet.AddPetFood(12);
      ASSERT_TRUE(run.Pet.ActivatePet()) << kind;
      run.World.Frames(3);
      EXPECT_TRUE(values() != before || powers() > count) << kind << " does nothing";
      EXPECT_FALSE(run.Runner().Shields.AllShields().empty()) << kind;
      if (end == 0) run.World.Step(Seconds{10.5});
      if (end == 1) run.Pet.BanishPet(true);
      if (end == 2) {
        run.World.Step(Seconds{2});
        run.Pet.BanishPet(true);
      }
      run.World.Frames(3);
      EXPECT_FALSE(run.Pet.IsActivated()) << kind;
      EXPECT_EQ(values(), before) << kind << end;
      EXPECT_EQ(powers(), count) << kind << end;
      EXPECT_TRUE(run.Runner().Shields.AllShields().empty()) << kind << end;
    }
  }
}

}  // namespace
}  // namespace Vantor::Pets
