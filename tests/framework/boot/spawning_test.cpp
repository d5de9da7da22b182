/*
 * Tests the boot steps that spawn a pawn or a menu. A step is written as a data template,
 * instantiated and started with RunAsync; after a few frames the returned operation holds the
 * status and the spawned object. What the pawn's creation says, and what a failing step logs, is
 * checked as well.
 */
#include <gmock/gmock.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "framework/boot/spawn_menu.h"
#include "framework/boot/spawn_pawn.h"
#include "said.h"

using namespace Ostrel::Nembra::GameCore;
using engine::assets;

namespace {

class Walker final : public Pawn {
 public:
  // Speaks once the pawn wakes, which tells an active spawn from an inactive one: the latter
  // leaves the text empty.
  void OnCreate() override { Say("created"); }

 protected:
  void Act(BasePawnActions&) override {}
  BasePawnActions& ConsolidateActions(const std::vector<BasePawnActions*>&) override { return actions_; }
  BasePawnActions& GetDefaultActions() override { return actions_; }

 private:
  BasePawnActions actions_;
};

struct WalkerStep final : BootableComponentWithResult<engine::Ref<Pawn>> {
  // Makes Spawn known by name, so that the test's data can fill in the prefab and the active flag.
  static void Describe(engine::TypeBuilder<WalkerStep>& type) { type.Field("Spawn", &WalkerStep::Spawn); }
  IRunnableWithResult<engine::Ref<Pawn>>& Action() override { return Spawn; }
  SpawnPawnCoroutine Spawn;
};

// A step on its own scene object, set up from data.
template <class T>
T& StepFrom(const std::string& type, const std::string& fields) {
  // The fields follow right behind the closing quote of the type, so they must begin with a comma
  // and bring their own closing braces, but not that of the component.
  assets->AddText("step", R"({"type": "Template", "root": {"components": [{"type": ")" + type + "\"" + fields + "}]}}");
  return *engine::Instantiate(*assets->Find<engine::SceneObject>("step")).template Find<T>();
}

}  // namespace

TEST(SpawnPawn, LeavesAnInactivePawnAsleepAtTheTopOfTheScene) {
  engine::Register<Walker>("Walker");
  engine::Register<WalkerStep>("WalkerStep");
  for (const bool active : {true, false}) {
    // A new game for each round, so the pawn of the first round is not counted among the roots of
    // the second.
    engine::TestGame game;
    assets->AddText("walker",
                    R"({"type": "Template", "root": {"position": [1, 2, 3], "components": [{"type": "Walker"}]}})");
    Said();
    auto& step = StepFrom<WalkerStep>("WalkerStep", R"(, "Spawn": {"PawnPrefab": "walker", "SpawnActive": )" +
                                                        std::string(active ? "true}" : "false}"));
    const auto operation = step.RunAsync();
    game.Frames(2);
    // Stops here on failure, since the next line reads through the result.
    ASSERT_EQ(operation->Status, AsyncOpStatus::Succeeded);
    const engine::SceneObject& pawn = operation->Result->Owner();
    EXPECT_EQ(Said(), active ? "created " : "");
    EXPECT_EQ(pawn.ActiveInScene(), active);
    EXPECT_EQ(pawn.Parent(), nullptr);
    // The template's own position (1, 2, 3) is not taken over; the pawn starts at the origin.
    EXPECT_EQ(pawn.Position(), engine::Zero);
    EXPECT_EQ(engine::scenes->Active().Roots().size(), 2u) << "the step and the pawn";
  }
}

TEST(SpawnMenu, GivesTheMenuOrNamesTheMissingAsset) {
  engine::TestGame game;
  const auto log = LogWatch::Start();
  assets->AddText("pause", R"({"type": "Template", "root": {"name": "Pause", "components": [{"type": "Menu"}]}})");
  const auto operation =
      StepFrom<BootableSpawnMenu>("BootableSpawnMenu", R"(, "SpawnMenuCoroutine": {"MenuAsset": "pause"})").RunAsync();
  game.Frames(1);
  ASSERT_TRUE(operation->Result);
  // Only the beginning is compared, as an instance's name gets an ending such as "(Clone)".
  EXPECT_THAT(operation->Result->Name(), testing::StartsWith("Pause"));

  engine::SceneObject& bare = game.Create("Bare");
  // Added without data, this step has no menu asset, so it must fail and say why in the log.
  const auto failed = bare.Add<BootableSpawnMenu>().RunAsync();
  game.Frames(1);
  EXPECT_EQ(failed->Status, AsyncOpStatus::Failed);
  EXPECT_THAT(log->Last(), testing::HasSubstr("Menu Asset is null"));
  engine::SetLogHandler(nullptr);
}
