/*
 * Checks how scenes are loaded, activated and unloaded by name, and which scene a new object
 * belongs to. The fixture puts two small scenes into the assets as JSON text and reports each
 * change of the active scene through Say. Tests request a load, run a frame or two so that it
 * takes effect, and then look for objects by name.
 */
#include "engine/scenes/scenes.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "said.h"

namespace engine {
namespace {

// Creates an object in each callback of its scene's first frame.
class Builder final : public Component {
 public:
  void OnCreate() override { world->Create("Made in OnCreate"); }
  void OnEnable() override { world->Create("Made in OnEnable"); }
  void OnStart() override { world->Create("Made in OnStart"); }
  void OnUpdate() override {
    // OnUpdate comes again in later frames; exchange sets the flag and returns its former value,
    // so only the first call creates an object.
    if (!std::exchange(built_, true)) world->Create("Made in OnUpdate");
  }

 private:
  bool built_ = false;
};

struct SceneLoading : testing::Test {
  SceneLoading() {
    said.clear();
    for (const std::string name : {"hub", "run"}) {
      // These names are in lower case while the tests ask for Hub and Run, so the lookup must
      // bridge the difference. The scene keeps the spelling it was asked for, as in "Empty>Hub".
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
  // Run is the active scene at this point, so unloading it makes Hub active again, and the lamp
  // created below lands there.
  scenes->Unload("Run");
  EXPECT_FALSE(scenes->FindByName("Floor of run"));
  EXPECT_EQ(Said(), "Hub>Run Run>Hub ");
  EXPECT_EQ(game.Create("Lamp").Scene(), scenes->Find("Hub"));
}

TEST_F(SceneLoading, ObjectsMadeWhileASceneStartsBelongToIt) {
  Register<Builder>("Builder");
  assets->AddText("scenes/site",
                  R"({"type": "Scene", "roots": [{"name": "Builder", "components": [{"type": "Builder"}]}]})");
  scenes->Load("Hub");
  game.Frames(1);
  const auto made = [](const char* when) {
    return scenes->FindByName(std::string("Made in ") + when)->Scene()->Name();
  };
  for (const bool active : {true, false}) {
    active ? scenes->LoadAndActivate("Site") : scenes->LoadAdditively("Site");
    game.Frames(1);
    for (const char* when : {"OnCreate", "OnEnable", "OnStart"}) EXPECT_EQ(made(when), "Site") << when;
    // By the first update the scene has finished starting, so new objects go to the active scene
    // again, which is still Hub after an additive load.
    EXPECT_EQ(made("OnUpdate"), active ? "Site" : "Hub");
    scenes->Unload("Site");
    game.Frames(1);
  }
}

TEST_F(SceneLoading, LeavesEverythingAsItIsWhenItFails) {
  scenes->Load("Hub");
  game.Frames(1);
  assets->AddText("scenes/emptied", R"({"type": "Scene"})");
  // Three ways to fail: a scene without an asset, one without roots, and unloading one that is not
  // loaded.
  const Task<> load = scenes->Load("Nowhere"), empty = scenes->Load("Emptied"), unload = scenes->Unload("Run");
  game.Frames(2);
  for (const Task<>& task : {load, empty, unload}) EXPECT_TRUE(task.Failed() && task.Error());
  EXPECT_EQ(scenes->Active().Name(), "Hub");
  EXPECT_TRUE(scenes->FindByName("Floor of hub"));
}

TEST_F(SceneLoading, IsNotHeldUpByAListener) {
  // The error of this listener is logged under the name of the new scene, and the load still
  // completes.
  scenes->ActiveChanged.Add([](Scene*, Scene*) { throw Error("busy"); });
  scenes->Load("Run");
  game.Frames(1);
  EXPECT_TRUE(scenes->FindByName("Floor of run"));
  EXPECT_EQ(log->Last(), "Run: busy");
}

}  // namespace
}  // namespace engine
