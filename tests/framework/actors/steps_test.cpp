/*
 * Tests step sequences built from JSON assets, a timer, and the text that stands for the build
 * version. For the sequences, Steps registers two small step types and loads an asset, and
 * CreateRuntimeInstance makes the sequence that a test runs by hand. Quick writes its begin and
 * end to a shared string, while Wait depends on the time that the game is stepped.
 */
#include <gmock/gmock.h>

#include "engine/data/assets.h"
#include "engine/errors/errors.h"
#include "engine/loop/test_game.h"
#include "framework/actors/step_sequence.h"
#include "framework/platform/runtime_build_version.h"

namespace Ostrel::Nembra::GameCore {
namespace {

std::string did;

struct Quick final : StepSequence::Step {
  // Cutting the first five characters leaves the step's name, such as "a". On a text shorter than
  // five, substr throws.
  void Begin() override { did += "<" + ToString().substr(5); }
  void End() override { did += ">"; }
  bool Run() override { return true; }
};
struct Wait final : StepSequence::WaitForSecondsStep {
  float Seconds = 0;
  static void Describe(TypeBuilder<Wait>& type) { type.Base<Step>().Field("Seconds", &Wait::Seconds); }
  float ComputeDuration() override { return Seconds; }
};

// The step types are registered before the asset that names them is read. The fields go straight
// behind the comma after the type, so they must be bare JSON members.
StepSequenceAsset& Steps(const char* address, const std::string& fields) {
  Register<Quick>("QuickTestStep");
  Register<Wait>("WaitTestStep");
  assets->AddText(address, R"({"type": "StepSequenceAsset", )" + fields + "}");
  return *assets->Find<StepSequenceAsset>(address);
}

TEST(StepSequence, GoesOnByOneStepAFrameAndRoundWhenItLoops) {
  const TestGame game;
  did.clear();
  const std::string two =
      R"("Steps": [{"type": "QuickTestStep", "Name": "a"}, {"type": "QuickTestStep", "Name": "b"}])";
  StepSequence loop = Steps("steps/loop", two + R"(, "Loop": true)").CreateRuntimeInstance();
  // Each Run ends one step and begins the next: a to b, b to a, a to b. That makes four begins but
  // three ends.
  for (int i = 0; i < 3; ++i) loop.Run();
  EXPECT_EQ(did, "<a><b><a><b");
  did.clear();
  StepSequence once = Steps("steps/once", two).CreateRuntimeInstance();
  // Without the loop there is nothing after b, so it has begun but does not end, however often Run
  // is called.
  for (int i = 0; i < 3; ++i) once.Run();
  EXPECT_EQ(did, "<a><b");
  EXPECT_THROW(Steps("steps/none", R"("Loop": true)").CreateRuntimeInstance().Run(), InvalidOperation);
}

TEST(StepSequence, WaitsInGameTime) {
  TestGame game;
  StepSequence sequence =
      Steps("steps/wait", R"("Steps": [{"type": "WaitTestStep", "Seconds": 1}, {"type": "QuickTestStep"}])")
          .CreateRuntimeInstance();
  auto& wait = dynamic_cast<Wait&>(*sequence.CurrentStep());
  EXPECT_EQ(wait.GetSecondsRemaining(), 1);
  sequence.Run();
  // After 0.75 s of the 1 s the same step is still current with 0.25 s left; the next quarter lets
  // Run move on.
  game.Step(0.75);
  sequence.Run();
  EXPECT_EQ(sequence.CurrentStep(), &wait);
  EXPECT_NEAR(wait.GetSecondsRemaining(), 0.25, 1e-6);
  game.Step(0.25);
  sequence.Run();
  EXPECT_NE(sequence.CurrentStep(), &wait);
}

TEST(BasicTimer, ExpiresWithEveryUpdateUntilItIsSet) {
  BasicTimer timer(1);
  int expired = 0;
  timer.TimerExpired.Add([&] { ++expired; });
  // The sums are 0.6, 1.2 and 1.8 against a limit of 1, so the second and the third update both
  // expire.
  for (int i = 0; i < 3; ++i) timer.UpdateTimer(0.6f);
  EXPECT_EQ(expired, 2);
}

TEST(RuntimeBuildVersion, IsThereAtOnceAndSaysWhyItIsNot) {
  TestGame game;
  EXPECT_EQ(RuntimeBuildVersion::Get(), "1.0.0");  // available before the version's file has loaded
  // In turn: an asset with no text, one whose text is not JSON, and one of the wrong type.
  const std::pair<const char*, const char*> cases[] = {
      {R"({"type": "TextAsset"})", "Unknown. ExtractVersionFromJson string.IsNullOrEmpty(jsonDocument.text) == true."},
      {R"({"type": "TextAsset", "Text": "no json"})", "Unknown. ExtractVersionFromJson failed on DeserializeObject."},
      {R"({"type": "Identifier"})",
       "Unable to build info addressable at location Assets/Game/BuildInfo/BuildInfo.json"},
  };
  for (const auto& [text, version] : cases) {
    // Starting the game anew keeps the version found in one case from answering for the next.
    game.Restart();
    assets->AddText("build/framework_version", text);
    game.Frames(3);
    EXPECT_EQ(RuntimeBuildVersion::Get(), version);
  }
}

}  // namespace
}  // namespace Ostrel::Nembra::GameCore
