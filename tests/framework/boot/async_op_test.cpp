/*
 * Tests the operations that RunAsync returns: when they are done, what result they hold and how
 * they fail. Spawner serves as component and as its own action, and its fields let a test choose a
 * delay or an error before each run. Two further tests cover errors from nested routines and the
 * reading of numbers from text.
 */
#include <gmock/gmock.h>

#include "engine/loop/test_game.h"
#include "framework/boot/async_op_with_result.h"
#include "framework/boot/coroutine_helper.h"
#include "framework/values/string_parsing.h"

namespace Ostrel::Nembra::GameCore {
namespace {

struct Spawner final : BootableComponentWithResult<int>, IRunnableWithResult<int> {
  double Seconds = 0;
  bool Fails = false;
  int Runs = 0;
  IRunnableWithResult<int>& Action() override { return *this; }
  int Result() const override { return Runs; }
  // With Seconds at 0 nothing here suspends, so the run is over when RunAsync returns. An error
  // leaves Runs as it was.
  Routine Run() override {
    if (Seconds > 0) co_await engine::Seconds(Seconds);
    if (Fails) throw InvalidOperation("no pawn");
    ++Runs;
  }
};

struct AsyncOp : testing::Test {
  TestGame game;
  // The comma operator registers the type before Add needs it. The initializer also uses game,
  // which must be declared above.
  Spawner& spawner = (Register<Spawner>("AsyncOpSpawner"), game.Add<Spawner>());
};

TEST_F(AsyncOp, GivesTheResultOfEachRun) {
  // Each operation keeps the result of its own run, so the second does not turn the first one's 1
  // into 2.
  const auto first = spawner.RunAsync(), second = spawner.RunAsync();
  EXPECT_TRUE(first->IsDone());
  EXPECT_EQ(first->Result, 1);
  EXPECT_EQ(second->Result, 2);

  spawner.Seconds = 0.5;
  const auto later = spawner.RunAsync();
  // Follows the running operation and converts its result once it is there: the third run gives 3,
  // and so "3".
  ConvertResultAsyncOp<int, std::string> asText([](int result) { return std::to_string(result); }, later);
  EXPECT_FALSE(asText.IsDone());
  game.Run(0.6);
  EXPECT_TRUE(asText.IsDone());
  EXPECT_EQ(asText.Result, "3");
}

TEST_F(AsyncOp, FailsAlsoWhenItsOwnerIsSwitchedOffOrDestroyed) {
  spawner.Fails = true;
  const auto failing = spawner.RunAsync();
  EXPECT_EQ(failing->Status, AsyncOpStatus::Failed);
  EXPECT_THROW(std::rethrow_exception(failing->Exception), InvalidOperation);

  // Fails is still set, but the one-second wait is not over when the object is switched off or
  // destroyed, so these failures do not come from the throw.
  spawner.Seconds = 1;
  const auto deactivated = spawner.RunAsync();
  EXPECT_EQ(deactivated->Status, AsyncOpStatus::Pending);
  spawner.Owner().SetActive(false);
  EXPECT_EQ(deactivated->Status, AsyncOpStatus::Failed);
  EXPECT_EQ(spawner.RunAsync()->Status, AsyncOpStatus::Failed);  // an inactive object starts nothing

  spawner.Owner().SetActive(true);
  const auto destroyed = spawner.RunAsync();
  Destroy(&spawner.Owner());
  game.Frames(1);
  EXPECT_EQ(destroyed->Status, AsyncOpStatus::Failed);
}

Routine FailLater() {
  // The error arises a frame later and two routines deep, yet the handler gets it once and not
  // once for each level.
  co_await NextFrame();
  throw InvalidOperation("step 2");
}
Routine Nested() { co_await FailLater(); }

TEST_F(AsyncOp, RunSafelyReportsANestedErrorOnce) {
  std::vector<std::string> errors;
  spawner.StartRoutine(CoroutineHelper::RunSafely(Nested(), [&](std::exception_ptr error) {
    try {
      // An exception_ptr shows its message only when it is thrown again and caught.
      std::rethrow_exception(error);
    } catch (const std::exception& e) {
      errors.push_back(e.what());
    }
  }));
  game.Frames(3);
  EXPECT_THAT(errors, testing::ElementsAre("step 2"));
}

TEST(StringParsing, FindsTheNumberOfADuration) {
  // Signs and exponents count and units are ignored. A comma is skipped, so "1,5" gives 15, and
  // text without a number gives 0.
  const std::pair<const char*, float> cases[] = {{"1.5s", 1.5f}, {"1.5 sec", 1.5f}, {"-2e3 ms", -2000}, {"1,5", 15},
                                                 {"+3", 3},      {"", 0},           {"none", 0}};
  for (const auto& [text, number] : cases) EXPECT_EQ(StringParsing::ExtractNumber(text), number) << text;
}

}  // namespace
}  // namespace Ostrel::Nembra::GameCore
