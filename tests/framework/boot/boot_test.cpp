/*
 * Runs boot sequences from JSON assets through an ApplicationLifetime and checks their order,
 * their errors and when the application counts as ready. Start writes the sequence and a scene
 * that holds the lifetime, loads the scene and steps once, so a test continues with the boot
 * already under way. Steps report through Say, and log lines are gathered in log. Further assets
 * must be added before Start, since the sequence refers to them by address.
 */
#include <gmock/gmock.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/scenes/scenes.h"
#include "framework/boot/application_lifetime.h"
#include "framework/boot/boot_sequence.h"
#include "framework/events/game_event_system.h"
#include "framework/objects/service_locator.h"
#include "said.h"

using namespace Ostrel::Nembra::GameCore;
using engine::assets;
using engine::scenes;

namespace {

// Reports its name before and after a frame; the step "Broken" throws in between.
struct LogStep final : ScriptableCoroutine {
  engine::Routine Run() override {
    Say(Name());
    co_await engine::NextFrame();
    // By now the step has reported its name, so a failing run leaves "broken " without the
    // "broken!" that would follow.
    if (Name() == "broken") throw engine::InvalidOperation("no power");
    Say(Name() + "!");
  }
};
struct GivenUpStep final : ScriptableCoroutine {
  engine::Routine Run() override {
    const engine::TaskSource<> work;
    // The work is cancelled before anyone waits for it, so the wait ends as cancelled and not with
    // a result.
    work.Cancel();
    co_await work.Get();
  }
};
// Overrides neither Run nor Action, so the sequence finds nothing to run.
struct IdleStep final : ScriptableCoroutine {};

struct Boot : testing::Test {
  Boot() {
    engine::Register<LogStep>("LogStep");
    engine::Register<IdleStep>("IdleStep");
    engine::Register<GivenUpStep>("GivenUpStep");
    for (const char* name : {"a", "b", "broken"}) AddAsset(name, "LogStep", "");
    AddAsset("idle", "IdleStep", "");
    Said();
  }
  // The handler is global and would otherwise stay in place for later tests.
  ~Boot() override { engine::SetLogHandler(nullptr); }

  // The fields follow the type directly, so they must be empty or begin with a comma.
  void AddAsset(std::string address, std::string type, std::string fields) {
    assets->AddText(std::move(address), R"({"type": ")" + type + "\"" + fields + "}");
  }
  // Steps is the inside of a JSON array, with quoted addresses or null. The text in also continues
  // the component's members and needs a leading comma too.
  ApplicationLifetime& Start(const std::string& steps, const std::string& also = "") {
    AddAsset("boot", "BootSequence", R"(, "BootSteps": [)" + steps + "]");
    assets->AddText("scenes/start", R"({"type": "Scene", "roots": [{"name": "Lifetime", "components": [
        {"type": "ApplicationLifetime", "ApplicationBootSequence": "boot")" +
                                        also + "}]}]}");
    scenes->Load("Start");
    game.Step(0.01);
    return *ApplicationLifetime::Instance();
  }

  engine::TestGame game;
  std::shared_ptr<LogWatch> log = LogWatch::Start();
};

}  // namespace

TEST_F(Boot, RunsItsStepsInOrderNestedOnesIncluded) {
  AddAsset("inner", "BootSequence", R"(, "BootSteps": ["b", "a"])");
  AddAsset("empty", "BootSequence", "");
  // The indices count from 0 in the outer list: "a", "inner" and "empty" take 0 to 2, so the nulls
  // are 3 and 4. They are logged and passed over, as is the empty sequence without a log line.
  const ApplicationLifetime& lifetime = Start(R"("a", "inner", "empty", null, null, "b")");
  EXPECT_FALSE(lifetime.IsApplicationReady());
  game.Frames(10);
  EXPECT_EQ(Said(), "a a! b b! a a! b b! ");
  EXPECT_THAT(log->Lines, testing::ElementsAre("Boot step at index 3 was null, this should never happen",
                                               "Boot step at index 4 was null, this should never happen"));
  EXPECT_TRUE(lifetime.IsApplicationReady());
}

