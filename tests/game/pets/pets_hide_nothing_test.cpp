/*
 * Plays a run and takes two pictures of the same moment for each pair, first with a pet and then
 * without it and its effects. The player moves on until a danger is close enough and the pet is
 * helping or idle as the pair demands. Keep stores the pictures under numbers drawn at random, and
 * the key file notes which two belong together and what dangers were ahead.
 */
#include <fstream>
#include <set>

#include "framework/effects/fx.h"
#include "game/pets/active_pet_system.h"
#include "game/pets/pet_controller.h"
#include "game/ui/framework/view_id.h"
#include "run/flow/drawn_run.h"
#include "run/player/run_player.h"

namespace Vantor::Pets {
namespace {

// Checks that pets hide no dangers. Draws dangers ahead, each with a pet beside the runner and without, in mixed order:
// a reader names the dangers, and KEY tells which pictures belong together.
//   SDL_VIDEODRIVER=offscreen ALSOFT_DRIVERS=null FOLDER=album KEY=album.txt LAND=sands SEED=3 PAIRS=30
//       build/dev/tests-game --gtest_also_run_disabled_tests --gtest_filter='PetsHideNothing.*'
struct PetsHideNothing : DrawnRun {
  // The largest pets come most often.
  static constexpr std::array Kinds{"pet_pebbleback", "pet_cloudcalf",  "pet_dunehopper",
                                    "pet_oldkey",     "pet_mossmoth",   "pet_sparkwren",
                                    "pet_cloudcalf",  "pet_pebbleback", "pet_lanternfly"};
  static constexpr float Near = 12, Far = 30;  // metres

  const int Pairs = FromEnvironment("PAIRS", 30);
  std::ofstream Key{FromEnvironment("KEY", "album.txt")};
  engine::Random Chance{Seed};
  std::vector<int> Pages;  // numbers that no picture has yet

  // Draws a free number and strikes it off, so no picture overwrites another. Pages must not be
  // empty; the test fills in two numbers for each pair, just as many as it uses.
  std::string Keep() {
    const auto page = Pages.begin() + Chance.Below(static_cast<int>(Pages.size()));
    const std::string name = Format("{0:D2}.png", *page);
    Pages.erase(page);
    engine::SavePng(Folder / name, TakePicture());
    return name;
  }

  static std::set<SceneObject*> Effects() {
    std::set<SceneObject*> all;
    for (FX* const effect : scenes->FindAll<FX>()) {
      if (effect->Owner().ActiveInScene()) all.insert(&effect->Owner());
    }
    return all;
  }

  // The dangers ahead, each with its distance from the runner, ahead and to the right.
  static std::string Dangers(float upTo = Far) {
    constexpr float Aside = 5;  // metres; half of the widest road
    std::string all;
    // Works in the runner's own space, where z is ahead and x to the right. Things nearer than
    // Near are left out as well as those too far away.
    const auto look = [&](const SceneObject& thing, const std::string& name) {
      const Vec3 place = Runner().Owner().LocalPoint(thing.Position());
      if (place.z < Near || place.z > upTo || std::abs(place.x) > Aside || !thing.ActiveInScene()) return;
      all += Format("; {0} {1:0} m ahead, {2:0} m right", name, place.z, place.x);
    };
    for (Obstacle* const thing : scenes->FindAll<Obstacle>()) {
      if (thing->Source) look(thing->Owner(), thing->Source->Name());
    }
    if (const auto* const guards = Enemies::EnemyDirector::Current()) {
      for (const auto& guard : guards->ListAllEnemies()) look(guard->Owner(), "guard " + guard->Config().Name());
    }
    return all;
  }

  static bool IsWorthAPicture(float dangerWithin) {
    return Time::Scale() == 1 && Top() == UI::ViewId::RunnerHud && !Dangers(dangerWithin).empty();
  }
};

TEST_F(PetsHideNothing, DISABLED_ShowsDangersWithAndWithoutThem) {
  for (int page = 1; page <= 2 * Pairs; ++page) Pages.push_back(page);
  ASSERT_TRUE(HubComes());
  Amounts all;
  // The set drops the kinds that are listed twice: nine entries give seven pets to grant and to
  // wait for.
  for (const std::string_view kind : std::set<std::string_view>(Kinds.begin(), Kinds.end())) {
    all.push_back({std::string(kind), 1});
  }
  Service<InventorySystem>().Grant(all);
  const VNTBackpack& bag = VNTPlayerData::Instance()->Backpack();
  ASSERT_TRUE(Comes([&] { return bag.Pets().size() == all.size(); }));
  VNTPlayerData::Instance()->TotalRuns = 3;  // newcomers see other popups
  engine::quality->SetResolution(0.1f);
  ASSERT_TRUE(RunComes());
  RunPlayer player(RunPlayer::IsCareful, Seed);
  ActivePetSystem& system = *RunnerGameLifetime::Active()->ActivePet();
  for (int pair = 0; pair < Pairs; ++pair) {
    const std::string kind = Kinds[pair % Kinds.size()];
    const bool helps = pair % 3 == 2;
    system.InstantiateCurrentPet(
        *std::ranges::find(bag.Pets(), kind, [](const auto& pet) { return pet->Data().Name; }));
    system.ActivePet()->BeginRun();
    // Noted before the pet can help, so that the effects which came later can be told apart and
    // switched off for the second picture.
    const std::set<SceneObject*> before = Effects();
    const double earliest = Time::Now() + 2 + 3 * Chance.Unit();
    // Between 14 and 30 m, so some pairs wait for a close danger and others take a distant one.
    const float within = Near + 2 + (Far - Near - 2) * static_cast<float>(Chance.Unit());
    while (Time::Now() < earliest || !IsWorthAPicture(within) || system.IsActivated() != helps) {
      ASSERT_FALSE(View<UI::EndGameView>());
      player.Think();
      // Begins 1.5 s before the earliest picture, so that the help is under way by then.
      if (Time::Now() > earliest - 1.5 && !system.IsActivated()) {
        system.AddPetFood(100);  // hungry pets are hidden
        if (helps) system.ActivatePet();
      }
      Game.Step(1 / 60.0);
      // Heals in each frame, so that hits do not end the run, which would fail the test.
      Runner().PawnHealth().FullHeal();
    }
    // The game is not stepped between this picture and the next, so the two differ just by what is
    // hidden in between.
    Key << Keep() << " with " << kind << (helps ? ", which helps" : "");
    system.BanishPet(false);
    // Empties the pet's store, so the next pair starts from nothing and is fed anew.
    system.AddAmount(-system.MaxFillValue());
    system.ActivePet()->Owner().SetActive(false);
    for (SceneObject* const effect : Effects()) {
      if (!before.contains(effect)) effect->SetActive(false);
    }
    // Ends the line with a flush, so finished pairs stay in the key if a later one fails.
    Key << "; " << Keep() << " without; " << IRunnerGameLifetime::CurrentRunMeters() << " m" << Dangers() << std::endl;
  }
}

}  // namespace
}  // namespace Vantor::Pets
