/*
 * Runs functions that data assets name by assembly, class and function. A function is found if it
 * was registered under exactly these three names beforehand; otherwise the lookup logs which of
 * them failed and returns an empty function.
 */
#include "framework/events/static_functions.h"

#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "said.h"

using namespace Ostrel::Nembra::Utilities;

TEST(StaticFunctions, OnlyTheNamedOnesCanBeRunFromData) {
  NameStaticFunction("Track", "Vantor.Doors", "Open", [] { Say("open"); });
  engine::TestGame game;
  const auto log = LogWatch::Start();
  // An empty error marks the case that succeeds. Each other case changes a name so that a
  // different step of the lookup fails; "system" in "libc" shows that real library functions are
  // out of reach.
  const struct {
    std::string assembly, type, function, error;
  } cases[] = {
      {"Track", "Vantor.Doors", "Open", ""},
      {"libc", "Vantor.Doors", "system", "Assembly with name 'libc' not found"},
      {"Track", "Vantor.Gates", "Open", "Class with name 'Vantor.Gates' not found in assembly 'Track'"},
      {"Track", "Vantor.Doors", "Close", "Failed to find function named 'Close' in class 'Vantor.Doors"},
  };
  for (const auto& c : cases) {
    // The error text goes into the asset's name to keep the four assets apart.
    engine::assets->AddText(c.error + "trigger", R"({"type": "TriggerFunctionAsset", "Wrapper": {"AssemblyName": ")" +
                                                     c.assembly + R"(", "StaticClassName": ")" + c.type +
                                                     R"(", "FunctionName": ")" + c.function + "\"}}");
    const auto function = engine::assets->Find<TriggerFunctionAsset>(c.error + "trigger")->Wrapper.Function();
    // Empty after a failed lookup, and calling it then would throw.
    if (function) function();
    EXPECT_EQ(Said(), c.error.empty() ? "open " : "");
    EXPECT_EQ(log->Last(), c.error.empty() ? ""
                                           : "Failed to call method '" + c.function + "' on type '" + c.type +
                                                 "', error: " + c.error);
  }
  engine::SetLogHandler(nullptr);
}
