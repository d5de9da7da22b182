#include "engine/scenes/scenes.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "said.h"

namespace engine {
namespace {

struct SceneLoading : testing::Test {
  SceneLoading() {
    said.clear();
    for (const std::string name : {"hub", "run"}) {
      assets->AddText("scenes/" + name, R"({"type": "Scene", "roots": [{"name": "Floor of )" + name + R"("}]})");
    }
    scenes->ActiveChanged.Add([](Scene* from, Scene* to) { Say(from->Name() + ">" + to->Name()); });
  }
  ~SceneLoading() override { SetLogHandler(nullptr); }
  std::shared_ptr<LogWatch> log = LogWatch::Start();
  TestGame game;
};

TEST_F(SceneLoading, ReplacesOrAddsAndTellsWhichOneIsActive) {
  scenes->Load("Hub");
  scenes->LoadAdditively("Run");
  game.Frames(1);
  EXPECT_TRUE(scenes->FindByName("Floor of hub") && scenes->FindByName("Floor of run"));
  EXPECT_EQ(Said(), "Empty>Hub ");
  scenes->SetActive("Run");
  scenes->Unload("Run");
  EXPECT_FALSE(scenes->FindByName("Floor of run"));
  EXPECT_EQ(Said(), "Hub>Run Run>Hub ");
  EXPECT_EQ(game.Create("Lamp").Scene(), scenes->Find("Hub"));
}

TEST_F(SceneLoading, LeavesEverythingAsItIsWhenItFails) {
  scenes->Load("Hub");
  game.Frames(1);
  const Task<> load = scenes->Load("Nowhere"), unload = scenes->Unload("Run");
  game.Frames(2);
  EXPECT_TRUE(load.Failed() && load.Error() && unload.Failed() && unload.Error());
  EXPECT_EQ(scenes->Active().Name(), "Hub");
  EXPECT_TRUE(scenes->FindByName("Floor of hub"));
}

TEST_F(SceneLoading, IsNotHeldUpByAListener) {
  scenes->ActiveChanged.Add([](Scene*, Scene*) { throw Error("busy"); });
  scenes->Load("Run");
  game.Frames(1);
  EXPECT_TRUE(scenes->FindByName("Floor of run"));
  EXPECT_EQ(log->Last(), "Run: busy");
}

}  // namespace
}  // namespace engine