TEST_F(Boot, StopsAtAFailingStepAndNamesIt) {
  AddAsset("inner", "BootSequence", R"(, "BootSteps": ["broken", "a"])");
  // The error in the inner sequence stops the outer one as well: neither the inner "a" nor the
  // outer "b" runs. The failure names the type of the step that threw, not the sequence around it.
  const ApplicationLifetime& lifetime = Start(R"("inner", "b")");
  game.Frames(10);
  EXPECT_EQ(Said(), "broken ");
  EXPECT_THAT(log->Lines, testing::ElementsAre("broken: no power", "Boot sequence failed at step 'LogStep'"));
  EXPECT_EQ(lifetime.Failure(), "Boot sequence failed at step 'LogStep': no power");
  EXPECT_FALSE(lifetime.IsApplicationReady());
}

TEST_F(Boot, RefusesAStepThatDoesNothing) {
  const ApplicationLifetime& lifetime = Start(R"("a", "idle")");
  game.Frames(5);
  EXPECT_EQ(
      lifetime.Failure(),
      "Boot sequence failed at step 'IdleStep': ScriptableCoroutine expects child class to return a non-null IRunnable "
      "for property Action on Object name:idle, but it is null.");
}

TEST_F(Boot, SaysThatAStepsWorkWasCancelled) {
  AddAsset("given up", "GivenUpStep", "");
  const ApplicationLifetime& lifetime = Start(R"("given up")");
  game.Frames(5);
  EXPECT_EQ(lifetime.Failure(), "Boot sequence failed at step 'GivenUpStep': Cancelled");
}

TEST_F(Boot, RefusesASequenceThatContainsItself) {
  // The circle is boot, inner, boot. It must be refused, as following it would never end.
  AddAsset("inner", "BootSequence", R"(, "BootSteps": ["a", "boot"])");
  const ApplicationLifetime& lifetime = Start(R"("b", "inner")");
  game.Frames(5);
  EXPECT_EQ(lifetime.Failure(), "Boot sequence failed at step 'BootSequence': boot contains itself");
}

TEST_F(Boot, EndsWithTheGameWithoutAComplaint) {
  Start(R"("a", "b")");
  // The restart comes while "a" still waits for its next frame. Ending a boot this way is not a
  // failure and logs nothing.
  game.Restart();
  EXPECT_THAT(log->Lines, testing::IsEmpty());
}

TEST_F(Boot, SaysWhenThereIsNothingToStart) {
  // Added without Start, so no sequence is set. The failure is both kept and logged, with the same
  // text.
  const ApplicationLifetime& lifetime = game.Add<ApplicationLifetime>();
  game.Frames(1);
  EXPECT_EQ(lifetime.Failure(), "[ApplicationLifetime] The application has no boot sequence.");
  EXPECT_EQ(log->Last(), lifetime.Failure());
}

TEST_F(Boot, LoadsTheFirstSceneWhileGameEventsGoOn) {
  assets->AddText("scenes/hub", R"({"type": "Scene", "roots": []})");
  AddAsset("first", "EngineLoadSceneBootStep", R"(, "SceneName": "Hub")");
  const ApplicationLifetime& lifetime = Start(R"("a")", R"(, "FirstSceneBoot": "first")");
  const int hit = GameEventSystem::GetEventId("Hit");
  GameEventSystem::ListenFor(hit, [](const IGameEventData*) { Say("hit"); });
  // Reported after "a" has begun and delivered in the next frame before that step resumes, hence
  // "hit" between "a" and "a!".
  GameEventSystem::Report(hit);
  game.Step(0.01);
  EXPECT_EQ(Said(), "a hit a! ");
  // The steps are through, but the application is ready only when the first scene has loaded too.
  EXPECT_FALSE(lifetime.IsApplicationReady());
  game.Frames(5);
  EXPECT_TRUE(lifetime.IsApplicationReady());
  EXPECT_EQ(scenes->Active().Name(), "Hub");
  // Hub becomes the active scene beside Start, which stays loaded and holds the lifetime.
  EXPECT_TRUE(scenes->IsLoaded("Start"));
}
