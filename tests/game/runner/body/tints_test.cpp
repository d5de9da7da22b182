/*
 * Checks the tints that effects lay over the runner's body, as they end up in the values of its
 * material. The BodyTints tests drive BodyEffects directly on a lone body, and compare the rim
 * colour with the one that the effect collection lists. The RunnerTints tests start from damage
 * and powers in a whole runner world and look at the same material.
 */
#include <gtest/gtest.h>

#include "engine/data/assets.h"
#include "engine/loop/test_game.h"
#include "engine/loop/time.h"
#include "game/runner/body/tints/body_effects.h"
#include "powers/run_with_powers.h"

namespace Vantor {
namespace {

// Reads the tints from the material of the runner's body.
struct BodyTints : testing::Test {
  Colour Rim() const { return mesh.OwnMaterial().Values.Colour("_FresnelColor"); }
  // Gives an empty colour for a name that is not in the collection.
  Colour Of(std::string_view effect) const {
    for (const CharFXType& type : assets->Find<CharacterMaterialFXCollection>("effects/runner/body")->AllFXList) {
      if (type.effectName == effect) return type.fresnelColor;
    }
    return {};
  }

  // The order of these members matters: the mesh and the effects are both found on the body, which
  // must exist before them.
  TestGame game;
  SceneObject& body = Instantiate(*assets->Find<SceneObject>("animation/runner/body"));
  FigureRenderer& mesh = *body.Find<FigureRenderer>();
  const BodyEffects effects{*body.Find<CharacterMaterialFXController>()};
};

// Two plays need two ends; the first end leaves the tint in full.
TEST_F(BodyTints, StayUntilTheLastHolderLetsGo) {
  effects.PlayShielded();
  effects.PlayShielded();
  game.Run(0.5);
  EXPECT_EQ(Rim(), Of("Shielded"));
  effects.EndShielded();
  game.Run(0.5);
  EXPECT_EQ(Rim(), Of("Shielded"));
  effects.EndShielded();
  game.Run(0.5);
  EXPECT_EQ(Rim().A, 0);
}

TEST_F(BodyTints, LaterOnesInTheCollectionCoverEarlierOnes) {
  // Started before the other one, so its win shows that the place in the collection decides, not
  // the time of the call.
  effects.PlayInvincibility(0);
  effects.PlayShielded(0);
  game.Run(0.1);
  EXPECT_EQ(Rim(), Of("Invincibility"));
}

TEST_F(BodyTints, BlinkDownToNothingFourTimesASecond) {
  effects.PlayInvincibility(0);
  effects.FlashInvincibility(0);
  int dark = 0;
  // Sixty steps make one second. A dark moment is counted where alpha rises after having fallen,
  // so a steady tint counts none.
  for (float last = 1, falling = 0, i = 0; i < 60; ++i) {
    game.Step(1 / 60.0);
    if (Rim().A > last && falling) ++dark;
    falling = Rim().A < last;
    last = Rim().A;
  }
  EXPECT_EQ(dark, 4);
}

TEST_F(BodyTints, PulsesEndByThemselves) {
  effects.PlayHurtOneShot();
  game.Run(0.1);
  EXPECT_GT(Rim().A, 0.4f);
  game.Run(0.5);
  EXPECT_EQ(Rim().A, 0);
}

TEST_F(BodyTints, AreGoneForGoodOnceAllAreStopped) {
  effects.PlayInvincibility();
  effects.PlayInvincibility();
  game.Run(0.05);
  effects.StopAll();
  game.Run(0.1);
  EXPECT_EQ(Rim().A, 0);
  // An end too many must leave nothing behind that upsets the next pair of play and end.
  effects.EndInvincibility();  // ends an effect that does not play
  game.Run(0.05);
  EXPECT_EQ(Rim().A, 0);
  effects.PlayInvincibility(0);
  effects.EndInvincibility(0);
  game.Run(0.05);
  EXPECT_EQ(Rim().A, 0);
}

TEST_F(BodyTints, ThatEndInThePauseInWhichTheyBeganDoNotShowAfterIt) {
  // With time standing still the effect begins and ends without any time passing for it, and must
  // not catch up afterwards.
  Time::SetScale(0);
  game.Frames(2);
  effects.PlayShielded();
  effects.EndShielded();
  Time::SetScale(1);
  game.Run(0.5);
  EXPECT_EQ(Rim().A, 0);
}

TEST(RunnerTints, FlashWhenTheRunnerIsHit) {
  RunnerWorld world;
  world.runner().TakeDamage(Damage(1));
  world.Frames(3);
  auto* const mesh = world.runner().Owner().FindInChildren<FigureRenderer>();
  EXPECT_GT(mesh->OwnMaterial().Values.Colour("_TintColor").A, 0.4f);
}

TEST(RunnerTints, DoNotBlinkAfterAPerkChoiceWhileAGiftStillProtects) {
  RunWithPowers run;
  auto* const mesh = run.Runner().Owner().FindInChildren<FigureRenderer>();
  // Lets twenty frames pass for the tint to settle, then returns the lowest alpha of the next
  // forty, so a blink shows as a low value.
  const auto darkest = [&] {
    run.World.Frames(20);
    float alpha = 1;
    for (int frame = 0; frame < 40; ++frame, run.World.Frames(1))
      alpha = std::min(alpha, mesh->OwnMaterial().Values.Colour("_FresnelColor").A);
    return alpha;
  };
  const PowersTableEntry& afterChoice = *PowersTable::Current()->GetEntryByName("Power_AfterHit");
  run.Get("MakeRunnerInvincible", "", "time", "8");
  const float steady = darkest();
  EXPECT_GT(steady, 0.1f);
  run.Get(afterChoice);
  // Equal to the last digit: while the 8 s gift holds, the short protection after a choice changes
  // nothing. After Lose the same entry does blink.
  EXPECT_EQ(darkest(), steady);
  run.Lose();
  run.Get(afterChoice);
  EXPECT_LT(darkest(), 0.1f);
}

TEST(RunnerTints, AreGoneBeforeTheProtectionThatTheyShow) {
  RunWithPowers run;
  auto* const mesh = run.Runner().Owner().FindInChildren<FigureRenderer>();
  run.Get(*PowersTable::Current()->GetEntryByName("Power_AfterRevive"));
  int tinted = 0, plain = 0;  // frames; plain ones since the last tinted one
  while (run.Runner().HasInvincibilityOfType(InvincibilityType::NoDamage)) {
    run.World.Frames(1);
    const bool isTinted = mesh->OwnMaterial().Values.Colour("_FresnelColor").A > 0;
    tinted += isTinted;
    // Starts again at each tinted frame, so at the end it holds the length of the untinted stretch
    // just before the protection ran out.
    plain = isTinted ? 0 : plain + 1;
  }
  EXPECT_GT(tinted, 60);
  EXPECT_GT(plain, 10);
}

}  // namespace
}  // namespace Vantor
