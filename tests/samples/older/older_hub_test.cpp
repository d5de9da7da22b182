#include <gtest/gtest.h>

#include "engine/input/input.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "engine/ui/button.h"
#include "said.h"
#include "samples/older/hub/view_blocked_vorhold.h"

using namespace engine;

TEST(OlderHub, MarksObjectivesAsClaimedAndSaysThatTheVorholdIsClosed) {
  const auto log = LogWatch::Start();
  TestGame game({.FirstScene = "samples/older_hub"});
  game.Run(0.5);
  const SceneObject& coins = *scenes->FindByName("Coins");
  coins.Child("ClaimSection")->Find<Button>()->Click();
  EXPECT_FALSE(coins.Child("ClaimSection")->ActiveItself());
  EXPECT_TRUE(coins.Child("ClaimedSection")->ActiveItself());

  scenes->FindByName("Vorhold")->Find<Button>()->Click();
  game.Run(0.5);
  const auto& blocked = *scenes->FindAny<Vantor::UI::ViewBlockedVorhold>();
  EXPECT_TRUE(blocked.Shown());
  input->SendKey(Key::Escape, true, Time::Real());
  game.Run(0.5);
  EXPECT_FALSE(blocked.Shown());
  EXPECT_EQ(log->Last(), "");
  SetLogHandler(nullptr);
}
