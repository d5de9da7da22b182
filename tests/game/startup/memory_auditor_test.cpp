/*
 * Runs the memory check twice from data, first with a share that is not reached and then with one
 * that any use exceeds.
 */
#include <gmock/gmock.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "framework/boot/application_lifetime.h"
#include "game/startup/core_boot_steps.h"
#include "said.h"

namespace Vantor {
namespace {

TEST(MemoryAuditor, WarnsOnceThatTheGameTakesMuch) {
  TestGame game;
  auto& application = game.Add<ApplicationLifetime>();
  game.Frames(1);  // without a boot sequence the application complains
  // The watch starts after the first frame, so the complaint made there is not among its lines.
  const auto log = LogWatch::Start();
  assets->AddText("calm", R"({"type": "MemoryAuditorBootStep", "LowMemoryShare": 10})");
  application.StartRoutine(assets->Find<MemoryAuditorBootStep>("calm")->Run());
  game.Run(25);
  EXPECT_TRUE(log->Lines.empty());
  assets->AddText("alarmed", R"({"type": "MemoryAuditorBootStep", "LowMemoryShare": 0})");
  application.StartRoutine(assets->Find<MemoryAuditorBootStep>("alarmed")->Run());
  game.Run(25);
  // ElementsAre wants exactly one line, so a warning repeated within the 25 seconds would fail.
  EXPECT_THAT(log->Lines, testing::ElementsAre(testing::StartsWith("[MemoryAuditor] The game takes ")));
}

}  // namespace
}  // namespace Vantor
