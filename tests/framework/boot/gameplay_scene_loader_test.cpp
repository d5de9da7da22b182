/*
 * Tests switching scenes at run time and the life of a match from setup to end. The fixture starts
 * in Base and keeps using the loader found there, so Base has to stay loaded through each switch.
 * Answers and hooks are collected by Say; After lets frames pass and joins that text with the
 * loaded scenes. Reading the text with Said also empties it, so a check sees just what came since
 * the last one.
 */
#include "framework/boot/gameplay_scene_loader.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/scenes/scenes.h"
#include "framework/boot/game_lifetime.h"
#include "said.h"

using namespace Ostrel::Nembra::GameCore;
using engine::assets;
using engine::scenes;

namespace {

struct SceneLoader : testing::Test {
  SceneLoader() {
    for (const char* name : {"base", "wait", "hub", "run"}) {
      assets->AddText(std::string("scenes/") + name, R"({"type": "Scene", "roots": [{"name": "Loader", "components": [
          {"type": "GameplaySceneLoader", "LoadingSceneName": "Wait"}]}]})");
    }
    scenes->Load("Base");
    game.Step(0.01);
    loader = scenes->FindAny<GameplaySceneLoader>();
    Said();
  }
  // The loader's answer and the loaded scenes after a while, the active one first.
  std::string After() {
    game.Frames(20);
    std::string all = Said() + scenes->Active().Name();
    for (const auto* scene : scenes->Loaded()) {
      if (scene != &scenes->Active() && scene->Name() != "Kept") all += " " + scene->Name();
    }
    return all;
  }
  // A success without text still shows, as "yes:" followed by a space and the active scene.
  static void Answer(bool success, const std::string& text) { Say((success ? "yes:" : "no:") + text); }

  engine::TestGame game;
  GameplaySceneLoader* loader;
};

class Match final : public GameLifetime {
 public:
  // Waits one frame, so the match stays in setup for a while before UpdateRunning gets its turn.
  engine::Routine RunSetup() override {
    Say("setup");
    co_await engine::NextFrame();
  }
  engine::Routine EnterEnding() override {
    Say("end");
    co_return;
  }
  void UpdateRunning() override {
    Say("run");
    if (EndsItself) EndGame();
  }
  void UpdateEnding() override { Say("ending"); }
  bool EndsItself = false;
};

}  // namespace

// The second request is refused at once, so its "no" comes before the "yes" of the first. The flag
// after the name decides whether the loading scene goes again: with false, Wait stays until the
// next switch.
TEST_F(SceneLoader, SwitchesThroughTheLoadingSceneButNeverLosesItself) {
  loader->LoadAndActivateScene("Hub", true, Answer);
  loader->LoadAndActivateScene("Run", true, Answer);
  EXPECT_TRUE(loader->IsLoading());
  EXPECT_EQ(After(), "no:Failed to load Run because another scene is already being loaded yes: Hub Base");
  loader->LoadAndActivateScene("Run", false, Answer);
  EXPECT_EQ(After(), "yes: Run Base Wait");
  loader->LoadAndActivateScene("Run", true, Answer);
  EXPECT_EQ(After(), "yes: Run Base") << "the same scene anew";
}

TEST_F(SceneLoader, BeginsASceneAnewThatLayBesideTheOldOne) {
  loader->LoadSceneAdditively("Hub", true);
  After();
  loader->LoadSceneAdditively("Run", true);
  After();
  // The name cannot tell the old Hub from the new one, but this Ref turns false when the old scene
  // is destroyed.
  const engine::Ref<engine::Scene> before = scenes->Find("Hub");
  loader->LoadAndActivateScene("Hub", true);
  EXPECT_EQ(After(), "Hub Base");
  EXPECT_FALSE(before);
}

TEST_F(SceneLoader, KeepsTheOldSceneWhenThereIsNoNewOne) {
  loader->LoadAndActivateScene("Hub", true);
  After();
  loader->LoadAndActivateScene("Moon", true, Answer);
  EXPECT_EQ(After(), "no:There is no scene \"Moon\". Hub Base");
  EXPECT_FALSE(loader->IsLoading());
}

TEST_F(SceneLoader, GoesBackWhenTheNewSceneCannotBeRead) {
  const auto log = LogWatch::Start();
  // The text breaks off in mid-object, so the address exists but yields no scene; the answer is
  // the same as for a missing one.
  assets->AddText("scenes/damaged", R"({"type": )");
  loader->LoadAndActivateScene("Damaged", true, Answer);
  EXPECT_EQ(After(), "no:There is no scene \"Damaged\". Base");
  loader->LoadAndActivateScene("Hub", true);
  After();
  loader->LoadAndActivateScene("Damaged", true, Answer);
  EXPECT_EQ(After(), "no:There is no scene \"Damaged\". Hub Base");
  engine::SetLogHandler(nullptr);
}

TEST_F(SceneLoader, AnswersForASceneThatIsLoadedAlready) {
  loader->LoadSceneAdditively("Hub", false, Answer);
  EXPECT_EQ(After(), "yes:Hub Base Hub");
  // Asking again, even with activation, neither loads a second Hub nor takes the active place from
  // Base.
  loader->LoadSceneAdditively("Hub", true, Answer);
  EXPECT_EQ(After(), "yes:Hub Base Hub") << "and leaves the active one";
  loader->LoadSceneAdditively("Moon", true, Answer);
  EXPECT_EQ(After(), "no:There is no scene \"Moon\". Base Hub");
}

TEST(GameLifetime, SetsUpRunsAndEndsOnce) {
  engine::Register<Match>("Match");
  engine::TestGame game;
  Said();
  auto& match = game.Add<Match>();
  game.Frames(3);
  EXPECT_EQ(Said(), "setup run ");
  match.EndsItself = true;
  game.Frames(2);
  match.EndGame();
  EXPECT_EQ(Said(), "run end ending ending ");

  engine::Destroy(&match);
  // Ended before its setup: "end" comes first, setup still runs, and each of the four frames then
  // goes to the ending.
  game.Add<Match>().EndGame();
  game.Frames(4);
  EXPECT_EQ(Said(), "end setup ending ending ending ending ") << "what has ended never runs";
}
